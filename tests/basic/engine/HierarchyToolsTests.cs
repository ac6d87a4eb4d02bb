/*
 * Tests the helpers that search and change the object hierarchy: path names, components looked up
 * by depth or added by name, children, siblings and parents. Tree, from the TestWorld base class,
 * nests the named objects and returns the innermost one, so most tests start there and reach the
 * others through Parent and Root. Several tests fix how inactive objects are treated, which
 * differs from helper to helper.
 */
using Brenn.Vexa5;
using Vexa;
using Xunit;

namespace Tests;

public class HierarchyToolsTests : TestWorld
{
    [Fact]
    public void GetPathName_ends_with_a_slash_and_takes_22_names()
    {
        Assert.Equal("R/A/B/", Tree("R", "A", "B").SceneObject.GetPathName());
        // A null object gives an empty path instead of raising.
        Assert.Equal("", default(SceneObject).GetPathName());

        var deep = Tree([.. Enumerable.Range(0, 30).Select(i => $"{i}")]);
        // Of 30 names the 22 nearest to the object remain, so the path begins at 8 and ends at 29.
        Assert.Equal(string.Concat(Enumerable.Range(8, 22).Select(i => $"{i}/")), deep.SceneObject.GetPathName());
    }

    [Fact]
    public void GetComponentInParent_looks_between_the_depths()
    {
        var bottom = Tree("top", "middle", "bottom");
        var top = bottom.Root.GetOrAdd<BetterBehavior>();
        bottom.GetOrAdd<BetterBehavior>();

        // Depth 0 is the object itself, and the upper bound is exclusive: 1 to 3 covers middle and
        // top, while 1 to 2 covers middle alone, which has no such component.
        Assert.Same(top, bottom.SceneObject.GetComponentInParent<BetterBehavior>(1, 3, null));
        Assert.Null(bottom.SceneObject.GetComponentInParent<BetterBehavior>(1, 2, null));
        // Both components in range are enabled, so the filter rejects them.
        Assert.Null(bottom.SceneObject.GetComponentInParent<BetterBehavior>(0, 3, component => !component.Enabled));
    }

    [Fact]
    public void Components_are_added_by_name()
    {
        var trans = Tree("x");
        var added = trans.GetOrAdd(nameof(BetterBehavior));
        Assert.IsType<BetterBehavior>(added);
        Assert.Same(added, trans.GetOrAdd(nameof(BetterBehavior)));
        Assert.Null(trans.GetOrAdd(""));
        // The type exists but is not a component, so the answer is null.
        Assert.Null(trans.AddComponent("System.String"));
    }

    [Fact]
    public void Inactive_children_are_left_out_where_that_is_asked()
    {
        var child = Tree("parent", "child");
        var parent = child.Parent!.SceneObject;
        var component = child.GetOrAdd<BetterBehavior>();
        child.SetActive(false);

        Assert.Empty(parent.GetComponentsInImmediateChildren<BetterBehavior>(false));
        // With the same false argument the plural form leaves out the inactive child, but this one
        // returns its component.
        Assert.Same(component, parent.GetComponentInImmediateChildren<BetterBehavior>(false));
        Assert.Null(parent.Transform.GetImmediateChildren("child", false));
        Assert.Same(child, parent.Transform.GetImmediateChildren("child", true));
    }

    [Fact]
    public void A_root_has_no_siblings()
    {
        var child = Tree("root", "child");
        // A root answers null, not an empty list.
        Assert.Null(child.Root.GetSiblings(_ => true, false));
        Assert.Equal([child], child.GetSiblings(_ => true, false)!);
        // The last argument leaves out the object itself, here the only child.
        Assert.Empty(child.GetSiblings(_ => true, true)!);
    }

    [Fact]
    public void ForEachChild_meets_every_child_though_it_destroys_them()
    {
        var parent = Tree("parent");
        for (var i = 0; i < 3; i++)
            new SceneObject($"{i}").Transform.SetParent(parent);
        var names = "";
        // Each child is destroyed during its own visit, which must not make the walk skip the next
        // one.
        parent.ForEachChild(child =>
        {
            names += child.Name;
            EngineObject.DestroyImmediate(child.SceneObject);
        });
        Assert.Equal("012", names);
    }

    [Fact]
    public void Relatives_are_found_and_given_what_they_lack()
    {
        var leaf = Tree("root", "branch", "leaf");
        var (root, branch) = (leaf.Root, leaf.Parent!);
        var added = root.GetChildAndEnsureComponent<BetterBehavior>(child => child.Name == "branch");
        // The branch counts among its own siblings and already has the component, so nothing is
        // added.
        Assert.Same(added, branch.GetSiblingAndEnsureComponent<BetterBehavior>(_ => true));
        Assert.Same(added, leaf.SceneObject.FindInParents<BetterBehavior>());

        branch.SetActive(false);
        // The upward search does not stop at an inactive parent.
        Assert.Same(added, leaf.SceneObject.FindInParents<BetterBehavior>());
        root.SceneObject.SetLayer("UI");
        // The layer set on the root reaches two levels down to the leaf.
        Assert.Equal(Layers.NumberOf("UI"), leaf.SceneObject.Layer);

        branch.RemoveIfExist<BetterBehavior>();
        // The second call finds nothing to remove and must not raise.
        branch.RemoveIfExist<BetterBehavior>();
        Assert.Null(leaf.SceneObject.FindInParents<BetterBehavior>());
    }
}
