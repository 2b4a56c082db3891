namespace Tarnwick.Game;

/// <summary>The modes and states of a character, and the sound sources that they share.</summary>
[Outline("modes and states of the player")]
public sealed class playerStatesManager : Component
{
    public AudioSource? getAudioSourceElement(string name) => null;

    /// <summary>Leaves a vehicle or thing that is steered from afar.</summary>
    public void disableVehicleDrivenRemotely() { }

    /// <summary>Ends aiming, carrying, powers and modes.</summary>
    public void checkPlayerStates() { }
}
