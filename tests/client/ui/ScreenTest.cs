using Vexa;
using Vexa.UI;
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

    /// <summary>The graphic's mesh as it is built now, after all its effects.</summary>
    protected DrawVertex[] MeshOf(Graphic graphic)
    {
        var probe = graphic.SceneObject.AddComponent<MeshProbe>();
        Client.Host.Step();
        EngineObject.DestroyImmediate(probe);
        return probe.Vertices;
    }

    private sealed class MeshProbe : MeshEffect
    {
        public DrawVertex[] Vertices { get; private set; } = [];

        public override void ModifyMesh(MeshBuilder mesh) => Vertices = [.. Enumerable.Range(0, mesh.VertexCount).Select(mesh.GetVertex)];
    }

    protected void AssertFramesAllocateNothing()
    {
        Client.Host.Step(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Client.Host.Step(20);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Starts the scripts and takes away the loading bar, which would keep the pointer off.</summary>
    protected ScriptedGame StartScripts(string init = "")
    {
        var game = new ScriptedGame(Client, init);
        XT.DestroyAllChild(DefaultSceneObjectInfo.LayoutDialogTrans);
        return game;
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

    protected void ClickAt(Vector2 point)
    {
        Press(point.x, point.y);
        Release();
    }

    protected void DragTo(float x, float y)
    {
        PointAt(x, y);
        Client.Host.Step();
    }
}
