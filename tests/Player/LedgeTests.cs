/*
 * Lets a character catch edges, hang, climb, drop and hold on to bare walls in one room, by keys
 * where possible and by direct calls where a moment has to be exact. Three helpers bring him into
 * a starting state: Catch hangs him on the main wall from below, GrabWall makes him hold a wall
 * without an edge, and GoToTheEdge walks him to the rim of the roof. The fields hold the game, its
 * player and his climbing system for one test case. Heights come back throughout: the top of the
 * main wall is at 2.5, and whoever hangs has his position 2.08 below the edge, at 0.42.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Catching edges, and what comes of it.</summary>
public sealed class LedgeTests : IDisposable
{
    /// <summary>
    /// Loaded in the way that allows SaveAndLoad, which one of the tests needs.
    /// </summary>
    private readonly TestGame game = TestGame.LoadToSave("ledges");
    private readonly playerController player;
    /// <summary>
    /// Belongs to the scene as first loaded. After SaveAndLoad it has to be looked up again.
    /// </summary>
    private readonly climbLedgeSystem hands;

    public LedgeTests()
    {
        player = game.Scene.Find<playerController>()!;
        hands = player.Get<climbLedgeSystem>()!;
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HangsByTheHandsAndClimbsOnTop(bool firstPerson)
    {
        Catch(firstPerson);
        game.Run(0.5);
        Vector3 hanging = player.Transform.Position;
        // The edge at 2.5 less the 2.08 he hangs below it, so 0.42 above the ground.
        Assert.Equal(2.5f - 2.08f, hanging.Y, 0.03f);
        Assert.Equal(-1.3f, hanging.Z, 0.03f);
        game.Run(1);
        // Exactly equal: while he hangs nothing may make him creep, not even by rounding.
        Assert.Equal(hanging, player.Transform.Position);
        SceneObject keys = game["Game/Players/Player 1/HUD/Corner/Hanging Keys"];
        Assert.True(keys.IsActive);

        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.3);
        // The hint with the keys goes as soon as the climb begins, not when it ends.
        Assert.False(keys.IsActive);
        game.Scene.Input.Release(KeyCode.W);
        // A bit more than two seconds at 60 frames each, which covers the whole climb. A step of
        // 0.15 m in one frame would be 9 m/s, a visible jump.
        for (int i = 0; i < 130; i++)
        {
            Vector3 before = player.Transform.Position;
            game.Frames(1);
            Assert.True(Vector3.Distance(before, player.Transform.Position) < 0.15f, $"jumps from {before} to {player.Transform.Position}");
        }

        Assert.True(player.playerOnGround && player.canMove);
        Assert.Equal(2.5f, player.Transform.Position.Y, 0.02f);
        // On top and past the front of the wall, not balancing on its rim or carried far inwards.
        Assert.InRange(player.Transform.Position.Z, -1f, -0.5f);
    }

    /// <summary>Once nothing is in his way there. A wall without an edge leads nowhere.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void WhoWasSavedWhileHangingClimbsWhereThereIsAnEdge(bool isBareWall, bool isBelowLintel)
    {
        if (isBareWall)
        {
            GrabWall();
        }
        else
        {
            Catch(firstPerson: false);
        }

        game.Run(1);
        if (isBelowLintel)
        {
            // Moved after he has caught the edge, so the catch is the same in all rows and just
            // the climb after loading meets the lintel.
            game["Lintel"].Transform.Position = new Vector3(0f, 4.5f, 2f);
            game.Frames(2);
        }

        // For the bare wall the expected height is the one he held: there W has nowhere to lead
        // him.
        float height = player.Transform.Position.Y;
        game.SaveAndLoad();
        game.Run(1);
        game.Hold(0.3, KeyCode.W);
        game.Run(2.2);
        // Loading may replace the objects, so the field of this class isn't used from here on.
        playerController loaded = game.Scene.Find<playerController>()!;
        Assert.Equal(isBareWall, loaded.Get<climbLedgeSystem>()!.grabbingSurface);
        Assert.Equal(isBareWall ? height : 2.5f, loaded.Transform.Position.Y, 0.05f);
    }

    /// <summary>He can't climb over whoever stands up there, and hangs until that one is gone.</summary>
    [Theory]
    [InlineData("person")]
    [InlineData("crate")]
    public void WhoeverStandsBehindAnEdgeLetsOthersCatchIt(string who)
    {
        // The person stands nearer to the edge than the crate, and both are on top of the wall.
        Vector3 place = new(0f, 2.5f, who == "crate" ? 0f : -0.4f);
        SceneObject other = game.Scene.Copy(game.Scene.Templates.Find(who)!, place, Quaternion.Identity);
        game.Run(0.5);
        Catch(firstPerson: false);
        game.Hold(1, KeyCode.W);
        Assert.True(hands.climbingLedge);
        // A full second of W has left him at his hanging height of about 0.42.
        Assert.InRange(player.Transform.Position.Y, 0.3f, 0.5f);
        other.Destroy();
        game.Run(0.1);
        // W was released in between, so this is a new press, and now nobody is in the way.
        game.Hold(0.3, KeyCode.W);
        game.Run(2.2);
        Assert.Equal(2.5f, player.Transform.Position.Y, 0.02f);
    }

    /// <summary>And not only the wall before his eyes.</summary>
    [Fact]
    public void WhoeverHangsInFirstPersonSeesHisHandsAndThenHisWay()
    {
        Catch(firstPerson: true);
        game.Run(1);
        Transform eye = player.getPlayerCameraManager()!.mainCamera!.Transform;
        foreach (HumanBone hand in (HumanBone[])[HumanBone.LeftHand, HumanBone.RightHand])
        {
            // In the eye's own space height divided by depth is the tangent of the angle from the
            // middle of the picture: 0.55 is about 29 degrees up or down.
            Vector3 place = eye.ToLocalPoint(player.animator!.Bone(hand)!.Position);
            Assert.InRange(place.Y / place.Z, -0.55f, 0.55f);
        }

        game.Hold(0.3, KeyCode.W);
        game.Run(1.5);
        Assert.True(player.playerOnGround);
        // The view has to come back to where the body faces and not stay tilted toward the hands.
        Assert.InRange(Maths.Angle(eye.Forward, player.Transform.Forward), 0f, 3f);
    }

    /// <summary>Neither his upper arms nor his chest from within.</summary>
    [Fact]
    public void WhoeverHangsInFirstPersonAndLooksAboutSeesTheLand()
    {
        Catch(firstPerson: true);
        game.Run(1);
        List<Renderer> arms = [];
        game.Scene.Find<firstPersonHands>()!.Object.GetInChildren(arms);
        // Proves that the arms were drawn at all; the check after the turn of the view would pass
        // with none.
        Assert.Contains(arms, static arm => arm.Enabled && arm.Opacity == 1f);
        // Zero look angles take his eyes off his hands, and the arms have to be hidden or fully
        // transparent.
        player.getPlayerCameraManager()!.setLookAngleValue(Vector2.Zero);
        game.Run(0.1);
        Assert.DoesNotContain(arms, static arm => arm.Enabled && arm.Opacity > 0f);
    }

    /// <summary>As he rises over a wall at his side, the camera doesn't go through its rim to where it will have room.</summary>
    [Fact]
    public void TheCameraKeepsAwayFromWhoeverClimbsUpBesideAWall()
    {
        // It reaches from X = 0.37 outwards, close beside him at 0, and its top at 3.5 is one
        // metre above the edge he climbs. That rim is what the camera could slip through.
        game.Scene.Wall(new Vector3(0.87f, 1.75f, -6.5f), new Vector3(1f, 3.5f, 11f));
        Catch(firstPerson: false);
        playerCamera rig = player.getPlayerCameraManager()!;
        game.Run(1.3);
        // Started by a call, so that the frames counted below begin with the climb itself.
        hands.startClimbLedgeAction();
        for (int i = 0; i < 140; i++)
        {
            game.Frames(1);
            // Measured from the pivot that the camera circles, in each frame, since one near frame
            // is already a visible lurch.
            float distance = Vector3.Distance(rig.mainCamera!.Transform.Position, rig.pivotCameraTransform!.Position);
            Assert.True(distance > 2.4f, $"comes as near as {distance} m");
        }

        Assert.True(player.playerOnGround);
    }

    /// <summary>Whoever hangs from something that leaves goes along.</summary>
    [Fact]
    public void AFerryTakesAlongWhoHangsFromIt()
    {
        // Set under way before he jumps, so he catches an edge that is already moving.
        Transform ferry = game["Wall"].Add<Shuttle>(static way => (way.Way, way.Seconds) = (new Vector3(9f, 0f, 0f), 14f)).Transform;
        Catch(firstPerson: false);
        game.Run(1.2);
        Vector3 place = player.Transform.Position - ferry.Position, start = ferry.Position;
        game.Run(3);
        // First makes sure that the ferry has gone more than a metre; else an unchanged offset
        // would mean nothing.
        Assert.True(hands.climbingLedge && Vector3.Distance(start, ferry.Position) > 1f);
        Assert.InRange(Vector3.Distance(place, player.Transform.Position - ferry.Position), 0f, 0.08f);
    }

    /// <summary>With his face to the wall.</summary>
    [Fact]
    public void AWallThatTurnsTurnsWhoHangsFromIt()
    {
        Voyage wall = game["Wall"].Add<Voyage>();
        // The wall has no course yet and stands still until he hangs.
        Catch(firstPerson: false);
        game.Run(1.2);
        Transform body = player.Transform;
        // Both are kept in the wall's own space, where they stay the same if he turns along with
        // it.
        Vector3 place = wall.Transform.ToLocalPoint(body.Position), ahead = wall.Transform.Rotation.Inverse().Rotate(body.Forward);
        // At 20 degrees per second the wall has turned far enough after three seconds that a body
        // left behind misses both limits.
        wall.Course = static time => (Vector3.Zero, Rotation.AngleAxis(20f * time, Vector3.UnitY));
        game.Run(3);
        Assert.True(hands.climbingLedge);
        Assert.InRange(Vector3.Distance(place, wall.Transform.ToLocalPoint(body.Position)), 0f, 0.1f);
        Assert.InRange(Maths.Angle(ahead, wall.Transform.Rotation.Inverse().Rotate(body.Forward)), 0f, 3f);
    }

    /// <summary>His body passes through everything while he hangs: he lets go before he is in the ground, or behind a wall.</summary>
    [Theory]
    [InlineData(0f, -1f)]
    [InlineData(1.5f, 0f)]
    public void WhatHeHangsFromTakesNobodyIntoTheGroundOrThroughAWall(float aside, float up)
    {
        Voyage wall = game["Wall"].Add<Voyage>();
        Catch(firstPerson: false);
        game.Run(1.2);
        Vector3 start = player.Transform.Position;
        // The pillar's near face is 1.85 m to the right of where he hangs. The wall goes 3 m that
        // way in the second row, so it would pull him right through.
        game.Scene.Wall(start + new Vector3(2f, 2f, -0.6f), new Vector3(0.3f, 5f, 1f), "Pillar");
        // Runs for two seconds and then stays. In the first row the wall sinks by 2 m, while he
        // hangs just 0.42 above the ground.
        wall.Course = time => (new Vector3(aside, up, 0f) * MathF.Min(time, 2f), Quaternion.Identity);
        game.Run(4);
        Assert.False(hands.climbingLedge);
        Assert.True(player.playerOnGround);
        Assert.InRange(player.Transform.Position.Y, -0.05f, 0.1f);
        // 1.7 keeps him before the pillar at 1.85; the half metre to the left allows for the way
        // he falls.
        Assert.InRange(player.Transform.Position.X, start.X - 0.5f, start.X + 1.7f);
    }

    /// <summary>What he holds takes him along, and what he held before doesn't.</summary>
    [Theory]
    [InlineData("Wall")]
    [InlineData("High Wall")]
    public void OnlyTheWallThatHeHoldsTakesHimAlong(string moving)
    {
        Catch(firstPerson: false);
        game.Run(0.8);
        // Lets go of the first wall, so that it becomes the one he held before.
        game.Hold(0.1, KeyCode.S);
        game.RunUntil(() => player.playerOnGround, 3);
        // Set moving while he stands on the ground, so neither grip began on a wall at rest by
        // chance.
        Transform wall = game[moving].Add<Shuttle>(static way => (way.Way, way.Seconds) = (new Vector3(0f, 0f, -6f), 12f)).Transform;
        GrabWall();
        game.Run(1);
        (float ride, float place) = (wall.Position.Z, player.Transform.Position.Z);
        game.Run(2);
        // The wall has to have moved by half a metre, or both outcomes below would look alike.
        Assert.True(hands.grabbingSurface && wall.Position.Z < ride - 0.5f);
        // If the first wall moves, he stays where he was. If the one he holds goes from 3 to 2, he
        // goes one metre the same way.
        Assert.Equal(moving == "Wall" ? place : place + wall.Position.Z - ride, player.Transform.Position.Z, 0.05f);
    }

    /// <summary>Whoever steps out of his own eyes sees himself hang, and climbs as ever.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnotherViewFindsTheHandsOnTheEdge(bool climbs)
    {
        Catch(firstPerson: true);
        game.Run(1);
        // One row changes the view in the middle of the climb, the other while he still hangs and
        // climbs afterwards.
        if (climbs)
        {
            game.Hold(0.3, KeyCode.W);
        }

        player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        game.Run(0.5);
        Animator figure = hands.animator!;
        if (!climbs)
        {
            // It is the full figure that shows now, and its hand has to be at the edge within 0.2
            // m at once after the change.
            Assert.Equal(2.5f, figure.Bone(HumanBone.LeftHand)!.Position.Y, 0.2f);
            game.Hold(0.3, KeyCode.W);
        }

        for (int i = 0; i < 130; i++)
        {
            game.Frames(1);
            // 0.3 m above the top is more than the climb needs. A figure and a body that disagree
            // about the height would throw him past it.
            Assert.True(player.Transform.Position.Y < 2.8f, "shoots up");
        }

        Assert.True(player.playerOnGround && player.canMove);
        Assert.Equal(2.5f, player.Transform.Position.Y, 0.03f);
    }

    [Fact]
    public void AJumpFromTheEdgeLeadsOverIt()
    {
        Catch(firstPerson: false);
        game.Run(0.8);
        // The jump is measured from where he hangs, not from the ground.
        float hanging = player.Transform.Position.Y, highest = hanging;
        game.Tap(KeyCode.Space);
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, player.Transform.Position.Y);
        }

        Assert.InRange(highest - hanging, 0.5f, 3f);
    }

    /// <summary>Neither the jump nor the hands decide: each wall up to 3.2 m can be taken, unless there is no room on top.</summary>
    [Theory]
    [InlineData(-9f, 1.7f, 1.7f)]
    [InlineData(-9f, 1.4f, 1.4f)]
    [InlineData(-9f, 2.1f, 2.1f)]
    [InlineData(-15f, 1.7f, 0f)]
    public void WhoFallsShortOfALowWallPushesHimselfUp(float x, float height, float reached)
    {
        // The walls are built 1.7 m high, so the difference is added: 1.4 lowers by 0.3 and 2.1
        // raises by 0.4. The sill at -15 has no room on top, hence the expected 0: he stays on the
        // ground.
        game[x == -9f ? "Low Wall" : "Window Sill"].Transform.Position += new Vector3(0f, height - 1.7f, 0f);
        player.Transform.Position = new Vector3(x, 0f, -3f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.3);
        // W stays down during the jump and after it, as it would for someone running at the wall.
        game.Hold(0.2, KeyCode.Space);
        game.Run(1.2);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.5);
        Assert.True(player.playerOnGround && player.canMove);
        Assert.Equal(reached, player.Transform.Position.Y, 0.03f);
    }

    [Theory]
    [InlineData("back")]
    [InlineData("back, seen from the side")]
    [InlineData("jump")]
    [InlineData("death")]
    [InlineData("switched off")]
    [InlineData("forbidden")]
    [InlineData("wall destroyed")]
    [InlineData("wall switched off")]
    public void EveryWayOffTheEdgeLeavesACharacterThatFalls(string way)
    {
        Catch(false);
        game.Run(0.8);
        switch (way)
        {
            case "back":
                game.Hold(0.1, KeyCode.S);
                break;
            case "back, seen from the side":
                Transform view = player.getPlayerCameraManager()!.getCameraTransform()!;
                Vector3 alongWall = view.Position + (player.Transform.Right * 10f);
                // Turns the view along the wall to within 5 degrees. S then no longer points away
                // from the wall as the camera sees it, and still has to let go.
                game.RunUntil(() => Gaze.Turn(game, view, alongWall) < 5f, 3);
                game.Hold(0.1, KeyCode.S);
                break;
            case "jump":
                game.Tap(KeyCode.Space);
                // Steers him away after the leap; over the wall he would land on top and never
                // reach height 0.
                game.Hold(0.8, KeyCode.S);
                break;
            case "death":
                player.setPlayerDeadState(true);
                break;
            case "forbidden":
                hands.setClimbLedgeActiveState(false);
                break;
            case "wall destroyed":
                game["Wall"].Destroy();
                break;
            case "wall switched off":
                game["Wall"].SetActive(false);
                break;
            default:
                hands.Enabled = false;
                break;
        }

        game.RunUntil(() => player.playerOnGround, 3);
        // Down on the ground, neither on the wall nor beneath the floor.
        Assert.Equal(0f, player.Transform.Position.Y, 0.3f);
        // Hanging takes the body out of the physics. If it stayed kinematic he wouldn't fall, with
        // a trigger for a collider he would drop through the floor, and an action still active
        // would block others.
        Assert.False(player.mainRigidbody!.IsKinematic || player.mainCollider!.IsTrigger || player.actionActive);
        // Whoever died stays unable to move; all other ways give control back.
        Assert.Equal(way != "death", player.canMove);
    }

    [Theory]
    [InlineData(9f)]
    [InlineData(0f)]
    public void AZoneOrTheWallItselfForbidsHoldingOn(float x)
    {
        // The rule sits on the wall itself, which the start at 0 faces. The start at 9 is beyond
        // the wall's end at 4.
        game["Wall"].Add<ledgeZoneSystem>(static rules => rules.avoidPlayerGrabLedge = true);
        player.Transform.Position = new Vector3(x, 0f, -1.6f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.2);
        game.Tap(KeyCode.Space);
        for (int i = 0; i < 50; i++)
        {
            game.Frames(1);
            // Asks for the grip in each frame of the jump, besides the catch that happens by
            // itself, so neither way works at any height.
            hands.inputGrabSurface();
            Assert.False(hands.climbingLedge || hands.grabbingSurface);
        }
    }

    /// <summary>Of three zones around him the last one goes; the first still forbids it.</summary>
    [Fact]
    public void WhereZonesOverlapEachCountsUntilItIsLeft()
    {
        SceneObject zone = null!;
        foreach (bool forbids in (bool[])[true, false, true])
        {
            zone = game.Scene.Create("Zone");
            // Takes the layer of a zone that the room has already, so that the new one is met in
            // the same way.
            zone.Layer = game["Slippery Air"].Layer;
            zone.Transform.Position = new Vector3(0f, 2f, -2f);
            zone.Add<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(6f, 6f, 6f)));
            zone.Add<ledgeZoneSystem>(rules => rules.avoidPlayerGrabLedge = forbids);
            game.Run(0.1);
            // Set down anew after each zone is created, so he is inside all that exist so far.
            player.Transform.Position = new Vector3(0f, 0f, -2.2f);
            game.Run(0.1);
        }

        // The variable now holds the third zone. The second, which allows holding on, was entered
        // after the first, so a system that lets the latest zone decide would answer false here.
        zone.Destroy();
        game.Run(0.2);
        Assert.True(hands.avoidPlayerGrabLedge);
    }

    /// <summary>An event that shakes people off an edge concerns nobody who just jumps.</summary>
    [Fact]
    public void WhoHoldsNothingIsNotLetGo()
    {
        bool isTold = false;
        hands.useEvents = true;
        hands.eventOnLedgeClimbed.Add(() => isTold = true);
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        float speed = player.mainRigidbody!.Velocity.Y;
        // Both calls come in mid-air with nothing held, as an event for everybody would make them.
        hands.startLoseLedgeAction();
        hands.resumePlayer();
        game.Frames(1);
        // One frame of falling may take a little speed. Any gain, or a stop, would mean that he
        // was treated as somebody letting go.
        Assert.InRange(player.mainRigidbody.Velocity.Y, speed - 1.5f, speed);
        Assert.False(isTold);
    }

    [Theory]
    [InlineData(2.5f, 0.25f)]
    [InlineData(1.7f, 0.25f)]
    [InlineData(2.5f, 0.3f)]
    [InlineData(1.7f, 0.3f)]
    public void ThinWallsAreClimbedToo(float height, float thickness)
    {
        // The centre is at half the height, so the wall stands on the ground, and he starts 1.5 m
        // before its middle.
        game.Scene.Wall(new Vector3(-20f, height * 0.5f, -15f), new Vector3(4f, height, thickness));
        player.Transform.Position = new Vector3(-20f, 0f, -16.5f);
        game.Run(0.2);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.2);
        game.Hold(0.2, KeyCode.Space);
        float highest = 0f;
        for (int i = 0; i < 250; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, player.Transform.Position.Y);
        }

        // At least on top, but not flung more than 0.3 m above it.
        Assert.InRange(highest, height - 0.02f, height + 0.3f);
        // The far face of the thicker wall is at -14.85. W is still down, so he walks over it and
        // beyond.
        Assert.True(player.Transform.Position.Z > -14.8f);
    }

    /// <summary>There is an edge within reach, but the wall goes on above it, or a fence stands before it.</summary>
    [Theory]
    [InlineData(4.5f, 0f)]
    [InlineData(2.5f, 0.1f)]
    public void NobodyReachesAnEdgeThatIsTooHighOrBehindAFence(float wall, float fence)
    {
        // The wall's top is at 2.5 as built: the first row raises it by 2 m, the second leaves it.
        game["Wall"].Transform.Position += new Vector3(0f, wall - 2.5f, 0f);
        if (fence > 0f)
        {
            // From the ground to 5 m, just before the wall, so no jump leads over it while the
            // edge itself is near enough.
            game.Scene.Create("Fence", new Vector3(0f, 2.5f, -1.1f)).Add<BoxCollider>(box => box.Size = new Vector3(8f, 5f, fence));
        }

        player.Transform.Position = new Vector3(0f, 0f, -2.2f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.1);
        game.Tap(KeyCode.Space);
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            // Asked in each frame, as a short catch that is lost again would be wrong, too.
            Assert.False(hands.climbingLedge);
        }
    }

    /// <summary>It says nothing of the reach nor of who is meant, so that is as ever, and it is everybody.</summary>
    [Fact]
    public void InAZoneOneMayHangWithoutClimbing()
    {
        SceneObject place = game.Scene.Create("Guarded Wall", new Vector3(0f, 2f, -1.5f));
        // Shares the layer of the room's own zone, or the player might not meet it.
        place.Layer = game["Slippery Air"].Layer;
        place.Add<BoxCollider>(box => (box.IsTrigger, box.Size) = (true, new Vector3(4f)));
        place.Add<ledgeZoneSystem>(static zone => zone.ledgeZoneCanBeClimbed = false);
        Catch(firstPerson: false);
        game.Run(0.8);
        game.Hold(1, KeyCode.W);
        game.Run(2);
        // Three seconds after W began he still hangs, well below the edge.
        Assert.True(hands.climbingLedge && player.Transform.Position.Y < 1f);

        // With a leap he got onto it all the same.
        float highest = 0f;
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 200; i++)
        {
            // Leaps at frames 0, 50, 100 and 150, with W held throughout.
            if (i % 50 == 0)
            {
                game.Tap(KeyCode.Space);
            }

            game.Frames(1);
            highest = MathF.Max(highest, player.Transform.Position.Y);
        }

        // More than 0.42 shows that the leaps work, and less than 2.5 that none of them got him
        // up.
        Assert.InRange(highest, 0.5f, 1.8f);
    }

    [Fact]
    public void AZoneMakesTheHandsReachFartherOnlyInside()
    {
        // What the character has without a zone; the last step below expects it back.
        float usual = hands.climbLedgeRayForwardDistance;
        SceneObject place = game.Scene.Create("Long Arms", new Vector3(20f, 1f, 0f));
        place.Layer = game["Slippery Air"].Layer;
        place.Add<BoxCollider>(box => (box.IsTrigger, box.Size) = (true, new Vector3(2f)));
        place.Add<ledgeZoneSystem>(
            zone => (zone.tagToCheck, zone.climbLedgeForwardRayDistance, zone.ledgeZoneCanBeClimbed) = ("Player", 2f, false));
        player.Transform.Position = new Vector3(20f, 0f, 0f);
        game.Run(0.2);
        // A tuple, so that a failure shows reach and permission together.
        Assert.Equal((2f, false), (hands.climbLedgeRayForwardDistance, hands.canClimbCurrentLedgeZone));

        // A second one begins before the first ends.
        SceneObject next = game.Scene.Create("Longer Arms", new Vector3(21.5f, 1f, 0f));
        next.Layer = place.Layer;
        next.Add<BoxCollider>(box => (box.IsTrigger, box.Size) = (true, new Vector3(2f)));
        next.Add<ledgeZoneSystem>(zone => (zone.tagToCheck, zone.climbLedgeForwardRayDistance) = ("Player", 3f));
        // The first zone covers 19 to 21 and the second 20.5 to 22.5. At 20.8 he is in both and
        // the second, entered last, counts. At 22 he has left the first, and coming back to 20.8
        // makes it the latest, so 2 and false. At 25 he is in neither.
        foreach ((float x, float reach, bool canClimb) in ((float, float, bool)[])[(20.8f, 3f, true),
            (22f, 3f, true), (20.8f, 2f, false), (25f, usual, true)])
        {
            player.Transform.Position = new Vector3(x, 0f, 0f);
            game.Run(0.2);
            Assert.Equal((reach, canClimb), (hands.climbLedgeRayForwardDistance, hands.canClimbCurrentLedgeZone));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void HoldsOnToAnyWallInTheAirUnlessDead(bool isAlive)
    {
        // The same leap as in GrabWall, written out because death has to fall between the jump and
        // the grab.
        player.Transform.Position = new Vector3(-4.6f, 0f, 8f);
        game.Scene.Input.Press(KeyCode.D);
        game.Run(0.2);
        game.Tap(KeyCode.Space);
        game.Run(0.1);
        player.setPlayerDeadState(!isAlive);
        game.Tap(KeyCode.G);
        game.Scene.Input.Release(KeyCode.D);
        game.Run(1);
        // Exactly one of the two holds: alive he is at the wall, dead he has dropped to the
        // ground.
        Assert.Equal((isAlive, !isAlive), (hands.grabbingSurface, player.playerOnGround));
        if (isAlive)
        {
            // The key that took hold also lets go.
            game.Tap(KeyCode.G);
            game.RunUntil(() => player.playerOnGround);
        }
    }

    /// <summary>The button is there before the leap, and lets go, too.</summary>
    [Theory]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void EveryHandHoldsOnToAWall(string device)
    {
        (TestGame played, Grip grip) = Grip.Begin("ledges", device, "Player 1");
        using TestGame ends = played;
        // Asked while he still stands. The game played here is a second one with its own device,
        // so it is disposed of apart from the field.
        Assert.True(grip.Has("Grab"));
        climbLedgeSystem held = grip.Character.Get<climbLedgeSystem>()!;
        // Put straight into the air before the wall and facing it, so no leap is needed and the
        // button alone decides.
        grip.Character.Transform.SetPose(new Vector3(-4.45f, 1.5f, 8f), Rotation.Look(Vector3.UnitX));
        // The same button twice: it takes hold at the first tap and lets go at the second.
        foreach (bool holds in (bool[])[true, false])
        {
            played.Frames(2);
            grip.Tap("Grab");
            Assert.Equal(holds, held.grabbingSurface);
        }
    }

    /// <summary>Whoever hangs so low that he could stand needs no key.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.6f)]
    public void GroundRightBelowStartsTheClimb(float radius)
    {
        (hands.climbIfSurfaceFoundBelowPlayer, hands.raycastRadiusToCheckSurfaceBelowPlayer) = (true, radius);
        // He hangs 0.42 above the ground. Catch has let go of W, so whatever lifts him now is the
        // ground found below.
        Catch(firstPerson: false);
        game.RunUntil(() => player.playerOnGround && player.Transform.Position.Y > 2.4f, 5);
    }

    /// <summary>Walls can be held in levels where nobody climbs, too.</summary>
    [Fact]
    public void EachJumpGrantsItsGrabsAnew()
    {
        // Forbids edges and leaves bare walls, which have their own permission.
        hands.setClimbLedgeActiveState(false);
        (hands.useGrabSurfaceAmountLimit, hands.grabSurfaceAmountLimit) = (true, 1);
        for (int jump = 0; jump < 2; jump++)
        {
            GrabWall();
            Assert.True(hands.grabbingSurface);
            game.Tap(KeyCode.G);
            game.Frames(2);
            // The second grab in the same jump is over the limit of 1 and has to fail.
            game.Tap(KeyCode.G);
            Assert.False(hands.grabbingSurface);
            // Landing gives the grab back, which the next round of the loop proves.
            game.RunUntil(() => player.playerOnGround);
        }
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.34)]
    public void ATapTowardTheEdgeOfARoofEndsHangingFromIt(double seconds)
    {
        player.Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        game.Run(0.3);
        GoToTheEdge(KeyCode.D);
        Assert.True(player.playerOnGround, "fell off");
        // The sign has to be there before the tap, since it is what asks for it.
        Assert.True(game["Game/Players/Player 1/HUD/Ledge Sign"].IsActive);
        game.Hold(seconds, KeyCode.D);
        game.RunUntil(() => hands.climbingLedge, 3);
        game.Run(0.7);
        Assert.Equal(2.5f - 2.08f, player.Transform.Position.Y, 0.03f);
        // He went off to the right and hangs with the wall to his left as the camera sees it, so A
        // leads up.
        game.Hold(0.3, KeyCode.A);
        game.Run(2.2);
        Assert.Equal(2.5f, player.Transform.Position.Y, 0.02f);
    }

    /// <summary>He doesn't fall, whatever his steps; nor when he goes on tapping while he backs off the edge.</summary>
    [Theory]
    [InlineData(0.08, 0.5)]
    [InlineData(0.15, 0.3)]
    [InlineData(0.2, 0.4)]
    [InlineData(0.2, 0.6)]
    [InlineData(0.3, 0.5)]
    [InlineData(0.2, 0.4, true)]
    public void CarefulStepsToAnEdgeLeadToItAndNotDown(double step, double pause, bool firstPerson = false)
    {
        if (firstPerson)
        {
            game.Tap(KeyCode.V);
        }

        // Starts that lie 0.2 m apart make the same step end at different distances from the edge.
        foreach (float start in (float[])[0f, 0.2f, 0.4f, 0.6f])
        {
            player.Transform.SetPose(new Vector3(start, 2.5f, 1f), Rotation.Look(Vector3.UnitX));
            // Body and camera both look along X, so W leads straight to the edge at 4.
            player.getPlayerCameraManager()!.Transform.Rotation = player.Transform.Rotation;
            game.Run(1.2);
            double begun = game.Passed;
            while (!hands.climbingLedge)
            {
                Assert.True(game.Passed < begun + 15, "never gets there");
                // Taken before the step, as that is the distance at which the decision to hang was
                // made.
                float toEdge = 4f - player.Transform.Position.X;
                game.Hold(step, KeyCode.W);
                game.Frames(2);
                // A tap may turn into a drop only within half a metre of the edge. Farther off it
                // has to remain a step.
                Assert.True(!hands.movingTowardSurfaceToHang || toEdge < 0.5f, $"hangs from an edge {toEdge} m away");
                game.Run(pause);
                // Hanging is at about 0.42 and the ground at 0, so 0.3 tells a catch from a fall.
                Assert.True(player.Transform.Position.Y > 0.3f, $"fell off from {start}");
            }

            // Lets go, so that the next start finds him free.
            hands.grip.resumePlayer();
            game.Run(1);
        }
    }

    /// <summary>A level can do without the tap. Then he hangs there without going to and fro first.</summary>
    [Fact]
    public void WhoeverRunsToAnEdgeMayHangFromItAtOnce()
    {
        // With this off, somebody still in motion may go over the edge, too.
        hands.onlyHangFromLedgeIfPlayerIsNotMoving = false;
        player.Transform.SetPose(new Vector3(0f, 2.5f, 1f), Rotation.Euler(0f, 180f, 0f));
        player.getPlayerCameraManager()!.Transform.Rotation = player.Transform.Rotation;
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.W);
        float farthest = 1f;
        game.RunUntil(() =>
        {
            farthest = MathF.Min(farthest, player.Transform.Position.Z);
            // Compares with the farthest point so far toward the edge: on the ground he may lose
            // no more than 0.1 m of it.
            Assert.True(player.Transform.Position.Z < farthest + 0.1f || !player.playerOnGround, "goes back");
            return hands.climbingLedge;
        });

        // The key is still down.
        game.Run(2);
        // W has been down since before the catch and must not count as the wish to climb. He is
        // still at about 0.42.
        Assert.InRange(player.Transform.Position.Y, 0.3f, 0.5f);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.1);
        // After a release it is a new press, and that one does climb.
        game.Hold(0.3, KeyCode.W);
        game.Run(2.2);
        Assert.Equal(2.5f, player.Transform.Position.Y, 0.02f);
    }

    /// <summary>From each side of the roof, straight and aslant: nobody's picture is whipped round, and he hangs soon.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(90f)]
    [InlineData(-90f)]
    public void TheViewTurnsToTheWallAtAnEvenPace(float side)
    {
        playerCamera rig = player.getPlayerCameraManager()!;
        // Minus Z for a side of 0, and the two sides of the roof for 90 and -90.
        Vector3 outwards = Rotation.Euler(0f, 180f + side, 0f).Rotate(Vector3.UnitZ);
        foreach (float aslant in (float[])[0f, -40f, 40f, 60f])
        {
            player.Transform.Position = new Vector3(0f, 2.5f, 1.5f) + (outwards * (side == 0f ? 1.5f : 3f));
            // He may still be falling from the round before, and would carry that speed onto the
            // roof.
            player.mainRigidbody!.Velocity = Vector3.Zero;
            // Faces the edge first and is then turned by the angle, the camera with him, so W
            // leads to the rim at a slant.
            rig.Transform.Rotation = player.Transform.Rotation = Rotation.Look(outwards) * Rotation.Euler(0f, aslant, 0f);
            game.Run(1.5);
            GoToTheEdge(KeyCode.W);
            game.Hold(0.1, KeyCode.W);
            Queue<Vector3> views = new();
            float most = 0f;
            double begun = game.Passed;
            // Goes on for at least two seconds, to see the turn of the view to its end even if he
            // hangs early.
            while (!hands.climbingLedge || game.Passed < begun + 2)
            {
                game.Frames(1);
                views.Enqueue(rig.mainCamera!.Transform.Forward);
                if (views.Count > 12)
                {
                    // The queue holds 12 frames, 0.2 s, so the oldest view is compared with the
                    // present one. A turn at an even pace stays low; a whip of 90 degrees within a
                    // few frames exceeds 65.
                    most = MathF.Max(most, Maths.Angle(views.Dequeue(), rig.mainCamera.Transform.Forward));
                }

                Assert.True(hands.climbingLedge || game.Passed < begun + 2, "hangs late");
            }

            Assert.True(most < 65f, $"the picture turns by {most} degrees in 0.2 s");
            // Frees him for the next angle, which begins with a new position.
            hands.grip.resumePlayer();
        }
    }

    /// <summary>His camera comes out from between him and the wall.</summary>
    [Fact]
    public void WhoeverBacksOffAnEdgeSeesHimselfHang()
    {
        playerCamera rig = player.getPlayerCameraManager()!;
        player.Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        rig.Transform.Rotation = Rotation.Look(Vector3.UnitX);
        game.Run(0.3);
        GoToTheEdge(KeyCode.W);
        game.Hold(0.1, KeyCode.W);
        game.RunUntil(() => hands.climbingLedge, 3);
        // The small moves to and fro cancel out. They count as input by the player, yet the camera
        // has to come round in spite of them.
        for (int i = 0; i < 60; i++)
        {
            // Nobody's hand lies still.
            game.Scene.Input.MoveMouseBy(new Vector2(i % 2 == 0 ? 0.5f : -0.5f, 0f));
            game.Frames(1);
        }

        Assert.True(Vector3.Distance(rig.mainCamera!.Transform.Position, rig.pivotCameraTransform!.Position) > 2f);
        // Less than 60 degrees between the two directions: the camera looks at the wall from
        // behind him.
        Assert.True(Vector3.Dot(rig.Transform.Forward, player.Transform.Forward) > 0.5f);
    }

    /// <summary>A tap that the sign asks for ends with the hands on the edge; where that can't be, there is no sign.</summary>
    [Theory]
    [InlineData(2.05f, false, false)]
    [InlineData(2.12f, false, false)]
    [InlineData(2.18f, false, false)]
    [InlineData(2.3f, false, true)]
    [InlineData(2.45f, false, true)]
    [InlineData(2.45f, true, false)]
    [InlineData(4f, false, false, true)]
    [InlineData(4f, false, true)]
    public void OnlyAnEdgeThatHoldsIsOffered(float height, bool isLoose, bool isOffered, bool isOverSlope = false)
    {
        // Stands on the ground and reaches from -22 to -18 along X. He starts one metre from that
        // right side.
        SceneObject block = game.Scene.Create("Block", new Vector3(-20f, height * 0.5f, -15f));
        block.Add<BoxCollider>(box => box.Size = new Vector3(4f, height, 4f));
        if (isLoose)
        {
            // Something that can be pushed about is no hold, however heavy it is.
            block.Add<Rigidbody>(static body => body.Mass = 5000f);
        }

        if (isOverSlope)
        {
            // Half a metre from the wall it is deep enough; where he would hang it isn't.
            SceneObject slope = game.Scene.Create("Slope", new Vector3(-17.63f, height - 3.38f, -15f));
            // A steep face that falls away from the block. Half a metre out it is 2.46 m below the
            // edge, 0.3 m out just 2.02, less than the 2.08 that he needs to hang.
            slope.Transform.Rotation = Rotation.Look(Vector3.UnitZ, new Vector3(0.91f, 0.414f, 0f));
            slope.Add<BoxCollider>(static box => box.Size = new Vector3(4f, 1f, 4f));
        }

        player.Transform.Position = new Vector3(-19f, height + 0.02f, -15f);
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.D);
        // Stops 0.3 m before the rim or after 100 frames, so that he doesn't walk off where no
        // edge is offered.
        for (int i = 0; i < 100 && player.Transform.Position.X < -18.3f; i++)
        {
            game.Frames(1);
        }

        game.Scene.Input.Release(KeyCode.D);
        game.Run(0.7);
        Assert.True(player.playerOnGround);
        // Of the plain blocks 2.18 is refused and 2.3 offered: his position would be 0.1 above the
        // ground at the one and 0.22 at the other.
        Assert.Equal(isOffered, hands.surfaceToHangOnGroundFound);
        if (isOffered)
        {
            game.Hold(0.1, KeyCode.D);
            game.RunUntil(() => hands.climbingLedge, 3);
            game.Run(0.5);
            // The promise of the sign kept: he hangs 2.08 below whatever height the block has.
            Assert.Equal(height - 2.08f, player.Transform.Position.Y, 0.05f);
        }
    }

    [Fact]
    public void TheSignOverAnEdgeGoesAlongWithAPlatform()
    {
        player.Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.D);
        game.RunUntil(() => hands.surfaceToHangOnGroundFound);
        game.Scene.Input.Release(KeyCode.D);
        game.Run(0.2);
        // Looks down from a metre above his feet to find what he stands on, which is then moved as
        // a platform would.
        Assert.True(game.Scene.Physics.RayCast(player.Transform.Position + Vector3.UnitY, -Vector3.UnitY, out RayHit roof, 2f));
        Vector3 edge = hands.holdLedgeZone!.Position, way = new(0.1f, 0f, 0.3f);
        roof.Transform.Position += way;
        game.Run(0.1);
        // The sign's place has to shift by the same vector as the roof, not stay or be found anew
        // elsewhere along the rim.
        Assert.Equal(0f, Vector3.Distance(edge + way, hands.holdLedgeZone.Position), 0.01f);
    }

    [Theory]
    [InlineData("a seat")]
    [InlineData("death")]
    [InlineData("switched off")]
    public void TheSignOverAnEdgeGoesWhenNobodyCanFollowIt(string why)
    {
        SceneObject sign = game["Game/Players/Player 1/HUD/Ledge Sign"];
        player.Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.D);
        game.RunUntil(() => sign.IsActive);
        game.Scene.Input.Release(KeyCode.D);
        game.Frames(2);
        // Still there after the key is up, so its going below is due to the cause tested and not
        // to the release.
        Assert.True(sign.IsActive);
        switch (why)
        {
            case "a seat":
                // Claims what a driver's seat would claim, without the need for a vehicle in the
                // room.
                player.occupy(hands.usingDevicesManager!, claims.control | claims.body | claims.driving);
                break;
            case "death":
                player.setPlayerDeadState(true);
                break;
            default:
                hands.setClimbLedgeActiveState(false);
                break;
        }

        game.Run(0.1);
        Assert.False(sign.IsActive);
    }

    /// <summary>Else a tap far away would send him backwards to it.</summary>
    [Fact]
    public void AnEdgeThatIsLeftBehindIsForgotten()
    {
        // Makes the direction of the view matter in first person, and he is turned away from the
        // edge below.
        hands.hasToLookAtLedgePositionOnFirstPerson = true;
        player.Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.D);
        game.RunUntil(() => hands.surfaceToHangOnGroundFound);
        game.Scene.Input.Release(KeyCode.D);
        game.Tap(KeyCode.V);
        game.Scene.Input.MoveMouseBy(new Vector2(900f, 0f));
        game.Run(0.4);
        // On the same roof, but 4 m or more from where the edge was found; he hasn't fallen, so
        // only distance and view have changed.
        player.Transform.Position = new Vector3(-2.5f, 2.5f, 4f);
        game.Run(0.4);
        Assert.False(hands.surfaceToHangOnGroundFound);
    }

    [Fact]
    public void WhoMayNoLongerHangOnTheWayDownSteersAgain()
    {
        player.Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        game.Run(0.3);
        GoToTheEdge(KeyCode.D);
        game.Hold(0.1, KeyCode.D);
        game.RunUntil(() => !player.playerOnGround, 3);
        // Forbidden after he has left the roof and before his hands have caught: the drop is under
        // way and has to be called off.
        hands.avoidPlayerGrabLedge = true;
        game.RunUntil(() => player.playerOnGround, 3);
        game.Run(0.5);
        Vector3 place = player.Transform.Position;
        game.Run(1);
        // Stands still without a key, so nothing goes on leading him to the edge.
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0f, 0.05f);
        game.Hold(1, KeyCode.D);
        Assert.True(Vector3.Distance(place, player.Transform.Position) > 1f, "no key works");
    }

    /// <summary>His hands steer the jetpack.</summary>
    [Fact]
    public void ThrustLeadsPastTheEdgeAndOverTheWall()
    {
        jetpackSystem pack = player.Get<jetpackSystem>()!;
        pack.jetpackEnabled = true;
        pack.enableOrDisableJetpack(true);
        // Right at the wall and below the edge, the place from which a jump would end in a catch.
        player.Transform.Position = new Vector3(0f, 0f, -1.35f);
        game.Scene.Input.Press(KeyCode.Space);
        game.Scene.Input.Press(KeyCode.W);
        // Ends at either outcome, so a catch is seen at once and doesn't wait for the time limit.
        game.RunUntil(() => player.Transform.Position.Y > 2.7f || hands.climbingLedge, 4);
        Assert.True(player.usingJetpack && !hands.climbingLedge);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALevelLetsHandsCatchOnlyWhatTheyAreMovingTo(bool moves)
    {
        hands.onlyGrabLedgeIfMovingForward = true;
        // In the air within reach of the edge, so that he falls past it; W is the sole difference
        // between the two rows.
        player.Transform.Position = new Vector3(0f, 0.9f, -1.35f);
        if (moves)
        {
            game.Scene.Input.Press(KeyCode.W);
        }

        game.Run(0.5);
        Assert.Equal(moves, hands.climbingLedge);
    }

    /// <summary>What he presses there is for the menu.</summary>
    [Theory]
    [InlineData(KeyCode.S, false)]
    [InlineData(KeyCode.W, false)]
    [InlineData(KeyCode.Space, false)]
    [InlineData(KeyCode.G, true)]
    public void WhoLooksIntoHisBagHoldsOn(KeyCode key, bool toAnyWall)
    {
        if (toAnyWall)
        {
            GrabWall();
        }
        else
        {
            Catch(firstPerson: false);
        }

        game.Run(1);
        Vector3 hanging = player.Transform.Position;
        game.Tap(KeyCode.Tab);
        game.Run(0.3);
        // Proves that the bag is open, or the key below would go to the climbing after all.
        Assert.False(player.isFree(claims.playerMenu));
        game.Hold(0.4, key);
        game.Run(0.5);
        Assert.Equal((toAnyWall, !toAnyWall), (hands.grabbingSurface, hands.climbingLedge));
        // Not even a small shift: none of the keys may reach him while the menu has them.
        Assert.Equal(hanging, player.Transform.Position);
    }

    /// <summary>Whoever catches a corner looks past it, and wants to go on.</summary>
    [Theory]
    [InlineData(10f)]
    [InlineData(-10f)]
    public void WhoLooksAlongTheWallClimbsWithTheKeyForAhead(float side)
    {
        Catch(false);
        game.Run(0.8);
        Transform view = player.getPlayerCameraManager()!.getCameraTransform()!;
        // 10 m to the right or left of the camera along the wall, so a positive side is his right.
        Vector3 alongWall = view.Position + (player.Transform.Right * side);
        game.RunUntil(() => Gaze.Turn(game, view, alongWall) < 5f, 3);
        // Seen from this camera W points along the wall and not at it, and still means up.
        game.Hold(0.1, KeyCode.W);
        game.RunUntil(() => player.playerOnGround, 3);
        Assert.Equal(2.5f, player.Transform.Position.Y, 0.05f);
    }

    /// <summary>Jumps at the wall beside the ledges and holds on to it.</summary>
    private void GrabWall()
    {
        // The wall lies to the right, which is why D leads to it.
        player.Transform.Position = new Vector3(-4.6f, 0f, 8f);
        game.Scene.Input.Press(KeyCode.D);
        game.Run(0.2);
        game.Tap(KeyCode.Space);
        game.Run(0.1);
        // Taken in mid-air with D still down; the key goes up after the grip, so he doesn't drift
        // off before it.
        game.Tap(KeyCode.G);
        game.Scene.Input.Release(KeyCode.D);
    }

    private void GoToTheEdge(KeyCode key)
    {
        game.Scene.Input.Press(key);
        // Two conditions, since an edge can be found ahead before he has come up to it.
        game.RunUntil(() => hands.surfaceToHangOnGroundFound && hands.drop.isAtEdge);
        game.Scene.Input.Release(key);
        // Time to come to rest, because by default a tap counts only for somebody who isn't
        // moving.
        game.Run(0.7);
    }

    private void Catch(bool firstPerson)
    {
        player.Transform.Position = new Vector3(0f, 0f, -2.2f);
        if (firstPerson)
        {
            // Changed on the ground and given half a second, so the view has settled before the
            // jump.
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
            game.Run(0.5);
        }

        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.1);
        game.Tap(KeyCode.Space);
        // Ends in the very frame of the catch. Callers that need him at rest run on for 0.5 s or
        // more.
        game.RunUntil(() => hands.climbingLedge, 2);
        // Let go here, so that the next W of a test is a new press, which the climb requires.
        game.Scene.Input.Release(KeyCode.W);
    }
}
