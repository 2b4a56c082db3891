namespace Tarnwick.Game;

/// <summary>Gaits and landings: how loud, how often and how far heard. The character's controller names the state.</summary>
public sealed class stepStates : ComponentPart<footStepManager>
{
    private Routine? setNewStateAfterDelayCoroutine;

    public bool useFootStepStateList;
    public List<footStepState> footStepStateList = [];

    /// <summary>At the start, the state to begin with.</summary>
    public string currentFootStepStateName = "";

    internal footStepState? current { get; private set; }

    /// <summary>A landing, or the like, still gives way to the state that follows.</summary>
    public bool isDelayToNewStateActive() => setNewStateAfterDelayCoroutine is { IsRunning: true };

    public void setFootStepState(string stateName)
    {
        if (useFootStepStateList && stateName != currentFootStepStateName)
        {
            enter(stateName);
        }
    }

    public void setNewFootStepStateAfterDelay(string newState, float delay)
    {
        stopSetNewFootStepStateAfterDelayCoroutine();
        setNewStateAfterDelayCoroutine = StartRoutine(follow(newState, delay));
    }

    public void stopSetNewFootStepStateAfterDelayCoroutine() => StopRoutine(setNewStateAfterDelayCoroutine);

    public void setDefaultFeelVolumeRange() => setVolume(Owner.feetVolumeRange);

    internal void begin()
    {
        if (useFootStepStateList)
        {
            enter(currentFootStepStateName);
        }
        else
        {
            setDefaultFeelVolumeRange();
        }
    }

    private void enter(string stateName)
    {
        footStepState? found = null;
        foreach (footStepState state in footStepStateList)
        {
            found = state.stateEnabled && state.Name == stateName ? state : found;
        }

        if (found == null)
        {
            setDefaultFeelVolumeRange();
            return;
        }

        current = found;
        currentFootStepStateName = stateName;
        found.soundPlayed = false;
        setVolume(found.feetVolumeRange);
        if (found.setNewStateAfterDelay)
        {
            setNewFootStepStateAfterDelay(found.newStateName, found.newStateDelay);
        }
        else
        {
            stopSetNewFootStepStateAfterDelayCoroutine();
        }
    }

    private IEnumerator<Wait> follow(string newState, float delay)
    {
        yield return Wait.Seconds(delay);
        setFootStepState(newState);
    }

    private void setVolume(Vector2 range)
    {
        Owner.leftFootStep.OrNull()?.setStepVolumeRange(range);
        Owner.rightFootStep.OrNull()?.setStepVolumeRange(range);
    }

    /// <summary>"Walking", "Running", "Crouching", "Run Crouching", "Jumping" or "Air Landing".</summary>
    public sealed class footStepState
    {
        public string Name = "";
        public bool stateEnabled = true;

        /// <summary>Seconds between steps that no animated foot tells of.</summary>
        public float stepInterval = 0.3f;
        public Vector2 feetVolumeRange = new(0.8f, 1.2f);

        /// <summary>One step, then silence until the state is set again.</summary>
        public bool playSoundOnce;
        public bool checkPlayerOnGround = true;
        public bool useNoise;
        public float noiseExpandSpeed;

        /// <summary>AI characters hear it; else one only sees how far it carries.</summary>
        public bool useNoiseDetection;
        public float noiseRadius;
        public bool setNewStateAfterDelay;
        public float newStateDelay;
        public string newStateName = "";
        public bool playCustomSound;
        public AudioClip? customSound;

        internal bool soundPlayed { get; set; }
    }
}
