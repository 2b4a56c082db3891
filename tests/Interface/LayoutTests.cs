/*
 * Builds small interfaces on one canvas of an empty level and checks where things land. The
 * constructor sets a screen of 1000 x 500 pixels against a reference size of 500 x 250, so a unit
 * is two pixels until a test changes the window. Make creates the elements, Pixels tells their
 * place on the screen, and Letters lists the painted lines of text that are in sight. Tests that
 * change texts, lists or the window let frames run, or call Arrange, before they look.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly TestGame game = new(("levels/none.json", "{}"));

    public LayoutTests()
    {
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (1000, 500);
        Canvas = game.Scene.Create("Canvas").Add<Canvas>(canvas => canvas.ReferenceSize = new Vector2(500f, 250f));
    }

    private Canvas Canvas { get; }

    public void Dispose() => game.Dispose();

    // On a picture of 1000 x 500 pixels with 2 pixels a unit: left, bottom, width, height.
    [Theory]
    [InlineData(Anchor.Centre, 0, 0, 400, 210, 200, 80)]
    [InlineData(Anchor.TopLeft, 10, -10, 20, 400, 200, 80)]
    [InlineData(Anchor.BottomRight, -10, 10, 780, 20, 200, 80)]
    [InlineData(Anchor.Stretch, 0, 0, 10, 20, 980, 460)]
    [InlineData(Anchor.StretchTop, 0, -5, 10, 410, 980, 80)]
    [InlineData(Anchor.StretchLeft, 5, 0, 10, 20, 200, 460)]
    public void AnElementHangsAtItsAnchor(Anchor anchor, float x, float y, float left, float bottom, float width, float height)
    {
        // Top left with an offset of 10, -10: the left edge is 10 * 2 = 20, the top is 500 - 20 =
        // 480, and 80 below it is the bottom, 400. The margin counts only where an element
        // stretches: 1000 - 2 * 10 = 980 wide and 500 - 2 * 20 = 460 high.
        Element element = Make("Element", Canvas.Transform, anchor, new Vector2(x, y));
        Assert.Equal(new Rectangle(left, bottom, width, height), Pixels(element));
    }

    /// <summary>A finger finds them on a phone, however it is held.</summary>
    [Fact]
    public void ButtonsAreLargerInAnUprightPicture()
    {
        Canvas.UprightReferenceSize = new Vector2(250f, 250f);
        Assert.Equal(2f, Canvas.Scale);
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (500, 1000);
        // The upright size applies now that the picture is higher than wide: 500 / 250 = 2, and
        // 1000 pixels at that scale are 500 units.
        Assert.Equal((2f, new Vector2(250f, 500f)), (Canvas.Scale, Canvas.Size));
        // Zero means that there is no upright size. The canvas goes back to the usual one, and 500
        // / 500 gives 1.
        Canvas.UprightReferenceSize = Vector2.Zero;
        Assert.Equal(1f, Canvas.Scale);
    }

    [Fact]
    public void TheTransformIsThePixelOfThePivot()
    {
        Element marker = Make("Marker", Canvas.Transform, Anchor.Centre, Vector2.Zero);
        Assert.Equal(new Vector3(500f, 250f, 0f), marker.Transform.Position);
        marker.Transform.Position = new Vector3(600f, 200f, 0f);
        // The move of 100 and -50 pixels is written back into the offset in units, as 50 and -25.
        Assert.Equal(new Vector2(50f, -25f), marker.Offset);
        // The layout places elements from their offsets, so a position that wasn't written back
        // would be lost in these frames.
        game.Frames(2);
        Assert.Equal(new Vector3(600f, 200f, 0f), marker.Transform.Position);
    }

    [Fact]
    public void ANewParentLeavesTheElementInItsPlace()
    {
        Element panel = Make("Panel", Canvas.Transform, Anchor.TopLeft, Vector2.Zero);
        Element item = Make("Item", Canvas.Transform, Anchor.BottomRight, Vector2.Zero);
        Rectangle before = Pixels(item);
        // An offset is measured from the parent's anchor, so it must be worked out anew here. With
        // its old offset of zero the item would jump to the lower right corner of the panel.
        item.Transform.Parent = panel.Transform;
        game.Frames(2);
        Assert.Equal(before, Pixels(item));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACopyStandsWhereItWasMade(bool isShown)
    {
        Element original = Make("Marker", Canvas.Transform, Anchor.TopLeft, new Vector2(20f, -20f));
        // A hidden original must give copies that stand just as well, so both are switched on
        // before they are compared.
        original.Object.SetActive(isShown);
        SceneObject same = game.Scene.Copy(original.Object, Canvas.Transform);
        // This copy gets its place in pixels, which has to win over the offset and anchor it takes
        // from the original.
        SceneObject moved = game.Scene.Copy(original.Object, new Vector3(600f, 200f, 0f), Quaternion.Identity, Canvas.Transform);
        same.SetActive(true);
        moved.SetActive(true);
        game.Frames(2);
        Assert.Equal(Pixels(original), Pixels(same.Get<Element>()!));
        Assert.Equal(new Vector3(600f, 200f, 0f), moved.Transform.Position);
    }

    [Fact]
    public void AnotherWindowSizeKeepsDistancesFromTheEdges()
    {
        Element hidden = Make("Hidden", Canvas.Transform, Anchor.TopRight, new Vector2(-10f, -10f));
        hidden.Object.SetActive(false);
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (500, 500);
        game.Frames(1);
        // The scale is now 500 / 500 = 1, so the left edge is 500 - 10 - 100 = 390 and the bottom
        // 500 - 10 - 40 = 450. The element is hidden and must follow the window even so.
        Assert.Equal(new Rectangle(390f, 450f, 100f, 40f), Pixels(hidden));
        Assert.Equal(new Vector2(500f, 500f), Canvas.Get<Element>()!.ActualSize);
    }

    [Fact]
    public void ACanvasOnAWalkingObjectStaysOnTheScreen()
    {
        SceneObject walker = game.Scene.Create("Walker");
        Canvas.Transform.Parent = walker.Transform;
        Element element = Make("Element", Canvas.Transform, Anchor.Centre, Vector2.Zero);
        game.Frames(1);
        // No frame runs between this move and the check, so the element's position has to be right
        // at once.
        walker.Transform.Position = new Vector3(30f, 5f, 2f);
        walker.Transform.EulerAngles = new Vector3(0f, 90f, 0f);
        Assert.Equal(new Vector3(500f, 250f, 0f), element.Transform.Position);
    }

    /// <summary>
    /// Items of 100 x 60 with gaps of 10, the middle one hidden. In one column the first stands at
    /// 60 + 10 = 70 above the last; in a row, or in three columns, the last starts at 100 + 10 =
    /// 110. A hidden item takes neither room nor a gap.
    /// </summary>
    [Theory]
    [InlineData(false, 1, "0,70 0,0")]
    [InlineData(true, 1, "0,0 110,0")]
    [InlineData(false, 3, "0,0 110,0")]
    public void AListPlacesWhatIsShown(bool isHorizontal, int columns, string expected)
    {
        SceneObject listObject = game.Scene.Create("List", Canvas.Transform);
        listObject.Add<LayoutList>(list =>
        {
            (list.IsHorizontal, list.Columns, list.Spacing) = (isHorizontal, columns, 10f);
            list.Stretches = false;
        });
        Element[] items = [.. Enumerable.Range(0, 3).Select(i => Make($"Item {i}", listObject.Transform, Anchor.Centre, Vector2.Zero))];
        foreach (Element item in items)
        {
            item.Size = new Vector2(100f, 60f);
        }

        items[1].Object.SetActive(false);
        game.Frames(1);
        Rectangle all = Pixels(listObject.Get<Element>()!);
        IEnumerable<Rectangle> shown = items.Where(item => item.Object.IsActive).Select(Pixels);
        // Taken from the list's own corner and halved, as a unit is two pixels, so that the
        // numbers don't depend on where the list stands.
        Assert.Equal(expected, string.Join(' ', shown.Select(item => $"{(item.X - all.X) / 2f},{(item.Y - all.Y) / 2f}")));
    }

    /// <summary>On a list of 200 x 100 units: the left and lower edge of what is smaller than its row.</summary>
    [Theory]
    [InlineData(Alignment.Centre, false, 75, 20)]
    [InlineData(Alignment.TopRight, false, 150, 40)]
    [InlineData(Alignment.Bottom, true, 125, 0)]
    public void WhatDoesntFillItsRowStandsWhereTheListSays(Alignment alignment, bool isHorizontal, float left, float bottom)
    {
        Element all = Make("List", Canvas.Transform, Anchor.Centre, Vector2.Zero);
        all.Size = new Vector2(200f, 100f);
        all.Object.Add<LayoutList>(list =>
            (list.IsHorizontal, list.Spacing, list.Stretches, list.Alignment) = (isHorizontal, 0f, false, alignment));
        // The large one comes first. In the centred column both are 60 high together, which leaves
        // 20 below the small one. At the top right it ends at 100 - 40 - 20 = 40. In the row 50 of
        // 200 are left over, so it starts at 25 + 100 = 125.
        Make("Large", all.Transform, Anchor.Centre, Vector2.Zero).Size = new Vector2(100f, 40f);
        Element small = Make("Small", all.Transform, Anchor.Centre, Vector2.Zero);
        small.Size = new Vector2(50f, 20f);
        game.Frames(1);
        Rectangle area = Pixels(all), place = Pixels(small);
        Assert.Equal((left, bottom), ((place.X - area.X) / 2f, (place.Y - area.Y) / 2f));
    }

    [Fact]
    public void WordsBreakWhereTheElementEnds()
    {
        Element element = Make("Text", Canvas.Transform, Anchor.TopLeft, Vector2.Zero);
        // The width is fixed and the height follows the text, so more words can only make the
        // element higher.
        element.Size = new Vector2(120f, Element.Fit);
        Text text = element.Object.Add<Text>();
        text.Value = "one";
        game.Frames(1);
        float oneLine = element.ActualSize.Y;
        text.Value = "one two three four five six";
        game.Frames(1);
        // The longer text has to take two or three lines; the room on both sides allows for
        // spacing between lines.
        Assert.InRange(element.ActualSize.Y, oneLine * 1.9f, oneLine * 3.1f);
        Assert.Equal(120f, element.ActualSize.X);
    }

    /// <summary>In the middle, a single word on the last line looks lost; on the left, that is how one writes.</summary>
    [Theory]
    [InlineData(Alignment.Centre, 0.6f, 1f)]
    [InlineData(Alignment.Left, 0f, 0.2f)]
    public void CentredLinesAreAboutAsLongAsEachOther(Alignment alignment, float least, float most)
    {
        Element element = Make("Text", Canvas.Transform, Anchor.TopLeft, Vector2.Zero);
        Text text = element.Object.Add<Text>(text => text.Alignment = alignment);
        text.Value = "On foot, a short press puts the visor on.";
        float shortest = 1f;
        // Tries many widths, as the place of the break depends on them, and keeps the worst ratio
        // of the shorter line to the longer. Widths that don't give exactly two lines are passed
        // over.
        for (float width = 200f; width < 400f; width += 5f)
        {
            element.Size = new Vector2(width, 100f);
            float[] lines = [.. Letters().Select(static line => line.Area.Width)];
            shortest = lines.Length == 2 ? MathF.Min(shortest, lines.Min() / lines.Max()) : shortest;
        }

        Assert.InRange(shortest, least, most);
    }

    /// <summary>Nobody who is alive shall think that he has no health left.</summary>
    [Theory]
    [InlineData(0f, 0f, 0f)]
    [InlineData(0.01f, 10f, 20f)]
    [InlineData(0.5f, 99f, 101f)]
    public void TheLastBitOfABarCanBeSeen(float value, float least, float most)
    {
        Element element = Make("Bar", Canvas.Transform, Anchor.TopLeft, Vector2.Zero);
        element.Size = new Vector2(200f, 14f);
        element.Object.Add<Slider>(bar => (bar.IsDisplay, bar.Value) = (true, value));
        game.Frames(1);
        var list = new PaintList();
        game.Scene.Interface.Arrange();
        game.Scene.Interface.Paint(Canvas, list);
        // The fill is painted after the bar's background, so it is the last item in the list.
        PaintItem fill = list.Items[^1];
        // The clip is in pixels and the limits are in units. A value of 0.01 on a bar of 200 would
        // be 2 wide, yet at least 10 must show, while zero shows nothing.
        Assert.InRange(fill.Clip.Width / list.Scale, least, most);
    }

    /// <summary>A long list doesn't look into rows that are out of sight; they must be right when they come.</summary>
    [Fact]
    public void RowsThatScrollIntoSightShowWhatTheyHoldNow()
    {
        Element view = Make("View", Canvas.Transform, Anchor.Centre, Vector2.Zero);
        ScrollView scroll = view.Object.Add<ScrollView>();
        Transform rows = game.Scene.Create("Rows", view.Transform).Add<LayoutList>().Transform;
        for (int i = 0; i < 50; i++)
        {
            SceneObject row = game.Scene.Create($"Row {i}", rows);
            row.Add<LayoutList>();
            game.Scene.Create("Name", row.Transform).Add<Text>().Value = $"old {i}";
        }

        game.Frames(2);
        // Changed while the row is far below the view. Nothing that is in sight changes with it.
        rows.Child(49).Child(0).Object.Get<Text>()!.Value = "new";
        Assert.Equal(["old 0", "old 1"], Texts());
        // Zero is the lower end of the list, so the last two rows come into sight, and the changed
        // one must show its new text.
        scroll.ScrollPosition = Vector2.Zero;
        game.Frames(1);
        Assert.Equal(["old 48", "new"], Texts());

        string[] Texts() => [.. Letters().Select(static item => item.Text)];
    }

    /// <summary>Those in sight, line by line.</summary>
    private List<PaintItem> Letters()
    {
        // Arrange brings the layout up to date without a frame. Callers can change a size and look
        // at the lines at once, as the loop over the widths does.
        var list = new PaintList();
        game.Scene.Interface.Arrange();
        game.Scene.Interface.Paint(Canvas, list);
        return [.. list.Items.ToArray().Where(
            static item => item.Kind == PaintKind.Letters && item.Area.Intersect(item.Clip) is { Width: > 0f, Height: > 0f })];
    }

    /// <summary>
    /// The two margins differ, so an element that mixed up its axes would show it.
    /// </summary>
    private static Element Make(string name, Transform parent, Anchor anchor, Vector2 offset) =>
        parent.Scene.Create(name, parent).Add<Element>(element =>
        {
            (element.Anchor, element.Offset, element.Size) = (anchor, offset, new Vector2(100f, 40f));
            element.Margin = new Vector2(5f, 10f);
        });

    /// <summary>
    /// Carries two opposite corners to the screen and takes the difference, which is right only for
    /// elements that aren't turned. Rounding to two places lets whole rectangles be compared
    /// exactly.
    /// </summary>
    private static Rectangle Pixels(Element element)
    {
        Rectangle area = element.Area;
        Vector3 low = element.Transform.ToWorldPoint(new Vector3(area.X, area.Y, 0f));
        Vector3 high = element.Transform.ToWorldPoint(new Vector3(area.X + area.Width, area.Y + area.Height, 0f));
        return new Rectangle(MathF.Round(low.X, 2), MathF.Round(low.Y, 2), MathF.Round(high.X - low.X, 2), MathF.Round(high.Y - low.Y, 2));
    }
}
