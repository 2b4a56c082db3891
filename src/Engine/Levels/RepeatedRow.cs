using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>How a level sets a row of equal objects, each seen from the one before it.</summary>
internal sealed class RepeatedRow
{
    public int count = 1;

    /// <summary>From one to the next, along the axes of the one before.</summary>
    public Vector3 step;

    /// <summary>How far each is turned against the one before: bends rows and makes spiral stairs.</summary>
    public Quaternion turn = Quaternion.Identity;

    /// <summary>Moves an object from the first place of the row to its own.</summary>
    public void Place(Transform transform, int index)
    {
        for (int i = 0; i < index; i++)
        {
            transform.LocalPosition += transform.LocalRotation.Rotate(step);
            transform.LocalRotation *= turn;
        }
    }
}
