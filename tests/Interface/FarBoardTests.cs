/*
 * Puts a small board some 350 units out on two axes and checks that its corners, as worked out for
 * drawing, still lie in its plane and at the right distance from its middle.
 */
using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class FarBoardTests
{
    /// <summary>Where numbers are large, steps between points are rough: a board could lean into what carries it, and flicker.</summary>
    [Fact]
    public void ABoardAtTheEdgeOfALargeLevelIsAsFlatAsInItsMiddle()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Camera", "position": [349, 25, -351], "Camera": {} },
                {
                  "name": "Board", "position": [346.3, 24.2, -343.7], "rotation": -24, "scale": 0.0055,
                  "Canvas": { "mode": "world", "referenceSize": [450, 196] },
                  "children": [{ "name": "Words", "Element": { "anchor": "stretch" }, "Text": "Follow the road" }],
                },
              ],
            }
            """);
        game.Frames(1);
        Canvas canvas = game.Get<Canvas>("Board");
        var view = new View(game.Get<Camera>("Camera"));
        Board board = Board.Of(canvas, in view);
        foreach (Vector2 corner in (Vector2[])[new(-225f, -98f), new(225f, -98f), new(-225f, 98f), new(225f, 98f)])
        {
            // FindPlace answers as seen from the eye. Adding the eye and taking away the board's
            // position gives the way from the board's middle to the corner.
            Vector3 place = board.FindPlace(corner * canvas.Scale) + view.Eye - canvas.Transform.Position;
            Assert.Equal(0f, Vector3.Dot(place, canvas.Transform.Forward), 0.0005f);
            // The corner (225, 98) is about 245.4 long, and at a scale of 0.0055 that makes about
            // 1.35 units in the world.
            Assert.Equal(corner.Length() * 0.0055f, place.Length(), 0.0005f);
        }

        var list = new PaintList();
        game.Scene.Interface.Paint(canvas, list);
        // The board is turned by -24 degrees, but what is painted on it carries no turn of its
        // own.
        Assert.True(list.Items[0].Turn.IsIdentity);
    }
}
