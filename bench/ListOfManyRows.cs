/*
 * Times the interface work for a long scrolling list that stays as it is. The constructor builds a
 * canvas with a scroll view, and in it 300 button rows. RunEngine goes through what a window needs
 * for a picture: advance the scene, arrange the elements, then paint the canvas into one paint
 * list that all runs share.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>
/// A frame, with all that a window asks of the interface, of an inventory whose list has 300 rows of an icon and two texts. Nothing
/// changes.
/// </summary>
internal sealed class ListOfManyRows : Allowance
{
    private readonly Scene scene = new();
    private readonly PaintList list = new();
    private readonly Canvas canvas;

    public ListOfManyRows()
    {
        scene.Screen.Width = 1280;
        scene.Screen.Height = 720;
        canvas = scene.Create("Canvas").Add<Canvas>();
        SceneObject view = scene.Create("View", canvas.Transform);
        view.Add<ScrollView>();
        view.Get<Element>()!.Size = new Vector2(400f, 500f);
        SceneObject rows = scene.Create("Rows", view.Transform);
        rows.Add<LayoutList>();
        for (int i = 0; i < 300; i++)
        {
            SceneObject row = scene.Create($"Row {i}", rows.Transform);
            row.Add<Button>();
            row.Add<LayoutList>().IsHorizontal = true;
            scene.Create("Icon", row.Transform).Add<Image>().Element.Size = new Vector2(32f, 32f);
            scene.Create("Name", row.Transform).Add<Text>().Value = "One of many things";
            scene.Create("Amount", row.Transform).Add<Text>().Value = $"{i}";
        }

        // The middle of the screen of 1280 by 720, set once, so the pointer rests during all runs.
        scene.Input.MoveMouse(new Vector2(640f, 360f));
    }

    protected override double Seconds => 0.5e-3;

    public override void RunEngine()
    {
        scene.Frame(1 / 60.0);
        // Before painting, so that the picture is made from the places of this frame.
        scene.Interface.Arrange();
        scene.Interface.Paint(canvas, list);
    }
}
