/*
 * Turns the listed objects together by `rotationAmount` times a signed number of steps, can set
 * them upright again, and keeps their local rotations in the saved game under their place in the
 * list.
 */
namespace Tarnwick.Game;

/// <summary>Turns a set of objects in steps.</summary>
[ActsOnce]
public sealed class placeObjectInCameraEditorPositionSystem : Component, ISavedProgress
{
    public List<Transform> objectsToMoveList = [];
    public float rotationAmount = 90f;

    /// <param name="direction">1 or -1, or more steps at once.</param>
    public void rotateObject(int direction)
    {
        foreach (Transform turned in objectsToMoveList)
        {
            // With 90 degrees a step, -1 turns by -90 and 3 by 270.
            turned.OrNull()?.Turn(Vector3.UnitY, rotationAmount * direction);
        }
    }

    public void resetObjectRotation()
    {
        foreach (Transform turned in objectsToMoveList)
        {
            // This clears the rotation in the world, not the one relative to the parent.
            turned.OrNull()?.Rotation = Quaternion.Identity;
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; i < objectsToMoveList.Count; i++)
        {
            if (objectsToMoveList[i].IsAlive())
            {
                // The key is the index, and missing objects leave a gap, so the list has to keep
                // its order between saving and loading.
                kept.put($"{i}", objectsToMoveList[i].LocalRotation);
            }
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        for (int i = 0; i < objectsToMoveList.Count; i++)
        {
            if (objectsToMoveList[i].IsAlive() && kept.has($"{i} x"))
            {
                objectsToMoveList[i].LocalRotation = kept.turn($"{i}");
            }
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);
}
