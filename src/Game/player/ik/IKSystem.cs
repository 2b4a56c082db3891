namespace Tarnwick.Game;

/// <summary>
/// Leads the character's hands, feet and eyes to where weapons, powers, seats and handles want them, on top of its animation. Each client
/// is a part of its own; the last one that speaks for a limb in a frame is heard.
/// </summary>
[Order(40)]
public sealed partial class IKSystem : Component, IGoesAlong
{
    [Part] internal readonly ledLimbs limbs = new();
    [Part] internal readonly armedHands armed = new();
    [Part] internal readonly pairedHands paired = new();
    [Part] internal readonly handPaths paths = new();
    [Part] internal readonly armReach reach = new();
    [Part] internal readonly ridePose ride = new();
    [Part] internal readonly seatedBody seat = new();
    [Part] internal readonly boardingBody boarding = new();
    [Part] internal readonly carryingHands carrying = new();
    [Part] internal readonly touchingHand touching = new();
    [Part] internal readonly headLook look = new();
    [Part] internal readonly floatingBody floating = new();
    [Part] internal readonly wadingArms wading = new();

    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }

    /// <summary>How fast hands take hold and let go: parts of the way a second.</summary>
    public float IKSpeed;

    /// <summary>What is in the way of a hand that reaches out.</summary>
    public LayerMask layer;

    /// <summary>Carries the model, so that the body can lean against the character.</summary>
    public Transform? IKBodyCOM;

    /// <summary>Somebody has the hands: leads them, or claims them. What only drifts or rests on a wall gives way.</summary>
    [BeginsAnew("limbs follow the body")] public bool usingHands { get; private set; }

    public bool isThirdPersonView => !(playerControllerManager?.firstPersonActive ?? false);

    public bool getUsingHands() => usingHands;

    public Transform? getIKBodyCOM() => IKBodyCOM.OrNull();

    /// <summary>Nobody sees him climb out of what stands elsewhere.</summary>
    void IGoesAlong.goAlong(playerController? friend)
    {
        if (boarding.isUnderWay)
        {
            boarding.end();
            seat.settle();
        }
    }

    protected override void OnStart() => floating.rememberRest();

    protected override void OnFrame()
    {
        if (!seat.driving)
        {
            reach.advance();
        }

        armed.advance();
        ride.advance();
        floating.straightenInFirstPerson();
    }

    protected override void OnPose(Animator posed)
    {
        limbs.begin();
        if (seat.driving)
        {
            seat.lead(posed);
        }
        else
        {
            leadStanding();
            ride.lead();
        }

        // Others see what he carries before his own eyes.
        carrying.lead();
        if (isThirdPersonView)
        {
            touching.lead();
        }

        // It is no hold: whatever needs the hands takes them.
        usingHands = limbs.areHandsLed || playerControllerManager?.isFree(claims.hands) == false;
        if (isThirdPersonView)
        {
            floating.lead();
        }

        wading.lead();
        carrying.followThrough();
        touching.reachOut();
        limbs.finish();
        boarding.lead(posed);
    }

    protected override void OnAfterFrame() => seat.turnHead();

    private void leadStanding()
    {
        if (armed.usingWeapons)
        {
            weaponsManager?.aimedBody.pointWeapons();
            armed.lead();
            look.lookAlongWeapon();
        }
        else
        {
            reach.lead();
        }

        look.lookAtPower();
    }
}
