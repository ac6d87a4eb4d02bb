using Vexa;
using XKit;
using Xunit;

namespace Tests;

/// <summary>Puts elements into the middle of the client's screen, plays a user's part, and clears up.</summary>
public abstract class ScreenTest : IDisposable
{
    private readonly List<string> told = [];

    protected ScreenTest(RunningClient client)
    {
        Client = client;
        // Earlier tests may have left a box open or the pointer down.
        XT.DestroyAllChild(DefaultSceneObjectInfo.LayoutDialogTrans);
        client.Host.Release();
        client.Host.Step(2);
        Root = new SceneObject("test", typeof(RectTransform)).Transform;
        Root.SetParent(DefaultSceneObjectInfo.LayoutViewTrans, false);
    }

    protected RunningClient Client { get; }
    protected Transform Root { get; }

    public virtual void Dispose()
    {
        EngineObject.DestroyImmediate(Root.SceneObject);
        Client.Host.Step(2);
        GC.SuppressFinalize(this);
    }

    protected T Add<T>(float width, float height, Transform? parent = null, string name = "element") where T : Component
    {
        var rect = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        rect.SetParent(parent ?? Root, false);
        rect.SizeDelta = new(width, height);
        return rect.GetComponent<T>() ?? rect.SceneObject.AddComponent<T>();
    }

    /// <summary>Wakes the component only once it has been set up, as in a template.</summary>
    protected T Add<T>(Action<T> setUp, Transform? parent = null, string name = "element") where T : Component
    {
        var added = new SceneObject(name, typeof(RectTransform));
        added.SetActive(false);
        added.Transform.SetParent(parent ?? Root, false);
        var component = added.AddComponent<T>();
        setUp(component);
        added.SetActive(true);
        return component;
    }

    /// <summary>An object from the text of a template.</summary>
    protected SceneObject AddTree(string text, Transform? parent = null)
    {
        var template = (SceneObject)AssetReader.Read("test.tree", System.Text.Encoding.UTF8.GetBytes(text), typeof(SceneObject), Resources.Load)!;
        return EngineObject.Instantiate(template, parent ?? Root);
    }

    protected void Tell(string what) => told.Add(what);

    /// <summary>What was told since it was last asked.</summary>
    protected void AssertTold(string expected)
    {
        Assert.Equal(expected, string.Join(' ', told));
        told.Clear();
    }

    /// <summary>From the middle of the screen, in pixels.</summary>
    protected void PointAt(float x, float y) => Client.Host.MovePointer(new(540 + x, 960 + y));

    protected void Press(float x = 0, float y = 0)
    {
        PointAt(x, y);
        Client.Host.Press();
        Client.Host.Step();
    }

    protected void Release()
    {
        Client.Host.Release();
        Client.Host.Step();
    }

    protected void DragTo(float x, float y)
    {
        PointAt(x, y);
        Client.Host.Step();
    }
}
