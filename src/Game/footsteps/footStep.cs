namespace Tarnwick.Game;

/// <summary>A trigger on an animated foot: each time it meets the ground is a step.</summary>
[IgnoresTriggers]
public sealed class footStep : Component
{
    /// <summary>Seconds in which a foot that begins to listen notices the ground it stands on already.</summary>
    private const double TimeToSettle = 0.05;

    private Routine? footStepStateDelayCoroutine;
    private double lastTimeStep;
    private double listensSince;
    private Collider? trigger;

    [Partner] public footStepManager? mainFootStepManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public AudioSource? audioSource { get => field.OrNull(); set; }
    public bool footStepEnabled = true;

    /// <summary>What counts as ground.</summary>
    public LayerMask layer;
    public footType footSide;
    public Vector2 volumeRange = new(0.8f, 1.2f);

    /// <summary>Seconds at least between two steps of this foot.</summary>
    public float waitTimeBetweenWalkSteps = 0.4f;
    public float waitTimeBetwennRunSteps = 0.1f;

    public enum footType
    {
        left = 0,
        right = 1,

        /// <summary>A step of the whole body.</summary>
        center = 2,
    }

    [ActsOnce]
    public void playSound(AudioClip? clip) => audioSource?.PlayOnce(clip, Scene.Random.Range(volumeRange.X, volumeRange.Y));

    public void setStepVolumeRange(Vector2 newRange) => volumeRange = newRange;

    public void setOriginalStepVolume() => volumeRange = mainFootStepManager?.feetVolumeRange ?? volumeRange;

    public void enableOrDisableFootStep(bool state) => footStepEnabled = state;

    public void setFooStepStateWithDelay(bool state, float delayAmount)
    {
        StopRoutine(footStepStateDelayCoroutine);
        footStepStateDelayCoroutine = StartRoutine(changeLater(state, delayAmount));
    }

    /// <summary>Where the foot is counts only while it may step.</summary>
    internal void listen(bool state)
    {
        if (trigger.IsAlive() && trigger.Enabled != state)
        {
            trigger.Enabled = state;
            listensSince = Time.Now;
        }
    }

    /// <summary>Whoever appears on the ground has made no step.</summary>
    protected override void OnCreate()
    {
        lastTimeStep = Time.Now;
        trigger = Get<Collider>();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        // Who stands and sways makes no steps.
        bool walks = mainFootStepManager is { isGettingOn: true } && playerControllerManager?.isPlayerMoving(0.2f) != false;
        if (walks && Time.Now > listensSince + TimeToSettle)
        {
            comeDown(other.Object);
        }
    }

    internal void comeDown(SceneObject ground)
    {
        if (!footStepEnabled || !mainFootStepManager.IsAlive() || !mainFootStepManager.soundsEnabled || !layer.Contains(ground.Layer))
        {
            return;
        }

        bool running = playerControllerManager?.running == true;
        if (Time.Now > lastTimeStep + (running ? waitTimeBetwennRunSteps : waitTimeBetweenWalkSteps))
        {
            lastTimeStep = Time.Now;
            playSound(mainFootStepManager.getSound(Transform.Position, ground, footSide));
        }
    }

    private IEnumerator<Wait> changeLater(bool state, float delay)
    {
        yield return Wait.Seconds(delay);
        footStepEnabled = state;
    }
}
