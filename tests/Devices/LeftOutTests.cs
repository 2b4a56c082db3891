/*
 * Sets values of platforms, ziplines and pickups to zero, as a level does that doesn't name them,
 * and checks that a full round still works: fall and return, ride and return, flight and arrival.
 * A last test builds a looped spline from text and checks that its ends meet.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a level leaves out is 0, and the rest works all the same.</summary>
public sealed class LeftOutTests
{
    [Fact]
    public void APlatformWithoutATimeToRestFalls()
    {
        using TestGame game = TestGame.Load("platforms");
        fallingPlatform trap = game.Get<fallingPlatform>("Trap");
        // Zero is set before the first frame runs, so the platform knows no other value while it
        // plays.
        trap.timeToBackInPosition = 0f;
        game.Run(0.3);
        float height = trap.Transform.Position.Y;
        // The player is set just above the platform, and his weight starts the fall.
        game.Scene.Find<playerController>()!.Transform.Position = trap.Transform.Position + new Vector3(0f, 0.2f, 0f);
        game.RunUntil(() => trap.Transform.Position.Y < height - 1f, 3);
        // Coming back to within 0.05 of the old height proves that the fall wasn't final.
        game.RunUntil(() => trap.Transform.Position.Y > height - 0.05f, 8);
    }

    /// <summary>The least speed is enough for the way back, too.</summary>
    [Fact]
    public void AZiplineWithALeastSpeedAloneIsRiddenAgainAndAgain()
    {
        using TestGame game = TestGame.Load("zipline");
        zipline cable = game.Get<zipline>("Zipline");
        (cable.speed, cable.minSpeed, cable.maxSpeed) = (0f, 9f, 0f);
        game.Run(0.3);
        SceneObject player = game.Scene.Find<playerController>()!.Object;
        Vector3 start = game["Zipline/Carriage"].Transform.Position;
        // The second ride fails if the first leaves the carriage away from its start or the cable
        // in use.
        for (int ride = 0; ride < 2; ride++)
        {
            player.Transform.Position = new Vector3(0f, 4f, -21.6f);
            game.Run(0.4);
            game.Tap(KeyCode.E);
            game.RunUntil(() => cable.usingZipline, 1);
            game.RunUntil(() => !cable.usingZipline, 12);
            // He began at -21.6, so beyond 10 he has been carried along and not dropped on the
            // way.
            Assert.True(player.Transform.Position.Z > 10f);

            // Hidden on its way back, it goes on from there.
            game.Run(1);
            // Switching off stops the way back halfway; it must go on after switching on, within
            // the 12 allowed below.
            cable.Object.SetActive(false);
            game.Run(0.2);
            cable.Object.SetActive(true);
            game.RunUntil(() => Vector3.Distance(start, game["Zipline/Carriage"].Transform.Position) < 0.2f, 12);
        }
    }

    /// <summary>It doesn't fly after him for ever.</summary>
    [Fact]
    public void APickupThatNeedsToComeAllTheWayArrives()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.3);
        Transform player = game.Scene.Find<playerController>()!.Transform;
        // The damage gives the medkit something to heal.
        player.Get<health>()!.takeConstantDamage(50f);
        SceneObject medkit = game.Scene.Copy(
            game.Scene.Templates.Find("health-pickup")!, player.Position + (player.Forward * 2f), Quaternion.Identity);
        // With a distance of zero the pickup has to reach the player himself, who walks towards it
        // with W held down.
        medkit.Get<pickUpObject>()!.distanceToByUsed = 0f;
        game.Frames(2);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => !medkit.IsAlive(), 4);
    }

    /// <summary>Its last joint is its first.</summary>
    [Fact]
    public void ASplineThatIsARingInALevelCloses()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [{ "name": "Way", "BezierSpline": { "loop": true, "points": [[0,0,0],[0,0,1],[1,0,2],[2,0,2],[3,0,2],[4,0,1],[4,0,0]] } }] }
            """);
        game.Frames(1);
        BezierSpline way = game.Get<BezierSpline>("Way");
        // The last point in the text is (4, 0, 0) and the first (0, 0, 0); with the loop set, both
        // ends must be exactly the same point.
        Assert.Equal(way.GetPoint(0f), way.GetPoint(1f));
    }
}
