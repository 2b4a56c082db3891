namespace Tarnwick.Game;

/// <summary>
/// How far a character's hands go, as a trigger on an object of its own below the character: farther to where the player looks, be it at
/// the character's back. What is switched off or destroyed within reach leaves it too, but not before the character is done with it.
/// </summary>
public sealed class deviceReach : Zone<Collider>
{
    [Partner] public usingDevicesSystem? devices { get => field.OrNull(); set; }

    private readonly List<Collider> leaving = [];

    /// <summary>As the template has it, for a look straight ahead.</summary>
    private Vector3 ahead;

    protected override bool AdmitsTriggers => true;

    private bool isBusy => devices?.playerControllerManager?.usingDevice ?? false;

    protected override Collider? Identify(Collider other) => devices?.isInTagsForDevicesList(other.Object) == true ? other : null;

    protected override void OnEntered(Collider who) => devices?.checkTriggerInfo(who, isEnter: true);

    protected override void OnLeft(Collider who)
    {
        leaving.Add(who);
        letLeave();
    }

    protected override void OnStart() => ahead = Transform.LocalPosition;

    protected override void OnFrame()
    {
        letLeave();
        if (devices is { usedByAI: false, isDown: false } && Transform.Parent is { } character)
        {
            float turn = Maths.SignedAngleOnPlane(character.Forward, devices.look, character.Up);
            Transform.LocalPosition = Rotation.Euler(0f, turn, 0f).Rotate(ahead);
        }
    }

    private void letLeave()
    {
        if (leaving.Count == 0 || isBusy)
        {
            return;
        }

        foreach (Collider gone in leaving)
        {
            if (!isWithin(gone.Object))
            {
                devices?.checkTriggerInfo(gone, isEnter: false);
            }
        }

        leaving.Clear();
    }

    /// <summary>By another of its colliders, or since it came back.</summary>
    private bool isWithin(SceneObject thing)
    {
        foreach (Collider other in Inside)
        {
            if (other.Object == thing)
            {
                return true;
            }
        }

        return false;
    }
}
