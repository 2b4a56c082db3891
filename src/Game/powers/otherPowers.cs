namespace Tarnwick.Game;

/// <summary>A character's powers and their energy.</summary>
[Outline("running, shield, teleport and the other powers")]
public sealed class otherPowers : Component
{
    /// <summary>Lets go of that object if a power holds it.</summary>
    public void checkIfDropObject(SceneObject objectToCheck) { }

    public float getLastTimeFired() => 0f;

    public bool isAimingPower() => false;

    public bool getteleportCanBeExecutedState() => false;

    public void stopRun() { }
}
