namespace Tarnwick.Game;

/// <summary>What is heard of the menu and of the things that are mounted.</summary>
public sealed class attachmentSounds : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>Left out, it is the weapon's own.</summary>
    [BeginsAnew("made with the first sound")] public AudioSource? mainAudioSource;
    public AudioClip? startEditWeaponSound;
    public AudioClip? stopEditWeaponSound;
    public AudioClip? removeAttachmentSound;

    public void playSound(AudioClip? clip)
    {
        mainAudioSource = mainAudioSource.OrNull() ?? Owner.Get<AudioSource>();
        if (clip != null && mainAudioSource.IsAlive())
        {
            Tarnwick_Utils.checkAudioSourcePitch(mainAudioSource);
            mainAudioSource.PlayOnce(clip);
        }
    }
}
