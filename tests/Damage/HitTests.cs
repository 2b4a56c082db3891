/*
 * Loads a small scene for each test, hurts a dummy or the player in it, and checks what the
 * player's HUD shows: numbers, arrows with a red tint, and floating bars. A test moves time on
 * itself, with Run in seconds and Frames in frames, so a check belongs to a chosen moment. Checks
 * made straight after a call, with no frame between, demand that the effect is there when the call
 * returns. Objects are found by their path in the scene, and the helper Numbers reads the labels
 * on the first player's screen.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "hits": dummies before guns, and a lane in which the player is shot.</summary>
public sealed class HitTests
{
    /// <summary>
    /// The tests append "/Character" or "/HUD" to this path, so it has to follow the names in the
    /// game's scene.
    /// </summary>
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// The arm falls from 100 to 80, and the 20 that it lost is also what the screen must say. The
    /// head goes from 100 straight to 0.
    /// </summary>
    [Fact]
    public void AnArmCountsDoubleAndAHeadKills()
    {
        using var game = TestGame.Load("hits");
        game.Run(0.2);
        game.Get<sampleGun>("At the Arm").fire();
        game.Get<sampleGun>("At the Head").fire();
        // No frame has run since the shots: fire() must have done its damage by the time it
        // returns. The number on the screen is given one frame more.
        Assert.Equal(80f, game.Get<health>("Arm").healthAmount);
        Assert.True(game.Get<health>("Head").dead);
        Assert.Equal(0f, game.Get<health>("Head").healthAmount);
        game.Frames(1);
        Assert.Contains("20", Numbers(game));
    }

    /// <summary>Two hits in two frames are no flow: nothing of them may be lost.</summary>
    [Fact]
    public void EveryHitIsCountedInTheNumbers()
    {
        using var game = TestGame.Load("hits");
        game.Run(0.2);
        health arm = game.Get<health>("Arm");
        arm.takeConstantDamage(40f);
        game.Frames(1);
        arm.takeConstantDamage(30f);
        game.Frames(3);
        // The sum accepts one label of 70 as well as two of 40 and 30. Parsing throws on a label
        // that isn't a number, and the invariant culture keeps the result the same on machines
        // that write a decimal comma.
        Assert.Equal(70f, Numbers(game).Sum(static number => float.Parse(number, System.Globalization.CultureInfo.InvariantCulture)));
    }

    /// <summary>Whoever has put them aside for a while isn't shown all of them at once.</summary>
    [Fact]
    public void NumbersThatNobodySeesDontPileUp()
    {
        using var game = TestGame.Load("hits");
        game.Run(0.2);
        playerDamageOnScreenInfoSystem screen = game.Get<playerDamageOnScreenInfoSystem>($"{Player}/HUD");
        screen.showHudPart(false);
        game.Get<health>("Arm").takeConstantDamage(7f);
        // The hit falls into the time in which the numbers are hidden. Two seconds later it must
        // have been dropped, not kept for the moment they are shown again.
        game.Run(2);
        screen.showHudPart(true);
        Assert.Empty(Numbers(game));
    }

    /// <summary>A marksman sees what he did. Who else fights out there is nothing to him.</summary>
    [Theory]
    [InlineData(90f, false, true, 1)]
    [InlineData(90f, false, false, 0)]
    [InlineData(20f, false, false, 1)]
    [InlineData(20f, true, true, 1)]
    [InlineData(20f, true, false, 0)]
    public void FarAwayAndBehindHillsOnlyOnesOwnHitsAreNumbers(float distance, bool isHidden, bool isOwn, int count)
    {
        // His own hit is numbered at 90 metres and also behind the hill. Somebody else's hit is
        // numbered at 20 metres in plain view, but neither at 90 nor behind the hill.
        using var game = TestGame.Load("hits");
        game["Arm"].Transform.Position = new Vector3(0f, 0f, distance);
        if (isHidden)
        {
            // The box reaches from x -15 to 15 and from y -4 to 8 at z 15, so it cuts the line
            // from near the origin to the dummy at z 20. It has a collider and no model: sight is
            // judged by colliders.
            game.Scene.Create("Hill", new Vector3(0f, 2f, 15f)).Add<BoxCollider>(static hill => hill.Size = new Vector3(30f, 12f, 1f));
        }

        game.Run(0.2);
        // The other attacker is the dummy "Head", which is no player.
        SceneObject attacker = game[isOwn ? $"{Player}/Character" : "Head"];
        game.Get<health>("Arm").setDamage(7f, Vector3.Forward, Vector3.Zero, attacker, null, false, false);
        game.Frames(2);
        Assert.Equal(count, Numbers(game).Count);
    }

    /// <summary>The players' own, too, after they came back at a checkpoint.</summary>
    [Fact]
    public void WhoeverLivesAgainShowsHisNumbersAgain()
    {
        using var game = TestGame.Load("hits");
        game.Run(0.2);
        health arm = game.Get<health>("Arm");
        arm.killCharacter();
        game.Run(3);
        arm.resurrect();
        arm.takeConstantDamage(7f);
        game.Frames(2);
        // Exactly one label may be there, so anything that the death itself put up has to be gone
        // after the three seconds before he is raised.
        Assert.Equal(["7"], Numbers(game));
    }

    /// <summary>Whoever is hit faces the shot. The number goes on with it, up and down again.</summary>
    [Fact]
    public void ANumberInTheWorldFliesOnWithTheShotAndFalls()
    {
        using var game = TestGame.Load("hits");
        game.Run(0.2);
        Transform dummy = game["Poisoned"].Transform;
        game.Get<health>("Poisoned").setDamage(12f, Vector3.UnitZ, dummy.Position, null, null, false, false);
        game.Frames(1);
        // This number is a TextLabel below the dummy in the world, not a Text on the HUD, which is
        // why Numbers can't find it.
        TextLabel number = dummy.Object.GetInChildren<TextLabel>()!;
        Assert.Equal("12", number.Value);
        Vector3 start = number.Transform.Position;
        game.Run(0.9);
        Vector3 way = number.Transform.Position - start;
        // After 0.9 seconds it must have gone more than 0.4 up and more than 0.4 along z, the
        // direction that was given to setDamage.
        Assert.True(way is { Y: > 0.4f, Z: > 0.4f }, $"{way}");
        game.Run(1.5);
        // start + way is where the number was at 0.9 seconds, so this is the movement of the next
        // 1.5 seconds alone: down by more than half a metre, with little drift along z.
        Vector3 fall = number.Transform.Position - start - way;
        Assert.True(fall.Y < -0.5f && MathF.Abs(fall.Z) < 0.6f, $"{fall}");
        game.Run(5);
        // The label is held from before, so this asks whether that very object was destroyed, and
        // not merely hidden.
        Assert.False(number.IsAlive());
        Assert.Empty(Numbers(game));
    }

    /// <summary>
    /// The shot itself takes nothing. The first 5 points go between 1.3 and 1.6 seconds after it,
    /// and 6.6 seconds after it 5 × 5 = 25 are gone, which leaves 75.
    /// </summary>
    [Fact]
    public void PoisonTakesFivePointsFiveTimes()
    {
        using var game = TestGame.Load("hits");
        game.Run(0.2);
        game.Get<sampleGun>("Poison").fire();
        game.Run(1.3);
        Assert.Equal(100f, game.Get<health>("Poisoned").healthAmount);
        game.Run(0.3);
        Assert.Equal(95f, game.Get<health>("Poisoned").healthAmount);
        game.Run(5);
        Assert.Equal(75f, game.Get<health>("Poisoned").healthAmount);
    }

    /// <summary>The camera looks along z. Arrows are turned against the clock.</summary>
    [Theory]
    [InlineData(0f, 8f, 0f, false)]
    [InlineData(0f, 8f, 0f, true)]
    [InlineData(-8f, 0f, 90f, true)]
    [InlineData(8f, 0f, -90f, false)]
    [InlineData(0f, -8f, 180f, false)]
    public void WhoeverIsShotSeesFromWhere(float x, float z, float turn, bool marksInView)
    {
        using var game = TestGame.Load("hits");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"], wounds = game[$"{Player}/HUD/Wounds"];
        Assert.False(wounds.IsActive);
        player.Get<damageScreenSystem>()!.showDamagePositionWhenEnemyVisible = marksInView;
        // The offset is counted from the player: z 8 is ahead and turns the arrow by 0°, x -8 is
        // to the left and gives 90°, x 8 gives -90°, and z -8 is behind and gives 180°.
        SceneObject attacker = game.Scene.Create("Attacker", player.Transform.Position + new Vector3(x, 0f, z));
        applyDamage.checkHealth(
            null, player, 30f, Vector3.UnitZ, player.Transform.Position, attacker, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.1);
        SceneObject arrow = game[$"{Player}/HUD/Wounds/attack-arrow"];

        // Where a level wants that, who is in view wears a ring instead.
        bool isRinged = marksInView && turn == 0f;
        // Arrow and ring exist side by side and one of them is active. An attacker at the left
        // gets the arrow even where marks are switched on, as he is out of view.
        Assert.Equal(!isRinged, arrow.IsActive);
        Assert.Equal(isRinged, game[$"{Player}/HUD/Wounds/attack-marker"].IsActive);
        // Compares angles and not plain numbers, so that 270° passes for -90° and -180° for 180°.
        // With a ring the turn of the hidden arrow doesn't matter.
        Assert.True(isRinged || MathF.Abs(Maths.AngleDifference(turn, arrow.Transform.LocalEulerAngles.Z)) < 10f);
        game.Run(8);
        Assert.False(wounds.IsActive);
    }

    /// <summary>The arrow says where danger is. A friend's stray shot hurts all the same.</summary>
    [Theory]
    [InlineData("Guard", 1)]
    [InlineData("Ally", 0)]
    [InlineData("Ally's car", 0)]
    [InlineData("Game/Players/Player 2/Character", 0)]
    public void ArrowsPointAtEnemiesOnly(string attacker, int arrows)
    {
        // The party of two brings in Player 2, whose shot is a friend's as much as the ally's.
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Party", "localParty": { "count": 2 } },
            { "template": "guard", "name": "Guard", "position": [-2, 0, 9] },
            { "template": "ally", "name": "Ally", "position": [2, 0, 9] },
            { "template": "car", "name": "Ally's car", "position": [6, 0, 12] },
            """);
        game.Run(0.3);
        if (attacker.EndsWith("car", StringComparison.Ordinal))
        {
            // A car has the side of whoever drives it, so the ally has to sit at the wheel before
            // the shot is fired in its name.
            game.Get<vehicleHUDManager>(attacker).IKDrivingManager!.setDriverExternally(game["Ally"]);
            game.Run(0.1);
        }

        SceneObject player = game[$"{Player}/Character"];
        player.Get<health>()!.setDamage(20f, Vector3.UnitZ, player.Transform.Position, game[attacker], null, false, false);
        game.Run(0.1);
        Assert.True(game[$"{Player}/HUD/Wounds"].IsActive);
        // Arrows are counted whether active or not: for a friend none may even have been made,
        // while the panel itself is on in all four cases.
        Assert.Equal(arrows, game[$"{Player}/HUD/Wounds"].Transform.ChildList.Count(static sign => sign.Object.Name == "attack-arrow"));
    }

    /// <summary>Poison goes on after whoever shot it, and some levels want no arrows.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ThePictureTurnsRedAlsoWhereNobodyIsToBeShown(bool showsAttackers)
    {
        using var game = TestGame.Load("hits");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"], attacker = game.Scene.Create("Attacker");
        player.Get<damageScreenSystem>()!.showAllDamageDirections = showsAttackers;
        player.Get<health>()!.setDamage(50f, Vector3.UnitZ, player.Transform.Position, attacker, null, false, false);
        // The attacker is gone before the next frame, so whatever the HUD remembers of him points
        // to a destroyed object when it draws the wound.
        attacker.Destroy();
        game.Run(1);
        // A hit of 50 leaves the tint about half opaque a second later. Five seconds after that
        // the whole panel is switched off.
        Assert.InRange(game.Get<Image>($"{Player}/HUD/Wounds/Tint").Colour.A, 0.4f, 0.6f);
        game.Run(5);
        Assert.False(game[$"{Player}/HUD/Wounds"].IsActive);
    }

    /// <summary>
    /// Follows one bar through its life: made with the scene but inactive, shown by aiming, hidden
    /// with its dummy or with all bars, and removed by death.
    /// </summary>
    [Fact]
    public void ABarShowsOncePlayersAimAtSomebodyAndGoesWithTheDead()
    {
        using var game = TestGame.Load("hits");
        game.Run(0.5);
        SceneObject bars = game[$"{Player}/HUD/Floating Bars"];
        Assert.Equal(3, bars.Transform.ChildCount);
        Assert.DoesNotContain(bars.Transform.ChildList, static bar => bar.Object.IsActive);

        // Aim at the one in the middle.
        Transform view = game.Get<playerHealthBarManagementSystem>($"{Player}/HUD").playerCameraManager!.getMainCamera()!.Transform;
        SceneObject dummy = game["Head"];
        // 0.6 aside at 4 metres is about 8.5° off the line ahead, near enough to the middle of the
        // view to count as aimed at.
        dummy.Transform.Position = game[$"{Player}/Character"].Transform.Position + new Vector3(0.6f, 0f, 4f);
        game.Run(0.1);
        // Makes sure of the premise: a dot product above 0.9 means that the camera looks within
        // about 26° of z, where the dummy was put.
        Assert.True(Vector3.Dot(view.Forward, Vector3.UnitZ) > 0.9f);
        // Single fails on two bars as well as on none, so the other two dummies must stay without
        // one.
        SceneObject bar = Assert.Single(bars.Transform.ChildList, static bar => bar.Object.IsActive).Object;
        Assert.Equal("Dummy", bar.Get<AIHealtSliderInfo>()!.nameText!.Value);

        // A level may switch somebody off for a while.
        dummy.SetActive(false);
        game.Run(0.1);
        Assert.False(bar.IsActive);
        dummy.SetActive();
        game.Run(0.1);
        Assert.True(bar.IsActive);

        // So may it do with all bars.
        healthBarManagementSystem all = game.Scene.Find<healthBarManagementSystem>()!;
        all.disableHealhtBars();
        game.Run(0.1);
        Assert.False(bar.IsActive);
        all.enableHealhtBars();
        game.Run(0.1);
        Assert.True(bar.IsActive);

        dummy.Get<health>()!.takeHealth(40f);
        Assert.Equal(60f, bar.Get<AIHealtSliderInfo>()!.healthSlider!.Value);

        // Numbers lie neither on the bar nor on each other.
        dummy.Get<health>()!.takeConstantDamage(5f);
        List<Text> numbers = [];
        game[$"{Player}/HUD/Numbers"].GetInChildren(numbers);
        // Sorted, so that the first is the number furthest to the left, whichever hit it belongs
        // to. One must begin beyond 70 on each side, which leaves the middle to the bar.
        float[] sides = [.. numbers.Select(static number => number.Get<Element>()!.Offset.X).Order()];
        Assert.Equal(2, sides.Length);
        Assert.True(sides[0] < -70f && sides[1] > 70f, $"they begin at {string.Join(" and ", sides)}");
        dummy.Get<health>()!.killByButton();
        game.Run(0.4);
        dummy.Get<health>()!.killByButton();
        game.Run(0.1);
        // Three bars become two: the bar of the dead is removed and not just hidden, and the
        // second killByButton may not take another one with it.
        Assert.Equal(2, bars.Transform.ChildCount);
    }

    /// <summary>Else the name of a dummy that somebody shot at stands over the valley for ever.</summary>
    [Theory]
    [InlineData(8f, true)]
    [InlineData(28f, false)]
    public void TheBarOfSomebodyFarOffGoesSoonAfterHeWasHurt(float distance, bool stays)
    {
        using var game = TestGame.Load("hits");
        game.Run(0.5);
        SceneObject dummy = game["Head"];
        // The sideways part grows with the distance, 2.4 at 8 metres and 8.4 at 28, so both
        // dummies stand at the same angle of about 17° and differ in distance alone.
        dummy.Transform.Position = game[$"{Player}/Character"].Transform.Position + new Vector3(distance * 0.3f, 0f, distance);
        game.Run(0.1);
        dummy.Get<health>()!.takeHealth(40f);
        game.Run(0.1);
        SceneObject bar = Assert.Single(game[$"{Player}/HUD/Floating Bars"].Transform.ChildList, static bar => bar.Object.IsActive).Object;
        game.Run(6);
        // The hit brings up the bar at both distances. Six seconds later the near one is still
        // there and the far one is hidden.
        Assert.Equal(stays, bar.IsActive);
    }

    [Fact]
    public void EachPlayerSeesTheBarsOnItsOwnScreen()
    {
        using var game = TestGame.Load("hits");
        Party.Invite(game);
        game.Run(0.5);
        health dummy = game.Get<health>("Head");
        dummy.takeHealth(40f);
        // Each pair is one player's screen. Both must hold three bars, the shortest at 60; once
        // the hurt dummy is dead, two full ones are left.
        Assert.Equal([(3, 60f), (3, 60f)], see());
        dummy.killByButton();
        game.Run(0.4);
        dummy.killByButton();
        game.Run(0.1);
        Assert.Equal([(2, 100f), (2, 100f)], see());

        // How many there are, and the shortest.
        (int, float)[] see() =>
            [.. Enumerable.Range(1, 2).Select(number => game[$"Game/Players/Player {number}/HUD/Floating Bars"].Transform.ChildList)
            .Select(static bars => (bars.Count, bars.Min(static bar => bar.Object.Get<AIHealtSliderInfo>()!.healthSlider!.Value)))];
    }

    /// <summary>
    /// Includes inactive labels, so an empty list means that none exist, and not that they are
    /// merely out of sight.
    /// </summary>
    private static List<string> Numbers(TestGame game)
    {
        List<Text> texts = [];
        game[$"{Player}/HUD/Numbers"].GetInChildren(texts, includeInactive: true);
        return texts.ConvertAll(static text => text.Value);
    }

    /// <summary>His foes know him again, and his bar has its colour.</summary>
    [Fact]
    public void AGuardWhoIsBackIsAGuard()
    {
        using TestGame game = TestGame.Load("guard");
        game.Run(0.3);
        SceneObject guard = game["Guard"];
        string side = guard.Tag;
        guard.Get<health>()!.killCharacter();
        game.Run(2);
        // Death must change the tag first, or the comparison at the end would prove nothing about
        // getting it back.
        Assert.NotEqual(side, guard.Tag);
        guard.Get<ragdollActivator>()!.getUp();
        game.Run(1);
        Assert.Equal(side, guard.Tag);
    }
}
