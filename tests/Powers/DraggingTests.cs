/*
 * Lets the hero take hold of a heavy crate in a level called "dragging" and checks how both move,
 * and how the hold ends. The tests share no state: each loads its own game and disposes of it at
 * its end. Most begin with takeHold, which walks him up to the crate and fails on the spot if he
 * doesn't get it. After that they steer with keys, or move and fell him directly, and compare
 * positions in the world, where the way from him to the crate runs along Z.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Pushing and pulling a crate that nobody lifts.</summary>
public sealed class DraggingTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    [Fact]
    public void ACrateAtAnAngleSquaresUpAndIsPushedAndPulled()
    {
        using TestGame game = TestGame.Load("dragging");
        Transform crate = game["Heavy Crate"].Transform, hero = game[Hero].Transform;
        takeHold(game);
        // The angle is taken in the horizontal plane, so a slight tilt of either doesn't count. It
        // shows that taking hold has lined the two up.
        Assert.InRange(MathF.Abs(Maths.SignedAngleOnPlane(hero.Forward, crate.Forward, Vector3.UnitY)), 0f, 4f);

        // The distance at the start is the measure for the hold: after two seconds of pushing, the
        // gap may differ by 0.25 m at most, or he has run into the crate or lost it. The ranges
        // for the way itself are wide, 0.6 to 1.5 m for the push.
        float start = crate.Position.Z, distance = crate.Position.Z - hero.Position.Z;
        game.Hold(2, KeyCode.W);
        float pushed = crate.Position.Z;
        Assert.InRange(pushed - start, 0.6f, 1.5f);
        Assert.Equal(distance, pushed - hero.Position.Z, 0.25f);
        game.Hold(2.5, KeyCode.S);
        Assert.InRange(pushed - crate.Position.Z, 0.6f, 1.8f);
        // A dot product above 0.95 allows him about 18 degrees off the line.
        Assert.True(Vector3.Dot(hero.Forward, Vector3.UnitZ) > 0.95f, "whoever pulls looks at what he pulls");

        game.Tap(KeyCode.E);
        game.Run(0.3);
        playerController character = game.Get<playerController>(Hero);
        // Letting go must give back what the hold took: hands and jumping are free for others to
        // claim, and walking speed and the way he looks are as usual.
        Assert.True(character.isFree(claims.hands | claims.jumping));
        Assert.Equal((1f, false), (character.walkSpeed, character.lookAlwaysInCameraDirection));
    }

    /// <summary>It follows him an arm's length behind, and his back has to bend for that.</summary>
    [Fact]
    public void HisHandsLieOnItWhileHePulls()
    {
        using TestGame game = TestGame.Load("dragging");
        takeHold(game);
        Transform hand = game.Get<playerController>(Hero).animator!.Bone(HumanBone.RightHand)!;
        Transform grip = game["Heavy Crate/Grips/Right Hand"].Transform;
        // S stays down while the hand is measured ten times, 0.15 s apart. The grip moves with the
        // crate, so a hand that lags behind at some stage of the pull is caught, not just one that
        // is off at the end.
        game.Scene.Input.Press(KeyCode.S);
        for (int i = 0; i < 10; i++)
        {
            game.Run(0.15);
            Assert.InRange(Vector3.Distance(hand.Position, grip.Position), 0f, 0.05f);
        }
    }

    [Theory]
    [InlineData(-1.1f)]
    [InlineData(1.1f)]
    public void WhoTakesItFromTheSideTurnsToItAndIsNotShovedAway(float side)
    {
        using TestGame game = TestGame.Load("dragging");
        Transform crate = game["Heavy Crate"].Transform, hero = game[Hero].Transform;
        game.Run(0.5);
        // He is put 1.1 m to one side, so that he has to turn to reach the crate. Within 0.4 m he
        // may shift his feet, but not be carried to the middle. Height is taken out of the
        // direction to the crate before it is compared, and 0.97 allows about 14 degrees.
        hero.Position = new Vector3(side, 0f, -2.4f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(2);
        Assert.True(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
        Assert.True(Vector3.Distance(hero.Position, new Vector3(side, 0f, -2.4f)) < 0.4f, $"he is at {hero.Position}");
        Assert.True(Vector3.Dot(hero.Forward, (crate.Position - hero.Position).OnPlane(Vector3.UnitY).Normalized()) > 0.97f,
            $"he looks {hero.Forward}");
    }

    /// <summary>However it ends, the next press takes hold again.</summary>
    [Fact]
    public void ACrateStopsAtAWallAndWhoeverIsTornAwayLetsGo()
    {
        using TestGame game = TestGame.Load("dragging");
        Transform crate = game["Heavy Crate"].Transform, hero = game[Hero].Transform;
        dragObjectSystem drag = game.Get<dragObjectSystem>("Heavy Crate");
        takeHold(game);
        SceneObject lamp = game["Heavy Crate/Lamp"];
        game.Hold(1, KeyCode.W);
        // The lamp is read twice: dark while the crate still moves, lit once it stands at the
        // wall. Thirteen more seconds of pushing are plenty to get there, and his height must stay
        // near zero, so the pressure neither lifts him nor sinks him.
        Assert.False(lamp.IsActive);
        game.Hold(13, KeyCode.W);
        Assert.True(lamp.IsActive, "nothing tells of the wall");
        Assert.InRange(crate.Position.Z, 3f, 3.4f);
        Assert.InRange(hero.Position.Z, 1.8f, 2.7f);
        Assert.InRange(hero.Position.Y, -0.05f, 0.05f);

        // He is set back 1.2 m at one stroke, with no key pressed, and the hold must end by
        // itself. Then he walks up again, and a single press has to be enough.
        hero.Position -= new Vector3(0f, 0f, 1.2f);
        game.Run(0.3);
        Assert.False(drag.objectGrabbed);
        Assert.False(lamp.IsActive, "nobody drags it any more");
        game.Hold(0.5, KeyCode.W);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.True(drag.objectGrabbed);
    }

    /// <summary>Nobody holds it then, also where an event had made him take hold.</summary>
    [Fact]
    public void OnePressTakesHoldInALoadedGame()
    {
        using TestGame game = TestGame.LoadToSave("dragging");
        game[Hero].Transform.Position = new Vector3(0f, 0f, -2.4f);
        game.Run(0.5);
        // The hold comes from the device and not from the key. Were it still counted after
        // loading, the one press of E would let go and the last check would fail.
        game.Get<electronicDevice>("Heavy Crate/Use").activateDevice();
        game.Run(1);
        Assert.True(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
        game.SaveAndLoad();
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
    }

    [Fact]
    public void NobodyWalksThroughWhatHeDrags()
    {
        using TestGame game = TestGame.Load("dragging");
        Transform crate = game["Heavy Crate"].Transform, hero = game[Hero].Transform;
        takeHold(game);
        game.Scene.Input.Press(KeyCode.D);
        for (int i = 0; i < 150; i++)
        {
            // The mouse swings for 30 frames one way and 30 the other while he walks sideways, so
            // the crate and he keep turning against each other.
            game.Scene.Input.MoveMouseBy(new Vector2(i % 60 < 30 ? 60f : -60f, 0f));
            game.Frames(1);
            // His place is measured in the crate's own space, so its rotation doesn't matter. He
            // must be outside a square reaching 0.6 from the middle: (0.1, -0.9) passes, (0.5,
            // 0.5) does not.
            Vector3 place = crate.ToLocalPoint(hero.Position + Vector3.UnitY * 0.2f);
            Assert.True(MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Z)) > 0.6f, $"he is in it at {place}");
        }
    }

    /// <summary>The body lies where he fell, and there he gets up.</summary>
    [Theory]
    [InlineData("knocked over")]
    [InlineData("put to sleep")]
    [InlineData("killed")]
    public void WhoFallsWithACrateInHandGetsUpWhereHeFell(string how)
    {
        using TestGame game = TestGame.Load("dragging");
        // Hero and crate are moved by the same 6 m, which keeps the approach in takeHold as it
        // was. It also makes a return to the level's starting place stand out, since that lies
        // well beyond the 2 m allowed below.
        game[Hero].Transform.Position += new Vector3(0f, 0f, -6f);
        game["Heavy Crate"].Transform.Position += new Vector3(0f, 0f, -6f);
        takeHold(game);
        game.Hold(0.5, KeyCode.W);
        Vector3 place = game[Hero].Transform.Position;
        ragdollActivator body = game.Get<ragdollActivator>(Hero);
        if (how == "killed")
        {
            game.Get<health>(Hero).takeHealth(1000f);
            game.Run(2);
            body.getUp();
        }
        else if (how == "put to sleep")
        {
            body.sedateCharacter(0f, sedateUntilReceiveDamage: false, 1f);
        }
        else
        {
            body.pushCharacter(Vector3.UnitX);
        }

        // The short run comes first so that the fall has registered; otherwise the wait for isDown
        // to end could be over before it began.
        game.Run(0.2);
        game.RunUntil(() => !game.Get<playerController>(Hero).isDown, atMost: 15);
        game.Run(1);
        Assert.True(Vector3.Distance(game[Hero].Transform.Position, place) < 2f,
            $"fell at {place}, stands at {game[Hero].Transform.Position}");
    }

    /// <summary>Nothing else is offered while both hands are on the crate.</summary>
    [Fact]
    public void TheKeyLetsGoOfTheCrateWhateverLiesBeside()
    {
        using TestGame game = TestGame.Load("dragging");
        takeHold(game);
        Transform hero = game[Hero].Transform;
        // What lies half a metre to his right is a copy of the template "dropped-key", near enough
        // to compete for the same key. It must still exist after the press, while the crate is let
        // go.
        SceneObject battery = game.Scene.Copy(
            game.Scene.Templates.Find("dropped-key")!, hero.Position + (hero.Right * 0.5f), Quaternion.Identity);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
        Assert.True(battery.IsAlive());
    }

    /// <summary>
    /// Expects him to stand before the crate and face it, since he just walks ahead for 0.3 s
    /// before the press. The 1.5 s afterwards let him and the crate line up, so callers may measure
    /// at once.
    /// </summary>
    private static void takeHold(TestGame game)
    {
        game.Run(0.5);
        game.Hold(0.3, KeyCode.W);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.True(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
    }
}
