namespace Tarnwick.Game;

/// <summary>What is heard when a room changes its gravity, and when somebody comes or goes.</summary>
public sealed class roomSounds : ComponentPart<zeroGravityRoomSystem>
{
    public bool useSounds;
    public AudioSource? mainAudioSource;
    public AudioClip? regularGravitySound;
    public AudioClip? zeroGravitySound;
    public AudioClip? customGravitySound;
    public bool useSoundsOnCharacters;
    public AudioClip? soundOnEntering;
    public AudioClip? soundOnExiting;

    internal void play(AudioClip? sound)
    {
        if (useSounds && sound != null)
        {
            mainAudioSource.OrNull()?.PlayOnce(sound);
        }
    }

    internal void playForCharacter(AudioClip? sound)
    {
        if (useSoundsOnCharacters)
        {
            play(sound);
        }
    }
}
