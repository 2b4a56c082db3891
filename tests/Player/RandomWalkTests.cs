/*
 * Sends a copied character over the "walk-course" level for 120 seconds with random directions,
 * jumps, running and crouching. Once a second it gives a new order through the interface for
 * computer-steered characters, lets the game run and checks the place reached. Two counters,
 * hanging and attempts, carry over from second to second and tell a short jump or stop from a
 * lasting one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Somebody runs, jumps and crouches over everything there is, at any frame rate: it never falls through, hangs or gets stuck.
/// </summary>
public sealed class RandomWalkTests
{
    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData(1, 30, false)]
    [InlineData(2, 60, false)]
    [InlineData(3, 144, false)]
    [InlineData(4, 50, false)]
    [InlineData(5, 60, true)]
    public void GetsEverywhereAndOutAgain(int seed, int framesPerSecond, bool firstPerson)
    {
        using var game = TestGame.Load("walk-course");
        game.FrameLength = 1.0 / framesPerSecond;
        // The seed comes with the row, so a failed run can be repeated with the same orders.
        var random = new Random(seed);
        // The top of this slab is at Y = 0, so walking off the course doesn't count as falling
        // through.
        game.Scene.Create("More ground", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>(box => box.Size = new Vector3(200f, 1f, 200f));
        SceneObject walker = game.Scene.Copy(game.Scene.Templates.Find("character")!, new Vector3(0f, 0f, -3f), Quaternion.Identity);
        playerController controller = walker.Get<playerController>()!;
        controller.usedByAI = true;
        controller.checkAnimatorIsEnabled(firstPerson);
        var request = new AINavMeshMoveInfo();
        Vector3 anchor = walker.Transform.Position;
        int attempts = 0, hanging = 0;
        for (int second = 0; second < 120; second++)
        {
            float angle = (float)(random.NextDouble() * Math.Tau);
            // More than 25 m from the origin he is sent straight back, otherwise in a random
            // direction.
            bool isFar = walker.Transform.Position.Length() > 25f;
            request.moveInput = isFar ? -walker.Transform.Position.Normalized() with { Y = 0f }
                : new Vector3(MathF.Sin(angle), 0f, MathF.Cos(angle));
            request.jumpInput = random.Next(2) == 0;
            controller.Move(request);
            controller.setRunnningState(random.Next(4) == 0);
            if (random.Next(6) == 0)
            {
                controller.crouch();
            }

            game.Run(1);
            Vector3 place = walker.Transform.Position;
            Assert.True(Maths.IsFinite(place) && place.Y > -0.5f, $"fell through to {place} after {second} s");
            // Counts seconds in a row that end off the ground. A jump may account for one or two;
            // the fourth fails.
            hanging = controller.playerOnGround ? 0 : hanging + 1;
            Assert.True(hanging < 4, $"hangs in the air at {place} after {second} s");
            // The anchor moves once he is more than 0.5 m from it. At 0.3 m a second he passes
            // that after two seconds and the count returns to 0; twelve seconds near one anchor
            // fail.
            attempts = Vector3.Distance(anchor, place) > 0.5f ? 0 : attempts + 1;
            anchor = attempts == 0 ? place : anchor;
            Assert.True(attempts < 12, $"is stuck at {place} after {second} s");
        }
    }
}
