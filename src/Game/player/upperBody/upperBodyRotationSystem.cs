namespace Tarnwick.Game;

/// <summary>
/// Bends spine and chest to where the character aims, leans and shakes the chest with its weapon, and tilts the weapon with the view.
/// </summary>
public sealed partial class upperBodyRotationSystem : Component
{
    [Part] internal readonly upperBodyBend bend = new();
    [Part] internal readonly upperBodyRoll roll = new();
    [Part] internal readonly weaponTilt tilt = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }

    /// <summary>Taken from the animator's figure where nobody names them.</summary>
    public Transform? spineTransform;
    public Transform? chestTransform;

    /// <summary>Seconds of the way to or from the aim go by in one over this.</summary>
    public float rotationSpeed = 5f;

    private Routine? blend;

    public bool IKUpperBodyEnabled { get; private set; }

    /// <summary>The body goes over to the aim, or back to what the animation wants.</summary>
    public void enableOrDisableIKUpperBody(bool value)
    {
        IKUpperBodyEnabled |= value;
        StopRoutine(blend);
        blend = StartRoutine(goOver(value));
    }

    protected override void OnStart()
    {
        spineTransform = spineTransform.OrNull() ?? animator?.Bone(HumanBone.Spine);
        chestTransform = chestTransform.OrNull() ?? animator?.Bone(HumanBone.Chest);
        if (!spineTransform.IsAlive() || spineTransform.Parent == null || !chestTransform.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: upperBodyRotationSystem finds no spine and chest; it is switched off");
            Enabled = false;
            return;
        }

        bend.rememberRest();
    }

    protected override void OnFrame()
    {
        if (IKUpperBodyEnabled || bend.isBent)
        {
            bend.turnToTarget();
        }

        tilt.follow();
    }

    /// <summary>Before the hands look for the weapon.</summary>
    protected override void OnPose(Animator posed)
    {
        if ((IKUpperBodyEnabled || bend.isBent) && playerControllerManager?.isDown != true)
        {
            bend.apply();
            roll.apply();
        }
    }

    private IEnumerator<Wait> goOver(bool state)
    {
        float part = 0f;
        while (part < 1f)
        {
            part += Time.Delta * rotationSpeed;
            bend.open(state, part);
            yield return Wait.NextFrame;
        }

        IKUpperBodyEnabled = state;
    }
}
