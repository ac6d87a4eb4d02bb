using Vexa.UI;

namespace XKit.UI;

/// <summary>An image that takes its sprite by path.</summary>
public class UIImage : Image
{
    public void SetImage(string path) => Sprite = ImageUtil.GetInstance().GetSpriteByPath(path);
}
