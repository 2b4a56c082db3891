/*
 * Plays a room in which a phone photo, taken from a marked place towards a marked point, opens a
 * gate, and checks the phone's beeps, hints, zoom and gallery as well. In most tests K takes out
 * the phone first, then Stand and LookAt set the place and the view, and Shoot takes the photo.
 * LookAt turns the phone's eye and not the player's camera, so it needs the phone in hand. The
 * gallery tests compare the Captures folder, read by Files, with the slots on the screen, read by
 * Slots.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The phone, its photos, and what they open.</summary>
public sealed class PhotoTests : IDisposable
{
    private const string Phone = "Game/Players/Player 1/HUD/Smartphone";

    private readonly TestGame game = TestGame.Load("photo-puzzle");

    /// <summary>
    /// Read from the folder at each use, in the order in which it lists them, so a test that needs
    /// the state before a change has to keep a copy.
    /// </summary>
    private string[] Files => [.. game.Scene.Folder.Files("Captures").Select(static file => Path.GetFileName(file))];

    public void Dispose() => game.Dispose();

    /// <summary>It leads whoever is there, also when he came second and the first one is gone.</summary>
    [Fact]
    public void ItBeepsForTheSecondPlayerToo()
    {
        var outside = new Vector3(0f, 0f, 12f);
        using TestGame both = Party.OfTwo("photo-puzzle", outside, outside + Vector3.UnitX);
        // Player 1 comes to the puzzle, player 2 follows, and then player 1 leaves. The phone that
        // is turned on afterwards is that of player 2, who must still be led.
        foreach ((int player, Vector3 place) in ((int, Vector3)[])[(1, new(0f, 0f, -6f)), (2, new(1f, 0f, -6f)), (1, outside)])
        {
            both[$"Game/Players/Player {player}/Character"].Transform.Position = place;
            both.Run(0.3);
        }

        both.Get<smartphoneDevice>("Game/Players/Player 2/HUD/Smartphone").turnOn();
        both.RunUntil(() => both.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "beep"), 2);
    }

    /// <summary>Whoever comes close reads what is still wrong. A picture of something else is his own.</summary>
    [Fact]
    public void OnlyThePhotoFromTheMarkedPlaceOpensTheGate()
    {
        game.Run(1);
        game.Tap(KeyCode.K);
        game.Run(0.2);
        Assert.True(game[$"{Phone}/Phone"].IsActive);

        // The nearer, the more often it beeps.
        Stand(new Vector3(0f, 0f, -6f));
        int far = Beeps(2);
        // One unit beside the mark: near, but not yet on it.
        Stand(game["Puzzle/Place"].Transform.Position + Vector3.UnitX);
        int near = Beeps(2);
        // At least one beep from afar shows that the phone leads at all there. With 2 beeps far
        // away, near ones have to be 5 or more.
        Assert.True(far >= 1 && near > far * 2, $"{far} and {near} beeps");

        SceneObject message = game["Game/Players/Player 1/HUD/Device Message"];
        Stand(new Vector3(-1f, 0f, -6f));
        LookAt("Gate");
        Shoot();
        // Neither the place nor the view is right, so the photo counts as his own and gets no
        // hint.
        Assert.False(message.IsActive);
        LookAt("Puzzle/Look");
        Shoot();
        // The view is right but the place isn't, so the hint speaks of the place.
        Assert.Contains("step onto the mark", message.GetInChildren<Text>()!.Value);
        Stand(game["Puzzle/Place"].Transform.Position);
        LookAt("Gate");
        Shoot();
        // The same view of the gate that got no answer before gets one on the mark, because now
        // only the view is wrong.
        Assert.Contains("into the middle", message.GetInChildren<Text>()!.Value);
        Assert.False(game.Get<cameraPerspectiveSystem>("Puzzle").captureTakenCorrectly);
        LookAt("Puzzle/Look");
        Shoot();
        Assert.True(game.Get<cameraPerspectiveSystem>("Puzzle").captureTakenCorrectly);
        game.Run(2);
        Assert.True(game["Gate/Doors"].Transform.LocalPosition.Y < 0f);
        // Once solved, the puzzle is silent, even though he still stands on the mark with the
        // phone out.
        Assert.Equal(0, Beeps(1));
    }

    /// <summary>The phone sees what he points it at, not what a camera in the level does.</summary>
    [Theory]
    [InlineData(Sights.Fixed)]
    [InlineData(Sights.Clicks)]
    public void APhotoFromAnyViewOpensTheGate(string sight)
    {
        game.Run(1);
        game.Tap(KeyCode.K);
        Stand(game["Puzzle/Place"].Transform.Position);
        playerController who = game.Get<playerController>("Game/Players/Player 1/Character");
        Sights.Show(game, who, sight, new Vector3(3f, 4f, -5f), new Vector3(0f, 1f, 6f));
        // The aim goes through the sight under test, and not through LookAt, which would turn the
        // phone's eye itself and so pass by what is checked here.
        Sights.Aim(game, who, game["Puzzle/Look"].Transform.Position);
        Shoot();
        Assert.True(game.Get<cameraPerspectiveSystem>("Puzzle").captureTakenCorrectly);
    }

    /// <summary>One lies in the zone of the other, and he stood there before he had a phone.</summary>
    [Fact]
    public void RiddlesCloseTogetherAreSolvedOneAfterTheOther()
    {
        SceneObject first = game["Puzzle"];
        SceneObject copy = game.Scene.Copy(first, first.Transform.Position, first.Transform.Rotation);
        cameraPerspectiveSystem second = copy.Get<cameraPerspectiveSystem>()!;
        // The copy lies exactly on the first puzzle, so its mark is moved by two units to have a
        // place of its own.
        second.positionToStay!.Position += Vector3.UnitX * 2f;
        SceneObject phone = game[Phone];
        // The phone is off while he walks into the zones and comes on only then. The puzzles must
        // find him although he enters nothing afterwards.
        phone.SetActive(false);
        Stand(second.positionToStay.Position);
        phone.SetActive(true);
        game.Run(0.5);
        game.Tap(KeyCode.K);
        game.Run(0.2);
        // The one whose mark he stood on comes first. Solving it must not keep the other from
        // judging the next photo.
        foreach (cameraPerspectiveSystem riddle in new[] { second, first.Get<cameraPerspectiveSystem>()! })
        {
            Stand(riddle.positionToStay!.Position);
            // Goes by the puzzle's own transform, as the copy has the same names inside as the
            // first one and a path could not tell them apart.
            Gaze.Rest(game, game[$"{Phone}/Phone Eye"].Transform, riddle.positionToLook!.Position);
            Shoot();
            Assert.True(riddle.captureTakenCorrectly);
        }
    }

    /// <summary>Its eye stays before the wall that he leans on, and goes down with him.</summary>
    [Fact]
    public void ThePhoneSeesThroughNoWall()
    {
        Transform player = game.Scene.Find<playerController>()!.Transform;
        game.Scene.Create("Thin wall", new Vector3(-1f, 1f, -3.6f)).Add<BoxCollider>(static wall => wall.Size = new Vector3(3f, 2f, 0.04f));
        int taken = 0;
        // The statue counts the photos that it is on, so the count tells whether the phone saw it
        // through the wall.
        game["Statue"].Add<eventObjectFoundOnCaptureSystem>().eventToCallOnCapture.Add(() => taken++);
        game.Run(1);
        game.Tap(KeyCode.K);
        game.Run(0.2);
        Stand(new Vector3(-1f, 0f, -4f));
        LookAt("Statue/Body");
        Transform eye = game.Get<smartphoneDevice>(Phone).getSmarthphoneMainCamera()!.Transform;
        // The wall's near side is at Z -3.62, half its 0.04 before -3.6. He stands at -4, so an
        // eye at -3.65 or less is still on his side of it.
        Assert.InRange(eye.Position.Z, -4.1f, -3.65f);
        Shoot();
        Assert.Equal(0, taken);
        game.Tap(KeyCode.C);
        game.Run(1);
        Assert.True(player.Get<playerController>()!.crouching);
        // Crouching has to bring the eye down with him, after a second for the movement.
        Assert.InRange(eye.Position.Y, 0.5f, 1.1f);
    }

    /// <summary>A zone that nobody sees is on no photo.</summary>
    [Fact]
    public void WhatIsOnAPhotoHearsOfIt()
    {
        int taken = 0;
        game["Statue"].Add<eventObjectFoundOnCaptureSystem>().eventToCallOnCapture.Add(() => taken++);
        game.Scene.Create("Zone", new Vector3(-1f, 1f, 2f))
            .Add<BoxCollider>(static zone => (zone.IsTrigger, zone.Size) = (true, new Vector3(4f, 4f, 1f)));
        game.Run(1);
        game.Tap(KeyCode.K);
        game.Run(0.2);
        Stand(new Vector3(-1f, 0f, -4f));
        LookAt("Gate");
        Shoot();
        // The photo of the gate doesn't have the statue on it, so nothing is counted. The next
        // one, aimed at its body, must count exactly once with the trigger box in the room.
        Assert.Equal(0, taken);
        LookAt("Statue/Body");
        Shoot();
        Assert.Equal(1, taken);
    }

    [Fact]
    public void ItZoomsWhileTheAimKeyIsHeld()
    {
        game.Run(1);
        game.Tap(KeyCode.K);
        game.Run(0.1);
        Camera eye = game.Get<smartphoneDevice>(Phone).getSmarthphoneMainCamera()!;
        float view = eye.FieldOfView;
        game.Hold(0.4, KeyCode.Mouse1);
        // Lets the release of the key take effect before the view is read.
        game.Frames(2);
        float closer = eye.FieldOfView;
        Assert.True(MathF.Abs(closer - view) > 2f);
        game.Run(0.5);
        // Exactly equal, since letting go must stop the zoom where it is: it neither runs on nor
        // returns to the first view.
        Assert.Equal(closer, eye.FieldOfView);
    }

    [Fact]
    public void TheGalleryFollowsTheFolder()
    {
        game.Run(1);
        game.Tap(KeyCode.K);
        game.Run(0.1);
        Shoot();
        // Waits by the real clock and not in game time, so that the two photos are taken at
        // different moments.
        Thread.Sleep(20);
        Shoot();
        // Kept as it is now, to compare with the folder after a cancelled and after a confirmed
        // deletion.
        string[] files = Files;
        Assert.Equal(2, files.Length);
        Assert.All(files, static file => Assert.Matches("^Photo_[a-z0-9]{10,19}\\.png$", file));
        Picture photo = game.Scene.Folder.Load($"Captures/{files[0]}", PngFile.Decode)!;
        Assert.Equal((480, 270), (photo.Width, photo.Height));

        game.Tap(KeyCode.U);
        game.Run(0.2);
        Assert.Equal(files, Slots());
        // Index 0 enlarges and index 1 deletes. Both need a chosen photo, so they can't be used
        // until a slot is clicked.
        Button[] forPhotos = [.. new[] { "Enlarge", "Delete" }.Select(name => game.Get<Button>($"{Phone}/Gallery/Panel/Actions/{name}"))];
        Assert.All(forPhotos, static button => Assert.False(button.IsInteractable));
        game.Get<Button>($"{Phone}/Gallery/Panel/Photos/List/Capture Slot 1").Click();
        Assert.All(forPhotos, static button => Assert.True(button.IsInteractable));
        forPhotos[1].Click();
        // Escape answers the question with no, and both files must still be there.
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Assert.Equal(files, Files);
        forPhotos[0].Click();
        game.Frames(2);
        Assert.True(game[$"{Phone}/Gallery/Large"].IsActive);
        // Closes only the large picture. The gallery beneath it stays open until it is closed
        // itself.
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Assert.Equal((false, true), (game[$"{Phone}/Gallery/Large"].IsActive, game[$"{Phone}/Gallery"].IsActive));
        game.Get<Button>($"{Phone}/Gallery/Panel/Photos/List/Capture Slot 1").Click();
        forPhotos[1].Click();
        // Only this answer deletes. The file and its slot both go, and the other photo remains.
        game.Get<Button>($"{Phone}/Gallery/Question/Panel/Answers/Delete").Click();
        game.Frames(2);
        Assert.Equal([files[1]], Files);
        Assert.Equal([files[1]], Slots());

        // One less and one more are as many as before, but not the same.
        cameraCaptureSystem gallery = game.Get<cameraCaptureSystem>(Phone);
        gallery.closeCaptureGallery();
        game.Run(0.2);
        // Changed in the folder while the gallery is closed, so it can learn of this only when it
        // opens again.
        game.Scene.Folder.Delete($"Captures/{files[1]}");
        game.Scene.Folder.Write("Captures/notes.txt", "no picture"u8.ToArray());
        gallery.openCaptureGallery();
        game.Frames(2);
        Assert.Equal(["notes.txt"], Slots());
        // Even a file that holds no picture gets a slot, so the album doesn't count as empty.
        Assert.False(game[$"{Phone}/Gallery/Panel/Empty"].IsActive);
        gallery.closeCaptureGallery();
        game.Scene.Folder.Delete("Captures/notes.txt");
        gallery.openCaptureGallery();
        // No frame runs after opening, so the call itself has to show the note and hide the
        // buttons.
        Assert.Equal((true, false), (game[$"{Phone}/Gallery/Panel/Empty"].IsActive, game[$"{Phone}/Gallery/Panel/Actions"].IsActive));
    }

    [Fact]
    public void NothingLiesOverThePhotos()
    {
        SceneObject compass = game["Game/Players/Player 1/HUD/Map View/Compass"];
        game.Get<mapSystem>("Game/Players/Player 1/HUD").compassEnabled = true;
        game.Run(0.5);
        Assert.True(compass.IsActive);
        game.Get<cameraCaptureSystem>(Phone).openCaptureGallery();
        game.Run(0.2);
        // The compass comes back below without being enabled again: the gallery hides it only
        // while it is open.
        Assert.False(compass.IsActive);
        game.Get<cameraCaptureSystem>(Phone).closeCaptureGallery();
        game.Run(0.2);
        Assert.True(compass.IsActive);
    }

    /// <summary>To read one takes a moment, and there may be hundreds. They lie in their order all the same.</summary>
    [Fact]
    public void ANewPhotoLeavesTheOthersInTheAlbum()
    {
        byte[] photo = new Picture(1, 1, [1, 2, 3]).ToPng();
        game.Run(0.5);
        // These two names leave room for "c" between them, so the new photo has to be put in the
        // middle and not just added at the end.
        foreach (string name in new[] { "b", "d" })
        {
            game.Scene.Folder.Write($"Captures/{name}.png", photo);
        }

        cameraCaptureSystem gallery = game.Get<cameraCaptureSystem>(Phone);
        SceneObject list = game[$"{Phone}/Gallery/Panel/Photos/List"];
        gallery.openCaptureGallery();
        game.Frames(2);
        List<captureSlot> before = [], after = [];
        list.GetInChildren(before);
        gallery.closeCaptureGallery();
        game.Scene.Folder.Write("Captures/c.png", photo);
        gallery.openCaptureGallery();
        game.Frames(2);
        Assert.Equal(Files, Slots());
        Assert.Equal(3, Files.Length);
        list.GetInChildren(after);
        // Compares the slots themselves and not their names. From b, c, d only the old b and d are
        // kept, in their new order; if opening had rebuilt the list, none of the old ones would be
        // found.
        Assert.Equal(before, after.FindAll(before.Contains));
    }

    private string[] Slots()
    {
        List<captureSlot> slots = [];
        game[$"{Phone}/Gallery/Panel/Photos/List"].GetInChildren(slots);
        // Takes the names from the slots on the screen and not from the folder, which is what
        // makes a comparison with Files worth something.
        return [.. slots.Select(static slot => slot.captureInfo.fileName)];
    }

    private void Stand(Vector3 place)
    {
        game.Get<playerController>(PuzzleGame.Player).Transform.Position = place;
        game.Run(0.2);
    }

    private void Shoot()
    {
        game.Tap(KeyCode.R);
        // The photo is taken and judged within these frames, so callers can check the result at
        // once.
        game.Frames(3);
    }

    private int Beeps(double seconds)
    {
        int count = 0;
        HashSet<long> known = [];
        // Fifty frames make a second, so two seconds are 100 steps.
        for (int i = 0; i < seconds * 50; i++)
        {
            game.Frames(1);
            // A beep sounds for longer than one frame, and Add is true only for a number that is
            // new, so each counts once. One that already sounds at the start counts too.
            count += game.Scene.Audio.Voices.Count(voice => voice.Clip.Name == "beep" && known.Add(voice.Number));
        }

        return count;
    }

    private void LookAt(string path) => Gaze.Rest(game, game[$"{Phone}/Phone Eye"].Transform, game[path].Transform.Position);
}
