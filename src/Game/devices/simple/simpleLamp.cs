namespace Tarnwick.Game;

/// <summary>A lamp that can be switched on once somebody has put a bulb in.</summary>
public sealed class simpleLamp : Component
{
    public SceneObject? lampLight;
    public bool hasLamp;
    public AudioClip? switchSound;

    public void activateDevice()
    {
        if (!hasLamp)
        {
            return;
        }

        if (switchSound != null)
        {
            Get<AudioSource>()?.PlayOnce(switchSound);
        }

        lampLight.OrNull()?.SetActive(!lampLight!.IsActiveSelf);
    }

    public void lampPlaced() => hasLamp = true;
}
