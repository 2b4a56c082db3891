/*
 * Drives whole fights in a simulated game and checks what punches and kicks do: damage, reach,
 * timing, combos, sound and the steps that fighters take. Each test loads a game of its own, from
 * a named room or from scene objects written out as JSON, and disposes of it at the end, so no
 * state passes between tests. A test usually lets the scene settle, presses keys or calls
 * closeCombatSystem directly, steps the game by frames or seconds, and then reads health, npunch
 * and nkick, voices, animator states or positions. Time moves only through those steps, and 150
 * frames make three seconds.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "fists": a dummy within reach.</summary>
public sealed class FistTests
{
    private const string Player = "Game/Players/Player 1/Character";

    /// <summary>
    /// The five presses take 20 frames, or 0.4 seconds, and still npunch climbs no higher than 3.
    /// Three idle seconds later it is back at 0.
    /// </summary>
    [Fact]
    public void FiveQuickPressesAreThreePunches()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        closeCombatSystem fists = game.Get<closeCombatSystem>(Player);
        int most = 0;
        for (int i = 0; i < 5; i++)
        {
            // The press is held for two frames and let go for two, so the game gets frames in
            // which to see both the key going down and its release.
            game.Scene.Input.Press(KeyCode.Mouse0);
            game.Frames(2);
            game.Scene.Input.Release(KeyCode.Mouse0);
            game.Frames(2);
            // The highest count is kept on the way, because npunch falls back to 0 once the combo
            // is over and a single look at the end could miss it.
            most = Math.Max(most, fists.npunch);
        }

        Assert.Equal(3, most);
        game.Run(3);
        Assert.Equal(0, fists.npunch);
        // The upper bound proves that blows landed, the lower one that the dummy outlives the
        // combo. The player's own health must stay untouched.
        Assert.InRange(game.Get<health>("dummy").healthAmount, 1f, 95f);
        Assert.Equal(100f, game.Get<health>(Player).healthAmount);
    }

    /// <summary>His foot would dent it when he gets out.</summary>
    [Fact]
    public void WhoGetsIntoHisCarStrikesNoMore()
    {
        using TestGame game = JoinedRooms.Load(["fists", "car"]);
        game.Run(0.5);
        closeCombatSystem fists = game.Get<closeCombatSystem>(Player);
        fists.kick();
        // The kick has to be under way before he gets in, or the 0 at the end would prove nothing.
        Assert.Equal(1, fists.nkick);
        game.Get<IKDrivingSystem>("Car/Seats").setDriverExternally(fists.Object);
        game.Frames(2);
        Assert.Equal(0, fists.nkick);
    }

    /// <summary>In a fight for two the friend is often the nearer one.</summary>
    [Theory]
    [InlineData(-0.55f, -0.4f)]
    [InlineData(0.55f, -0.4f)]
    public void WhoFightsBesideAFriendStrikesTheFoe(float aside, float ahead)
    {
        using TestGame game = Party.OfTwo("fists", new(0f, 0f, -0.75f), new(aside, 0f, ahead));
        health friend = game.Get<health>("Game/Players/Player 2/Character"), dummy = game.Get<health>("dummy");
        for (int i = 0; i < 8; i++)
        {
            game.Tap(KeyCode.F);
            game.Run(0.3);
        }

        // The friend's health must be exactly 100 after eight kicks, while for the dummy any loss
        // will do. Comparing both as one pair shows both values when the test fails.
        Assert.Equal((100f, true), (friend.healthAmount, dummy.healthAmount < 100f));
    }

    /// <summary>Each blow strikes before the next one begins, however impatient the finger is.</summary>
    [Theory]
    [InlineData(KeyCode.Mouse0, 5)]
    [InlineData(KeyCode.Mouse0, 30)]
    [InlineData(KeyCode.Mouse0, 18)]
    [InlineData(KeyCode.F, 5)]
    public void FastPressesStrikeLikeSlowOnes(KeyCode key, int frames)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        health dummy = game.Get<health>("dummy");
        int hits = 0;
        float last = dummy.healthAmount;
        for (int i = 0; i < 150; i++)
        {
            // With 5 frames between presses there are 30 presses in the 150 frames, with 18 there
            // are 9, and with 30 only 5, of which four must land.
            if (i % frames == 0)
            {
                game.Scene.Input.Press(key);
            }

            game.Frames(1);
            game.Scene.Input.Release(key);
            // A blow is counted as a frame in which health drops, so its strength doesn't matter,
            // and comparing with the frame before keeps one blow from counting twice.
            hits += dummy.healthAmount < last ? 1 : 0;
            last = dummy.healthAmount;
        }

        Assert.True(hits >= 4, $"{hits} blows land in three seconds");
    }

    /// <summary>
    /// The checks come right after the frame in which health drops, while the sound is still among
    /// the voices and the particles are still alive.
    /// </summary>
    [Fact]
    public void ABlowThatLandsIsSeenAndHeard()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        game.Tap(KeyCode.Mouse0);
        game.RunUntil(() => game.Get<health>("dummy").healthAmount < 100f, 1);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name.StartsWith("blow-"));
        Assert.True(game["Decal Parent"].GetInChildren<ParticleSystem>()!.ParticleCount > 0);
    }

    /// <summary>What can be hurt isn't always a body.</summary>
    [Fact]
    public void ABlowOnATurretSoundsLikeMetal()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        game["dummy"].Destroy();
        // The copy takes the dummy's place as the target. Its AITurret is switched off, so that it
        // takes no part in the fight itself.
        game.Scene.Copy(game.Scene.Templates.Find("turret")!).Get<AITurret>()!.Enabled = false;
        game.Run(0.2);
        game.Tap(KeyCode.Mouse0);
        // The wait ends on either kind of sound. If it ended on metal alone, a wrong "blow-" would
        // only look like a missing sound; this way the assertion after it names the mistake.
        game.RunUntil(() => game.Scene.Audio.Voices.Any(
            static voice => voice.Clip.Name.StartsWith("hit-metal") || voice.Clip.Name.StartsWith("blow-")), 1);
        Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name.StartsWith("blow-"));
    }

    /// <summary>Whoever fights sees both his fists, for a while after the last blow too, and the feet that kick.</summary>
    [Theory]
    [InlineData(KeyCode.Mouse0, false)]
    [InlineData(KeyCode.F, true)]
    public void InFirstPersonBlowsLandAndShow(KeyCode key, bool kicks)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        game.Tap(KeyCode.V);
        game.Run(1);
        health dummy = game.Get<health>("dummy");
        List<firstPersonHands> arms = [];
        game.Scene.FindAll(arms);
        Camera view = arms[0].Object.GetInParents<Camera>()!;
        HumanBone[] fists = [HumanBone.LeftHand, HumanBone.RightHand], feet = [HumanBone.LeftFoot, HumanBone.RightFoot];
        HashSet<HumanBone> seen = [];
        // Four blows of 36 frames each: every frame adds the bones in view to the set, since a
        // fist or foot may be on screen for just a part of its blow.
        for (int blow = 0; blow < 4; blow++)
        {
            game.Tap(key);
            for (int frame = 0; frame < 36; frame++)
            {
                game.Frames(1);
                seen.UnionWith(fists.Concat(feet).Where(IsSeen));
            }
        }

        Assert.InRange(dummy.healthAmount, 1f, 80f);
        // Both sides are sorted, because a set has no order to rely on. Equality also forbids
        // extras: a punch must show no foot, a kick must show both feet and both fists.
        Assert.Equal(kicks ? fists.Concat(feet).Order() : fists.Order(), seen.Order());
        // The last tap is now at least 1.7 seconds old: the fists are still up and the feet are
        // gone. Two seconds later the fists must have left the picture, too.
        game.Run(1);
        Assert.All(fists, fist => Assert.True(IsSeen(fist)));
        Assert.DoesNotContain(feet, IsSeen);
        game.Run(2);
        Assert.DoesNotContain(fists, IsSeen);

        // A bone counts as seen only if the arms' renderer is enabled and the bone's position
        // falls on the screen of the camera above them. Whether something hides it isn't asked.
        bool IsSeen(HumanBone bone) => arms[0].Object.GetInChildren<Renderer>()!.Enabled
            && overlayPoint.Of(arms[0].animator!.Bone(bone)!.Position, view, Vector2.One).IsOnScreen;
    }

    /// <summary>
    /// What a blow does, how far it reaches and how soon it lands after the press: none of it depends on which bone is nearest, or on how
    /// fists look.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.Mouse0, 0.6f, 8, 16f)]
    [InlineData(KeyCode.Mouse0, 1.2f, 8, 16f)]
    [InlineData(KeyCode.Mouse0, 1.7f, 8, 16f)]
    [InlineData(KeyCode.Mouse0, 1.9f, 0, 0f)]
    [InlineData(KeyCode.F, 0.6f, 16, 24f)]
    [InlineData(KeyCode.F, 1.7f, 16, 24f)]
    [InlineData(KeyCode.F, 1.9f, 0, 0f)]
    [FrameByFrame]
    public void ABlowCountsWhatItIs(KeyCode key, float distance, int frame, float taken)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        health dummy = game.Get<health>("dummy");
        // The distance is measured from the player along z and set once, before both rounds. At
        // 1.7 a blow still lands, at 1.9 it doesn't.
        dummy.Transform.Position = game[Player].Transform.Position + new Vector3(0f, 0f, distance);
        for (int i = 0; i < 2; i++)
        {
            // The second time both have their fists up.
            float before = dummy.healthAmount;
            game.Run(0.5);
            dummy.Get<closeCombatSystem>()!.stance.keepUp();
            game.Tap(key);
            // Counting starts at 1, so a drop seen after the seventh single frame gives 8. If
            // nothing lands, the loop gives up at 50.
            int frames = 1;
            for (; frames < 50 && dummy.healthAmount == before; frames++)
            {
                game.Frames(1);
            }

            // The rest of the blow is played out before the damage is read, so a second hit from
            // the same blow would show up as too much.
            game.Run(0.7);
            Assert.Equal(taken, before - dummy.healthAmount);
            // Where no damage is expected there is no moment of impact, so the expected frame is
            // compared with itself and passes. Otherwise one frame either way is allowed: 7 to 9
            // for a punch.
            Assert.InRange(taken == 0f ? frame : frames, frame - 1, frame + 1);
        }
    }

    /// <summary>All three blows of a combo count, and yet no finger earns more in a minute than it did with slow ones.</summary>
    [Theory]
    [InlineData(KeyCode.Mouse0, 5, 340f, 400f)]
    [InlineData(KeyCode.Mouse0, 25, 300f, 340f)]
    [InlineData(KeyCode.F, 5, 430f, 490f)]
    [InlineData(KeyCode.F, 25, 360f, 410f)]
    public void FistsDoNoMoreInTenSecondsThanTheyShould(KeyCode key, int each, float least, float most)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        health dummy = game.Get<health>("dummy");
        float sum = 0f;
        for (int i = 0; i < 500; i++)
        {
            // Over 500 frames, 5 means 100 presses and 25 means 20. Twenty punches of 16 would
            // make 320, which lies between the 300 and 340 asked for.
            if (i % each == 0)
            {
                game.Scene.Input.Press(key);
            }

            float before = dummy.healthAmount;
            game.Frames(1);
            game.Scene.Input.Release(key);
            sum += before - dummy.healthAmount;
            // Filling up the dummy in each frame keeps him alive for the full ten seconds. It
            // comes after the sum, so the healing is never counted as negative damage.
            dummy.getHealth(100f);
        }

        Assert.InRange(sum, least, most);
    }

    /// <summary>Whoever is kicked takes a step back, unless there is nothing to step on, or he is about to land a blow himself.</summary>
    [Theory]
    [InlineData(0f, false, 0.35f, 0.7f)]
    [InlineData(2.75f, false, 0f, 0.3f)]
    [InlineData(0f, true, -0.3f, 0.3f)]
    public void AHardBlowMakesOneStaggerButOverNoEdge(float start, bool strikesBack, float least, float most)
    {
        // The roof's top is at 3 and its edges are at z = -3 and 3, with the street's top at 0. A
        // dummy who starts at 2.75 has a quarter of a metre behind him.
        using var game = TestGame.FromObjects("""
            { "template": "daylight" },
            { "name": "Roof", "solid": { "size": [6, 1, 6] }, "position": [0, 2.5, 0] },
            { "name": "Street", "solid": { "size": [40, 1, 40] }, "position": [0, -0.5, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 3, -1] } } },
            { "template": "dummy", "position": [0, 3, 0], "rotation": 180 }
            """);
        game.Run(0.5);
        Transform dummy = game["dummy"].Transform, player = game[Player].Transform;
        (dummy.Position, player.Position) = (new Vector3(0f, 3f, start), new Vector3(0f, 3f, start - 0.85f));
        game.Run(0.3);
        game.Tap(KeyCode.F);
        // His own kick is started straight after the player's, without any input, so he is in the
        // middle of a blow when he is hit.
        if (strikesBack)
        {
            game.Get<closeCombatSystem>("dummy").kick();
        }

        game.Run(1.5);
        Assert.True(game.Get<health>("dummy").healthAmount < 100f);
        Assert.InRange(dummy.Position.Z - start, least, most);
        // Whoever had gone over the edge would be on the street, near 0, and not within 0.1 of the
        // roof.
        Assert.Equal(3f, dummy.Position.Y, 0.1f);
    }

    /// <summary>For a blow at somebody too near, a guard steps back, if there is something to step on.</summary>
    [Fact]
    public void NoGuardStepsBackOverAnEdge()
    {
        // The guard stands at 2.8 and faces the player at 2.2, so they are 0.6 apart and he has
        // just 0.2 of roof behind him.
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "name": "Roof", "solid": { "size": [6, 1, 6] }, "position": [0, 2.5, 0] },
            { "name": "Street", "solid": { "size": [40, 1, 40] }, "position": [0, -0.5, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 3, 2.2] } } },
            { "template": "guard", "name": "Guard", "position": [0, 3, 2.8], "rotation": 180 }
            """);
        health player = game.Get<health>(Player);
        for (int blow = 0; blow < 4; blow++)
        {
            // Full health before each wait makes the condition false again, so that each round
            // waits for a new blow, and the player lives through all four.
            player.getHealth(100f);
            game.RunUntil(() => player.healthAmount < 100f, atMost: 10);
            Assert.Equal(3f, game["Guard"].Transform.Position.Y, 0.1f);
        }
    }

    /// <summary>Their arms are short, and they come as near as they need to.</summary>
    [Theory]
    [InlineData(0.4f)]
    [InlineData(0.7f)]
    public void SmallGuardsLandTheirBlows(float size)
    {
        // The invariant culture writes 0.4 with a point; a comma from the machine's own settings
        // would break the JSON. With two dollar signs single braces stay text and only the double
        // ones are filled in.
        using var game = TestGame.FromObjects(FormattableString.Invariant($$"""
            { "template": "grid-floor" }, { "template": "game" }, { "template": "guard", "position": [0, 0, 2], "rotation": 180, "scale": {{size}} }
            """));
        // The wait itself is the check: within its limit the player must fall below 85. No
        // assertion follows.
        game.RunUntil(() => game.Scene.Find<playerController>()!.Get<health>()!.healthAmount < 85f, atMost: 15);
    }

    /// <summary>Not like one and his mirror.</summary>
    [Fact]
    public void OfTwoWhoMeetOneStrikesFirst()
    {
        // The player is put 30 away, so that guard and ally have each other to fight.
        using var game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -30] } } },
            { "template": "guard", "name": "Foe", "position": [0, 0, 2], "rotation": 180 }, { "template": "ally", "name": "Friend" }
            """);
        meleeHabits foe = game.Get<closeCombatSystem>("Foe").habits, friend = game.Get<closeCombatSystem>("Friend").habits;
        game.RunUntil(() => foe.isDrawing || friend.isDrawing, atMost: 10);
        // A short moment after the first one begins to draw back, the other must still not be
        // doing so. Asked at once, two who start a frame apart would pass.
        game.Run(0.1);
        Assert.NotEqual(foe.isDrawing, friend.isDrawing);
    }

    /// <summary>For as long as somebody comes for him with his fists.</summary>
    [Fact]
    public void BothTakeAStanceWhileTheyFight()
    {
        using var game = TestGame.Load("guard");
        game.Run(0.5);
        Animator player = game.Get<Animator>(Player);
        health guard = game.Get<health>("Guard");
        Assert.False(player.IsInState("On Guard"));
        player.Transform.Position = new Vector3(0f, 0f, 2.5f);
        game.RunUntil(() => player.IsInState("On Guard") && guard.Get<Animator>()!.IsInState("On Guard"), atMost: 4);
        Vector3 place = guard.Transform.Position;
        float farthest = 0f;
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            // The player is healed in each of the 200 frames, so the fight can't end early by his
            // death.
            player.Get<health>()!.getHealth(100f);
            farthest = MathF.Max(farthest, Vector3.Distance(guard.Transform.Position, place));
        }

        // The guard must move about during the fight, at least 0.3 from where he took his stance,
        // but never farther from there than 2.
        Assert.InRange(farthest, 0.3f, 2f);
        guard.killCharacter();
        game.Run(2.5);
        Assert.True(player.IsInState("Grounded"));
    }

    /// <summary>A kick into the air whistles, and sounds like no hit.</summary>
    [Fact]
    public void TheGroundIsNoTargetAndAHitSoundsOnce()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        // In reach, one kick makes one hit and one swing. Four metres farther back the swing
        // remains and the hit is gone, so the ground under him gave no sound of a hit.
        Assert.Equal((1, 1), listen(game));
        game[Player].Transform.Position += new Vector3(0f, 0f, -4f);
        game.Run(0.5);
        Assert.Equal((0, 1), listen(game));
    }

    /// <summary>
    /// Kicks once and listens for 75 frames. A voice is heard in many frames, so its number goes
    /// into a set and counts once, while a second sound of the same name would have a number of its
    /// own.
    /// </summary>
    private static (int Hits, int Swings) listen(TestGame game)
    {
        HashSet<long> hits = [], swings = [];
        game.Tap(KeyCode.F);
        for (int frame = 0; frame < 75; frame++)
        {
            game.Frames(1);
            hits.UnionWith(
                game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name.StartsWith("blow-") || voice.Clip.Name.StartsWith("hit-"))
                    .Select(static voice => voice.Number));
            swings.UnionWith(
                game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name == "blade-swing").Select(static voice => voice.Number));
        }

        return (hits.Count, swings.Count);
    }

    /// <summary>
    /// Only the character is turned, by 110 degrees, and the mouse isn't moved. The punch must
    /// still reach the dummy, so the way his body faces can't be what decides it.
    /// </summary>
    [Fact]
    public void WhoStandsAskewHitsWhatThePlayerLooksAt()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        game[Player].Transform.LocalEulerAngles = new(0f, 110f, 0f);
        game.Run(0.2);
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        Assert.InRange(game.Get<health>("dummy").healthAmount, 1f, 99f);
    }

    /// <summary>The camera looks over a shoulder: past whoever stands close.</summary>
    [Fact]
    public void WhoStandsCloseIsHitBesideTheMiddleOfThePicture()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        Transform player = game[Player].Transform, dummy = game["dummy"].Transform;
        // Puts the player 0.85 from the dummy, on the side where he already stands. The direction
        // is flattened first, so that a difference in height doesn't shorten the distance on the
        // ground.
        player.Position = dummy.Position + (0.85f * (player.Position - dummy.Position).OnPlane(Vector3.UnitY).Normalized());
        // The mouse goes 300 to the side in all, spread over 15 frames, which moves the dummy away
        // from the middle of the view before the punch.
        for (int i = 0; i < 15; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(20f, 0f));
            game.Frames(1);
        }

        game.Run(0.5);
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        Assert.InRange(game.Get<health>("dummy").healthAmount, 1f, 95f);
    }

    /// <summary>One takes a step to whoever stands just out of reach, and turns to whom one has run past.</summary>
    [Theory]
    [InlineData(1.3f, 0f)]
    [InlineData(1.7f, 0f)]
    [InlineData(1f, 180f)]
    [InlineData(1.5f, 140f)]
    public void WhoeverIsNearIsHit(float distance, float aside)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        Transform player = game[Player].Transform, dummy = game["dummy"].Transform;
        // The offset is turned about the vertical axis: 0 degrees is ahead along z, and a distance
        // of 1 at 180 degrees gives z = -1, right behind him.
        dummy.Position = player.Position
            + Vector3.Transform(new Vector3(0f, 0f, distance), Quaternion.CreateFromAxisAngle(Vector3.UnitY, aside * MathF.PI / 180f));
        game.Run(0.5);
        for (int i = 0; i < 4; i++)
        {
            game.Tap(KeyCode.Mouse0);
            game.Run(0.3);
        }

        // At 16 a punch, a health of 80 or less takes two hits out of the four. The distance then
        // shows that he hasn't moved away from the dummy, nor into him.
        Assert.InRange(game.Get<health>("dummy").healthAmount, 1f, 80f);
        Assert.InRange(Vector3.Distance(player.Position, dummy.Position), 0.5f, distance);
    }

    /// <summary>Also a press that comes while the last blow fades out, too late for its combo.</summary>
    [Theory]
    [InlineData(KeyCode.Mouse0, 0.46)]
    [InlineData(KeyCode.Mouse0, 0.52)]
    [InlineData(KeyCode.F, 0.82)]
    public void InAnyRhythmEachPressIsABlow(KeyCode key, double rhythm)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        health dummy = game.Get<health>("dummy");
        float last = dummy.healthAmount;
        int blows = 0;
        // The rhythm becomes whole frames: 0.82 seconds at 0.02 a frame is about 41. The loop runs
        // for four such spans, so there are four presses, and the last blow has to land within its
        // own span.
        for (int frame = 0, each = (int)(rhythm / game.FrameLength); frame < 4 * each; frame++)
        {
            (frame % each == 0 ? game.Scene.Input.Press : (Action<KeyCode>)game.Scene.Input.Release)(key);
            game.Frames(1);
            blows += dummy.healthAmount < last ? 1 : 0;
            last = dummy.healthAmount;
        }

        // Exactly four: a press that is swallowed gives fewer, and one that strikes twice gives
        // more. Four kicks of 24 take 96, so the dummy can lose health each time.
        Assert.Equal(4, blows);
    }

    /// <summary>Though the arm reaches through it.</summary>
    [Theory]
    [InlineData(KeyCode.Mouse0, false)]
    [InlineData(KeyCode.F, false)]
    [InlineData(KeyCode.Mouse0, true)]
    public void NoBlowHurtsThroughAWall(KeyCode key, bool isFirstPerson)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(0.7);
        }

        Transform player = game[Player].Transform;
        game["dummy"].Transform.Position = player.Position + player.Forward;
        // The wall's middle is 0.46 ahead and it is 0.2 thick, so it fills 0.36 to 0.56 of the one
        // metre between the two. It is wide and high enough that no arm gets around it.
        game.Scene.Create("Wall", player.Position + (player.Forward * 0.46f))
            .Add<BoxCollider>(static wall => wall.Size = new Vector3(4f, 6f, 0.2f));
        for (int i = 0; i < 3; i++)
        {
            game.Tap(key);
            game.Run(0.8);
        }

        Assert.Equal(100f, game.Get<health>("dummy").healthAmount);
    }

    /// <summary>The body that friends see strikes, too, but hurts nobody.</summary>
    [Fact]
    public void ABlowInFirstPersonCountsOnce()
    {
        using var game = TestGame.Load("fists");
        health dummy = game.Get<health>("dummy");
        // Without weak spots the damage doesn't depend on where the fist arrives, so the loss can
        // be compared with defaultArmHitDamage exactly. A second hit from the other body would
        // double it.
        dummy.advancedSettings.useWeakSpots = false;
        game.Run(0.5);
        game.Tap(KeyCode.V);
        game.Run(0.7);
        game.Tap(KeyCode.Mouse0);
        game.Run(1.2);
        Assert.Equal(100f - game.Get<closeCombatSystem>(Player).defaultArmHitDamage, dummy.healthAmount);
    }

    /// <summary>The hand that lies on a wall leaves it for the blow.</summary>
    [Theory]
    [InlineData(-0.7f)]
    [InlineData(0.7f)]
    public void ABlowBesideAWallLands(float wall)
    {
        using var game = TestGame.Load("fists");
        SceneObject side = game["Table"];
        // The sign moves the middle 0.4 farther out on whichever side it is: 0.7 becomes 1.1 and
        // -0.7 becomes -1.1.
        side.Transform.Position = new Vector3(wall + (MathF.Sign(wall) * 0.4f), 1.2f, -0.5f);
        side.Transform.LocalScale = new Vector3(1f, 4f, 4f);
        game.Run(1);
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        Assert.InRange(game.Get<health>("dummy").healthAmount, 1f, 95f);
    }

    /// <summary>
    /// A kick asked for a quarter of a second into a jump must not even begin, so nkick stays 0. As
    /// soon as combatCanBeUsed is true again, the same call counts at once.
    /// </summary>
    [Fact]
    public void WithoutGroundOrWithAMenuOpenNobodyStrikes()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        closeCombatSystem fists = game.Get<closeCombatSystem>(Player);
        game.Tap(KeyCode.Space);
        game.Run(0.25);
        fists.inputKick();
        Assert.Equal(0, fists.nkick);
        game.RunUntil(() => fists.combatCanBeUsed);
        fists.inputKick();
        Assert.Equal(1, fists.nkick);
    }

    /// <summary>Also when he is asked for the next one in each frame.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoMakesFullCombosLandsTheirBlows(bool alternates)
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        closeCombatSystem fists = game.Get<closeCombatSystem>("dummy");
        (fists.makeFullCombos, fists.alternateKickAndPunchs) = (true, alternates);
        health player = game.Get<health>("Game/Players/Player 1/Character");
        Vector3 place = player.Transform.Position;
        int hits = 0;
        for (int frame = 0; frame < 500; frame++)
        {
            // He is put back in each frame, because blows would otherwise push him out of reach
            // and the later ones would miss.
            player.Transform.Position = place;
            fists.AIMeleeAttack();
            game.Frames(1);
            hits += player.healthAmount < player.maxhealthAmount ? 1 : 0;
            // Brings him back to full health, so the next frame counts only a new blow. Without
            // it, one wound would count in each frame after it and soon pass the upper limit of
            // 40.
            player.resurrect();
        }

        Assert.InRange(hits, 8, 40);
    }

    /// <summary>
    /// After the first call neither count has moved for 0.3 seconds, and 0.2 seconds later the
    /// punch has begun. Once both counts are back at 0, the next attack is a kick, so the choice
    /// outlasts the end of a combo.
    /// </summary>
    [Fact]
    public void AnAiDrawsBackFirstBeginsWithAPunchAndAlternates()
    {
        using var game = TestGame.Load("fists");
        game.Run(0.5);
        closeCombatSystem fists = game.Get<closeCombatSystem>("dummy");
        fists.AIMeleeAttack();
        game.Run(0.3);
        Assert.Equal((0, 0), (fists.npunch, fists.nkick));
        fists.AIMeleeAttack();
        game.Run(0.2);
        Assert.Equal((1, 0), (fists.npunch, fists.nkick));
        game.Run(1.2);
        Assert.Equal((0, 0), (fists.npunch, fists.nkick));
        fists.AIMeleeAttack();
        game.Run(0.5);
        Assert.Equal((0, 1), (fists.npunch, fists.nkick));
    }
}
