using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>Somebody at keyboard and mouse who turns to where the way goes on and walks there.</summary>
public sealed class Newcomer(TestGame game, string player = "Game/Players/Player 1")
{
    private const float DegreesPerCount = 0.5f;

    private readonly Transform view = game[$"{player}/Camera Rig"].Transform;

    public playerController Body { get; } = game.Get<playerController>($"{player}/Character");

    public Vector3 Place => Body.Transform.Position;

    /// <summary>Walks straight to a place of the map. Fails with where it got stuck.</summary>
    /// <param name="near">Close enough, in metres.</param>
    public void WalkTo(float x, float z, float near = 0.7f, double atMost = 15)
    {
        game.Scene.Input.Press(KeyCode.W);
        double passed = 0;
        while (Away(x, z) > near)
        {
            if ((passed += game.FrameLength) > atMost)
            {
                throw new XunitException($"On the way to ({x}, {z}) it got stuck at {Place}");
            }

            LookTo(x, z);
            game.Frames(1);
        }

        game.Scene.Input.Release(KeyCode.W);
    }

    public float Away(float x, float z) => Vector2.Distance(new Vector2(x, z), new Vector2(Place.X, Place.Z));

    /// <summary>Turns the mouse a little towards a place, as a hand does.</summary>
    public void LookTo(float x, float z)
    {
        float wanted = MathF.Atan2(x - Place.X, z - Place.Z) * Maths.RadiansToDegrees;
        float missing = Maths.AngleDifference(view.EulerAngles.Y, wanted);
        game.Scene.Input.MoveMouseBy(new Vector2(Math.Clamp(missing * DegreesPerCount, -30f, 30f), 0f));
    }

    /// <summary>Runs towards a place and jumps off when it comes to an edge there.</summary>
    public void LeapTo(float fromX, float fromZ, float x, float z, float near = 0.8f)
    {
        WalkTo(fromX, fromZ, 0.35f);
        Face(x, z);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.12);
        game.Tap(KeyCode.Space);
        WalkTo(x, z, near, atMost: 3);
        game.RunUntil(() => Body.playerOnGround, 2);
    }

    public void Face(float x, float z)
    {
        for (int i = 0; i < 50; i++)
        {
            LookTo(x, z);
            game.Frames(1);
        }
    }
}
