/*
 * While no animated feet are used, the manager calls `walk` each frame: it checks the state, then
 * ground and interval, and only then plays a clip.
 */
namespace Tarnwick.Game;

/// <summary>Steps of a body without animated feet: one each interval while it walks.</summary>
public sealed class rayedSteps : ComponentPart<footStepManager>
{
    private double lastFootstepTime;
    private SceneObject? currentSurface;

    /// <summary>The first person hears its own steps from here; from the object when none is named.</summary>
    public AudioSource? cameraAudioSource;

    internal void walk()
    {
        if (Owner.states.current is not { } state || !Owner.playerManager.IsAlive())
        {
            return;
        }

        bool walks = Owner.playerManager.playerOnGround && Owner.isGettingOn && !state.playSoundOnce;
        // A play-once state sounds even standing still, until `soundPlayed` is set; entering the
        // state clears that.
        if (!walks && !(state.playSoundOnce && !state.soundPlayed))
        {
            return;
        }

        bool isOnGround = Physics.Look(Transform.Position + (Transform.Up * 0.1f), -Transform.Up, out RayHit hit, 0.5f, Owner.prints.layer);
        // A miss keeps the last surface, for states that don't check the ground.
        currentSurface = isOnGround ? hit.Object : currentSurface;
        // An interval of 0.3 at multiplier 1.5 lets a step come after 0.2 seconds.
        if ((!isOnGround && state.checkPlayerOnGround)
            || Time.Now <= lastFootstepTime + (state.stepInterval / Owner.playerManager.animSpeedMultiplier))
        {
            return;
        }

        lastFootstepTime = Time.Now;
        state.soundPlayed = true;
        // A custom sound bypasses `getSound`, and with it prints, particles, noise and
        // `eventOnStep`.
        AudioClip? clip = state.playCustomSound ? state.customSound
            : currentSurface.IsAlive() ? Owner.surfaces.getSound(Transform.Position, currentSurface, footStep.footType.center) : null;
        (cameraAudioSource.OrNull()
            ?? Owner.Get<AudioSource>())?.PlayOnce(clip, Scene.Random.Range(state.feetVolumeRange.X, state.feetVolumeRange.Y));
    }
}
