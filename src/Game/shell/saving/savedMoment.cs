/*
 * Fills in the one shared entry, saveInfo, with the station, the player's place and the camera's
 * view, and takes the picture that belongs to a save. The place is written as plain numbers, which
 * savedPlace later hands to the next scene. Its setters overwrite saveInfo in place, so what one
 * call doesn't touch remains from the call before.
 */
using static Tarnwick.Game.saveGameSystem;

namespace Tarnwick.Game;

/// <summary>What a save says about its moment: where the player stands and looks, and a picture of it.</summary>
public sealed class savedMoment : ComponentPart<saveGameSystem>
{
    /// <summary>Where a loaded save puts the player.</summary>
    public Transform? saveStationPosition;
    public bool usePlayerCameraOrientation;
    public SceneObject? playerCameraGameObject;
    public Camera? photoCapturer;
    public Vector2 captureResolution;

    /// <summary>The entry that new ones are copied from.</summary>
    [BeginsAnew("what the next save will say")] public saveStationInfo saveInfo = new();

    public void setStationIde(int newID) => saveInfo.id = newID;

    /// <summary>Takes over where the player will stand and, if it is asked for and the caller allows it, where the camera looks.</summary>
    public void setSaveGameTransformInfo(Transform? place, bool canUsePlayerCameraOrientation)
    {
        // Without a living place the entry keeps the position and rotation it had.
        if (!place.IsAlive())
        {
            return;
        }

        (Vector3 position, Quaternion stand) = place.Object.Get<playerController>()?.comeback.findHaven()
            ?? (place.Position, upright.standAt(place, Physics.UsualUp));
        Vector3 turn = stand.ToEuler();
        (saveInfo.saveStationPositionX, saveInfo.saveStationPositionY,
            saveInfo.saveStationPositionZ) = (position.X, position.Y, position.Z);
        (saveInfo.saveStationRotationX, saveInfo.saveStationRotationY, saveInfo.saveStationRotationZ) = (turn.X, turn.Y, turn.Z);
        // All three conditions must hold. If one fails, the camera numbers below keep their old
        // values, and this flag tells savedPlace.restore not to turn the view by them.
        saveInfo.usePlayerCameraOrientation = usePlayerCameraOrientation
            && canUsePlayerCameraOrientation && playerCameraGameObject.IsAlive();
        if (saveInfo.usePlayerCameraOrientation)
        {
            Vector3 view = playerCameraGameObject!.Transform.Rotation.ToEuler();
            (saveInfo.playerCameraRotationX, saveInfo.playerCameraRotationY, saveInfo.playerCameraRotationZ) = (view.X, view.Y, view.Z);
            saveInfo.playerCameraPivotRotationX =
                playerCameraGameObject.Get<playerCamera>()?.pivotCameraTransform.OrNull()?.LocalRotation.ToEuler().X ?? 0f;
        }
    }

    public void setPhooCapturerState(bool state)
    {
        // Without a physical save station the camera's state is left alone, also while
        // saveCameraView takes its picture.
        if (Owner.isPhysicalSaveStation && photoCapturer.IsAlive())
        {
            photoCapturer.Enabled = state;
        }
    }

    internal void saveCameraView(int saveNumber)
    {
        if (!Owner.files.saveCameraCapture)
        {
            return;
        }

        // The size is cut to whole pixels below, so anything under 1 would become 0: 0.9 is
        // refused, 1.9 gives 1.
        if (!photoCapturer.IsAlive() || captureResolution.X < 1f || captureResolution.Y < 1f)
        {
            Scene.Log.Error($"{Object.Path}: the save has no picture, since photoCapturer or captureResolution is missing");
            return;
        }

        setPhooCapturerState(true);
        Owner.files.saves.writePicture(
            Owner.saving.pictureFile(saveNumber), photoCapturer.TakePicture((int)captureResolution.X, (int)captureResolution.Y));
        setPhooCapturerState(false);
    }

    internal bool isLevelListed()
    {
        // A negative index stands for a level the project doesn't list; savedPlace.handOver
        // refuses to load such an entry.
        if (saveInfo.saveStationScene < 0)
        {
            Scene.Log.Error($"`{Scene.ActiveLevel}` can't be saved: {Scene.Project.FileName} doesn't list it");
        }

        return saveInfo.saveStationScene >= 0;
    }
}
