/*
 * Keeps a character's jetpack in step with its fuel, flames, sound, clip and limbs. Keys enter
 * through inputStartOrStopJetpack, which tests the conditions; startOrStopJetpack then makes the
 * change without testing them. Each frame OnFrame either burns fuel, and an empty tank calls back
 * startOrStopJetpack(false), or lets the tank recover. The tank is shared with jetpackFuel, which
 * sets it up in OnStart. A character used by AI skips the start, the frames and the saving.
 */
namespace Tarnwick.Game;

/// <summary>
/// A jetpack on the back of a character. It burns the fuel that the display's slider holds, and fills up again after a while. The
/// character itself carries out the thrust.
/// </summary>
public sealed partial class jetpackSystem : Component, ISavedProgress, IAnswersKeys
{
    /// <summary>
    /// Whether he has a jetpack at all; jetPackEquiped says that he wears it, usingJetpack that it
    /// burns.
    /// </summary>
    public bool jetpackEnabled { get; set; }
    public SceneObject? jetpack;
    public List<ParticleSystem> thrustsParticles = [];
    public ClipPlayer? jetPackAnimation;
    public string animationName = "";
    /// <summary>
    /// This and the next two are handed to the playerController on putting on or off; a change in
    /// between isn't passed on here.
    /// </summary>
    public float jetpackForce;
    public float jetpackAirSpeed;
    public float jetpackAirControl;
    public SceneEvent eventOnStateEnabled = new();
    public SceneEvent eventOnStateDisabled = new();
    [Partner] public playerController? playerManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKManager { get => field.OrNull(); set; }
    public IKJetpackInfo IKInfo = new();

    /// <summary>Heard while it burns.</summary>
    public AudioSource? thrustSound;

    [Part] internal readonly supply tank = new(0f);
    [Part] internal readonly jetpackFuel fuel = new();

    public bool usedByAI => playerManager is { usedByAI: true };

    public bool jetPackEquiped { get; private set; }

    public bool usingJetpack { get; private set; }

    bool IAnswersKeys.answers(string operation) => jetPackEquiped;

    public void inputStartOrStopJetpack(bool state)
    {
        // Whoever lets go always stops.
        if (!state || (jetPackEquiped && fuel.canUseJetpack() && playerManager is { } flyer && makeReady(flyer)))
        {
            startOrStopJetpack(state);
        }
    }

    /// <summary>
    /// Called last in the key's condition, so standUp is only asked for once jetpack, fuel and
    /// claims allow the thrust.
    /// </summary>
    private static bool makeReady(playerController flyer) =>
        flyer.isFree(claims.legs) && !flyer.aimingInThirdPerson && flyer.posture.standUp();

    /// <summary>Puts the jetpack on, or off.</summary>
    public void enableOrDisableJetpack(bool state)
    {
        // Only putting on needs jetpackEnabled; taking off goes through without it.
        if (state && !jetpackEnabled)
        {
            return;
        }

        // Taking off gives false and ends a running thrust; putting on gives the present state,
        // which changes nothing.
        startOrStopJetpack(usingJetpack && state);
        jetPackEquiped = state;
        playerManager?.equipJetpack(state, jetpackForce, jetpackAirControl, jetpackAirSpeed);
        fuel.show(state);
        (state ? eventOnStateEnabled : eventOnStateDisabled).Raise();
    }

    [ActsOnce]
    public void startOrStopJetpack(bool state)
    {
        // Repeated calls end here, so a second stop neither plays the clip backward again nor
        // calls tank.rest() anew.
        if (usingJetpack == state)
        {
            return;
        }

        usingJetpack = state;
        playClip(state);
        if (state)
        {
            thrustSound.OrNull()?.Play();
        }
        else
        {
            thrustSound.OrNull()?.Stop();
            tank.rest();
        }

        if (playerManager.IsAlive())
        {
            playerManager.usingJetpack = state;
        }

        changeThrustsParticlesState(state);
        IKManager?.jetpackState(state, IKInfo);
    }

    public void enableOrDisableJetPackMesh(bool state)
    {
        if (jetpackEnabled || !state)
        {
            jetpack.OrNull()?.SetActive(state);
        }
    }

    /// <summary>
    /// Stopping only ends the looping, so flames in the air burn out. Starting leaves a flame that
    /// still plays as it is and makes it loop again.
    /// </summary>
    public void changeThrustsParticlesState(bool state)
    {
        foreach (ParticleSystem flame in thrustsParticles)
        {
            if (!flame.IsAlive())
            {
                continue;
            }

            flame.Loops = state;
            if (state && !flame.IsPlaying)
            {
                flame.Object.SetActive(true);
                flame.Play();
            }
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (usedByAI)
        {
            return;
        }

        kept.put("fuel", tank.amount);
        kept.put("tank", tank.limit);
        // The mere presence of this entry tells read that he has a jetpack, even when the value is
        // false.
        if (jetpackEnabled)
        {
            kept.put("is on", jetPackEquiped);
        }
    }

    /// <summary>Somebody may have given it to him since the level began.</summary>
    void ISavedProgress.read(savedValues kept) => jetpackEnabled |= kept.has("is on");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (jetPackEquiped != kept.isTrue("is on"))
        {
            enableOrDisableJetpack(!jetPackEquiped);
        }

        if (kept.number("tank") > 0f)
        {
            // What didn't fit has made it bigger.
            tank.begin(kept.number("tank"));
        }

        // Comes after begin, which sets the amount as well as the limit: with a tank of 150 and
        // fuel of 40 saved, the other order would lose the 40.
        tank.assign(kept.number("fuel"));
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (usedByAI)
        {
            return;
        }

        // Without a living jetpack object he has none, whatever was set before.
        jetpackEnabled &= jetpack.IsAlive();
        strapOn();
        changeThrustsParticlesState(false);
        fuel.fill();
        if (!jetpackEnabled)
        {
            enableOrDisableJetPackMesh(false);
        }
    }

    protected override void OnFrame()
    {
        // A jetpack that isn't worn gets no further, so its tank isn't refilled here either.
        if (usedByAI || !jetPackEquiped)
        {
            return;
        }

        // Beside a car's speed it would read as the car's fuel.
        fuel.show(playerManager?.driving != true);
        // Without a playerManager the comparison is null == false, which is false, so the thrust
        // goes on.
        if (usingJetpack && playerManager?.isFree(claims.body | claims.dead) == false)
        {
            // In a seat, at an edge and in a faint nobody holds the throttle.
            startOrStopJetpack(false);
        }
        else if (usingJetpack)
        {
            playerManager?.setPlayerOnGroundState(false);
            playerManager?.setLastTimeFalling();
            fuel.burn();
        }
        else
        {
            tank.recover();
        }
    }

    protected override void OnDisable() => startOrStopJetpack(false);

    /// <summary>The jetpack stays on the back of somebody who crouches or lands hard.</summary>
    private void strapOn()
    {
        if (jetpack.IsAlive() && playerManager?.animator?.Bone(HumanBone.Chest) is { } chest)
        {
            jetpack.Transform.SetParent(chest, keepPose: true);
        }
    }

    /// <summary>
    /// One clip serves both ways: forward for the start, backward for the stop.
    /// </summary>
    private void playClip(bool opens)
    {
        if (!jetPackAnimation.IsAlive())
        {
            return;
        }

        if (opens)
        {
            jetPackAnimation.PlayForward(animationName);
        }
        else
        {
            jetPackAnimation.PlayBackward(animationName);
        }
    }
}
