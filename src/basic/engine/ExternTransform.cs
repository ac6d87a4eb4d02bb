using System.Diagnostics.CodeAnalysis;
using Vexa;
using Vexa.UI;

namespace Brenn.Vexa5;

/// <summary>Short operations on transforms; the scripts call them as methods of the transform.</summary>
public static class ExternTransform
{
    private static Camera? __cameraUI;

    /// <summary>The camera that draws the user interface.</summary>
    public static Camera camearUI =>
        __cameraUI ? __cameraUI : __cameraUI = SceneObject.Find("SceneMgr")!.Transform.Find("[Cam:UI]")!.GetComponent<Camera>()!;

    // ---- Active state and children. A missing transform is answered with false.

    public static bool IsTransActive(this Transform? trans) => trans && trans.SceneObject.ActiveInHierarchy;

    public static bool SetActive(this Transform? trans, bool z)
    {
        if (!trans)
            return false;
        trans.SceneObject.SetActiveSafe(z);
        return z;
    }

    public static bool SetChildActive(this Transform? trans, bool active)
    {
        if (!trans)
            return false;
        for (var i = 0; i < trans.ChildCount; i++)
            trans.GetChild(i).SetActive(active);
        return true;
    }

    /// <summary>The children are gone when this returns.</summary>
    public static bool DestroyChilds(this Transform? trans)
    {
        if (!trans)
            return false;
        DestroyLastFirst(trans, EngineObject.DestroyImmediate);
        return true;
    }

    /// <summary>The children are gone at the end of the frame.</summary>
    public static void ClearChilds(this Transform trans) => DestroyLastFirst(trans, EngineObject.Destroy);

    // Over a copy of the list: a child that goes may take its siblings along.
    private static void DestroyLastFirst(Transform parent, Action<SceneObject> destroy) =>
        HierarchyTools.Children(parent).Map(child => child.SceneObject).Reversal.DoSeq(destroy);

    // ---- Place, rotation and scale

    public static void ResetTransformLocalStatus(this Transform trans, bool resetPos, bool resetRot, bool resetScl)
    {
        if (resetPos)
            trans.LocalPosition = Vector3.Zero;
        if (resetRot)
            trans.LocalEulerAngles = Vector3.Zero;
        if (resetScl)
            trans.LocalScale = Vector3.One;
    }

    /// <summary>Sets the position in the world.</summary>
    public static void SetPos(this Transform trans, float x, float y, float z) => trans.Position = new(x, y, z);

    public static void SetLoalPos(this Transform trans, float x, float y, float z) => trans.LocalPosition = new(x, y, z);

    /// <summary>Sets the rotation relative to the parent.</summary>
    public static void SetRot(this Transform trans, float x, float y, float z) => trans.LocalRotation = Quaternion.Euler(x, y, z);

    public static void SetForward(this Transform trans, float x, float y, float z) => trans.Forward = new(x, y, z);

    public static void SetLocalScaleQuick(this Transform trans, float scale) => trans.SetLocalScale(scale);
    public static void SetLocalScale(this Transform trans, float scale) => trans.SetLocalScale(scale, scale, scale);
    public static void SetLocalScale(this Transform trans, float x, float y, float z) => trans.LocalScale = new(x, y, z);

    /// <param name="childName">A child's name, or "a/b" for one further down.</param>
    public static void SetChildScaleQuick(this Transform trans, string childName, float scale) =>
        trans.SetChildScale(childName, scale, scale, scale);

    /// <inheritdoc cref="SetChildScaleQuick"/>
    public static void SetChildScale(this Transform trans, string childName, float x, float y, float z) =>
        trans.Find(childName)!.LocalScale = new(x, y, z);

    public static void SetParentAndClear(this Transform trans, Transform? parent)
    {
        trans.SetParent(parent, keepWorldPlacement: false);
        trans.ClearPosByParent();
    }

    public static void ClearPosByParent(this Transform trans)
    {
        trans.LocalPosition = Vector3.Zero;
        trans.LocalRotation = Quaternion.Identity;
    }

    // ---- Rectangles of the user interface. The setters do nothing with a transform that has no rectangle.

    public static bool RectangleContainsScreenPoint(this RectTransform trans, float x, float y) =>
        RectTransformUtility.RectangleContainsScreenPoint(trans, new(x, y), camearUI);

    /// <summary>The rectangle in the parent's space.</summary>
    public static Rect GetLocalRect(this RectTransform rct) => RectAround(rct, rct.LocalPosition, Vector3.One);

    /// <summary>The rectangle in the world, as if nothing were turned.</summary>
    public static Rect GetGlobalRect(this RectTransform rct) => RectAround(rct, rct.Position, rct.LossyScale);

    /// <summary>Moves pivot and anchors to a named point, as "lt" for left top, while the element keeps its place.</summary>
    public static void SetStableAnchor(this RectTransform? rcf, string anchorStr)
    {
        if (!rcf)
            return;

        var position = rcf.LocalPosition;
        var pivot = rcf.Pivot;
        rcf.Pivot = ExternBasicType.TryConvertToAnchor(anchorStr);
        rcf.AnchorMin = rcf.AnchorMax = rcf.Pivot;
        rcf.LocalPosition = position - (Vector3)(pivot - rcf.Pivot).Mul(rcf.SizeDelta);
    }

    public static void SetUIParentAndClear(this RectTransform child, Transform? parent)
    {
        child.SetParent(parent, keepWorldPlacement: false);
        child.AnchoredPosition = Vector2.Zero;
        child.LocalScale = Vector3.One;
    }

    public static void SetTransUIPos(this Transform? trans, float x, float y)
    {
        if (HasRectangle(trans, out var rct))
            rct.AnchoredPosition = new(x, y);
    }

    public static void SetTransUIPosX(this Transform? trans, float x)
    {
        if (HasRectangle(trans, out var rct))
            rct.AnchoredPosition = rct.AnchoredPosition with { x = x };
    }

    public static void SetTransUIPosY(this Transform? trans, float y)
    {
        if (HasRectangle(trans, out var rct))
            rct.AnchoredPosition = rct.AnchoredPosition with { y = y };
    }

    public static void SetTransUISize(this Transform? trans, float x, float y)
    {
        if (HasRectangle(trans, out var rct))
            rct.SizeDelta = new(x, y);
    }

    public static void SetTransUISizeX(this Transform? trans, float x)
    {
        if (HasRectangle(trans, out var rct))
            rct.SizeDelta = rct.SizeDelta with { x = x };
    }

    public static void SetTransUISizeY(this Transform? trans, float y)
    {
        if (HasRectangle(trans, out var rct))
            rct.SizeDelta = rct.SizeDelta with { y = y };
    }

    public static void SetTransUIRot(this Transform? trans, float z)
    {
        if (HasRectangle(trans, out var rct))
            rct.LocalEulerAngles = rct.LocalEulerAngles with { z = z };
    }

    private static bool HasRectangle(Transform? trans, [NotNullWhen(true)] out RectTransform? rct)
    {
        rct = trans as RectTransform;
        return rct;
    }

    private static Rect RectAround(RectTransform rct, Vector3 position, Vector3 scale)
    {
        rct.MustExist();
        var width = rct.Rect.width * scale.x;
        var height = rct.Rect.height * scale.y;
        return new(position.x - rct.Pivot.x * width, position.y - rct.Pivot.y * height, width, height);
    }
}
