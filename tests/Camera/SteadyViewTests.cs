using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A camera that nobody notices: the picture never jumps, whatever the frame rate and whatever the character walks over.</summary>
public sealed class SteadyViewTests
{
    /// <summary>Up the stairs and a ramp, through the door of the cloister and round its pillars.</summary>
    private static readonly Vector2[] Tour =
    [
        new(-5f, -33f), new(-15f, -27f), new(-26f, -23.5f), new(-26f, -16f), new(-28f, -2f), new(-28f, 4f), new(-27f, 6f), new(-27f, 9f),
        new(-34f, 9f), new(-34f, 15.4f), new(-29.5f, 13.5f), new(-27f, 10f), new(-27f, 5f), new(-20f, 5f),
    ];

    /// <summary>The stairs down are the hard part: they rise between the character and the camera.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void RunsUpAndDownStairsWithoutAJerk(int framesPerSecond)
    {
        using TestGame game = TestGame.Load("on-foot");
        game.FrameLength = 1.0 / framesPerSecond;
        Transform view = game.Scene.Find<playerCamera>()!.mainCamera!.Transform;
        Transform player = game.Scene.Find<playerController>()!.Transform;
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1.5);
        Vector3 place = view.Position;
        Vector3? move = null;
        while (player.Position.Z < 12f)
        {
            game.Frames(1);
            Vector3 now = view.Position - place;
            Assert.True((now - (move ?? now)).Length() < 0.15f,
                $"from a move of {move} to {now} when the character is at {player.Position}");
            (place, move) = (view.Position, now);
        }
    }

    /// <summary>Seen from the character's head, the camera may draw nearer where it is narrow, but in a glide.</summary>
    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void GoesOnATourOfTheTrainingGroundWithoutAJump(int framesPerSecond)
    {
        using TestGame game = TestGame.Load("training-ground");
        game.FrameLength = 1.0 / framesPerSecond;
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        playerInputManager input = rig.playerInput!;
        Transform pivot = rig.getPivotCameraTransform()!, view = rig.getMainCamera()!.Transform, player = input.Transform;
        game.Run(0.5);
        input.manualControlActive = true;
        input.manualMovementVerticalInput = 1f;
        Vector3 place = pivot.ToLocalPoint(view.Position), move = Vector3.Zero;
        foreach (Vector2 goal in Tour)
        {
            game.RunUntil(() => SteerTo(goal), atMost: 15, $"is at {goal}");
        }

        bool SteerTo(Vector2 goal)
        {
            Vector3 now = pivot.ToLocalPoint(view.Position);
            Assert.True((now - place - move).Length() < 0.5f, $"from {place} to {now} when the character is at {player.Position}");
            (place, move) = (now, now - place);
            Vector3 way = new Vector3(goal.X, 0f, goal.Y) - (player.Position with { Y = 0f });
            input.manualMouseHorizontalInput = Maths.Clamp(Maths.SignedAngle(rig.Transform.Forward, way, Vector3.UnitY) / 40f, -0.6f, 0.6f);
            return way.Length() < 0.7f;
        }
    }
}
