/*
 * Tries each deed of a table in a fresh game, once in the open and once with a wall in the way. In
 * the open it must work, or a deed that does nothing would pass as one that was stopped. Behind
 * the wall it must fail, unless the table gives a reason why it goes through. Reaches sets up the
 * room, places the wall, does the deed and asks the deed's own test for the result. The punch is
 * tried again at several frame rates.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What hurts, takes, uses, heals, photographs, marks or scans: whoever does it reaches nothing behind a wall.</summary>
public sealed class ThroughWallsTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>Each with something that it reaches where nothing stands between.</summary>
    private static readonly Dictionary<string, Deed> Deeds = new()
    {
        ["a punch"] = new("fists", new(0f, 0f, -0.36f), static armed => Repeat(armed, 8, KeyCode.F), static game => IsHurt(game, "dummy")),
        ["a punch with open eyes"] = new("fists", new(0f, 0f, -0.36f), static armed =>
        {
            armed.Game.Tap(KeyCode.V);
            armed.Game.Run(0.7);
            Repeat(armed, 8, KeyCode.Mouse0);
        }, static game => IsHurt(game, "dummy")),
        ["a blow with a rifle"] = new("weapons", default, static armed =>
        {
            armed.Draw("Rifle");
            armed.Game.Run(1);
            // The blow is called directly, after a second for drawing the rifle.
            armed["Rifle"].walkOrMeleeAttackWeaponPosition();
            armed.Game.Run(1);
        }, static game => IsHurt(game, "Target"), static armed =>
        {
            // The target's middle is 1 ahead and it is 0.2 deep, so its front is at 0.9. The wall
            // at 0.8 is 0.06 thick and ends at 0.83, which leaves a narrow gap between them.
            Transform body = armed.Player.Transform;
            SceneObject target = armed.Game.Scene.Create("Target", body.Position + body.Forward + Vector3.UnitY);
            target.Add<BoxCollider>().Size = new Vector3(0.6f, 2f, 0.2f);
            target.Add<health>();
            return body.Position + (body.Forward * 0.8f);
        }),
        ["a shot"] = new("healing", new(0f, 0f, 1f), static armed =>
        {
            armed.Weapons.pickWeapon("Pistol");
            armed.TakeUp("Pistol");
            armed.AimAt("Guard");
            Repeat(armed, 5, KeyCode.Mouse0);
        }, static game => IsHurt(game, "Guard")),
        ["a healer"] = new("healing", new(0f, 0f, 1f), static armed =>
        {
            // The friend doesn't start in full health, so this deed asks for a health above 55
            // where others ask who is hurt.
            armed.TakeUp("Healer");
            armed.AimAt("Friend");
            armed.Game.Hold(2, KeyCode.Mouse0);
        }, static game => game.Get<health>("Friend").healthAmount > 55f),
        ["a turret"] = new("turret", new(0f, 0f, 0f), static armed =>
        {
            // He is moved only now, after the wall has been placed and turned. From z -3 the wall
            // at 0 is between him and what lies beyond, and 4 seconds give the turret time to
            // fire.
            armed.Player.Transform.Position = new Vector3(0f, 0f, -3f);
            armed.Game.Run(4);
        }, static game => IsHurt(game, Hero)),
        ["a guard's eyes"] = new("guard", new(0f, 0f, 3f), static armed =>
        {
            armed.Player.Transform.Position = new Vector3(0f, 0f, 6f);
            armed.Game.Run(2.5);
        }, static game => game.Get<findObjectivesSystem>("Guard").onSpotted),
        ["hands"] = new("taking-things", default, static armed =>
        {
            armed.Game.Run(0.5);
            armed.Game.Tap(KeyCode.G);
            armed.Game.Run(1);
        }, static game => game.Get<grabObjects>(Hero).grabbed, static armed => Between(armed, "Crate")),
        ["a gravity gun"] = new("gravity-gun", new(0f, 0f, 0f), static armed =>
        {
            armed.TakeUp("Gravity Gun");
            armed.AimAt("Crate", 0f);
            armed.Game.Tap(KeyCode.Mouse0);
            armed.Game.Run(1);
        }, static game => heldThing.Of(game["Crate"]) != null),
        ["a power that lifts all around"] = new("telekinesis", new(0f, 0f, -4.4f), static armed =>
        {
            armed.Game.Tap(KeyCode.Mouse0);
            armed.Game.Run(1);
        }, static game => heldThing.Of(game["Crate 3"]) != null),
        ["a power that draws all to a point"] = new("push-and-pull", new(3f, 0f, -4.2f), static armed =>
        {
            armed.Game.Tap(KeyCode.Alpha6);
            armed.Game.Tap(KeyCode.Mouse0);
            armed.Game.Run(1);
        }, static game => heldThing.Of(game["Crate 1"]) != null),
        ["a power that pushes"] = new("push-and-pull", new(0f, 0f, -0.3f), static armed =>
        {
            // This puts him 0.9 before the wall at z -0.3. The short wait lets him come to rest
            // before he pushes.
            armed.Player.Transform.Position = new Vector3(0f, 0f, -1.2f);
            armed.Game.Run(0.4);
            armed.Game.Tap(KeyCode.Mouse0);
            armed.Game.Run(1);
        }, static game => game.Get<playerController>("Guard").isPlayerDead()),
        ["control from afar"] = new("remote-control", new(0f, 0f, -1.5f), static armed => armed.Game.Tap(KeyCode.Semicolon),
            static game => game.Get<overrideElementControlSystem>(Hero).usingOverride),
        ["a scan"] = new("scan-visor", new(0f, 0f, 0f), static armed =>
        {
            armed.Game.Tap(KeyCode.Mouse2);
            armed.Game.Run(0.5);
            armed.Game.Hold(2.2, KeyCode.Mouse2);
        }, static game => game.Get<scanElementInfo>("Robot").isScanned()),
        ["a lever"] = new("explosions", default, static armed =>
        {
            // He stands 1.1 before the lever and the wall 0.5 before it, so 0.6 lies between him
            // and the wall. Whether he reached the lever shows in the harm done to "At 2".
            armed.Player.Transform.Position = armed.Game["Lever/Use"].Transform.Position + new Vector3(0f, -0.6f, -1.1f);
            armed.Game.Run(0.4);
            armed.Game.Tap(KeyCode.E);
            armed.Game.Run(0.5);
        }, static game => IsHurt(game, "At 2"),
            static armed => armed.Game["Lever/Use"].Transform.Position + new Vector3(0f, -0.6f, -0.5f)),
        ["a blast"] = new("explosions", new(-1f, 0f, 0f), static armed =>
        {
            // The one deed with a reason, so with a wall too it has to hurt somebody.
            armed.Game.Get<explosiveBarrel>("Barrel").explodeBarrel();
            armed.Game.Run(0.5);
        }, static game => IsHurt(game, "At 2"), Why: "it goes round and shakes what stands behind: barrels clear out a hut"),
    };

    /// <summary>
    /// Only names go to the test runner, as the deeds hold delegates, which it can't write down to
    /// list cases one by one.
    /// </summary>
    public static TheoryData<string> Names => [.. Deeds.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void AWallKeepsWhatIsBehindIt(string name)
    {
        Deed deed = Deeds[name];
        Assert.True(Reaches(deed, hasWall: false), "it reaches nobody");
        // Without a reason the wall must stop the deed, with one the deed must get through. If a
        // blast were stopped some day, this would fail too.
        Assert.Equal(deed.Why != null, Reaches(deed, hasWall: true));
    }

    /// <summary>A fist moves farther in a long frame, and is seen in other places in each.</summary>
    [Theory]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    public void AWallStopsAPunchAtAnyPace(int framesASecond) => Assert.False(Reaches(Deeds["a punch"], hasWall: true, 1.0 / framesASecond));

    /// <summary>
    /// The order matters: Prepare may create the target and tells where the wall goes, the wall
    /// needs the player's place, and the deed comes last because it may move him.
    /// </summary>
    private static bool Reaches(Deed deed, bool hasWall, double? frameLength = null)
    {
        using var armed = new ArmedGame(deed.Room);
        armed.Game.FrameLength = frameLength ?? armed.Game.FrameLength;
        armed.Game.Run(0.5);
        // Prepare has the last word on the place. Deeds that have it leave their Wall at default.
        Vector3 foot = deed.Prepare?.Invoke(armed) ?? deed.Wall;
        if (hasWall)
        {
            // Height is taken out, so that the wall stands upright and turns its broad side to
            // him.
            Vector3 way = (foot - armed.Player.Transform.Position).OnPlane(Vector3.UnitY);
            // For the blast what matters is the line from barrel to victim and not the player, so
            // its wall gets a fixed turn. The lever is in the same room but has no reason, and its
            // wall faces him.
            bool isAcross = deed.Room == "explosions" && deed.Why != null;
            // The middle is 1.5 above the foot and the wall 3 high, so it reaches from the foot up
            // without a gap. At 12 wide it leaves no short way round.
            SceneObject wall = armed.Game.Scene.Create("Wall", foot + (Vector3.UnitY * 1.5f));
            wall.Transform.Rotation = isAcross ? Rotation.Euler(0f, 90f, 0f) : Rotation.Look(way);
            wall.Add<BoxCollider>().Size = new Vector3(12f, 3f, 0.06f);
            armed.Game.Frames(2);
        }

        deed.Do(armed);
        return deed.Reached(armed.Game);
    }

    private static Vector3 Between(ArmedGame armed, string thing)
    {
        Vector3 place = armed.Player.Transform.Position;
        // Six tenths of the way, at his own height: with a thing 2 away the wall stands 1.2 from
        // him.
        return Vector3.Lerp(place, armed.Game[thing].Transform.Position, 0.6f) with { Y = place.Y };
    }

    private static void Repeat(ArmedGame armed, int times, KeyCode key)
    {
        for (int i = 0; i < times; i++)
        {
            armed.Game.Tap(key);
            // Time for one blow or shot to finish before the next key press.
            armed.Game.Run(0.3);
        }
    }

    /// <summary>
    /// Measured against the figure's own maximum, so it must begin in full health. One that starts
    /// with less would count as hurt before anything happened.
    /// </summary>
    private static bool IsHurt(TestGame game, string who) => game.Get<health>(who) is var life && life.healthAmount < life.maxhealthAmount;

    /// <param name="Room">Where it works.</param>
    /// <param name="Wall">The foot of the wall.</param>
    /// <param name="Do">What the player does, or what happens to him.</param>
    /// <param name="Reached">It has worked.</param>
    /// <param name="Prepare">Puts something there, and says where the wall is to stand.</param>
    /// <param name="Why">For what goes through walls.</param>
    private sealed record Deed(string Room, Vector3 Wall, Action<ArmedGame> Do, Func<TestGame, bool> Reached,
        Func<ArmedGame, Vector3>? Prepare = null, string? Why = null);
}
