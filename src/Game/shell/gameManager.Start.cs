namespace Tarnwick.Game;

/// <summary>How a scene starts: the frame rate, and the player's place when a saved game was chosen in the scene before.</summary>
public sealed partial class gameManager
{
    protected override void OnCreate()
    {
        if (limitFps)
        {
            Time.VerticalSync = false;
        }

        Time.TargetFrameRate = limitFps ? targetFps : -1;
        touchPlatform = touchJoystick.checkTouchPlatform();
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

        if (settings.ReadInt("loadingGame") == 1)
        {
            restorePlayer(settings);
            settings.EraseAll();
        }
    }

    protected override void OnFrame()
    {
        playTime += Time.Delta;
        if (limitFps && Time.TargetFrameRate != targetFps)
        {
            Time.TargetFrameRate = targetFps;
        }
    }

    private void restorePlayer(StoredSettings settings)
    {
        Vector3 position = readVector(settings, "saveStationPosition");
        Vector3 angles = readVector(settings, "saveStationRotation");
        Vector3 cameraAngles = readVector(settings, "playerCameraRotation");
        float pitch = settings.ReadFloat("playerCameraPivotRotationX");
        if (!Maths.IsFinite(position) || !Maths.IsFinite(angles) || !Maths.IsFinite(cameraAngles) || !float.IsFinite(pitch))
        {
            Scene.Log.Error("The saved place of the player is damaged: the level starts from its beginning");
            return;
        }

        if (settings.ReadInt("useRaycastToPlacePlayer") == 1
            && Physics.RayCast(position + Vector3.Up, Vector3.Down, out RayHit ground, float.PositiveInfinity, layer))
        {
            position = ground.Point;
        }

        Quaternion rotation = Rotation.Euler(angles);
        mainPlayerGameObject.OrNull()?.Transform.SetPose(position, rotation);
        if (settings.ReadInt("usePlayerCameraOrientation") == 1)
        {
            rotation = Rotation.Euler(cameraAngles);
            currentPlayerCamera.OrNull()?.setLookAngleValue(new Vector2(0f, pitch > 180f ? pitch - 360f : pitch));
            if (currentPlayerCamera.OrNull()?.getPivotCameraTransform() is { } pivot)
            {
                pivot.LocalEulerAngles = new Vector3(pitch, 0f, 0f);
            }
        }

        mainPlayerCameraGameObjec.OrNull()?.Transform.SetPose(position, rotation);
    }

    private static Vector3 readVector(StoredSettings settings, string name) =>
        new(settings.ReadFloat(name + "X"), settings.ReadFloat(name + "Y"), settings.ReadFloat(name + "Z"));
}
