/*
 * Checks what the camera shows when a chapter ends: whoever ended it, his friend and his vehicle
 * have to be where the picture shows them, upright and not hidden. The first test works this out
 * for each place in the ending zone without ending the chapter. The others set up an awkward
 * state, set the ending or the lid going, let some time pass and look at the result. FindPlaces
 * supplies places to stand on, and FindCover tells whether something blocks the view; both look
 * only at layer 0.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever ends a chapter is in its last picture, wherever he stands then.</summary>
public sealed class LastPictureTests
{
    /// <summary>
    /// Metres above the feet of the point that has to be visible.
    /// </summary>
    private const float Chest = 1.2f;

    /// <summary>Of the picture's width and height, at its borders.</summary>
    private const float Margin = 0.02f;

    /// <param name="ending">The trigger in which somebody ends the chapter.</param>
    /// <param name="seconds">Until the page covers the picture.</param>
    /// <param name="opened">What has moved by then.</param>
    [Theory]
    [InlineData("stolen-light", "Beacon socket", "Last look", 7f)]
    [InlineData("long-road", "Landing", "Last look", 5f)]
    [InlineData("the-lake", "Way down", "Into the depth", 5.5f, "Hatch/Cover")]
    [InlineData("old-station", "Star/One/Two/Three/Take", "Star/Last look", 5f)]
    [InlineData("homeward", "Beacon socket", "Evening", 10f)]
    public void WhoeverEndsAChapterIsInItsLastPicture(string chapter, string ending, string picture, float seconds, string? opened = null)
    {
        using var game = TestGame.Load(chapter);
        if (opened != null)
        {
            // What opens may hide somebody, so it has to stand as far open as it does when the
            // page comes.
            game.Get<Shuttle>(opened).Enabled = true;
            game.Run(seconds);
        }

        game.Run(0.5);
        Camera camera = game.Get<Camera>(picture);
        Shuttle glide = game.Get<Shuttle>(picture);
        BoxCollider zone = game.Get<BoxCollider>(ending);
        levelEnd end = game.Get<levelEnd>("End");
        Vector3 middle = end.pictured!.Position;
        List<string> missed = [];

        // From farther away he is brought there.
        foreach (Vector3 place in FindPlaces(game, zone).Where(place => Vector3.Distance(place, middle) < end.picturedReach).Append(middle))
        {
            // Read anew for each place, which works only because the camera is put back at the end
            // of the loop.
            Vector3 start = glide.Transform.Position, chest = place + (zone.Transform.Up * Chest);
            // The glide is tested at its beginning and where it is when the page covers it: after
            // 5 seconds of a glide that takes 20, that would be a quarter of its way.
            foreach (float progress in (float[])[0f, seconds / glide.Seconds])
            {
                camera.Transform.Position = start + (glide.Way * progress);
                Vector3 seen = camera.ToViewport(chest);
                // A negative Z lies behind the camera. The smaller coordinate is held against the
                // near borders and the larger against the far ones: X 0.5 with Y 0.99 is missed,
                // as 0.99 exceeds 0.98.
                if (seen.Z < 0f || MathF.Min(seen.X, seen.Y) < Margin || MathF.Max(seen.X, seen.Y) > 1f - Margin)
                {
                    missed.Add($"{place:0.0} is beside the picture, at {seen:0.00}");
                }
                else if (FindCover(game, camera.Transform, chest) is { } cover)
                {
                    missed.Add($"{place:0.0} is behind {cover.Path}");
                }
            }

            camera.Transform.Position = start;
        }

        // The misses are gathered first, so that one failure lists them all.
        Assert.True(missed.Count == 0, string.Join("\n", missed));
    }

    /// <summary>He put the parts in from the grass, pistol in hand, right before Una.</summary>
    [Fact]
    public void NobodyHidesAFriendOrHoldsAWeapon()
    {
        using var game = TestGame.Load("stolen-light");
        var hero = new Adventurer(game);
        Transform camera = game["Last look"].Transform, una = game["Friends/Una"].Transform, body = hero.Body.Transform;
        // A good quarter of the way from her to the camera, at her height, he stands right in the
        // line of sight.
        body.Position = Vector3.Lerp(una.Position, camera.Position with { Y = una.Position.Y }, 0.27f);
        playerWeaponsManager weapons = hero.Body.Get<playerWeaponsManager>()!;
        weapons.weaponsList.Find(static one => one.getWeaponSystemName() == "Pistol")!.setWeaponEnabledState(true);
        weapons.setFirstWeaponWithLowerKeyNumber();
        weapons.checkIfDrawSingleOrDualWeapon();
        game.Get<health>("Hill guard 1").killCharacter();
        game.Run(1.5);
        Assert.True(weapons.isUsingWeapons());
        // Before the ending he is within 3 degrees of the line from the camera to her. Afterwards
        // it must be at least 5, so he has to be moved.
        Assert.InRange(Aside(), 0f, 3f);
        game["Friends"].SetActive(true);
        game["Last look"].SetActive(true);
        game.Get<levelEnd>("End").finish();
        game.Run(1);
        Assert.Equal((false, false), (weapons.isUsingWeapons(), game["Hill guard 1"].IsActive));
        Assert.InRange(Aside(), 5f, 30f);
        Assert.InRange(Vector3.Distance(body.Position, una.Position), 1f, 6f);

        // The angle at the camera between the two, on the flat, so that a difference in height
        // doesn't count.
        float Aside() => Maths.Angle(
            (body.Position - camera.Position).OnPlane(Vector3.UnitY), (una.Position - camera.Position).OnPlane(Vector3.UnitY));
    }

    /// <summary>Nobody rides on without him, climbs onto what stands there, or stands in somebody else.</summary>
    [Theory]
    [InlineData("Motorbike", 78f, 0f)]
    [InlineData("Motorbike", 46f, -3f)]
    [InlineData("Motorbike", 46f, -3f, false)]
    [InlineData("Buggy", 90f, 3f)]
    [InlineData("Buggy", 30f, -4f)]
    [InlineData("Buggy", 30f, -2f)]
    [InlineData("Buggy", 30f, 0f)]
    [InlineData("Buggy", 30f, 7f)]
    public void WhoeverArrivesInAVehicleStandsBesideItWithHisFriend(string name, float speed, float aside, bool ridesAlong = true)
    {
        using var game = TestGame.Load("long-road");
        game.Run(1);
        SceneObject hero = game["Game/Players/Player 1/Character"], ada = game["Ada"];
        vehicleHUDManager vehicle = game.Get<vehicleHUDManager>(name);
        vehicle.Transform.SetPose(new Vector3(10f + aside, 2.2f, 342f), Quaternion.Identity);
        vehicle.IKDrivingManager!.setDriverExternally(hero);
        if (ridesAlong)
        {
            vehicle.manualStartOrStopVehicle(true, ada);
        }

        // The speed is given in km/h: 90 becomes 25 m/s.
        vehicle.mainRigidbody!.Velocity = new Vector3(0f, 0f, speed / 3.6f);
        game.RunUntil(() => game["Last look"].IsActive, atMost: 2);
        game.Frames(2);
        Camera camera = game.Get<Camera>("Last look");
        // Taken two frames after the picture begins. Four seconds later the vehicle may be 0.3 m
        // from here at most.
        Vector3 stand = vehicle.Transform.Position;
        AssertAllStand();
        game.Run(4);
        AssertAllStand();
        Assert.InRange(Vector3.Distance(vehicle.Transform.Position, stand), 0f, 0.3f);
        // An upward share of 0.9 allows a lean of about 26 degrees.
        Assert.InRange(vehicle.Transform.Up.Y, 0.9f, 1f);

        // Called at the beginning of the picture and again four seconds later, so that a later
        // slip or fall shows, too.
        void AssertAllStand()
        {
            Assert.InRange(Vector3.Distance(hero.Transform.Position, ada.Transform.Position), 1f, 6f);
            foreach (SceneObject one in (SceneObject[])[hero, ada])
            {
                Vector3 feet = one.Transform.Position;
                Assert.Equal((false, false), (one.Get<playerController>()!.driving, one.Get<playerController>()!.isDown));
                Assert.InRange(Vector3.Distance(feet, vehicle.Transform.Position), 1f, 12f);
                Vector3 seen = camera.ToViewport(feet), top = camera.ToViewport(feet + (Vector3.UnitY * 1.75f));
                Assert.InRange(seen.X, Margin, 1f - Margin);
                Assert.Null(FindCover(game, camera.Transform, feet + (Vector3.UnitY * Chest)));
                // From feet to head a person takes up 15 to 60 percent of the picture's height,
                // neither lost in the distance nor right before the lens.
                Assert.InRange(MathF.Abs(top.Y - seen.Y), 0.15f, 0.6f);
                // The hips of somebody who lies or crouches would be lower than 0.7 m, even if his
                // position were right.
                Assert.InRange(one.Get<Animator>()!.Bone(HumanBone.Hips)!.Position.Y - feet.Y, 0.7f, 1.2f);
            }
        }
    }

    /// <summary>He gave the beacon its star, and looked at that.</summary>
    [Fact]
    public void NobodyTurnsHisBackToTheViewer()
    {
        using var game = TestGame.Load("homeward");
        Transform hero = game["Game/Players/Player 1/Character"].Transform, camera = game["Evening"].Transform;
        Transform forecourt = game["Beacon socket/Forecourt"].Transform;
        // He looks straight away from the camera, so he has to be turned by at least 135 degrees
        // to pass.
        hero.SetPose(forecourt.Position + Vector3.UnitY, Rotation.Look((forecourt.Position - camera.Position).OnPlane(Vector3.UnitY)));
        game.Run(1);
        game.Get<levelEnd>("End").finish();
        game.Run(2);
        Assert.InRange(Maths.Angle(hero.Forward, (camera.Position - hero.Position).OnPlane(Vector3.UnitY)), 0f, 45f);
    }

    /// <summary>Whoever stands on it comes down while it rises.</summary>
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(1.3f, -0.6f)]
    public void NobodyRidesOnTheLidThatOpens(float x, float z)
    {
        using var game = TestGame.Load("the-lake");
        game.Run(0.3);
        Transform lid = game["Hatch/Cover/Lid"].Transform, hero = game["Game/Players/Player 1/Character"].Transform;
        // Set by hand, as the chapter isn't played up to this point.
        game["Way down"].SetActive(true);
        game["Country/Lake/Surface"].SetActive(false);
        hero.Position = lid.Position + new Vector3(x, 0.2f, z);
        game.Run(0.5);
        // He must have come to rest on the lid, or his fall would prove nothing.
        Assert.True(hero.Position.Y > lid.Position.Y);
        // One height serves for both checks: the lid has to end more than 1 m above it, and he
        // more than 0.5 m below.
        float height = hero.Position.Y;
        game.Get<commonWay>("Way down").goOn();
        game.Run(4);
        Assert.True(lid.Position.Y > height + 1f, "it stays closed");
        Assert.True(hero.Position.Y < height - 0.5f, $"he is at {hero.Position - lid.Position} of it");
    }

    /// <summary>Both stand in the last picture, where everybody stands together.</summary>
    [Theory]
    [InlineData("stolen-light", "Beacon socket", "is far away")]
    [InlineData("long-road", "Landing", "is dead")]
    [InlineData("the-lake", "Way down", "is dead")]
    [InlineData("old-station", "Star/One/Two/Three/Take", "is far away")]
    [InlineData("homeward", "Beacon socket", "flies")]
    [InlineData("homeward", "Beacon socket", "is dead")]
    public void HisFriendIsThereTooWhateverHeDid(string chapter, string ending, string friend)
    {
        (TestGame game, Adventurer host, Adventurer guest) = Party.OfFriends(chapter);
        using TestGame played = game;
        // "is far away" needs no case: the host just stays where the party put him.
        switch (friend)
        {
            case "flies":
                game.Get<IKDrivingSystem>("Flyer/Seats").setDriverExternally(host.Body.Object);
                game.Run(0.5);
                Assert.True(host.Body.driving);
                break;
            case "is dead":
                host.Body.Get<health>()!.killCharacter();
                // The death screen takes a while to come, and it must be up before the ending can
                // be seen to remove it.
                game.Run(5);
                Assert.True(game["Game/Players/Player 1/HUD/Death Screen"].IsActive);
                break;
        }

        BoxCollider zone = game.Get<BoxCollider>(ending);
        Vector3 up = zone.Transform.Up;
        // The zone's up may differ from the world's, so the guest's gravity is turned to it before
        // he is set down there.
        guest.Body.Get<gravitySystem>()!.setNormal(up);
        // First throws if the zone offers no place to stand.
        guest.Body.Transform.SetPose(FindPlaces(game, zone).First(), Rotation.Look(Vector3.UnitZ, up));
        game.Run(0.2);
        game.Get<levelEnd>("End").finish();
        game.Run(1);
        Assert.Equal((false, false, false),
            (host.Body.isDown, host.Body.driving, game["Game/Players/Player 1/HUD/Death Screen"].IsActive));
        // Nearer than 0.5 m they would stand in each other.
        Assert.InRange(Vector3.Distance(host.Place, guest.Place), 0.5f, 3f);
    }

    /// <summary>Behind the post of a lamp one is still seen.</summary>
    private static SceneObject? FindCover(TestGame game, Transform eye, Vector3 chest)
    {
        // Looks from the eye at two points, 0.3 m to either side of the chest. One free line is
        // enough to be seen, so a thin post that blocks only one of them gives null. If both are
        // blocked, the object hit by the second look comes back.
        SceneObject? cover = null;
        foreach (float shoulder in (float[])[-0.3f, 0.3f])
        {
            if (!game.Scene.Physics.LookBetween(eye.Position, chest + (eye.Right * shoulder), out RayHit hit, LayerMask.Of(0)))
            {
                return null;
            }

            cover = hit.Object;
        }

        return cover;
    }

    /// <summary>Where one can stand in it, one place a metre.</summary>
    private static IEnumerable<Vector3> FindPlaces(TestGame game, BoxCollider zone)
    {
        // Steps through the box from its lower borders: a width of 3 gives four places, at -1.5,
        // -0.5, 0.5 and 1.5. Each place is looked for only when the caller asks for the next one.
        Vector3 half = zone.Size * 0.5f, up = zone.Transform.Up;
        List<Collider> around = [];
        for (float x = -half.X; x <= half.X; x++)
        {
            for (float z = -half.Z; z <= half.Z; z++)
            {
                Vector3 from = zone.Transform.ToWorldPoint(zone.Centre + new Vector3(x, half.Y, z));
                // The look goes from the top of the box to 1 m below its bottom. Ground that leans
                // more than about 45 degrees from the zone's up is no place to stand.
                if (game.Scene.Physics.Look(from, -up, out RayHit hit, zone.Size.Y + 1f, LayerMask.Of(0))
                    && Vector3.Dot(hit.Normal, up) > 0.7f)
                {
                    // One list serves for all places, so it is emptied before each.
                    around.Clear();
                    game.Scene.Physics.OverlapSphere(hit.Point + (up * Chest), 0.3f, around, LayerMask.Of(0));
                    // One can walk through triggers, so only something solid at chest height rules
                    // a place out.
                    if (!around.Exists(static one => !one.IsTrigger))
                    {
                        yield return hit.Point;
                    }
                }
            }
        }
    }
}
