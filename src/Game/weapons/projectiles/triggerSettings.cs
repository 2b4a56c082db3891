namespace Tarnwick.Game;

/// <summary>What a character fires, a weapon or a power: what its button does, and what is seen where the shot begins.</summary>
[CopiesFields]
public abstract partial class triggerSettings : firingSettings
{
    /// <summary>One press fires burstAmount shots in a row.</summary>
    public bool useBurst;

    /// <summary>Shots per burst.</summary>
    [Within(0, 1000)] public int burstAmount;

    /// <summary>Where the fire button raises events, downButtonAction is raised when it is pressed.</summary>
    public bool useDownButton;
    [SwitchedBy(nameof(useDownButton))] public SceneEvent downButtonAction = new();

    /// <summary>And upButtonAction when it is let go, or when the character has to stop.</summary>
    public bool useUpButton;
    [SwitchedBy(nameof(useUpButton))] public SceneEvent upButtonAction = new();

    /// <summary>Raise secondaryAction on the secondary-action input.</summary>
    public bool useSecondaryAction;
    public SceneEvent secondaryAction = new();

    /// <summary>Show the arc preview while aiming in third person.</summary>
    public bool activateLaunchParableThirdPerson;

    /// <summary>Show it in first person.</summary>
    public bool activateLaunchParableFirstPerson;

    /// <summary>Others of the same kind, so that no two in a row sound alike.</summary>
    public List<AudioClip> moreShootSoundEffects = [];

    /// <summary>Particles at the muzzle or the hand, for each shot.</summary>
    public SceneObject? shootParticles;

    /// <summary>Fires as the other does, but raises none of its events for buttons.</summary>
    public void copyTrigger(triggerSettings from)
    {
        copyFields(from);
        useDownButton = useUpButton = useSecondaryAction = false;
    }
}
