using Vexa.UI;

namespace Orlith;

/// <summary>A toggle that names the sound of its clicks; the scripts play it.</summary>
public class CusUIToggle : Toggle
{
    public string clickSound = "sounds/click.mp3";
}
