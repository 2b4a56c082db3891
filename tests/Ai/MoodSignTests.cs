/*
 * Checks that a sign made of a shape and a canvas turns its front to whichever camera draws it.
 * One camera stays put while the other takes a different place in each case, and both look at the
 * same sign in the same state. The facing is worked out per view, from the instance of the sheet
 * and the board of the canvas, and compared with the direction to that camera.
 */
using Tarnwick.Desktop;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Signs over a head that aren't words.</summary>
public sealed class MoodSignTests
{
    /// <summary>Two look at it from two sides: both see its front, upright.</summary>
    [Theory]
    [InlineData(0f, 0f, -8f)]
    [InlineData(8f, 3f, 0f)]
    [InlineData(-5f, 1f, 6f)]
    public void ShapesAndPicturesTurnToEachViewer(float x, float y, float z)
    {
        using TestGame game = TestGame.FromText("""
            {
              "objects": [
                { "name": "One", "position": [3, 0, -5], "Camera": {} },
                { "name": "Other", "Camera": {} },
                {
                  "name": "Mood", "position": [0, 2, 0], "rotation": 130,
                  "characterStateIconSystem": { "characterStateInfoList": [{ "name": "Wondering", "iconGameObjectThirdPerson": "Sign" }] },
                  "children": [{
                    "name": "Sign", "active": false,
                    "children": [
                      { "name": "Sheet", "position": [0, 0.5, 0], "MeshRenderer": { "shape": "box", "size": [0.6, 0.6, 0.02] } },
                      { "name": "Picture", "position": [0, 0.5, 0], "scale": 0.01, "Canvas": { "mode": "world", "referenceSize": [60, 60] } },
                    ],
                  }],
                },
              ],
            }
            """);
        game.Get<characterStateIconSystem>("Mood").setCharacterStateIcon("Wondering");
        game.Frames(2);
        Transform viewer = game["Other"].Transform, sign = game["Mood/Sign"].Transform;
        // No frame runs after this move, so a sign that turned only during updates would face the
        // wrong way here.
        viewer.Position = new Vector3(x, y, z);
        viewer.Rotation = Rotation.Look(sign.Position - viewer.Position);
        DrawnSurface sheet = DrawnSurface.Of(game.Get<MeshRenderer>("Mood/Sign/Sheet"));
        sheet.Refresh();
        foreach (string name in (string[])["One", "Other"])
        {
            Camera camera = game.Get<Camera>(name);
            var view = new View(camera);
            Instance drawn = sheet.InstanceIn(in view);
            // The front is the -Z side. Subtracting the image of the origin leaves a pure
            // direction, without the sheet's position.
            Vector3 front = drawn.ToWorld(-Vector3.UnitZ) - drawn.ToWorld(Vector3.Zero);
            Assert.Equal(0f, Maths.Angle(front, camera.Transform.Position - sign.Position), 1f);
            // The sheet hangs 0.5 above the sign's own origin, so a sign turned upside down would
            // put it below.
            Assert.True(drawn.ToWorld(Vector3.Zero).Y > sign.Position.Y + 0.3f);

            Board board = Board.Of(game.Get<Canvas>("Mood/Sign/Picture"), in view);
            // Up times Right gives the same front as for the sheet: with Up = Y and Right = X the
            // product is -Z.
            Assert.Equal(0f, Maths.Angle(Vector3.Cross(board.Up, board.Right), front), 1f);
            Assert.True(board.Up.Y > 0f);
        }
    }
}
