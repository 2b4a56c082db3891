/*
 * Plays the sounds of the weapon, either on the one shared source or, for shots and clicks with
 * useSoundsPool, on a source from a pool that grows when all are busy. Shots vary in clip, pitch
 * and loudness, and their pitch follows weaponSpeed. begin has to note the normal speed before the
 * velocity methods change it, because both start from that value.
 */
namespace Tarnwick.Game;

/// <summary>Shots and clicks. With a pool, they don't cut each other off.</summary>
public sealed class weaponSounds : ComponentPart<playerWeaponSystem>
{
    /// <summary>No two shots sound quite the same.</summary>
    private const float PitchSpread = 0.05f;
    private const float LeastLoudness = 0.82f;

    // Sounds draw their own lots, so that what is heard changes nothing in the game.
    private readonly RandomSource chance = new(1);
    private readonly List<AudioSource> weaponEffectsSourceList = [];
    /// <summary>
    /// The base for both velocity methods: two calls of setReducedVelocity with 0.5 give half the
    /// speed, not a quarter.
    /// </summary>
    private float originalWeaponSpeed = 1f;
    private int lastShot = -1;

    /// <summary>The click of an empty weapon.</summary>
    public AudioClip? outOfAmmo;

    /// <summary>Slowed weapons sound deeper.</summary>
    public float weaponSpeed = 1f;

    /// <summary>Shots sound soft, and nobody hears them from afar.</summary>
    public bool silencerActive;

    public void setSilencerState(bool state) => silencerActive = state;

    public void playSound(AudioClip? clip)
    {
        if (clip != null && Owner.companions.weaponEffectsSource.IsAlive())
        {
            Tarnwick_Utils.checkAudioSourcePitch(Owner.companions.weaponEffectsSource);
            Owner.companions.weaponEffectsSource.PlayOnce(clip);
        }
    }

    public void playWeaponSoundEffect(bool hasAmmo)
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        // A shot needs shootSoundEffect to be heard at all. A click waits for the fire rate, so an
        // empty weapon clicks no faster than it fires.
        if (hasAmmo ? settings.shootSoundEffect == null : !Owner.shot.isReady)
        {
            return;
        }

        if (!hasAmmo)
        {
            // No shot restarts the interval here, so the click does it, even if no source is found
            // to play it.
            Owner.shot.restartInterval();
        }

        AudioSource? source = settings.useSoundsPool ? getAudioSourceFromPool() : Owner.companions.weaponEffectsSource;
        if (!source.IsAlive())
        {
            return;
        }

        if (hasAmmo)
        {
            source.Clip = silencerActive && settings.silencerShootEffect != null ? settings.silencerShootEffect : choose(settings);
            // At a weaponSpeed of 0.5 the pitch lies between 0.475 and 0.525.
            source.Pitch = weaponSpeed * (1f + chance.Range(-PitchSpread, PitchSpread));
            source.PlayAnew(chance.Range(LeastLoudness, 1f));
        }
        else
        {
            Tarnwick_Utils.checkAudioSourcePitch(source);
            source.PlayOnce(outOfAmmo);
        }
    }

    /// <summary>One that is silent, or a new one.</summary>
    public AudioSource? getAudioSourceFromPool()
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        // Destroyed sources go first, or they would count towards the limit and be handed out.
        weaponEffectsSourceList.RemoveAll(static source => !source.IsAlive());
        // Up to the limit each call makes a new source, even if an old one is silent. With a limit
        // of 3, the fourth call takes a silent one or, if all are playing, raises the limit to 4
        // and makes another.
        if (weaponEffectsSourceList.Count >= settings.maxSoundsPoolAmount)
        {
            foreach (AudioSource source in weaponEffectsSourceList)
            {
                if (!source.IsPlaying)
                {
                    return source;
                }
            }

            settings.maxSoundsPoolAmount++;
        }

        if (!settings.weaponEffectSourcePrefab.IsAlive())
        {
            // Without a prefab the shared source serves, and it does not join the pool.
            return Owner.companions.weaponEffectsSource;
        }

        SceneObject made = Scene.Copy(
            settings.weaponEffectSourcePrefab, Transform.Position, Quaternion.Identity,
            settings.weaponEffectSourceParent.OrNull() ?? Transform);
        AudioSource added = made.GetOrAdd<AudioSource>();
        weaponEffectsSourceList.Add(added);
        return added;
    }

    /// <summary>Sent by whatever slows things down.</summary>
    public void setReducedVelocity(float multiplierValue) => weaponSpeed = originalWeaponSpeed * multiplierValue;

    public void setNormalVelocity() => weaponSpeed = originalWeaponSpeed;

    internal void begin() => originalWeaponSpeed = weaponSpeed;

    private AudioClip? choose(playerWeaponSystem.weaponInfo settings)
    {
        int others = settings.moreShootSoundEffects.Count;
        // The index after the last extra sound stands for shootSoundEffect: with three extras, 0
        // to 2 pick from the list and 3 picks the main one.
        lastShot = variedChoice.Next(chance, others + 1, lastShot);
        return lastShot == others ? settings.shootSoundEffect : settings.moreShootSoundEffects[lastShot];
    }
}
