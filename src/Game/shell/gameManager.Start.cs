/*
 * Sets frame rate and platform first, then puts the player where the stored settings of a chosen
 * save say. OnStart decides whether there is such a save and hands over to restorePlayer, which
 * checks the numbers, looks for footing and ground, and only then moves the body, the camera and
 * finally the other players. Any doubt before that leaves everybody where the level put them. From
 * then on each frame counts play time and lets the writer work, and disabling finishes it.
 */
namespace Tarnwick.Game;

/// <summary>How a scene starts: the frame rate, and the player's place when a saved game was chosen in the scene before.</summary>
public sealed partial class gameManager
{
    /// <summary>Metres between two who start together.</summary>
    private const float PlaceForOne = 1.2f;

    public bool touchPlatform { get; private set; }

    protected override void OnCreate()
    {
        if (limitFps)
        {
            Time.VerticalSync = false;
        }

        // -1 lifts the limit.
        Time.TargetFrameRate = limitFps ? targetFps : -1;
        touchPlatform = touchJoystick.checkTouchPlatform();
        // This can only switch the relative path off: on a touch platform it becomes false,
        // elsewhere it keeps its value.
        useRelativePath &= !touchPlatform;
    }

    protected override void OnStart()
    {
        setCurrentPersistentDataPath();
        StoredSettings settings = Scene.Settings;
        if (!loadEnabled)
        {
            settings.EraseAll();
            return;
        }

        if (settings.Has("chapterInfo"))
        {
            chapterInfo = settings.ReadText("chapterInfo");
        }

        // The settings are erased after the restore, even when restorePlayer gave up, so that the
        // next scene doesn't restore the same save again.
        if (settings.ReadInt("loadingGame") == 1)
        {
            restorePlayer(settings);
            settings.EraseAll();
        }
    }

    protected override void OnFrame()
    {
        playTime += Time.Delta;
        writer.look();
        // Sets the limit again if anything else has changed it meanwhile.
        if (limitFps && Time.TargetFrameRate != targetFps)
        {
            Time.TargetFrameRate = targetFps;
        }
    }

    protected override void OnDisable() => writer.finish();

    /// <summary>Nobody looks at a console while playing.</summary>
    internal void tellFailure() => Scene.Toasts.Show("The game could not be saved", isLong: true);

    private void restorePlayer(StoredSettings settings)
    {
        Vector3 position = readVector(settings, "saveStationPosition");
        Vector3 angles = readVector(settings, "saveStationRotation");
        Vector3 cameraAngles = readVector(settings, "playerCameraRotation");
        float pitch = settings.ReadFloat("playerCameraPivotRotationX");
        // One NaN or infinite number would spread into the poses of body and camera, so all are
        // checked before anything moves.
        if (!Maths.IsFinite(position) || !Maths.IsFinite(angles) || !Maths.IsFinite(cameraAngles) || !float.IsFinite(pitch))
        {
            Scene.Log.Error("The saved place of the player is damaged: the level starts from its beginning");
            return;
        }

        Quaternion rotation = findFooting(position, Rotation.Euler(angles));
        Vector3 up = rotation.Rotate(Vector3.UnitY);
        // The ray starts one metre above the saved place, along the player's own up, and has no
        // end: ground far below still counts.
        if (!Physics.RayCast(position + up, -up, out RayHit ground, float.PositiveInfinity, layer))
        {
            Scene.Log.Info("There is no ground where the game was saved: the level starts from its beginning");
            return;
        }

        if (settings.ReadInt("useRaycastToPlacePlayer") == 1)
        {
            position = ground.Point;
        }

        if (mainPlayerGameObject.IsAlive())
        {
            gravitySystem.place(mainPlayerGameObject, position, rotation);
        }

        if (settings.ReadInt("usePlayerCameraOrientation") == 1)
        {
            rotation = Rotation.Euler(cameraAngles);
            // Angles from 0 to 360 become signed ones for looking up and down: 350 turns into -10,
            // while 30 stays 30.
            currentPlayerCamera.OrNull()?.setLookAngleValue(new Vector2(0f, pitch > 180f ? pitch - 360f : pitch));
            if (currentPlayerCamera.OrNull()?.getPivotCameraTransform() is { } pivot)
            {
                pivot.LocalEulerAngles = new Vector3(pitch, 0f, 0f);
            }
        }

        mainPlayerCameraGameObjec.OrNull()?.Transform.SetPose(position, rotation);
        // The footing is worked out anew from the saved body angles, because rotation may hold the
        // camera's by now. The position may have moved to the ground, too.
        bringOthers(position, findFooting(position, Rotation.Euler(angles)));
    }

    /// <summary>Who was saved on a wall stands there again; who lay in the air doesn't.</summary>
    private Quaternion findFooting(Vector3 position, Quaternion rotation)
    {
        Vector3 up = rotation.Rotate(Vector3.UnitY);
        // From one metre up, 1.5 metres reach half a metre below the feet. Ground there must face
        // within 50 degrees of the player's up; otherwise he is stood upright against Physics.Up.
        bool stands = Physics.RayCast(position + up, -up, out RayHit ground, 1.5f, layer) && Maths.Angle(up, ground.Normal) < 50f;
        return stands ? rotation : upright.stand(rotation, Physics.Up);
    }

    /// <summary>Whoever plays along stands beside the first player.</summary>
    private void bringOthers(Vector3 position, Quaternion rotation)
    {
        List<playerCharactersManager.playerInfo> players = charactersManager.OrNull()?.playerList ?? [];
        for (int i = 0; i < players.Count; i++)
        {
            // The first player has his place already and is skipped, as are entries without a
            // living character.
            if (players[i].playerControllerGameObject.OrNull() is { } character && character != mainPlayerGameObject)
            {
                Vector3 place = findPlaceBeside(position, rotation);
                gravitySystem.place(character, place, rotation);
                players[i].playerCameraGameObject.OrNull()?.Transform.SetPose(place, rotation);
            }
        }
    }

    /// <summary>Where a way leads that is neither walled off nor ends in the air; else the same place.</summary>
    private Vector3 findPlaceBeside(Vector3 position, Quaternion rotation)
    {
        Vector3 up = rotation.Rotate(Vector3.UnitY), chest = position + up;
        foreach (Vector3 direction in new[] { Vector3.Right, Vector3.Left, Vector3.Back, Vector3.Forward })
        {
            Vector3 aside = rotation.Rotate(direction);
            // The way must be free for 1.7 metres, which leaves half a metre behind the new place.
            // The second ray falls 2 metres from chest height, so ground up to one metre lower
            // than the first player's is accepted. Right is tried first, then left, back and
            // forward.
            if (!Physics.RayCast(chest, aside, out _, PlaceForOne + 0.5f, layer)
                && Physics.RayCast(chest + (aside * PlaceForOne), -up, out RayHit ground, 2f, layer))
            {
                return ground.Point;
            }
        }

        return position;
    }

    /// <summary>
    /// A vector is stored as three floats: "saveStationPosition" is read from
    /// "saveStationPositionX", "saveStationPositionY" and "saveStationPositionZ".
    /// </summary>
    private static Vector3 readVector(StoredSettings settings, string name) =>
        new(settings.ReadFloat(name + "X"), settings.ReadFloat(name + "Y"), settings.ReadFloat(name + "Z"));
}
