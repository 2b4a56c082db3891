/*
 * Puts the player into a state that is hard to restore, such as floating, crouching, lying dead or
 * riding, then saves, loads and compares him with values taken before. Most tests go through two
 * rounds, so the second save is made from a loaded game and shows errors that add up. Components
 * and transforms are fetched again after a load, while plain values such as positions are kept for
 * comparison. Distances are checked within a tolerance, since the game runs on between the load
 * and the check.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever saves comes back where he was, as he was, and can play on.</summary>
public sealed class SavedPlayerTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Starts the player at Z -6, outside the Zone around the origin that one test adds, so that
    /// nothing happens to him until he is moved. It ends with a comma so that objects can be
    /// appended.
    /// </summary>
    private const string Air = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>Without weight there is no floor: below a ceiling he has his feet at it, or his head, or lies in the air.</summary>
    [Theory]
    [InlineData(180f, 5.9f)]
    [InlineData(0f, 4.05f)]
    [InlineData(90f, 3f)]
    public void WhoeverFloatsComesBackWithHisOwnTurn(float turn, float height)
    {
        using var game = TestGame.LoadToSave("gravity-room");
        Transform body = game[Character].Transform;
        body.Position = new(0f, 1f, 0f);
        // The pose is set after weight is gone; before that, gravity would pull him away from the
        // chosen height.
        game.RunUntil(() => game.Get<gravitySystem>(Character).zeroGravityModeOn);
        game.Run(1);
        body.SetPose(new(0f, height, 0f), Rotation.Euler(turn, 0f, 0f));
        // The camera rig gets the same pose, so that body and view agree on which way is up when
        // the game is saved.
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.SetPose(body.Position, body.Rotation);
        // Any speed left from floating would carry him away from the place that is about to be
        // measured.
        game.Get<Rigidbody>(Character).Velocity = Vector3.Zero;
        game.Frames(2);
        Vector3 place = Middle(game), up = game[Character].Transform.Up;
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(1);
            Assert.True(game.Get<gravitySystem>(Character).zeroGravityModeOn);
            Assert.InRange(Vector3.Distance(place, Middle(game)), 0f, 0.4f);
            // Both vectors have length 1, so 0.9 allows a tilt of about 26 degrees. The upper
            // bound is above 1 because rounding can lift the product of two equal directions
            // slightly over it.
            Assert.InRange(Vector3.Dot(up, game[Character].Transform.Up), 0.9f, 1.01f);
            Assert.False(game.Get<playerController>(Character).crouching);
        }
    }

    /// <summary>Its crates and balls settle, as at each beginning.</summary>
    [Theory]
    [InlineData("training-ground")]
    [InlineData("the-lake")]
    public void ALoadedGameBeginsWithoutAClatter(string level)
    {
        using var game = TestGame.LoadToSave(level);
        game.Run(0.5);
        // No frames run inside the load, so the loop below also hears the first one.
        game.SaveAndLoad(frames: 0);
        // Checked frame by frame, since a short sound could begin and end between two checks that
        // lie further apart.
        for (int i = 0; i < 40; i++)
        {
            game.Frames(1);
            Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name.StartsWith("hit-", StringComparison.Ordinal));
        }
    }

    /// <summary>Who can't fight crouched had put it away to sneak.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoSneakedHasHisWeaponInHandWhenHeGetsUp(bool fightsCrouched)
    {
        using TestGame game = fightsCrouched ? TestGame.LoadToSave("shooting-range") : TestGame.LoadChanged(
            "shooting-range", "templates/player/player.json",
            static text => text.Replace("\"fightsCrouched\": true", "\"fightsCrouched\": false", StringComparison.Ordinal));
        game.Run(0.5);
        // The Rifle is enabled before it is selected, and the 3 s that follow give him time to
        // draw it before he crouches.
        game.Get<playerWeaponsManager>(Character).enableWeaponByName("Rifle");
        game.Get<playerWeaponsManager>(Character).selectWeaponByName("Rifle", true);
        game.Run(3);
        game.Tap(KeyCode.C);
        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            // The pair is crouching and weapon in hand. With fightsCrouched false it must be
            // (true, false): still down, and the weapon still put away.
            Assert.Equal((true, fightsCrouched), Look());
            game.SaveAndLoad();
            game.Run(1);
        }

        // The loop looks before it saves, so the result of the second load is checked here.
        Assert.Equal((true, fightsCrouched), Look());
        game.Tap(KeyCode.C);
        game.Run(2);
        // The same result is expected in both cases: a weapon that was put away for sneaking must
        // come back by itself, even though the game was loaded in between.
        Assert.Equal((false, true), Look());

        (bool, bool) Look() =>
            (game.Get<playerController>(Character).crouching, game.Get<playerWeaponsManager>(Character).isUsingWeapons());
    }

    /// <summary>His friend saved, or a fire went out, while he lay there: he begins again as after any death.</summary>
    [Fact]
    public void WhoLayDeadBeginsAtHisLastCheckpointWithAllHisStrength()
    {
        using var game = TestGame.LoadToSave("checkpoints");
        game.Run(0.3);
        checkpointSystem checkpoints = game.Scene.Find<checkpointSystem>()!;
        Transform haven = checkpoints.checkPointList[0];
        game[Character].Transform.Position = haven.Position;
        // The checkpoint has to be registered before he leaves it, otherwise there is none to come
        // back to.
        game.RunUntil(checkpoints.thereIsLasCheckpoint);
        // Nine units away, so that the final tolerance of 2 tells the checkpoint from the place
        // where he died.
        game[Character].Transform.Position = haven.Position + new Vector3(0f, 0f, -9f);
        game.Run(0.5);
        game.Get<health>(Character).killByButton();
        game.Run(1);
        // Saved while he is dead, one second after the kill, which is the state under test.
        game.SaveAndLoad(atCheckpoint: true);
        game.Run(1);
        health life = game.Get<health>(Character);
        Assert.Equal((false, life.maxhealthAmount), (life.dead, life.healthAmount));
        // The list is read again because the earlier transform was fetched before the load.
        haven = game.Scene.Find<checkpointSystem>()!.checkPointList[0];
        Assert.InRange(Vector3.Distance(haven.Position, life.Transform.Position), 0f, 2f);
    }

    /// <summary>He was thrown off a motorbike, say, far from his last checkpoint.</summary>
    [Fact]
    public void WhoWasThrownDownGetsUpWhereHeLay()
    {
        using var game = TestGame.LoadToSave("checkpoints");
        game.Run(0.3);
        checkpointSystem checkpoints = game.Scene.Find<checkpointSystem>()!;
        game[Character].Transform.Position = checkpoints.checkPointList[0].Position;
        game.RunUntil(checkpoints.thereIsLasCheckpoint);
        // Far enough from the checkpoint that getting up there instead of here would break the
        // limit of 2 units below.
        game[Character].Transform.Position += new Vector3(0f, 0f, -9f);
        game.Run(0.5);
        game.Get<ragdollActivator>(Character).pushCharacter(new Vector3(0f, 0f, 1f));
        game.Run(0.5);
        // Makes sure that he is still down when the game is saved; otherwise the test would pass
        // for somebody who merely stands there.
        Assert.False(game.Get<ragdollActivator>(Character).canMove);
        Vector3 lay = game[Character].Transform.Position;
        game.SaveAndLoad(atCheckpoint: false);
        game.Run(1);
        Assert.InRange(Vector3.Distance(lay, game[Character].Transform.Position), 0f, 2f);
    }

    /// <summary>A zone took his weight, forbade a key and works once. He is far away from it when he saves.</summary>
    [Theory]
    [InlineData("\"setZeroGravityModeState\": true, \"zeroGravityModeState\": true")]
    [InlineData("\"setFreeFloatingModeState\": true, \"freeFloatingModeState\": true")]
    public void WhatAZoneDidToHimLasts(string change)
    {
        // The two calls under entered depend on their order: setCurrentPlayer names the player
        // whom changePlayerState then changes. Each case fills in another way to lose weight,
        // while the forbidden Jump key is common to both.
        using var game = TestGame.FromObjects(Air + $$"""
            {
              "name": "Zone", "position": [0, 1, 0], "BoxCollider": { "isTrigger": true, "size": [3, 3, 3] },
              "changePlayerStateOnTriggerSystem": {
                {{change}}, "disableTriggerAfterEnter": true,
                "setPlayerInputActionState": true, "multiAxesInputName": "Movement", "axesInputName": "Jump",
              },
              "TriggerEvents": { "onlyTag": "Player", "entered": [[".", "changePlayerStateOnTriggerSystem.setCurrentPlayer"], [".", "changePlayerStateOnTriggerSystem.changePlayerState"]] },
            },
            """);
        game.Run(0.5);
        game[Character].Transform.Position = new(0f, 0f, 0f);
        game.Run(0.5);
        // The zone switched itself off after he entered, which also proves that the trigger fired.
        Assert.False(game["Zone"].IsActive);
        // High in the air and outside the zone. If his weight came back with a load, he would fall
        // during the 2 s that follow and miss the limit of 1 unit, and the zone couldn't take it
        // from him again.
        game[Character].Transform.Position = new(12f, 9f, 4f);
        game.Get<Rigidbody>(Character).Velocity = Vector3.Zero;
        game.Run(0.5);
        Vector3 place = Middle(game);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(2);
            Assert.InRange(Vector3.Distance(place, Middle(game)), 0f, 1f);
            Assert.False(game["Zone"].IsActive);
            // A missing group or key ends in a null reference and so fails the test too, rather
            // than counting as forbidden.
            Assert.False(
                game.Get<playerInputManager>(Character).multiAxesList.Find(static group => group.axesName == "Movement")!.axes.Find(
                    static key => key.Name == "Jump")!.actionEnabled);
        }
    }

    /// <summary>Under way, high above the ground, he stands on it again, and it goes on.</summary>
    [Theory]
    [InlineData("\"rotatingPlatform\": { \"rotationSpeed\": 6, \"rotationDelay\": 1, \"rotationAmount\": 180, \"rotationAxis\": [0, 1, 0] }")]
    [InlineData("\"rotateObjects\": { \"direccion\": [0, 20, 0] }")]
    [InlineData("\"moveObjectSmoothlySystem\": { \"objectPositionStateInfoList\": [{ \"name\": \"Far\", \"targetPosition\": [30, 8, 9], \"movementSpeed\": 4 }] }")]
    public void WhoeverRidesAPlatformStandsOnItAgain(string mover)
    {
        using var game = TestGame.FromObjects(Air + $$"""
            { "name": "Platform", "position": [0, 8, 9], "solid": { "size": [16, 0.4, 3] }, {{mover}} },
            """);
        game.Run(0.3);
        // The platform is 0.4 thick around height 8, so its top is at 8.2 and he starts just above
        // it. At X 5 he is off its centre, so a turning platform has to carry him along.
        game[Character].Transform.Position = new(5f, 8.25f, 9f);
        // Only the third case has this component and needs a call to set off; for the other two
        // Get gives null and the call is skipped.
        game["Platform"].Get<moveObjectSmoothlySystem>()?.moveObjectToPosition("Far");
        for (int round = 0; round < 2; round++)
        {
            game.Run(1.5);
            // His place is kept in the platform's own coordinates. Somebody who stands still on it
            // keeps the same value there, however far the platform moves or turns.
            Transform platform = game["Platform"].Transform;
            (Vector3 place, Quaternion turn, Vector3 own) = (platform.Position,
                platform.Rotation, platform.ToLocalPoint(game[Character].Transform.Position));
            game.SaveAndLoad();
            platform = game["Platform"].Transform;
            // Compared straight after the load, before the further second, so that the platform is
            // checked where it was saved and not where it went next.
            Assert.InRange(Vector3.Distance(place, platform.Position), 0f, 0.4f);
            Assert.InRange(Maths.Angle(turn.Rotate(Vector3.UnitX), platform.Right), 0f, 4f);
            game.Run(1);
            Assert.InRange(Vector3.Distance(own, platform.ToLocalPoint(game[Character].Transform.Position)), 0f, 0.5f);
            // The checks above would also pass for a platform that stopped for good. Within the
            // second it must have moved by more than 0.5 units or turned by more than 5 degrees.
            Assert.True(Vector3.Distance(place, platform.Position) > 0.5f || Maths.Angle(turn.Rotate(Vector3.UnitX), platform.Right) > 5f,
                "it stands still");
        }
    }

    /// <summary>
    /// The pad has already sent him on before the save; loading must neither put him back on it nor
    /// move him once more.
    /// </summary>
    [Fact]
    public void WhoeverArrivedOnAPadStaysThere()
    {
        using var game = TestGame.LoadToSave("platforms");
        List<teleportationPlatform> pads = [];
        game.Scene.FindAll(pads);
        // Picks a pad that works without a button and whose target exists, since merely standing
        // on it has to be enough.
        teleportationPlatform pad = pads.Find(static pad => !pad.useButtonToActivate && pad.platformToMove.IsAlive())!;
        game[Character].Transform.Position = pad.Transform.Position + new Vector3(0f, 0.2f, 0f);
        game.Run(1);
        Vector3 place = game[Character].Transform.Position;
        // Proves that the journey took place; without it, a pad that does nothing would pass.
        Assert.True(Vector3.Distance(place, pad.Transform.Position) > 2f);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(1);
            Assert.InRange(Vector3.Distance(place, game[Character].Transform.Position), 0f, 0.5f);
        }
    }

    /// <summary>
    /// The opposite of the test above: here the pad hasn't worked yet when the game is saved.
    /// </summary>
    [Fact]
    public void WhoeverLeaptOverAPadIsSentOn()
    {
        using var game = TestGame.LoadToSave("platforms");
        game[Character].Transform.Position = game["Pad"].Transform.Position + new Vector3(0f, 3f, 0f);
        // No frame runs between the leap and the save, so the pad can't have acted on him. He
        // comes down on it in the loaded game, which must still treat him as a new arrival.
        game.SaveAndLoad();
        game.Run(1);
        Assert.InRange(Vector3.Distance(game["Twin"].Transform.Position, game[Character].Transform.Position), 0f, 0.5f);
    }

    /// <summary>Three presses turned it by 90° each: what turned it doesn't do so again.</summary>
    [Fact]
    public void ABridgeStaysTurned()
    {
        using var game = TestGame.FromObjects(Air + """
            { "name": "Bridge", "position": [0, 1, 9], "solid": { "size": [8, 0.4, 3] }, "rotatingPlatform": { "rotationActive": false, "rotationSpeed": 0.5, "rotationAmount": 90, "rotationAxis": [0, 1, 0] } },
            { "template": "push-button", "name": "Button", "position": [4, 0, -2], "inside": { "Use": { "simpleSwitch": { "objectToCallFunctions": ["Bridge", "rotatePlatform"] } } } },
            """);
        game.Run(0.3);
        for (int press = 0; press < 3; press++)
        {
            game.Get<simpleSwitch>("Button/Use").activateDevice();
            // Long enough for one quarter turn to end before the next press.
            game.Run(2);
        }

        game.SaveAndLoad();
        game.Run(2);
        // Three turns by 90° make 270°. One turn lost or one played again by the load would leave
        // the bridge 90° off, far beyond the 2° allowed.
        Assert.InRange(Maths.Angle(-game["Bridge"].Transform.Forward, Vector3.UnitX), 0f, 2f);
    }

    /// <summary>
    /// The middle of his capsule in the world. Unlike his transform's position, it stays put when
    /// he is turned about his own centre, so a change of turn isn't mistaken for a change of place.
    /// </summary>
    private static Vector3 Middle(TestGame game) => game[Character].Transform.ToWorldPoint(game.Get<CapsuleCollider>(Character).Centre);
}
