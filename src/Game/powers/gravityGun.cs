namespace Tarnwick.Game;

/// <summary>Holds things at a distance.</summary>
[Outline("pulling, holding and launching objects")]
public sealed class gravityGun : Component
{
    public bool isCarryingObject() => false;

    /// <summary>Lets go if that object is the one held.</summary>
    public void checkIfDropObject(SceneObject objectToCheck) { }
}
