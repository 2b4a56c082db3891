/*
 * Compares where people and things end up on a moving deck with where they end up on one at rest.
 * Both helpers, Play and Fall, build a scene, drive the deck through the Course of a Voyage and
 * return places in the deck's own coordinates, so the journey itself cancels out and only slipping
 * remains. Play sets a whole crowd down first and then starts the deck; Fall starts the deck first
 * and then lets one thing happen on it. The courses and their easing come from MovingGroundTests.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// A deck with people who stand, fall, sleep and die there, and with things that lie or are parked there. It sets off as a ferry, a lift
/// or a turntable, or is a wall or a ceiling: all stay where they do while it is firm ground.
/// </summary>
public sealed class AllOnMovingGroundTests
{
    /// <summary>
    /// How long the deck travels in Play, after the two seconds in which everything settles and
    /// falls.
    /// </summary>
    private const float Seconds = 7f;

    /// <summary>Metres.</summary>
    private const float Near = 0.3f;

    /// <summary>
    /// The top of the deck is at y = 20 and its edges are 15 from the middle. Names have to be
    /// unique, because Play uses them as keys of a dictionary.
    /// </summary>
    private const string Deck = """
        { "template": "daylight" },
        { "name": "Deck", "position": [0, 19.5, 0], "solid": { "size": [30, 1, 30] } },
        { "template": "guard", "name": "Who stands", "position": [-6, 20, -6] },
        { "template": "guard", "name": "Who is knocked over", "position": [-2, 20, -6] },
        { "template": "guard", "name": "Who sleeps", "position": [2, 20, -6] },
        { "template": "guard", "name": "Who dies", "position": [6, 20, -6] },
        { "template": "person", "name": "Who goes back to his place", "position": [10, 20, -6] },
        { "template": "crate", "name": "Crate", "position": [-6, 20.45, 0] },
        { "template": "explosive-barrel", "name": "Barrel", "position": [-2, 20.5, 0] },
        { "template": "dropped-medkit", "name": "Medkit", "position": [2, 20.2, 0] },
        { "template": "car", "name": "Car", "position": [-8, 20.5, 6] },
        { "template": "motorbike", "name": "Motorbike", "position": [-4, 20.5, 6] },
        { "template": "hovercraft", "name": "Hovercraft", "position": [0, 20.5, 6] },
        { "template": "ball", "name": "Ball", "position": [4, 20.62, 6] },
        { "template": "flyer", "name": "Flyer", "position": [9, 20.5, 6] },
        """;

    /// <summary>
    /// Hands over names only; TheyGoAlong looks up the course and the direction of up that belong
    /// to a name.
    /// </summary>
    public static TheoryData<string> Grounds => [.. MovingGroundTests.Grounds.Select(static ground => ground.Name)];

    [Theory]
    [MemberData(nameof(Grounds))]
    public void TheyGoAlong(string name)
    {
        var ground = Array.Find(MovingGroundTests.Grounds, ground => ground.Name == name);
        // The first run has no course and is level, and serves as the measure even for a wall or a
        // ceiling, because places are seen from the deck.
        Dictionary<string, Vector3> still = Play(null, Vector3.UnitY), moving = Play(ground.Course, ground.UsualUp);
        // All who slipped are gathered before the check, so one failure names each of them with
        // both places.
        List<string> lost = [];
        foreach ((string who, Vector3 place) in still)
        {
            if (Vector3.Distance(place, moving[who]) > Near)
            {
                lost.Add($"{who}: at {moving[who]} instead of {place}");
            }
        }

        Assert.True(lost.Count == 0, $"On {name}: {string.Join("; ", lost)}");
    }

    /// <summary>
    /// The deck is under way, and nothing lies on it yet: whoever falls there, and what he drops, stays where it would on land.
    /// </summary>
    [Theory]
    [InlineData("falls over")]
    [InlineData("falls asleep")]
    [InlineData("dies")]
    [InlineData("lets a crate fall")]
    [InlineData("throws a crate")]
    [InlineData("holds a crate")]
    [InlineData("watches a film at the wheel")]
    public void WhatFallsOnTheWayFallsAsOnLand(string what)
    {
        // Nobody tumbles twice in the same way.
        const float AtMost = Near * 2f;
        // The fall on a resting deck is the measure. The deck then travels both ways along X, so
        // that a drift cannot hide behind a direction that happens to suit it.
        Vector3 still = Fall(what, 0f);
        Assert.InRange(Vector3.Distance(still, Fall(what, 5f)), 0f, AtMost);
        Assert.InRange(Vector3.Distance(still, Fall(what, -5f)), 0f, AtMost);
    }

    /// <summary>The car is as fast as the ship, and runs into nobody.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(9f)]
    public void WhoWalksAgainstAParkedCarIsNotHurt(float speed)
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Deck", "position": [0, 19.5, 0], "solid": { "size": [30, 1, 30] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 20, 0] } } },
            { "template": "car", "name": "Car", "position": [0, 20.5, 5] },
            """);
        // The deck moves along X while he walks along Z towards the car. The speed of the ship is
        // therefore not part of how fast he meets the car, and must not be taken for an impact.
        game["Deck"].Add<Voyage>().Course =
            time => (new Vector3(speed * MovingGroundTests.Eased(time), 0f, 0f), Quaternion.Identity);
        game.Run(3);
        health who = game.Get<health>("Game/Players/Player 1/Character");
        float whole = who.healthAmount;
        game.Hold(3, KeyCode.W, KeyCode.LeftShift);
        // Shows that he really reached the car and was stopped by it; had he stayed behind, being
        // unhurt would prove nothing.
        Assert.InRange(game["Car"].Transform.Position.Z - who.Transform.Position.Z, 0.5f, 3f);
        Assert.Equal((whole, false), (who.healthAmount, who.Get<playerController>()!.isDown));
    }

    /// <summary>Where it lies after a while, seen from the deck.</summary>
    private static Vector3 Fall(string what, float speed)
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Deck", "position": [0, 19.5, 0], "solid": { "size": [30, 1, 30] } },
            { "template": "guard", "name": "Who", "position": [0, 20, 0] },
            { "template": "crate", "name": "Crate", "position": [4, 20.45, 0] },
            { "template": "car", "name": "Car", "position": [-5, 20.5, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [-8, 20, 0] } } },
            """);
        Transform deck = game["Deck"].Transform;
        deck.Object.Add<Voyage>().Course =
            time => (new Vector3(speed * MovingGroundTests.Eased(time), 0f, 0f), Quaternion.Identity);
        // By now the deck is under way, so what happens next begins on moving ground.
        game.Run(3);
        SceneObject who = game["Who"], crate = game["Crate"];
        switch (what)
        {
            case "throws a crate":
                heldThing.take(crate, who.Get<health>()!, new holdWay(), static () => { })!.launch(new Vector3(0f, 3f, 3f), who);
                // From here on the crate is what gets measured, not the one who threw it. The
                // launch above still needs him as the thrower, so the order matters.
                who = crate;
                break;
            case "holds a crate":
                heldThing held = heldThing.take(crate, who.Get<health>()!, new holdWay { holdSpeed = 4f }, static () => { })!;
                for (int i = 0; i < 100; i++)
                {
                    // The place to hold it is fixed on the deck, so it must be worked out again
                    // each frame as the deck moves on.
                    held.place = deck.ToWorldPoint(new Vector3(2f, 2f, 0f));
                    game.Frames(1);
                }

                // Returns while the crate is still held; the two seconds at the end are for things
                // that come to rest.
                return deck.ToLocalPoint(crate.Transform.Position);
            case "watches a film at the wheel":
                who = game["Car"];
                // The car gets its driver first and a second to go with that, before the film
                // begins. The car is then what is measured.
                who.Get<vehicleHUDManager>()!.IKDrivingManager!.setDriverExternally(game["Game/Players/Player 1/Character"]);
                game.Run(1);
                game.Scene.Create("Film").Add<sharedMoment>();
                break;
            case "falls over":
                who.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0.5f, 1.5f));
                break;
            case "falls asleep":
                who.Get<health>()!.fallAsleep(20f);
                break;
            case "dies":
                who.Get<health>()!.killByButton();
                break;
            default:
                // Stands for "lets a crate fall". The new crate appears 2 above the middle of the
                // deck, which is 1.5 above its surface, and ComeOff is told whom it comes from
                // before the variable changes to the crate.
                SceneObject dropped = game.Scene.Copy(
                    game.Scene.Templates.Find("crate")!, deck.ToWorldPoint(new Vector3(3f, 2f, 0f)), Quaternion.Identity);
                dropped.Get<Rigidbody>()!.ComeOff(who);
                who = dropped;
                break;
        }

        game.Run(2);
        return deck.ToLocalPoint(Middle(who.Transform));
    }

    /// <summary>Where all of them are at last, seen from the deck.</summary>
    private static Dictionary<string, Vector3> Play(Func<float, (Vector3 Way, Quaternion Turn)>? course, Vector3 up)
    {
        using TestGame game = TestGame.FromObjects(Deck);
        Transform deck = game["Deck"].Transform;
        // Takes the bodies at the top of the scene, without the deck, which is turned by itself
        // below.
        List<Transform> others = [.. game.Scene.Roots.Where(root => root.Object.Get<Rigidbody>() != null && root != deck)];
        if (up != Vector3.UnitY)
        {
            Quaternion turn = Rotation.FromTo(Vector3.UnitY, up);
            // Deck and things turn about the origin of the world by the same rotation, so they
            // keep their places to each other. If up becomes X, the deck goes from (0, 19.5, 0) to
            // (19.5, 0, 0).
            deck.SetPose(turn.Rotate(deck.Position), turn);
            foreach (Transform thing in others)
            {
                thing.SetPose(turn.Rotate(thing.Position), turn * thing.Rotation);
                // Each body needs its own pull towards the turned deck, or it would drop off a
                // wall or ceiling. Those with a gravitySystem must also learn which way is up.
                thing.Object.Get<Rigidbody>()!.OwnGravity = up * -9.81f;
                thing.Object.Get<gravitySystem>()?.setNormal(up);
            }
        }

        // Has no course yet, so the deck rests while everything settles and the pushes, the sleep
        // and the death begin.
        Voyage voyage = deck.Object.Add<Voyage>();
        game.Run(1.5);
        // The push is given in the directions of the deck, so that it is the same one on a wall as
        // on level ground.
        game.Get<ragdollActivator>("Who is knocked over").pushCharacter(deck.Rotation.Rotate(new Vector3(0f, 0f, 1.5f)));
        game.Get<ragdollActivator>("Who goes back to his place").pushCharacter(deck.Rotation.Rotate(new Vector3(0f, 0f, 1.5f)));
        game.Get<health>("Who sleeps").fallAsleep(20f);
        game.Get<health>("Who dies").killByButton();
        game.Run(0.5);
        // Only half a second after the pushes, the deck sets off with some of them just fallen.
        voyage.Course = course;
        game.Run(Seconds);
        // What no longer exists at the end is left out, so it has no entry to compare.
        return others.Where(static thing => thing.Object.IsAlive()).ToDictionary(
            static thing => thing.Object.Name, thing => deck.ToLocalPoint(Middle(thing)));
    }

    /// <summary>
    /// A person is measured at the hips, as a fallen body can lie away from the place of its root.
    /// Without a playerController, an animator or that bone, the thing's own position counts.
    /// </summary>
    private static Vector3 Middle(Transform thing) =>
        thing.Object.Get<playerController>()?.animator?.Bone(HumanBone.Hips)?.Position ?? thing.Position;
}
