namespace Tarnwick.Game;

/// <summary>Turns a set of objects in steps.</summary>
public sealed class placeObjectInCameraEditorPositionSystem : Component
{
    public List<Transform> objectsToMoveList = [];
    public float rotationAmount = 90f;

    /// <param name="direction">1 or -1, or more steps at once.</param>
    public void rotateObject(int direction)
    {
        foreach (Transform turned in objectsToMoveList)
        {
            turned.OrNull()?.Turn(Vector3.UnitY, rotationAmount * direction);
        }
    }

    public void resetObjectRotation()
    {
        foreach (Transform turned in objectsToMoveList)
        {
            turned.OrNull()?.Rotation = Quaternion.Identity;
        }
    }
}
