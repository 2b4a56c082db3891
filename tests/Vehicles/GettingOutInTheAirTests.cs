/*
 * Checks what becomes of a player who leaves a flyer in mid-air: which way he is pulled, where he
 * lands and what it costs him. The tests load a level or build a scene from JSON text, then call
 * hover, which seats the hero and pins the machine at a place. After that, taps of E get him out,
 * simulated time passes, and limits on health, place or up direction decide. The hover must come
 * before the taps, because E only means getting out while he sits.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever gets out of a hovering vehicle falls as he would if he had come there on foot.</summary>
public sealed class GettingOutInTheAirTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>He doesn't fall past it, nor is he warned while it is right below him. Once it lets go, he does fall.</summary>
    [Theory]
    [InlineData(25f, 3f, true)]
    [InlineData(40f, 5f, true)]
    [InlineData(50f, 3f, true)]
    [InlineData(60f, 5f, true)]
    [InlineData(50f, 3f, false)]
    public void TheMothTakesWhoGetsOutOverItsSide(float side, float height, bool isHeld)
    {
        using TestGame game = TestGame.Load("homeward");
        playerController player = game.Get<playerController>(Hero);
        Vector3 middle = game["Moth"].Transform.Position;
        // The Moth counts as a ball of 15 m round its middle. Up is leaned over by side degrees,
        // so at 60 the point lies 7.5 m above the middle and about 13 m beside it.
        Vector3 skin = middle + (Rotation.Euler(0f, 0f, -side).Rotate(Vector3.UnitY) * 15f);
        hover(game, "Flyer below the Moth", skin + new Vector3(0f, height, 0f));
        if (!isHeld)
        {
            game["Usual down"].SetActive();
            game.Run(0.1);
        }

        game.Tap(KeyCode.E);
        // While it holds him, one tap lets him out at once. Otherwise the first tap leaves him in
        // the seat, and a second one has to follow.
        Assert.Equal(isHeld, !player.driving);
        if (!isHeld)
        {
            game.Tap(KeyCode.E);
        }

        game.Run(4);
        // The 15 m of the skin and 0.6 m of play. Standing on some ground isn't enough, since he
        // could have fallen past onto another.
        Assert.Equal(isHeld, player.playerOnGround && Vector3.Distance(player.Transform.Position, middle) < 15.6f);
    }

    /// <summary>However long he sat there, also in a loaded game, in which he hasn't stood on any ground yet.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFallFromASeatBeginsWhereHeLeavesIt(bool loads)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "flyer", "name": "Flyer", "position": [4, 0.2, 0] }
            """);
        hover(game, "Flyer", new(4f, 9f, 0f));
        if (loads)
        {
            game.SaveAndLoad();
        }

        game.Run(6);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        game.Tap(KeyCode.E);
        Assert.False(game.Get<playerController>(Hero).driving);
        game.Run(3);
        // Losing at least 10 shows that the fall counts, losing no more than 40 that it isn't
        // reckoned from anywhere higher than these 9 m.
        Assert.InRange(game[Hero].Get<health>()!.healthAmount, 60f, 90f);
    }

    /// <summary>Its zone takes him as he leaves the wheel, and he leans with its ground.</summary>
    [Fact]
    public void WhoComesToAPlanetByAirCanWalkRoundIt()
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Land", "position": [0, -30, 0], "solid": { "size": [200, 1, 200], "material": "concrete" } },
            { "template": "planet" }, { "template": "flyer", "position": [30, -29.4, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [26, -29.4, 0] } } }
            """);
        playerController player = game.Get<playerController>(Hero);
        hover(game, "Flyer", new(0f, 13f, 0f));
        game.Tap(KeyCode.E);
        game.Run(2);
        game.Hold(3, KeyCode.W);
        Vector3 place = player.Transform.Position;
        // The planet is given no position, so the distance from the origin is taken as that from
        // its middle, and the same vector serves below as the up direction he should have.
        Assert.Equal(10f, place.Length(), 0.1f);
        Assert.InRange(Maths.Angle(player.currentNormal, place), 0f, 5f);
    }

    [Fact]
    public void AZoneTurnsWhoeverGetsOutInIt()
    {
        using TestGame game = TestGame.Load("gravity-zones");
        playerController player = game.Get<playerController>(Hero);
        game.Get<setGravity>("Blue Zone").useWithAnyRigidbody = false;
        // The copy needs this name, because hover finds the machine and its seats by it.
        game.Scene.Copy(game.Scene.Templates.Find("flyer")!, new Vector3(0f, 1f, -8f), Quaternion.Identity).Name = "Flyer";
        hover(game, "Flyer", new(0f, 3f, 0f));
        // In the seat his up is still the world's; only after he has got out does the zone's
        // replace it.
        Assert.Equal(Vector3.UnitY, player.currentNormal);
        game.Tap(KeyCode.E);
        game.Run(3);
        Assert.Equal(-Vector3.UnitZ, player.currentNormal);
    }

    /// <summary>Who leaves a fast one tumbles, and falls as deep as from one that hovers.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(25f)]
    public void WhoLeapsFromTheSkyIsHurtByTheGround(float speed)
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Land", "position": [0, -0.5, 0], "solid": { "size": [400, 1, 400], "material": "concrete" } },
            { "template": "flyer" },
            { "template": "game", "inside": { "Players/Player": { "position": [4, 0, 0] } } }
            """);
        hover(game, "Flyer", new(0f, 15f, 0f));
        // The hover leaves the machine at rest, so its speed is set afterwards, and just one frame
        // passes before the taps.
        game.Get<Rigidbody>("Flyer").Velocity = new(0f, 0f, speed);
        game.Frames(1);
        game.Tap(KeyCode.E);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.False(game.Get<playerController>(Hero).driving);
        game.Run(5);
        Assert.InRange(game.Get<health>(Hero).healthAmount, 0f, 70f);
    }

    /// <summary>
    /// Seats the hero without his walking there, then holds the machine at the place for half a
    /// second. The machine needs a Rigidbody and a child called Seats with an IKDrivingSystem.
    /// </summary>
    private static void hover(TestGame game, string machine, Vector3 place)
    {
        game.Run(0.3);
        game.Get<IKDrivingSystem>($"{machine}/Seats").setDriverExternally(game[Hero]);
        game.Run(0.3);
        Rigidbody flyer = game.Get<Rigidbody>(machine);
        for (int i = 0; i < 10; i++)
        {
            // Place and standstill are renewed ten times, 0.05 s apart, so that neither gravity
            // nor its own engine carries it off meanwhile.
            flyer.MoveTo(place);
            flyer.Velocity = Vector3.Zero;
            game.Run(0.05);
        }
    }
}
