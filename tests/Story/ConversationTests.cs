/*
 * Plays conversations between the player and Mira in a running test game, from the use key to the
 * moment when both are free again. Most tests open the first talk with Talk, steer it by key, pad,
 * finger or direct calls, and let game time pass so that the scene can follow. Then they look at
 * the window, the camera, the bodies or the claims on the player. AssertFree checks the clean end.
 * Tests for phones and for obstacles load a game of their own beside the shared one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ConversationTests : IDisposable
{
    /// <summary>
    /// Paths into the scene. The touch tests use them for the phone's own game too, so both games
    /// must name these objects alike.
    /// </summary>
    private const string Player = "Game/Players/Player 1", Window = $"{Player}/HUD/Conversation";

    private readonly TestGame game = TestGame.Load("conversation");

    /// <summary>
    /// This and the properties below look their object up at each use, so they need it to be still
    /// in the scene.
    /// </summary>
    private dialogSystem Dialog => game.Get<dialogSystem>(Player);

    private playerController Hero => game.Get<playerController>($"{Player}/Character");

    private dialogContentSystem Mira => game.Get<dialogContentSystem>("Mira/Talk");

    /// <summary>
    /// The lines of the first talk, whichever talk is the current one.
    /// </summary>
    private List<dialogInfo> Lines => Mira.completeDialogInfoList[0].dialogInfoList;

    private string Line => game.Get<Text>($"{Window}/Line").Value;

    /// <summary>Her hand comes up before her as she speaks, and hangs down again afterwards.</summary>
    [Fact]
    public void WhoSpeaksMovesAHand()
    {
        // Fetched before the talk is destroyed, because the hand is measured once more after that.
        Transform mira = game["Mira"].Transform, hand = game.Get<Animator>("Mira").Bone(HumanBone.RightHand)!;
        Talk();
        // Measured from her own place and direction: Z is how far the hand is before her, Y how
        // high.
        game.RunUntil(() => mira.ToLocalPoint(hand.Position) is { Z: > 0.25f, Y: > 0.95f }, atMost: 6, "she raises it");
        // This takes away the talk below her and leaves Mira herself standing, so the hand can be
        // seen to sink.
        Mira.Object.DestroyNow();
        game.Run(1);
        Assert.Null(mira.Get<talkingBody>());
        Assert.True(mira.ToLocalPoint(hand.Position) is { Z: < 0.25f }, $"{mira.ToLocalPoint(hand.Position)}");
    }

    /// <summary>Her line leads to her second talk, but a friend has brought the story to the third meanwhile.</summary>
    [Fact]
    public void ALineDoesNotTakeBackWhatAFriendDidMeanwhile()
    {
        for (int i = 0; i < 2; i++)
        {
            Mira.completeDialogInfoList.Add(new() { dialogInfoList = [new() { dialogContent = "Hello again." }] });
        }

        // The second line moves her on to talk 1 as soon as it is reached.
        Lines[1].eventOnDialog.Add(() => Mira.setCompleteDialogIndex(1));
        Talk();
        // The friend's step, taken while the first line is still open. The event of the next line
        // then asks for 1, and 2 has to stay.
        Mira.setCompleteDialogIndex(2);
        Dialog.setNextDialog();
        Assert.Equal(2, Mira.currentDialogIndex);
        Dialog.closeDialog();
        // The same way without a friend, to show that the event does work: now it leads to 1.
        Mira.setCompleteDialogIndex(0);
        Talk();
        Dialog.setNextDialog();
        Assert.Equal(1, Mira.currentDialogIndex);
    }

    /// <summary>A level may have forbidden it, and whoever is rolled up as a ball would be thrown out by it.</summary>
    [Fact]
    public void WhoHadNoUseKeyHasNoneAfterATalk()
    {
        Talk();
        // Forbidden in the middle of the talk, so closing it must not simply switch the key on
        // again.
        Hero.Get<usingDevicesSystem>()!.setUseDeviceButtonEnabledState(false);
        Dialog.closeDialog();
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        Assert.False(Dialog.dialogActive);
        // With the key allowed again the same tap opens a talk, so it was the ban that stopped the
        // first one and not the distance or the time.
        Hero.Get<usingDevicesSystem>()!.setUseDeviceButtonEnabledState(true);
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        Assert.True(Dialog.dialogActive);
    }

    /// <summary>She raises it all the same, but not into whoever stands right before her.</summary>
    [Fact]
    public void AHandThatSpeaksStaysOutOfTheListenersChest()
    {
        Transform mira = game["Mira"].Transform, hand = game.Get<Animator>("Mira").Bone(HumanBone.RightFingerTips)!;
        Hero.Transform.Position = mira.Position + new Vector3(0f, 0f, -0.65f);
        game.Run(0.2);
        Talk();
        float highest = 0f;
        for (int frame = 0; frame < 300; frame++)
        {
            game.Frames(1);
            Vector3 tips = mira.ToLocalPoint(hand.Position);
            highest = MathF.Max(highest, tips.Y);
            // The chest is taken to be 0.16 m before the middle of his body. At 0.65 m apart the
            // fingertips may reach 0.49 m. It is measured anew in each frame, in case one of them
            // moves.
            float chest = Vector3.Distance(mira.Position, Hero.Transform.Position) - 0.16f;
            Assert.True(tips.Z < chest, $"frame {frame}: {tips.Z:0.00} m ahead, the chest at {chest:0.00} m");
        }

        // A hand that just hung down would pass the loop as well, so it must have risen at some
        // time.
        Assert.True(highest > 1.1f, $"{highest:0.00} m");
    }

    /// <summary>A board has no body that the picture could avoid.</summary>
    [Fact]
    public void ASignBeforeTheirFacesFades()
    {
        Talk();
        game.Run(1);
        Vector3 eye = Hero.getPlayerCameraManager()!.mainCamera!.Transform.Position,
            heads = ((Hero.Transform.Position + game["Mira"].Transform.Position) * 0.5f) + (Vector3.UnitY * 1.6f);
        MeshRenderer board = game.Scene.Create("Board")
            .Add<MeshRenderer>(static board => (board.Shape, board.Size) = (Shape.Box, new Vector3(0.4f)));
        // Halfway between the camera and a point 1.6 m above the ground between the two, so right
        // in the line of sight.
        board.Transform.Position = Maths.Lerp(eye, heads, 0.5f);
        game.Run(0.7);
        Assert.InRange(board.OpacityInTheWay, 0f, 0.2f);
        Mira.Object.DestroyNow();
        // The talk is over and the board out of the way, so it must be fully opaque again, not
        // just nearly.
        board.Transform.Position += 9f * Vector3.UnitY;
        game.Run(1);
        Assert.Equal(1f, board.OpacityInTheWay);
    }

    /// <summary>The picture stays where it is, and whoever steps into it is faint as long as he stands there.</summary>
    [Fact]
    public void AFriendWhoComesToListenHidesNobody()
    {
        Talk();
        game.Run(1.5);
        Transform eye = Hero.getPlayerCameraManager()!.mainCamera!.Transform;
        Vector3 heads = (Hero.Transform.Position + game["Mira"].Transform.Position) * 0.5f;
        // Heights are left out, so the friend is put on the ground, at 60 percent of the way from
        // the two towards the camera.
        Vector3 away = (eye.Position - heads).OnPlane(Vector3.UnitY);
        SceneObject friend = game["Old Man"];
        friend.Transform.Position = heads + (away * 0.6f);
        game.Run(1);
        // The camera may be 0.2 m nearer or farther than before. A larger change would mean that
        // it gave way to the friend.
        Assert.InRange((eye.Position - heads).OnPlane(Vector3.UnitY).Length(), away.Length() - 0.2f, away.Length() + 0.2f);
        Assert.True(Opacity(friend) < 0.7f && Opacity(Hero.Object) == 1f && Opacity(game["Mira"]) == 1f);

        static float Opacity(SceneObject who) => who.GetInChildren<SkinnedRenderer>()!.OpacityInTheWay;
    }

    [Fact]
    public void WhoTalksThroughHisVisorHasHisOwnViewAfterwards()
    {
        scannerSystem visor = Hero.Get<scannerSystem>()!;
        visor.scannerSystemEnabled = true;
        game.Run(0.5);
        // The visor brings the first-person view with it, which the next check makes sure of
        // before the talk starts.
        visor.enableScanner();
        game.Run(0.5);
        Assert.True(Hero.firstPersonActive);
        Talk();
        Mira.Object.DestroyNow();
        game.Run(1);
        // The view to return to is the one he had before the visor, not the one the visor lent
        // him.
        Assert.False(Hero.firstPersonActive);
    }

    /// <summary>Also where the talk ended with a blow, and he lay on the ground when his view came back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoLooksThroughHisOwnEyesDoesSoAfterAFall(bool dies)
    {
        // Here the player chooses the first-person view himself, so it has to come back after the
        // talk and the fall.
        game.Tap(KeyCode.V);
        game.Run(1);
        Talk();
        game.Run(0.5);
        ragdollActivator body = Hero.Get<ragdollActivator>()!;
        if (dies)
        {
            // Death needs a call to get him up again. After a mere push he is left to rise by
            // himself.
            Hero.Get<health>()!.killByButton();
            game.Run(3);
            body.getUp();
        }
        else
        {
            body.pushCharacter(new Vector3(0f, 1f, -2f));
        }

        game.Run(0.5);
        // Rising takes a varying time, so the test waits until he can move and then gives the view
        // another half second.
        game.RunUntil(() => Hero.canMove);
        game.Run(0.5);
        Assert.True(Hero.firstPersonActive);
    }

    [Fact]
    public void AnswersLeadToTheirLinesAndOneIsGivenOnlyOnce()
    {
        Talk();
        // While she talks, neither his legs nor his use of devices are free.
        Assert.False(Hero.isFree(claims.legs | claims.devices));
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.Equal(["Light it.", "Who are you?", "Not now."], Answers());

        // Rows are named by their place in the list, so this is "Who are you?". Once given, it is
        // missing from the answers below.
        Hand.Click(game, $"{Window}/Answers/View/List/Answer 2");
        Assert.StartsWith("I keep the light", Line, StringComparison.Ordinal);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.Equal(["Light it.", "Not now."], Answers());

        // The first answer waits for the key, but not for one that was pressed for the line before.
        game.Tap(KeyCode.E);
        Assert.Equal(["Light it.", "Not now."], Answers());
        // After this pause a press counts as meant for the answers, and the use key gives the
        // first of them.
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.Equal("There it shines.", Line);
        Assert.True(game.Get<Light>("Beacon/Lamp").Enabled);
        game.Tap(KeyCode.E);
        AssertFree();

        // The use key begins a second conversation at once, in which the answer stays away. Number keys count those that are left.
        Talk();
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.Equal(["Light it.", "Not now."], Answers());
        game.Tap(KeyCode.Alpha2);
        Assert.Equal("I'll be here.", Line);
    }

    /// <summary>An event may call for a talk before any player is there.</summary>
    [Fact]
    public void WhoTalkedToNobodyAnswersTheFirstPlayer()
    {
        game.Run(0.1);
        // No player was set before, so the talk has nobody to open a window for. The later use key
        // must still start it properly.
        Mira.activateDialog();
        Talk();
        Assert.True(game.Get<electronicDevice>("Mira/Talk").usingDevice);
    }

    [Fact]
    public void AGamepadAloneTalks()
    {
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        Press(3);
        Assert.StartsWith("You made it!", Line, StringComparison.Ordinal);
        Press(3);
        // One push of the stick and back moves the choice from the first answer to the second, as
        // the line that follows shows.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
        game.Run(0.1);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        game.Run(0.1);
        Press(0);
        Assert.StartsWith("I keep the light", Line, StringComparison.Ordinal);
        Press(0);
        Assert.Equal(["Light it.", "Not now."], Answers());
        Press(1);
        AssertFree();

        void Press(int button)
        {
            // Held for a moment and followed by a pause, so that two presses in a row count as
            // two.
            game.Hold(0.1, InputState.GamepadButton(1, button));
            game.Run(0.2);
        }
    }

    /// <summary>Else only the Escape key would lead out of it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFingerLeavesAPageWhoseAnswersWereAllGiven(bool hadAnswers)
    {
        using var phone = TestGame.LoadOnPhone("conversation");
        phone.Run(0.5);
        dialogInfo question = phone.Get<dialogContentSystem>("Mira/Talk").completeDialogInfoList[0].dialogInfoList[1];
        // Two ways to a page without a choice: its answers are all used up, or it never had any
        // and has no button to go on either.
        question.dialogLineInfoList.ForEach(static answer => answer.lineDisabled = true);
        if (!hadAnswers)
        {
            question.dialogLineInfoList.Clear();
            question.useNexLineButton = false;
        }

        // Use opens the talk, Next leads to the question, and Close must be there to leave it.
        foreach (string button in new[] { $"{Player}/HUD/Touch Controls/Panel/Use", $"{Window}/On/Next", $"{Window}/On/Close" })
        {
            Hand.Touch(phone, button);
            phone.Run(0.3);
        }

        Assert.False(phone.Get<dialogSystem>(Player).dialogActive);
    }

    [Fact]
    public void AFingerTalksAndChooses()
    {
        using var phone = TestGame.LoadOnPhone("conversation");
        phone.Run(0.5);
        Tap($"{Player}/HUD/Touch Controls/Panel/Use");
        // The place is kept before the tap, because the second touch goes to the same spot on the
        // glass, whatever lies there by then.
        Vector2 next = Hand.Middle(phone, $"{Window}/On/Next");
        Tap($"{Window}/On/Next");

        // Whoever taps on doesn't answer by mistake.
        Hand.Touch(phone, next);
        phone.Run(0.3);
        // The answers are still open, so the second touch has chosen none of them.
        Assert.True(phone[$"{Window}/Answers"].IsActive);
        Tap($"{Window}/Answers/View/List/Answer 1");
        Assert.Equal("There it shines.", phone.Get<Text>($"{Window}/Line").Value);
        Assert.True(phone.Get<Light>("Beacon/Lamp").Enabled);

        void Tap(string path)
        {
            Hand.Touch(phone, path);
            phone.Run(0.3);
        }
    }

    [Fact]
    public void BehindAFilmNobodyMissesALine()
    {
        Talk();
        game.Run(3);
        string line = Line;
        // The film lasts as long as this component is enabled, which is why switching it off below
        // ends it.
        sharedMoment film = game.Scene.Create("Film").Add<sharedMoment>();
        game.Frames(2);
        // Three presses would be enough to leave the first line, but during the film none of them
        // may count.
        for (int i = 0; i < 3; i++)
        {
            game.Tap(KeyCode.E);
            game.Run(0.5);
        }

        film.Enabled = false;
        game.Frames(2);
        Assert.Equal((true, line), (game[Window].IsActive, Line));
        // Afterwards the key works as before, so the talk was held back and not broken.
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.NotEqual(line, Line);
    }

    /// <summary>Also when he ran right into her, and when he is a good deal taller, as beside a child or from a step.</summary>
    [Theory]
    [InlineData(1.7f, 0f)]
    [InlineData(0.6f, 0f)]
    [InlineData(1.7f, 0.7f)]
    public void TheyFaceEachOtherAndThePictureShowsBothFaces(float apart, float above)
    {
        // Turned aside at first, so she has to turn to him by herself.
        game["Mira"].Transform.EulerAngles = new(0, 40, 0);
        Hero.Transform.Position = game["Mira"].Transform.Position - (Vector3.Forward * apart) + (Vector3.UnitY * above);
        if (above > 0f)
        {
            // A box as high as he is raised, with its middle half that height below his feet. With
            // 0.7 m its top lies just at his soles, so he doesn't fall.
            SceneObject step = game.Scene.Create("Step");
            step.Transform.Position = Hero.Transform.Position - (Vector3.UnitY * above * 0.5f);
            step.Add<BoxCollider>().Size = new Vector3(1f, above, 1f);
        }

        Talk();
        game.Run(2);
        Transform hero = Hero.Transform, mira = game["Mira"].Transform;
        // A product above 0.99 allows about 8 degrees of error. Height is left out, since one of
        // them may stand higher.
        Assert.True(Vector3.Dot(hero.Forward, (mira.Position - hero.Position).OnPlane(Vector3.UnitY).Normalized()) > 0.99f);
        Assert.True(Vector3.Dot(mira.Forward, hero.Forward) < -0.99f);
        Camera camera = game.Scene.Rendering.MainCamera!;
        // Looks 20 times over 5 seconds, so a camera that is right at first and drifts away later
        // is found too.
        for (int i = 0; i < 20; i++)
        {
            game.Run(0.25);
            foreach (Transform body in new[] { hero, mira })
            {
                Transform head = body.Object.Get<Animator>()!.Bone(HumanBone.Head)!;
                Vector3 seen = camera.ToViewport(head.Position);

                // The window with their words ends below that.
                Assert.InRange(seen.Y, above > 0f ? 0.33f : 0.52f, 0.95f);
                Assert.True(seen is { X: > 0.08f and < 0.92f, Z: > 0f }, $"{body.Object.Name}'s head is at {seen}");
                // The face may be turned from the camera by up to about 107 degrees: a profile is
                // fine, the back of the head isn't.
                Assert.True(Vector3.Dot(head.Forward, (camera.Transform.Position - head.Position).Normalized()) > -0.3f);
            }
        }
    }

    /// <summary>A car beside them is lower than their heads, and a friend may stand right before one of them.</summary>
    [Theory]
    [InlineData("car", 1.5f, -2.3f)]
    [InlineData("car", -1.5f, -2.3f)]
    [InlineData("person", 0.6f, -1.35f)]
    [InlineData("person", -0.6f, -1.35f)]
    public void ThePictureIsTakenFromWhereNothingHidesThem(string template, float aside, float along)
    {
        using TestGame crowded = TestGame.FromObjects(
            $$"""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -1.2] } } },
            {
              "template": "person", "name": "Mira", "position": [0, 0, 0.5], "rotation": 180,
              "children": [{ "template": "talk", "dialogContentSystem": { "completeDialogInfoList": [{ "dialogInfoList": ["Well?"] }] } }]
            },
            { "template": "{{template}}", "name": "Obstacle", "position": [{{aside}}, 0.1, {{along}}] }
            """);
        crowded.Run(0.5);
        // Starts the talk without the use key, so the player has to be named first.
        crowded.Get<dialogContentSystem>("Mira/Talk").setCurrentPlayer(crowded[$"{Player}/Character"]);
        crowded.Get<dialogContentSystem>("Mira/Talk").activateDialog();
        crowded.Run(1.5);
        Assert.True(crowded.Get<dialogSystem>(Player).dialogActive);
        float eye = crowded.Scene.Rendering.MainCamera!.Transform.Position.X;
        // The two stand at X = 0, so a negative product means that the camera is on the other side
        // than the obstacle. For 1.5 m aside it must be over 0.33 m off the middle, for 0.6 m over
        // 0.83 m.
        Assert.True(eye * aside < -0.5f, $"{eye}");
    }

    [Theory]
    [InlineData("hero hit")]
    [InlineData("hero killed")]
    [InlineData("speaker hit")]
    [InlineData("speaker killed")]
    [InlineData("speaker gone")]
    [InlineData("speaker hidden")]
    [InlineData("escape")]
    public void EverythingEndsItCleanly(string what)
    {
        // Else the blows of two cases would do nothing to her.
        game["Mira"].Get<health>()!.invincible = false;
        Talk();
        bool hasEnded = false;
        // This event waits for the end of the talk. It may run when the player leaves by Escape,
        // but not when a blow, a death or a vanished speaker cuts the talk short.
        Lines[0].activateWhenDialogClosed = true;
        Lines[0].eventOnDialog.Add(() => hasEnded = true);
        switch (what)
        {
            // The first letter tells who is meant: h for the hero, else Mira.
            case "hero hit" or "speaker hit":
                (what[0] == 'h' ? Hero.Object : game["Mira"]).Get<health>()!.setDamage(
                    10f, Vector3.Forward, Vector3.Zero, null, null, false, false);
                break;
            case "hero killed" or "speaker killed":
                (what[0] == 'h' ? Hero.Object : game["Mira"]).Get<health>()!.killCharacter();
                break;
            case "speaker gone":
                game.Scene.Destroy(game["Mira"]);
                break;
            case "speaker hidden":
                // Hidden is not the same as gone: she still exists, so her talk has to notice that
                // she is inactive.
                game["Mira"].SetActive(false);
                break;
            default:
                game.Tap(KeyCode.Escape);
                break;
        }

        game.Run(1);
        Assert.Equal(what == "escape", hasEnded);
        AssertFree(isAlive: what != "hero killed");
    }

    /// <summary>He would stand there and be beaten. Afterwards she has time for him again.</summary>
    [Fact]
    public void NobodyIsOfferedATalkInAFight()
    {
        usingDevicesSystem use = game.Get<usingDevicesSystem>($"{Player}/Character");
        game.Run(0.5);
        // The offer is there before the guard comes, so its absence below is due to him.
        Assert.True(use.getCurrentIconButtonState());
        SceneObject guard = game.Scene.Copy(
            game.Scene.Templates.Find("guard")!, Hero.Transform.Position - (Hero.Transform.Forward * 3f), Hero.Transform.Rotation);
        game.Run(0.5);
        Assert.False(use.getCurrentIconButtonState());
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.False(Dialog.dialogActive);
        // Without the guard the talk is offered again, and Talk proves that it also opens.
        game.Scene.Destroy(guard);
        game.Run(0.5);
        Talk();
    }

    /// <summary>Else the use key would hold the player, without his weapons, at somebody who never answers.</summary>
    [Fact]
    public void NobodyTalksToTheDead()
    {
        game.Run(0.5);
        Assert.True(game.Get<usingDevicesSystem>($"{Player}/Character").getCurrentIconButtonState());
        game["Mira"].Get<health>()!.invincible = false;
        game["Mira"].Get<health>()!.killCharacter();
        game.Run(0.5);
        Assert.False(game.Get<usingDevicesSystem>($"{Player}/Character").getCurrentIconButtonState());
        game.Tap(KeyCode.E);
        AssertFree();

        // An event may ask for it, too.
        Mira.setCurrentPlayer(Hero.Object);
        // This way goes past the use key, so the talk itself has to refuse.
        Mira.activateDialog();
        AssertFree();
        Assert.False(Mira.dialogActive);
    }

    [Fact]
    public void LinesLeadWhereTheLevelSays()
    {
        game.Run(0.3);
        Lines.Clear();
        Lines.AddRange(
            new dialogInfo
            {
                dialogContent = "start",
                changeToDialogInfoID = true,
                useRandomDialogInfoID = true,
                randomDialogIDList = [4, 2]
            },
            new dialogInfo { dialogContent = "never" },
            new dialogInfo
            {
                dialogContent = "two",
                changeToDialogInfoID = true,
                dialogInfoIDToActivate = 3,
                disableDialogAfterSelect = true
            },
            new dialogInfo
            {
                dialogContent = "once",
                disableDialogAfterSelect = true,
                dialogInfoIDToJump = 5,
                changeToDialogInfoID = true,
                dialogInfoIDToActivate = 3
            },
            new dialogInfo { dialogContent = "four", changeToDialogInfoID = true, dialogInfoIDToActivate = 3 },
            new dialogInfo
            {
                dialogContent = "",
                dialogLineInfoList = [new() { dialogLineContent = "again", dialogInfoIDToActivate = 3 }],
                showPreviousDialogLineOnOptions = true
            });
        HashSet<string> chosen = [];
        // With even chances, 40 rounds miss one of the two lines about twice in a trillion runs.
        // Each round closes the talk, so the next begins at the start again.
        for (int i = 0; i < 40; i++)
        {
            Mira.setCurrentPlayer(Hero.Object);
            Mira.activateDialog();
            Dialog.setNextDialog();
            chosen.Add(Line);
            Dialog.closeDialog();
        }

        Assert.Equal(["four", "two"], chosen.Order());
        Mira.activateDialog();
        Dialog.setNextDialog();
        Dialog.setNextDialog();
        Assert.Equal("once", Line);

        // It leads to itself, and is said already: on to the answers, above which it stands once more.
        Dialog.setNextDialog();
        Assert.Equal(5, Dialog.currentDialogContentIndex);
        Assert.Equal("once", Line);

        // An answer leads to it all the same.
        Dialog.setDialogContentAnswer(Lines[5].dialogLineInfoList[0].dialogLineButton!);
        Assert.Equal(3, Dialog.currentDialogContentIndex);
        // There are six lines, so 99 leads nowhere. That must be reported as an error, and the
        // player still be let go.
        Lines[3].dialogInfoIDToActivate = 99;
        game.ExpectError("leads to line 99", Dialog.setNextDialog);
        AssertFree();
    }

    [Fact]
    public void ALoadedGameKnowsWhatWasSaid()
    {
        game.Run(0.3);
        // One answer, one line and the current talk are changed, so that each of the three kinds
        // of progress is kept.
        Lines[1].dialogLineInfoList[1].lineDisabled = Lines[3].dialogInfoDisabled = true;
        Mira.setNextCompleteDialogIndex();
        var kept = new savedValues();
        ((ISavedProgress)Mira).write(kept);

        using TestGame later = TestGame.Load("conversation");
        later.Run(0.3);
        // A second game, loaded afresh, takes on the kept values, so nothing can come over by way
        // of shared objects.
        dialogContentSystem mira = later.Get<dialogContentSystem>("Mira/Talk");
        ((ISavedProgress)mira).GoOn(kept);
        List<dialogInfo> lines = mira.completeDialogInfoList[0].dialogInfoList;
        Assert.Equal(1, mira.currentDialogIndex);
        // Both lists are compared as a whole, so a line or answer that was disabled by mistake
        // would be found as well.
        Assert.Equal([3], lines.Where(static line => line.dialogInfoDisabled).Select(static line => line.ID));
        Assert.Equal(["Who are you?"], lines.SelectMany(static line => line.dialogLineInfoList).Where(static answer => answer.lineDisabled)
            .Select(static answer => answer.dialogLineContent));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void WhoLiesKnockedOverIsNotTalkedTo()
    {
        game.Run(0.3);
        Mira.setCurrentPlayer(Hero.Object);
        // She is knocked over but not killed. The event that asks for the talk must fail all the
        // same.
        game.Get<ragdollActivator>("Mira").damageToFall();
        game.Run(0.3);
        Mira.activateDialog();
        game.Run(0.3);
        Assert.False(Dialog.dialogActive);
    }

    /// <summary>
    /// Rows without an answer may stay in the list as inactive objects, so just the active ones
    /// count, from top to bottom.
    /// </summary>
    private List<string> Answers() => [.. game[$"{Window}/Answers/View/List"].Transform.ChildList.Where(static row => row.Object.IsActive)
        .Select(static row => row.Object.GetInChildren<Text>()!.Value)];

    private void Talk()
    {
        // The pause lets the scene settle until the use key has found her. The hero must be near
        // her, and her first talk must be the current one, or the last check fails.
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.True(game[Window].IsActive);
        Assert.StartsWith("You made it!", Line, StringComparison.Ordinal);
    }

    /// <summary>Nobody is held any more, and the picture is the player's own again.</summary>
    private void AssertFree(bool isAlive = true)
    {
        // Gives the camera and the bodies a second to be handed back.
        game.Run(1);
        Assert.False(Dialog.dialogActive);
        Assert.False(game[Window].IsActive);
        Assert.False(game.Get<playerCamera>($"{Player}/Camera Rig").isViewLent);
        // Works in both directions: a living player has no claim left on him, while a dead one
        // must still have one.
        Assert.Equal(isAlive, Hero.claimed == claims.none);
        // She may be destroyed, hidden or dead by now, and then there is nothing to check on her
        // side.
        if (game.Scene.FindPath("Mira") is { IsActive: true } mira && !mira.Get<health>()!.dead)
        {
            Assert.Equal(claims.none, mira.Get<playerController>()!.claimed);
            Assert.False(Mira.dialogActive);
            Assert.False(game.Get<electronicDevice>("Mira/Talk").usingDevice);
        }
    }
}
