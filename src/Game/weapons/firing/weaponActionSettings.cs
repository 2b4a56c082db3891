namespace Tarnwick.Game;

/// <summary>What levels bind to drawing, aiming and the second trigger of a weapon.</summary>
public sealed class weaponActionSettings
{
    /// <summary>Raise startDrawAction whenever the carry state is set and the weapon is carried in either view.</summary>
    public bool useStartDrawAction;
    public SceneEvent startDrawAction = new();

    /// <summary>Raise stopDrawAction whenever the carry state is set and the weapon is carried in neither view.</summary>
    public bool useStopDrawAction;
    public SceneEvent stopDrawAction = new();
    public bool useStartDrawActionThirdPerson;
    public SceneEvent startDrawActionThirdPerson = new();
    public bool useStopDrawActionThirdPerson;
    public SceneEvent stopDrawActionThirdPerson = new();
    public bool useStartDrawActionFirstPerson;
    public SceneEvent startDrawActionFirstPerson = new();
    public bool useStopDrawActionFirstPerson;
    public SceneEvent stopDrawActionFirstPerson = new();

    /// <summary>Raise startAimActionThirdPerson when aiming starts in third person.</summary>
    public bool useStartAimActionThirdPerson;
    public SceneEvent startAimActionThirdPerson = new();

    /// <summary>Raise stopAimActionThirdPerson when it stops.</summary>
    public bool useStopAimActionThirdPerson;
    public SceneEvent stopAimActionThirdPerson = new();
    public bool useStartAimActionFirstPerson;
    public SceneEvent startAimActionFirstPerson = new();
    public bool useStopAimActionFirstPerson;
    public SceneEvent stopAimActionFirstPerson = new();

    /// <summary>Raise secondaryActionOnDownPress on its press.</summary>
    public bool useSecondaryActionOnDownPress;
    public SceneEvent secondaryActionOnDownPress = new();

    /// <summary>Raise secondaryActionOnUpPress on its release.</summary>
    public bool useSecondaryActionOnUpPress;
    public SceneEvent secondaryActionOnUpPress = new();

    /// <summary>Raise secondaryActionOnHoldPress while held.</summary>
    public bool useSecondaryActionOnHoldPress;
    public SceneEvent secondaryActionOnHoldPress = new();
}
