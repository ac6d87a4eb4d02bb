using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

/// <summary>Marks itself again each time that it is arranged.</summary>
public class Restless : ScriptComponent, ILayoutController
{
    public int Count;
    public void SetLayoutHorizontal() => Count++;
    public void SetLayoutVertical() => LayoutRebuilder.MarkLayoutForRebuild((RectTransform)Transform);
}

public class LayoutTests : CanvasWorld
{
    private LayoutElement Element(Transform parent, float min, float preferred, float flexible = -1)
    {
        var element = Add<LayoutElement>("element", default, new(7, 7), parent);
        (element.MinWidth, element.PreferredWidth, element.FlexibleWidth) = (min, preferred, flexible);
        element.PreferredHeight = 20;
        return element;
    }

    private static string Places(Component group) => string.Join(" ", Enumerable.Range(0, group.Transform.ChildCount).Select(i =>
    {
        var rect = (RectTransform)group.Transform.GetChild(i);
        var corner = (Vector2)rect.LocalPosition + rect.Rect.Position - ((RectTransform)group.Transform).Rect.Position;
        return $"{corner.x:0.#},{corner.y:0.#},{rect.Rect.width:0.#}";
    }));

    [Theory]
    [InlineData(200, "10,5,60 80,5,110")]
    [InlineData(120, "10,5,40 60,5,50")]
    [InlineData(94, "10,5,27 47,5,37")]
    public void A_row_shares_its_room(float width, string places)
    {
        var row = Add<HorizontalLayoutGroup>("row", new(width, 30));
        (row.Padding, row.Spacing) = (new(10, 10, 5, 5), 10);
        Element(row.Transform, 20, width == 200 ? 60 : 40);
        Element(row.Transform, 30, 50, 1);
        Host.Step();
        Assert.Equal(places, Places(row));
    }

    [Fact]
    public void A_column_grows_with_its_texts_within_one_frame()
    {
        var column = Add<VerticalLayoutGroup>("column", new(200, 10));
        column.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = ContentSizeFitter.FitMode.PreferredSize;
        var text = Add<Text>("text", default, new(1, 1), column.Transform);
        text.Content = "精灵";
        Add<Text>("more", default, new(1, 1), column.Transform).Content = "x";
        Host.Step();
        var height = column.RectTransform.Rect.height;
        text.Content = "精灵的家园精灵的家园";
        Host.Step();
        Assert.Equal(text.PreferredHeight, text.RectTransform.Rect.height);
        Assert.True(column.RectTransform.Rect.height > height + 40);
    }

    [Fact]
    public void A_grid_fills_its_rows_from_the_top()
    {
        var grid = Add<GridLayoutGroup>("grid", new(100, 100));
        (grid.CellSize, grid.Spacing) = (new(40, 20), new(10, 5));
        for (var i = 0; i < 3; i++)
            Element(grid.Transform, 0, 0);
        Host.Step();
        Assert.Equal("0,80,40 50,80,40 0,55,40", Places(grid));
    }

    [Fact]
    public void The_highest_priority_answers_and_marking_inside_a_pass_ends()
    {
        var rect = (RectTransform)Element(Canvas.Transform, 10, 30).Transform;
        var strong = rect.SceneObject.AddComponent<LayoutElement>();
        (strong.LayoutPriority, strong.PreferredWidth) = (2, 20);
        Assert.Equal((20, 10), (LayoutUtility.GetPreferredWidth(rect), LayoutUtility.GetMinWidth(rect)));

        var restless = rect.SceneObject.AddComponent<Restless>();
        LayoutRebuilder.MarkLayoutForRebuild(rect);
        Host.Step();
        Assert.InRange(restless.Count, 1, 10);
    }
}
