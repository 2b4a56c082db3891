namespace Tarnwick.Game;

/// <summary>The sounds and traces of feet.</summary>
[Outline("footsteps by surface and gait")]
public sealed class footStepManager : Component
{
    /// <summary>Whether the animated feet make the steps, or the way walked.</summary>
    public void changeFootStespType(bool state) { }

    public void enableOrDisableFootStepsComponents(bool state) { }

    public void enableOrDisableFootStepsWithDelay(bool state, float delayAmount) { }

    public bool isDelayToNewStateActive() => false;

    public void setFootStepState(string stateName) { }

    /// <summary>Switches the colliders of the feet.</summary>
    public void enableOrDisableFootSteps(bool state) { }
}
