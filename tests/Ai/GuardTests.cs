/*
 * Plays a small level frame by frame and checks what a guard perceives, how he chases, fights,
 * flees and forgets, and what being knocked down, put to sleep or killed does to him. xUnit makes
 * a new instance for each test case, so the constructor loads a fresh room and Dispose ends it. A
 * test usually teleports the player with Place, lets game time pass with Run, Frames or RunUntil,
 * and then reads the guard's flags, his target or his position. Tests that need a turret or a
 * second player load a game of their own beside that of the constructor.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard at the origin who looks north, in the room "guard"; the player stands where the test puts him.</summary>
public sealed class GuardTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("guard");
    private readonly findObjectivesSystem guard;
    private readonly SceneObject player;

    public GuardTests()
    {
        guard = game.Get<findObjectivesSystem>("Guard");
        // The player is looked up after this frame, so a test begins with a scene that has already
        // run once.
        game.Frames(1);
        player = game["Game/Players/Player 1/Character"];
    }

    [Fact]
    public void SeenAtNineMetresHeWondersThenComes()
    {
        // The guard looks along +Z, so this is straight ahead of him. The checks fall at 1.5, 3
        // and 6 seconds: suspicion alone, then certainty with one sign swapped for the other, then
        // arrival with the sign gone.
        Place(0f, 9f);
        game.Run(1.5);
        Assert.True(guard.checkingThreat);
        Assert.False(guard.onSpotted);
        Assert.Equal((true, false), (game["Guard/Mood/Wondering"].IsActive, game["Guard/Mood/Surprised"].IsActive));
        game.Run(1.5);
        Assert.Equal((false, true), (game["Guard/Mood/Wondering"].IsActive, game["Guard/Mood/Surprised"].IsActive));
        Assert.True(guard.onSpotted);
        game.Run(3);
        // The lower bound matters as much as the upper one: he has crossed some eight metres and
        // must stop short of the player instead of walking into him.
        Assert.InRange(Vector3.Distance(guard.Transform.Position, player.Transform.Position), 0.7f, 1.5f);
        Assert.False(game["Guard/Mood/Surprised"].IsActive);
    }

    /// <summary>Neither a fist nor a boot goes into whom it hits, and his face tells that it hurts.</summary>
    [Fact]
    public void BlowsEndAtTheSkin()
    {
        HumanBone[] limbs = [HumanBone.LeftHand, HumanBone.RightHand, HumanBone.LeftFoot, HumanBone.RightFoot];
        Animator body = guard.Get<Animator>()!;
        Transform mouth = player.Get<Animator>()!.Bone(HumanBone.Head)!.Object.Find("Mouth")!.Transform;
        closeCombatSystem fists = guard.Get<closeCombatSystem>()!;
        bool smiles = true;
        // Starts above the accepted range, so the test fails if no strike happens at all: 1 would
        // remain, and that is more than 0.6.
        float nearest = 1f;
        Place(0f, 0.65f);
        for (int frame = 0; frame < 480; frame++)
        {
            game.Frames(1);
            // One frame with the mouth turned upside down is enough, because the flag can't become
            // true again.
            smiles &= Vector3.Transform(Vector3.UnitY, mouth.LocalRotation).Y > 0f;
            // Counts limbs during a strike only, since hands and feet may hang anywhere between
            // blows. Each limb is compared with the smallest distance so far, and height is left
            // out, so a kick at the shin and a punch at the head are measured alike from the
            // player's upright axis.
            nearest = !fists.isStriking ? nearest : limbs.Min(
                limb => MathF.Min(nearest, (body.Bone(limb)!.Position - player.Transform.Position).OnPlane(Vector3.UnitY).Length()));
        }

        Assert.True(player.Get<health>()!.healthAmount < 90f);
        Assert.InRange(nearest, 0.25f, 0.6f);
        Assert.False(smiles);
    }

    /// <summary>Left of the middle stands what the mission says. Nobody is caught by somebody whom it hid from him.</summary>
    [Fact]
    public void TheMissionsWordsHideNobodyWhoWonders()
    {
        const string hud = "Game/Players/Player 1/HUD";
        Element words = game.Get<Element>($"{hud}/Story");
        game[$"{hud}/Story/Mission"].SetActive(true);
        game.Get<Text>($"{hud}/Story/Mission/Words").Value = "Find the letters that the miller hid near the water.";
        Assert.Equal(1f, words.Opacity);
        Place(0f, 9f);
        Transform rig = game["Game/Players/Player 1/Camera Rig"].Transform;
        Camera eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!;
        // Facing the guard would be a heading of 180 degrees. From 200 on the view turns by one
        // degree a frame until he stands between 8 and 16 percent of the screen's width from the
        // left, where the words are. The bound of 240 keeps the search from going on for ever if
        // he never gets there.
        for (float heading = 200f; eye.ToViewport(guard.Transform.Position).X is not (> 0.08f and < 0.16f); heading += 1f)
        {
            Assert.True(heading < 240f);
            rig.EulerAngles = new Vector3(0f, heading, 0f);
            game.Frames(1);
        }

        game.Run(0.4);
        // Both values are compared together: the words must be gone while he is still wondering,
        // not after he has made up his mind.
        Assert.Equal((true, 0f), (guard.checkingThreat, words.Opacity));
        // Behind his back and too far off to be noticed, so his suspicion fades and the words get
        // time to come back.
        Place(0f, -6f);
        game.RunUntil(() => !guard.checkingThreat);
        game.Run(1.5);
        Assert.Equal(1f, words.Opacity);
    }

    /// <summary>Or the words of the mission stay hidden behind him. Once awake he sees who stands there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverLiesThereDoesNotWonder(bool isDead)
    {
        health body = guard.Get<health>()!;
        if (isDead)
        {
            body.killCharacter();
        }
        else
        {
            // The sleep of four seconds outlasts the first check, which comes 2.5 seconds after it
            // began, and is over long before the second at 10.5 seconds. So the sleeper must
            // notice the player by then, and the dead guard must not.
            body.fallAsleep(4f);
        }

        game.Run(1);
        Place(0f, 9f);
        game.Run(1.5);
        Assert.False(guard.checkingThreat);
        game.Run(8);
        Assert.Equal(!isDead, guard.checkingThreat || guard.onSpotted);
    }

    /// <summary>Where one can stand without being noticed within five seconds, and where not.</summary>
    [Theory]
    [InlineData(0f, -4f, false, false)] // behind him
    [InlineData(0f, -2.5f, false, false)]
    [InlineData(0f, -1.5f, false, true)] // but not right behind
    [InlineData(0f, -4f, true, false)]
    [InlineData(4f, 4.6f, false, true)] // before the wall
    [InlineData(5f, 7f, false, false)] // behind the wall
    [InlineData(0f, 5f, true, true)] // crouching in the cone
    [InlineData(0f, 14f, false, false)]
    public void PlacesToHide(float x, float z, bool isCrouching, bool isNoticed)
    {
        // He crouches before he is moved, so he doesn't appear upright in the guard's view first.
        if (isCrouching)
        {
            game.Tap(KeyCode.C);
        }

        Place(x, z);
        game.Run(5);
        // Reads the state after the full five seconds. Mere suspicion doesn't count as being
        // noticed here, since checkingThreat isn't asked.
        Assert.Equal(isNoticed, guard.onSpotted);
    }

    /// <summary>Whoever stands there is seen at once, and whoever crouches still gets away, unless he is under their noses.</summary>
    [Theory]
    [InlineData("guard", "Guard", 4f, true, 1f, 4f)]
    [InlineData("guard", "Guard", 4f, false, 0f, 0.2f)]
    [InlineData("guard", "Guard", 1.5f, true, 0f, 0.2f)]
    [InlineData("turret", "Turret", 6f, true, 1f, 4f)]
    [InlineData("turret", "Turret", 6f, false, 0f, 0.2f)]
    public void WhoeverCrouchesBeforeThemIsSeenLater(
        string room, string name, float distance, bool isCrouching, float earliest, float latest)
    {
        using TestGame sneaking = TestGame.Load(room);
        // The scene settles first, and a crouch gets half a second more, so that the clock started
        // below measures the watcher's reaction and not the player's movement.
        sneaking.Run(0.3);
        if (isCrouching)
        {
            sneaking.Tap(KeyCode.C);
            sneaking.Run(0.5);
        }

        Transform watcher = sneaking[name].Transform;
        // Measured along the watcher's own forward direction, so the same distances hold for guard
        // and turret whichever way each of them faces.
        sneaking["Game/Players/Player 1/Character"].Transform.Position = watcher.Position + (watcher.Forward * distance);
        double start = sneaking.Passed;
        // The turret has no findObjectivesSystem, so the first half gives null and its
        // manageAITarget is asked instead. For the guard a plain false is not null and stands as
        // the answer.
        sneaking.RunUntil(() => watcher.Get<findObjectivesSystem>()?.onSpotted ?? watcher.Get<manageAITarget>()!.onSpotted, 6);
        Assert.InRange(sneaking.Passed - start, earliest, latest);
    }

    /// <summary>A friend crouches at his back, nearer than who stands before him: that hides nobody.</summary>
    [Theory]
    [InlineData("guard", "Guard")]
    [InlineData("turret", "Turret")]
    public void ASneakingFriendDoesntHideWhomHeSees(string room, string name)
    {
        using TestGame both = Party.OfTwo(room, new(0f, 0f, -14f), new(0f, 0f, -14f));
        Transform watcher = both[name].Transform;
        // The friend is 3.5 metres behind and the player 5 metres ahead. A watcher that considered
        // just the nearest body would pick the friend, whom he can't see, and miss the other.
        both["Game/Players/Player 2/Character"].Transform.Position = watcher.Position - (watcher.Forward * 3.5f);
        both["Game/Players/Player 1/Character"].Transform.Position = watcher.Position + (watcher.Forward * 5f);
        // The wait itself is the check: somebody has to be spotted within five seconds.
        both.RunUntil(() => both[name].Get<findObjectivesSystem>()?.onSpotted ?? both[name].Get<manageAITarget>()!.onSpotted, 5);
    }

    /// <summary>Half a dozen friends stand in his view, and were there first.</summary>
    [Fact]
    public void InACrowdHeSeesWhoeverComesOutFromBehindAWall()
    {
        for (int i = 0; i < 6; i++)
        {
            // The division is one of whole numbers, so the friends stand in pairs: 0 and 1 at 4
            // metres, 2 and 3 at 5.5, 4 and 5 at 7, one on the left and one on the right. The line
            // straight ahead stays free for the wall and the player.
            var place = new Vector3(i % 2 == 0 ? -2.5f : 2.5f, 0.05f, 4f + (i / 2 * 1.5f));
            SceneObject friend = game.Scene.Copy(game.Scene.Templates.Find("guard")!, place, Quaternion.Identity);
            // A guard who notices somebody tells the others, so the friends' senses are switched
            // off. Whatever wakes the guard then comes from his own eyes.
            friend.Get<findObjectivesSystem>()!.Enabled = false;
        }

        // Reaches from the floor to a height of 3 metres and 1.5 metres to either side, which
        // covers the player at 8.5 metres but none of the friends at 2.5 metres aside.
        BoxCollider wall = game.Scene.Wall(new Vector3(0f, 1.5f, 7f), new Vector3(3f, 3f, 0.3f));
        game.Run(0.5);
        Place(0f, 8.5f);
        game.Run(3);
        // Without this check the test would also pass if the wall had hidden nobody.
        Assert.False(guard.checkingThreat || guard.onSpotted);
        wall.Object.Destroy();
        game.RunUntil(() => guard.onSpotted, 5);
    }

    /// <summary>He lay on the ground when somebody came, and gets up with his eyes elsewhere.</summary>
    [Fact]
    public void WhoeverCameWhileHeWasDownIsNoticed()
    {
        game.Run(0.2);
        guard.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0.2f, -1f));
        game.Run(1);
        // The push has carried the body off, so the place where it lies is taken from the ragdoll.
        // The player is then set 3.5 metres to its side.
        Vector3 place = guard.Get<ragdollActivator>()!.getRootMotion()!.Position;
        Place(place.X + 3.5f, place.Z);
        game.RunUntil(() => guard.onSpotted, 14, "he gets up and sees who stands beside him");
    }

    [Fact]
    public void WhoStepsOutFromBehindTheWallIsSeen()
    {
        // The same spot behind the room's wall that PlacesToHide proves to be unseen.
        Place(5f, 7f);
        game.Run(3);
        Assert.False(guard.checkingThreat);
        Place(0f, 9f);
        game.RunUntil(() => guard.onSpotted, atMost: 4);
    }

    [Fact]
    public void WhoGetsAwayIsForgottenButRecognised()
    {
        Place(0f, 5f);
        game.RunUntil(() => guard.onSpotted);
        Place(0f, -14f);
        game.RunUntil(() => !guard.onSpotted);
        Assert.True(game["Guard/Mood/Lost"].IsActive);
        // Being forgotten has three parts: no target to walk to, nobody in the list of present
        // enemies, and yet one entry in the full list, by which he would know the player again.
        Assert.Null(guard.AINavMeshManager!.currentTarget);
        Assert.Empty(guard.enemies);
        Assert.Single(guard.fullEnemyList);
    }

    /// <summary>
    /// During a chase he perceives farther around him; afterwards the player can hide from him as before, and is found as before.
    /// </summary>
    [Fact]
    public void AfterAChaseHisSensesAreAsTheyWere()
    {
        Place(0f, 9f);
        game.RunUntil(() => guard.onSpotted);
        game.Run(0.2);
        Place(-14f, -14f);
        game.RunUntil(() => !guard.onSpotted);
        (guard.Transform.Position, guard.Transform.Rotation) = (Vector3.Zero, Quaternion.Identity);
        // He is back at the origin and looks north again, and 14 metres is a distance at which
        // PlacesToHide expects him to notice nobody. If the wider senses of the chase had stayed,
        // he would spot the player here.
        Place(0f, 14f);
        game.Run(5);
        Assert.False(guard.onSpotted);
        // The opposite error: senses cut too far would miss the player at a distance where he is
        // normally found.
        Place(0f, 9f);
        game.RunUntil(() => guard.onSpotted, atMost: 5);
    }

    [Fact]
    public void HeLooksWhereANoiseWas()
    {
        game.Run(2.5);
        guard.checkNoisePosition(new Vector3(-6f, 0.3f, -6f));
        // The target becomes null once he has finished looking. Had the noise set no target, this
        // wait would end at once, and the next line would fail, since he would still be about 8.5
        // metres away.
        game.RunUntil(() => guard.AINavMeshManager!.currentTarget == null);
        Assert.InRange(Vector3.Distance(guard.Transform.Position, new Vector3(-6f, 0f, -6f)), 0f, 1.5f);

        // He leaves no trace of it, either.
        int others = game.Scene.Roots.Count;
        guard.Object.Destroy();
        game.Frames(2);
        // Two roots must go: the guard himself and one more object that belonged to his search.
        Assert.Equal(others - 2, game.Scene.Roots.Count);
    }

    [Fact]
    public void AShotThatSlowsHoldsHimBack()
    {
        game.Run(2.5);
        guard.checkNoisePosition(new Vector3(-12f, 0.3f, -12f));
        game.Run(0.8);
        // Each call of walk lets half a second pass, so measuring also moves the guard on. The
        // noise lies far enough away that he is still under way at the second call.
        float before = walk();
        // Appears 1.5 metres behind him at the height of 1.2 metres and flies the way he faces, so
        // it strikes his back. It does no damage, which leaves the slowing as the effect to be
        // measured.
        projectileSystem shot = projectileSystem.create(
            game.Scene.Templates.Find("slow-shot")!, guard.Transform.ToWorldPoint(new Vector3(0f, 1.2f, -1.5f)), guard.Transform.Rotation)!;
        projectileInfo info = ShotLane.Shot(damage: 0f);
        // Borrowed from the player's weapons, so the shot hits what his own shots would hit.
        info.targetToDamageLayer = player.Get<playerWeaponsManager>()!.targetToDamageLayer;
        shot.setProjectileInfo(info);
        game.Run(0.5);
        // Slower by at least half, but not nailed to the spot: the lower bound demands that he
        // still gets along.
        Assert.InRange(walk(), 0.02f, before * 0.5f);

        float walk()
        {
            Vector3 start = guard.Transform.Position;
            game.Run(0.5);
            return Vector3.Distance(start, guard.Transform.Position);
        }
    }

    /// <summary>Struck from behind he knows at once who it was, and tells the others.</summary>
    [Fact]
    public void AHitWakesHimAndHisFriends()
    {
        findObjectivesSystem other =
            game.Scene.Copy(guard.Object, new Vector3(-7f, 0f, 3f), Quaternion.Identity).Get<findObjectivesSystem>()!;
        Place(0f, -5f);
        game.Run(1);
        Assert.False(guard.onSpotted);
        // Reports the player as the one who shot, without any shot being fired. He is five metres
        // behind, where the second before has shown that the guard doesn't notice him unaided.
        guard.checkShootOrigin(player);
        game.Run(0.5);
        Assert.True(guard.onSpotted);
        Assert.True(other.onSpotted);
    }

    /// <summary>He can't see who shot at him, and neither stands there to be shot again nor forgets it.</summary>
    [Fact]
    public void HurtFromBehindAWallHeComesAndLooks()
    {
        Place(5f, 7f);
        game.Run(3);
        // At this place he isn't spotted by sight alone, so whatever happens within the next eight
        // seconds comes from this call.
        guard.checkShootOrigin(player);
        game.RunUntil(() => guard.onSpotted, atMost: 8);
    }

    [Fact]
    public void WhoIsNobodysEnemyDefendsHimself()
    {
        guard.Get<characterFactionManager>()!.changeCharacterToFaction("Neutral");
        Place(0f, 5f);
        game.Run(4);
        // Four seconds in plain view at five metres, which would be enough for a hostile guard,
        // must leave him unmoved.
        Assert.False(guard.onSpotted || guard.checkingThreat);
        // Names the player as the one who did it. That makes him an enemy although the factions
        // are at peace.
        applyDamage.checkHealth(
            null, guard.Object, 5f, Vector3.UnitZ, guard.Transform.Position, player, damageConstant: true, searchClosestWeakSpot: false);
        game.RunUntil(() => guard.onSpotted, atMost: 1);
    }

    /// <summary>A gate opens by it, or an alarm begins.</summary>
    [Fact]
    public void ALevelIsToldOfHisDeath()
    {
        int times = 0;
        guard.Get<AINavMesh>()!.eventOnDeath.Add(() => times++);
        guard.Get<health>()!.killByButton();
        game.Run(1);
        // Exactly once: a second call during the rest of the death would open a gate or start an
        // alarm twice.
        Assert.Equal(1, times);
    }

    /// <summary>Thrown over he does nothing; on his feet again he goes on. The dead stay down.</summary>
    [Fact]
    public void WhoLiesOnTheGroundDoesNothing()
    {
        Place(0f, 5f);
        game.RunUntil(() => guard.onSpotted);
        applyDamage.pushRagdoll(guard.Object, new Vector3(0f, 0f, -3f));
        game.Run(0.5);
        Assert.True(guard.paused);
        game.RunUntil(() => !guard.paused, atMost: 15);
        // Merely no longer being paused isn't enough: he has to take up the chase again and reach
        // the player.
        game.RunUntil(() => Vector3.Distance(guard.Transform.Position, player.Transform.Position) < 1.5f, atMost: 15);

        guard.Get<health>()!.killCharacter();
        // Long enough for somebody alive to be getting up again, so a dead guard who did the same
        // would be found out.
        game.Run(8);
        Assert.True(guard.paused);
        Assert.True(guard.AINavMeshManager!.navMeshPaused);
    }

    /// <summary>With his own fists, and only while the player is within reach.</summary>
    [Fact]
    public void HeStrikesWhomHeCatches()
    {
        health body = player.Get<health>()!;
        Place(0f, 4f);
        game.RunUntil(() => body.healthAmount < 100f, atMost: 10);
        // Read in the frame in which the health first drops, so a blow that worked from farther
        // away would show in the distance.
        Assert.True(Vector3.Distance(guard.Transform.Position, player.Transform.Position) < 1.6f);
    }

    /// <summary>Pressed, he steps back with his eyes on the player; and his head doesn't shake while somebody runs round him.</summary>
    [Fact]
    public void HeKeepsFacingWhomHeFights()
    {
        Place(0f, 3f);
        game.RunUntil(() => guard.onSpotted && guard.AINavMeshManager!.currentDistanceToTarget < 1.3f);
        game.Run(1);
        Vector3 stood = guard.Transform.Position;
        // Sixty steps of 0.03 metres push the player 1.8 metres towards him, more than the
        // distance at which they stood. He has to yield by over half a metre and keep his front to
        // the player.
        for (int i = 0; i < 60; i++)
        {
            player.Transform.Position += new Vector3(0f, 0f, -0.03f);
            game.Frames(1);
        }

        Assert.True(guard.Transform.Position.Z < stood.Z - 0.5f);
        Assert.InRange(angleToPlayer(), 0f, 10f);

        float turned = 0f;
        // The player circles at 1.1 metres from the guard's present position, beginning in the
        // north. The last step is at 99 * 0.03 = 2.97 radians, about 170 degrees.
        for (int i = 0; i < 100; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 0.03f);
            player.Transform.Position = guard.Transform.Position + (new Vector3(sin, 0f, cos) * 1.1f);
            Vector3 before = guard.Transform.Forward;
            game.Frames(1);
            // The angles have no sign, so every jerk to and fro adds up. A smooth turn gives
            // roughly the 170 degrees that the player went round; a shaking one would go far
            // beyond the limit of 200.
            turned += Maths.Angle(before, guard.Transform.Forward);
        }

        Assert.InRange(turned, 140f, 200f);
        Assert.InRange(angleToPlayer(), 0f, 25f);

        float angleToPlayer() =>
            Maths.Angle(guard.Transform.Forward, (player.Transform.Position - guard.Transform.Position).OnPlane(Vector3.UnitY));
    }

    /// <summary>Wherever the enemy stands: the steps lead away from him, and not by the compass.</summary>
    [Theory]
    [InlineData("guard", 0f, 1f)]
    [InlineData("guard", 90f, 1f)]
    [InlineData("guard", 180f, 1f)]
    [InlineData("armed-guard", 90f, 4f)]
    [InlineData("armed-guard", 180f, 4f)]
    public void WhoKeepsADistanceBacksOffFromEverySide(string template, float heading, float distance)
    {
        // Gone at once, so that he can't join the fight or stand in the copy's way. The player is
        // made invincible, because his death would end it early.
        guard.Object.DestroyNow();
        player.Get<health>()!.invincible = true;
        // The direction in which the copy looks, not the compass: with a heading of 90 degrees it
        // lies across the room.
        Vector3 north = Vector3.Transform(Vector3.UnitZ, Rotation.Euler(0f, heading, 0f));
        player.Transform.Position = north * distance * 0.6f;
        SceneObject other = game.Scene.Copy(game.Scene.Templates.Find(template)!, Vector3.Zero, Rotation.Euler(0f, heading, 0f));
        // The player stands at 0.6 of the wanted distance, so the copy has to step back. With a
        // distance of 4 he starts at 2.4 metres; moving back is set to 4 and keeping near to 5.2,
        // and the result may lie between 3.88 and 5.6.
        AINavMesh ways = other.Get<AINavMesh>()!;
        (ways.minDistanceToMoveBack, ways.minDistanceToEnemy) = (distance, distance * 1.3f);
        game.Run(4);
        Vector3 way = other.Transform.Position - player.Transform.Position;
        Assert.InRange(way.Length(), distance * 0.97f, distance * 1.4f);
        Assert.InRange(Maths.Angle(way, -north), 0f, 25f);
        Assert.InRange(Maths.Angle(other.Transform.Forward, -way), 0f, 15f);
    }

    /// <summary>His body turns after them, and doesn't carry them past whom they look at.</summary>
    [Fact]
    public void HisEyesFindAtOnceWhoeverLeaptAside()
    {
        Place(0f, 3f);
        game.RunUntil(() => guard.onSpotted);
        game.Run(1.5);
        player.Transform.Position = guard.Transform.Position + new Vector3(1.3f, 0f, 0f);
        game.Run(0.3);
        // Looks at twenty frames in a row and not just at the last, so eyes that swing past the
        // player while the body catches up are noticed. Height is left out on both sides.
        for (int i = 0; i < 20; i++)
        {
            game.Frames(1);
            Vector3 way = player.Transform.Position - guard.Transform.Position;
            Assert.InRange(Maths.Angle(guard.rayCastPosition!.Forward.OnPlane(Vector3.UnitY), way), 0f, 8f);
        }
    }

    /// <summary>Away from the player, round the wall and without running into it, until he is out of sight; then he calms down.</summary>
    [Fact]
    public void TheTimidRunAway()
    {
        guard.avoidEnemies = true;
        Place(0f, 3f);
        game.RunUntil(() => guard.runningAway);
        // The least distance over forty samples, a tenth of a second apart. He may come at most
        // half a metre nearer than he was at the start, so a way round the wall that leads past
        // the player fails.
        float nearest = 3f;
        for (int i = 0; i < 40; i++)
        {
            game.Run(0.1);
            nearest = MathF.Min(nearest, Vector3.Distance(guard.Transform.Position, player.Transform.Position));
        }

        Assert.InRange(nearest, 2.5f, 3f);
        game.RunUntil(() => !guard.runningAway, atMost: 10);
        Assert.True(Vector3.Distance(guard.Transform.Position, player.Transform.Position) > 8f);
    }

    /// <summary>No noise leads him away from a fight, but the death of his enemy ends it.</summary>
    [Fact]
    public void HeKeepsToHisEnemyUntilThatIsDead()
    {
        Place(0f, 5f);
        game.RunUntil(() => guard.onSpotted);
        guard.checkNoisePosition(new Vector3(0f, 0.5f, -6f));
        // Asked without a frame in between: the noise must not replace the target even for a
        // moment.
        Assert.Equal(player.Transform, guard.AINavMeshManager!.currentTarget);
        player.Get<health>()!.killCharacter();
        game.Run(0.2);
        Assert.False(guard.onSpotted);
        Assert.Null(guard.AINavMeshManager.currentTarget);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(90f)]
    public void HeBeatsTheCarInWhichHisEnemySits(float heading)
    {
        SceneObject car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(0f, 0.2f, 6f), Rotation.Euler(0f, heading, 0f));
        vehicleHUDManager hub = car.Get<vehicleHUDManager>()!;
        Place(0f, 3f);
        game.RunUntil(() => guard.onSpotted);
        // Seats the player directly, without a walk to the door, after the guard has already made
        // him his enemy.
        hub.manualStartOrStopVehicle(true, player);
        game.RunUntil(() => hub.healthAmount < hub.maxhealthAmount, atMost: 6);
        // The target must have changed from the person to the car that holds him.
        Assert.Equal(car, guard.enemyToShoot);
    }

    /// <summary>Only the driver's head looks out over a barrier.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(1.1f)]
    public void HeSpotsWhoSitsInACar(float barrier)
    {
        SceneObject car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(0f, 0.2f, 9f), Rotation.Euler(0f, 90f, 0f));
        // The height is barrier + 0.01, so for 0 a sill of one centimetre remains instead of a box
        // without height. For 1.1 it is 1.11 metres high and covers the lower part of the car,
        // which stands two metres behind it.
        game.Scene.Wall(new Vector3(0f, barrier * 0.5f, 7f), new Vector3(12f, barrier + 0.01f, 0.4f));
        Place(0f, 11f);
        car.Get<vehicleHUDManager>()!.manualStartOrStopVehicle(true, player);
        game.RunUntil(() => guard.onSpotted, atMost: 6);
        Assert.Equal(car, guard.enemyToShoot);
    }

    /// <summary>However many steps he hears.</summary>
    [Fact]
    public void HeWondersAloudOnce()
    {
        Place(5f, 7f);
        // Holds the numbers of the voices and not their count per frame: a sound that plays for
        // many frames enters once, and a second one would add another number.
        HashSet<long> heard = [];
        for (int i = 0; i < 100; i++)
        {
            // Ten noises in a hundred frames, the first in frame 0.
            if (i % 10 == 0)
            {
                guard.checkNoisePosition(new Vector3(-3f, 0.3f, -3f));
            }

            game.Frames(1);
            heard.UnionWith(
                game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name == "wonder").Select(static voice => voice.Number));
        }

        Assert.Single(heard);
    }

    [Fact]
    public void ASleeperShowsItUntilHeWakes()
    {
        SceneObject head = game["Guard/Figure/Root/Hips/Spine/Chest/Neck/Head/Sleep"];
        applyDamage.sedateCharacter(
            guard.Object, guard.Transform.Position, sedateDelay: 0f,
            useWeakSpotToReduceDelay: false, sedateUntilReceiveDamage: false, sedateDuration: 3f);
        game.Run(1.5);

        // A sleeper hears nothing, and doesn't wonder.
        guard.checkNoisePosition(new Vector3(-3f, 0.3f, -3f));
        game.Run(0.5);
        Assert.False(game["Guard/Mood/Wondering"].IsActive);
        Assert.InRange(head.Transform.ChildCount, 2, 4);
        // The signs of sleep are children of this object, so none may be left once he is awake.
        game.RunUntil(() => head.Transform.ChildCount == 0, atMost: 10);
    }

    /// <summary>A film ends as soon as somebody has seen enough: whoever was knocked over before it mustn't stand over him then.</summary>
    [Fact]
    public void AfterAFilmAPlayerGetsHisBreathBack()
    {
        Place(0f, 9f);
        game.RunUntil(() => guard.onSpotted && Vector3.Distance(guard.Transform.Position, player.Transform.Position) < 1.5f, atMost: 9);
        guard.Get<ragdollActivator>()!.pushCharacter(Vector3.UnitY);
        game.Run(0.5);
        sharedMoment film = game.Scene.Create("Film").Add<sharedMoment>();
        game.Run(1);
        film.Enabled = false;
        game.Run(0.2);
        // The film's end has put him back where he began. He had come within 1.5 metres of the
        // player, who stands 9 metres away, so he can't be here by chance.
        Assert.InRange(guard.Transform.Position.Length(), 0f, 0.5f);
        health life = player.Get<health>()!;
        float before = life.healthAmount;
        game.Run(4);
        Assert.True(life.healthAmount >= before);
    }

    /// <summary>His senses reach into a place; he himself isn't there.</summary>
    [Fact]
    public void ZonesCountBodiesNotSenses()
    {
        SceneObject zone = game.Scene.Create("Zone", new Vector3(0f, 1f, 4f));
        zone.Add<BoxCollider>(box => box.IsTrigger = true);
        TriggerEvents events = zone.Add<TriggerEvents>();
        game.Run(0.5);
        // The zone lies four metres before him, within his sight, and must still be empty until
        // his body is moved into it.
        Assert.True(events.Inside.IsEmpty);
        guard.Transform.Position = new Vector3(0f, 0f, 4f);
        game.Run(0.5);
        Assert.False(events.Inside.IsEmpty);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Moves him at once and on the floor; his turn and his crouch stay as they were. With the
    /// guard at the origin, z is the distance ahead of him and x that to the side.
    /// </summary>
    private void Place(float x, float z) => player.Transform.Position = new Vector3(x, 0f, z);
}
