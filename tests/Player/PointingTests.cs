/*
 * Presses with a simulated mouse, gamepad or button on places in a level and checks how
 * playerNavMeshSystem walks the character there, offers something on arrival or does nothing.
 * Press turns a world position into a pixel of the player's own camera and taps the left mouse
 * button on it. The tests then follow followingTarget, which is true while he is on his way, and
 * compare where he ends up. xUnit creates the class anew for each case and disposes it afterwards,
 * so the loaded level isn't shared between cases. Tests that need another level or a second player
 * open a further game of their own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Steering by pressing on the world.</summary>
public sealed class PointingTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("pointing");
    private readonly playerController player;
    private readonly playerNavMeshSystem pointing;

    public PointingTests()
    {
        player = game.Scene.Find<playerController>()!;
        pointing = player.Get<playerNavMeshSystem>()!;
        // The level gets a second to settle before a test aims with its camera, as Press depends
        // on where that camera stands.
        game.Run(1);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void WalksRoundAWallToThePressedPlaceAndStops()
    {
        Assert.True(game.Scene.Input.Cursor.IsVisible);
        Press(new Vector3(0f, 0f, 4f));
        game.Run(0.2);
        LineRenderer line = player.Get<LineRenderer>()!;
        // A straight way needs two points, start and end. A third one shows that the line bends
        // round the wall.
        Assert.True(line.Enabled && line.PointCount > 2, "shows no way round");
        SceneObject mark = game["Game/Players/Player 1/Walk Mark/Sign"];
        Assert.True(mark.IsActive);
        Assert.Equal(0f, Vector3.Distance(mark.Transform.Position, new Vector3(0f, 0f, 4f)), 0.1f);
        game.Run(1.5);
        // The line has to shrink along with the walk: 1.7 s after the press its first point must
        // still be at his feet and not where he began.
        Assert.InRange(Vector3.Distance(player.Transform.Position, line.GetPoint(0)), 0f, 0.3f);
        game.RunUntil(() => !pointing.followingTarget, 15);
        // The goal may be given up while he is still slowing down, so the speed is measured a
        // second later.
        game.Run(1);
        Assert.InRange(Vector3.Distance(player.Transform.Position, new Vector3(0f, 0f, 4f)), 0f, 0.7f);
        Assert.Equal(0f, player.mainRigidbody!.Velocity.Length(), 0.05f);
        Assert.False(line.Enabled || mark.IsActive);
    }

    /// <summary>The view begins with the level, before anybody has counted the gamepads.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void WhoHasAGamepadPointsFromTheStart(int number)
    {
        using TestGame own = number == 2 ? Party.OfTwo("pointing", new(9f, 0f, -9f), new(0f, 0f, -5f)) : new TestGame();
        // With one player the game starts empty, because the gamepad has to be plugged in before
        // the level loads. With two, Party.OfTwo sets up the level, and gamepad 1 steers the
        // second player.
        if (number == 1)
        {
            own.Scene.Input.PlugGamepad(1, "Pad");
            own.Scene.LoadLevel("pointing");
            own.Run(1);
        }

        own.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        own.Run(0.3);
        own.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        own.Tap(InputState.GamepadButton(1, 0));
        playerNavMeshSystem steering = own.Get<playerNavMeshSystem>($"Game/Players/Player {number}/Character");
        // This wait is the check itself: the walk has to begin within a second.
        own.RunUntil(() => steering.followingTarget, 1);
    }

    /// <summary>The button that fires is also the one that sends; and a person can be walked to.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WalksToAPersonWithAWeaponInHands(bool isMarked)
    {
        playerWeaponsManager weapons = player.Get<playerWeaponsManager>()!;
        weapons.pickWeapon("Pistol");
        weapons.selectWeaponByName("Pistol", true);
        // The press would come too early while the weapon is still being drawn, so he first has to
        // hold it steadily.
        game.RunUntil(() => weapons.isPlayerCarringWeapon() && !weapons.weaponsAreMoving(), 5);
        SceneObject somebody = game.Scene.Copy(game.Scene.Templates.Find("dummy")!, new Vector3(4f, 0f, -3f), Quaternion.Identity);
        if (isMarked)
        {
            // The marked person gets another layer and an element of type friend, so the two rows
            // don't recognise the target by the same sign.
            somebody.SetLayer("Default");
            somebody.Add<pointAndClickElement>(static element => element.elementType = pointAndClickElement.typeOfObject.friend);
        }

        game.Run(0.3);
        // For the marked one the height comes from the top of the collider and X and Z from where
        // he stands, which gives the middle of the top. The other is pressed one metre above his
        // feet.
        Press(isMarked ? somebody.GetInChildren<Collider>()!.Bounds.Max with { X = 4f, Z = -3f }
            : somebody.Transform.Position + Vector3.UnitY);
        game.RunUntil(() => pointing.followingTarget, 1);
        game.RunUntil(() => !pointing.followingTarget, 15);
        // The lower limit keeps the walker from ending inside the person, the upper one from
        // stopping too soon.
        Assert.InRange(Vector3.Distance(player.Transform.Position, somebody.Transform.Position), 0.5f, 2.6f);
        Assert.False(weapons.isAimingWeapons());
    }

    /// <summary>
    /// He starts at Z = from, presses on the door at Z = 0 and must stop near Z = mat. From -5 that
    /// is -1.4, so he doesn't go through to the far side.
    /// </summary>
    [Theory]
    [InlineData(-5f, -1.4f)]
    [InlineData(5f, 1.4f)]
    public void GoesToTheDoorOnItsOwnSide(float from, float mat)
    {
        player.Transform.Position = new Vector3(-6f, 0f, from);
        game.Run(0.2);
        Press(new Vector3(-9f, 1.1f, 0f));
        // Waiting for the start comes first: before the walk begins followingTarget is false, and
        // the next wait would be over at once.
        game.RunUntil(() => pointing.followingTarget);
        game.RunUntil(() => !pointing.followingTarget, 15);
        Assert.InRange(Vector3.Distance(player.Transform.Position, new Vector3(-9f, 0f, mat)), 0f, 0.7f);
    }

    [Fact]
    public void PullsALeverWithAButton()
    {
        SceneObject panel = game["Game/Players/Player 1/HUD/Pointed Thing"], lamp = game["Lamp Post/Lamp"];
        Press(new Vector3(8f, 0.8f, -3f));
        game.Run(0.2);
        // The panel opens with the press, but its button appears later, when he has reached the
        // lever.
        Assert.True(panel.IsActive && !game["Game/Players/Player 1/HUD/Pointed Thing/Start"].IsActive);
        game.RunUntil(() => game["Game/Players/Player 1/HUD/Pointed Thing/Start"].IsActive);
        Assert.Equal("Pull", game.Get<Text>("Game/Players/Player 1/HUD/Pointed Thing/Start").Value);
        game.Run(0.3);
        Hand.Click(game, "Game/Players/Player 1/HUD/Pointed Thing/Start");
        Assert.True(lamp.IsActive);
        Assert.False(pointing.followingTarget);
        // No frame runs between this call and the next check, so switching off has to close the
        // panel within the call.
        game.Get<pointAndClickElement>("Around the lever").setElementEnabledState(false);
        Assert.False(panel.IsActive);
        Press(new Vector3(8f, 0.8f, -3f));
        game.Run(0.2);
        Assert.False(panel.IsActive, "what is switched off can still be pressed");
    }

    [Fact]
    public void WhatWasSwitchedOffOnTheWayOffersNothingOnArrival()
    {
        SceneObject panel = game["Game/Players/Player 1/HUD/Pointed Thing"];
        Press(new Vector3(8f, 0.8f, -3f));
        game.RunUntil(() => pointing.followingTarget, 2);
        // Here the element is switched off while he walks. The walk may still end normally, but
        // the arrival must not open the panel.
        game.Get<pointAndClickElement>("Around the lever").setElementEnabledState(false);
        game.RunUntil(() => !pointing.followingTarget, 15);
        game.Run(0.3);
        Assert.False(panel.IsActive);
    }

    [Fact]
    public void ALevelCanBeginWithAThingThatNobodyCanPressYet()
    {
        SceneObject lever = game.Scene.Copy(game["Around the lever"], Vector3.Zero, Quaternion.Identity);
        // The field is set before the first frame, so the element has to turn its collider off
        // when it starts. Later changes go through setElementEnabledState, which must act on the
        // collider at once.
        lever.Get<pointAndClickElement>()!.elementEnabled = false;
        game.Frames(2);
        Assert.False(lever.Get<Collider>()!.Enabled);
        lever.Get<pointAndClickElement>()!.setElementEnabledState(true);
        Assert.True(lever.Get<Collider>()!.Enabled);
    }

    [Fact]
    public void APauseHoldsTheWayAndAButtonKeepsItsPress()
    {
        Press(new Vector3(6f, 0f, -8f));
        game.Run(0.5);
        pointing.pauseAI(true);
        game.Run(0.5);
        // He gets half a second to come to rest before his place is noted; in the next half second
        // X may change by 2 cm at most.
        Vector3 held = player.Transform.Position;
        game.Run(0.5);
        Assert.Equal(held.X, player.Transform.Position.X, 0.02f);
        pointing.pauseAI(false);
        // No new press follows, so getting another metre along X proves that the pause kept the
        // old goal.
        game.RunUntil(() => player.Transform.Position.X > held.X + 1f);
        game.RunUntil(() => !pointing.followingTarget, 10);

        SceneObject button = game.Scene.Create("Button", Vector3.Zero);
        button.Transform.Parent = game["Game/Players/Player 1/HUD"].Transform;
        // At 4000 by 4000 the element covers the spot under the mouse wherever the press lands, so
        // the interface has to swallow it before it reaches the ground.
        button.Add<Element>(element => element.Size = new Vector2(4000f, 4000f));
        button.Add<Image>();
        game.Run(0.1);
        Press(new Vector3(0f, 0f, -8f));
        game.Run(0.2);
        Assert.False(pointing.followingTarget);
    }

    [Fact]
    public void SwitchingOffGivesTheStickBack()
    {
        Press(new Vector3(6f, 0f, -8f));
        game.Run(0.3);
        SceneObject goal = game["Game/Players/Player 1/Walk Mark"];
        Assert.True(goal.IsActive);
        pointing.setPlayerNavMeshEnabledState(false);
        // The mark must vanish within the call, as no frame has run since.
        Assert.False(goal.IsActive, "it goes on showing the way");
        game.Run(0.5);
        // Measured after half a second, so that what is left of the walk doesn't count as walking
        // by key.
        Vector3 start = player.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.True(Vector3.Distance(start, player.Transform.Position) > 2f);
    }

    /// <summary>He stands before it, and has forgotten it once he did something else.</summary>
    [Fact]
    public void APressOnACarEndsBeforeIt()
    {
        SceneObject car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(5f, 0.5f, -8f), Quaternion.Identity);
        game.Run(1);
        Press(car.Transform.Position + (Vector3.UnitY * 0.5f));
        game.RunUntil(() => pointing.followingTarget, 1);
        game.RunUntil(() => !pointing.followingTarget, 12);
        // The distance is to the middle of the car, so at least 0.8 m means that he stopped
        // outside it.
        Assert.InRange(Vector3.Distance(player.Transform.Position, car.Transform.Position), 0.8f, 4f);

        Press(new Vector3(-8f, 0f, -8f));
        game.Run(0.3);
        // Another claim on his control and legs interrupts the walk. The goal lies on the far side
        // of the level, so if it survived the release he would move more than 0.4 m in the next
        // second.
        player.occupy(pointing, claims.control | claims.legs);
        game.Run(0.3);
        player.release(pointing);
        Vector3 place = player.Transform.Position;
        game.Run(1);
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0f, 0.4f);
    }

    /// <summary>As when somebody else plays for a while.</summary>
    [Fact]
    public void WhoWasAwayPointsOn()
    {
        // This is the parent of character, HUD and walk mark, so all of them go off and on
        // together.
        SceneObject everything = game["Game/Players/Player 1"];
        everything.SetActive(false);
        game.Run(0.2);
        everything.SetActive(true);
        game.Run(0.5);
        Press(new Vector3(6f, 0f, -8f));
        game.RunUntil(() => pointing.followingTarget, 1);
    }

    /// <summary>The same button fires then.</summary>
    [Fact]
    public void WhoeverAimsStandsStillAndGoesOnAfterwards()
    {
        playerWeaponsManager weapons = player.Get<playerWeaponsManager>()!;
        weapons.pickWeapon("Pistol");
        weapons.selectWeaponByName("Pistol", true);
        game.RunUntil(() => weapons.isPlayerCarringWeapon() && !weapons.weaponsAreMoving(), 5);
        // Kept in a variable because two goals are in play: this one must survive, while the press
        // made during aiming must be dropped.
        var goal = new Vector3(7f, 0f, -8f);
        Press(goal);
        game.Run(0.5);
        // Holding the right button aims. He gets 0.7 s to stop, and only then is his place noted.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.7);
        Vector3 place = player.Transform.Position;
        Press(new Vector3(-6f, 0f, -8f));
        game.Run(1);
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0f, 0.4f);
        game.Scene.Input.Release(KeyCode.Mouse1);
        // Reaching the first goal shows that the walk resumed. The place pressed while aiming lies
        // about 13 m away, on the other side.
        game.RunUntil(() => Vector3.Distance(player.Transform.Position, goal) < 0.8f, 12);
    }

    /// <summary>Walked over, say.</summary>
    [Fact]
    public void WhatSomebodyTookCannotBePressedAnyMore()
    {
        // The copied element is tied to the coin as a pickup. It has to live as long as the coin
        // does and disappear soon after it.
        SceneObject thing = game.Scene.Create("Coin", new Vector3(0f, 0f, -8f)), around = game.Scene.Copy(game["Around the lever"]);
        around.Transform.Position = thing.Transform.Position;
        pointAndClickElement element = around.Get<pointAndClickElement>()!;
        (element.isPickup, element.objectToUse) = (true, thing);
        game.Run(0.2);
        Assert.True(around.IsAlive());
        thing.Destroy();
        game.Run(0.2);
        Assert.False(around.IsAlive());
    }

    /// <summary>The click sends him, and his hands do nothing until he aims; only then does the button strike, throw or cast.</summary>
    [Theory]
    [InlineData("punches")]
    [InlineData("carries a crate")]
    [InlineData("casts \"Bolt\"")]
    [InlineData("fires the pistol")]
    public void OneClickDoesOneThing(string doing)
    {
        Moment moment = Moments.Find(doing);
        using TestGame other = TestGame.Load(moment.Room);
        other.Run(0.3);
        playerController who = other.Get<playerController>("Game/Players/Player 1/Character");
        moment.Begin(other);
        // Both mouse buttons are let go in case the moment began with one held down, which would
        // spoil the clicks that follow.
        other.Scene.Input.Release(KeyCode.Mouse0);
        other.Scene.Input.Release(KeyCode.Mouse1);
        other.Run(2);
        Sights.Show(other, who, Sights.Clicks);
        int deeds = 0;
        // A counter hangs on the events of the actions named Fire and Throw Thing in whichever
        // group they stand, so it notes that the button came through, whatever the hands make of
        // it.
        foreach (playerInputManager.Axes action in who.playerInput!.multiAxesList.SelectMany(static group => group.axes))
        {
            if (action.Name is "Fire" or "Throw Thing")
            {
                action.buttonEvent.Add(() => deeds++);
            }
        }

        Vector3 start = who.Transform.Position;
        // The goal is about 2.1 m off, so within a second he can pass the 1 m asked for, while the
        // counter has to stay at 0.
        Press(other, who, start + new Vector3(1.5f, 0f, -1.5f));
        other.Run(1);
        Assert.True(Vector3.Distance(start, who.Transform.Position) > 1f, "he stays");
        Assert.Equal(0, deeds);
        Assert.True(moment.IsIn(who), "his hands let go");
        start = who.Transform.Position;
        other.Run(1);
        // With the right button held, the same kind of press must now reach his hands.
        other.Scene.Input.Press(KeyCode.Mouse1);
        other.Run(0.3);
        Press(other, who, start + new Vector3(-2f, 0f, 0f));
        other.Run(0.5);
        Assert.True(deeds > 0, "nothing is left to do for his hands");
    }

    private void Press(Vector3 place) => Press(game, player, place);

    private static void Press(TestGame game, playerController player, Vector3 place)
    {
        // ToScreen also returns a Z, which the mouse doesn't need. The place has to be in view
        // with nothing in front of it, or the tap lands on something else.
        Vector3 pixel = player.getPlayerCameraManager()!.getMainCamera()!.ToScreen(place);
        game.Scene.Input.MoveMouse(new Vector2(pixel.X, pixel.Y));
        game.Tap(KeyCode.Mouse0);
    }
}
