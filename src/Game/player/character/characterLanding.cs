/*
 * Turns the state of the ground, which the caller reports by choosing updateOnGround or
 * updateOnAir, into single events. onGroundChecked holds what was announced last, so land and
 * takeOff run only when that changes and pass the news to the other parts of the character. The
 * calls in between keep grip, steps and head motion up to date.
 */
namespace Tarnwick.Game;

/// <summary>Tells everybody when the character lands and when it leaves the ground, and what its feet do in between.</summary>
public sealed class characterLanding : characterPart
{
    /// <summary>
    /// False at first: a character who begins on the ground lands once, and nobody takes off before
    /// he has landed.
    /// </summary>
    private bool onGroundChecked;

    internal double lastTimeGround { get; private set; }

    internal void updateOnGround()
    {
        if (!onGroundChecked)
        {
            land();
        }

        Owner.grip.hold();

        // Whoever has just leapt doesn't walk any more.
        if (Owner.footing.playerOnGround)
        {
            walk();
        }
    }

    internal void updateOnAir()
    {
        // A launch still pending is dropped here, or leaveGround would throw him off the ground
        // again after the next landing.
        Owner.leaps.endLaunch();
        if (onGroundChecked)
        {
            takeOff();
        }

        Owner.grip.setZeroFrictionMaterial();
        Owner.headMotion.bobInAir();
    }

    private void walk()
    {
        string gait = (Owner.gait.running, Owner.posture.crouching) switch
        {
            (true, true) => "Run Crouching",
            (true, false) => "Running",
            (false, true) => "Crouching",
            _ => "Walking",
        };
        // A gait held back by the delay isn't lost, as it is worked out and offered anew with the
        // next call.
        if (Owner.stepManager.IsAlive() && !Owner.stepManager.isDelayToNewStateActive())
        {
            Owner.stepManager.setFootStepState(gait);
        }

        if (!Owner.sprint.setHeadbodStatesPaused)
        {
            Owner.headMotion.updateHeadBob(gait);
        }
    }

    private void land()
    {
        Owner.gravityManager?.onGroundOrOnAir(true);
        onGroundChecked = true;
        Owner.headMotion.setHeadBobState("Jump End");
        Owner.stepManager?.setFootStepState("Air Landing");
        Owner.leaps.countAnew();
        Owner.pushes.land();
        Owner.fall.land();
        Owner.weaponsManager?.setWeaponsJumpEndPositionState(true);
        Owner.fallDamage.checkFallDamage();
        if (Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            Owner.floating.setFootStepManagerState(false);
        }

        // Written last, so whatever land calls still reads the time of the landing before.
        lastTimeGround = Time.Now;
    }

    private void takeOff()
    {
        Owner.gravityManager?.onGroundOrOnAir(false);
        onGroundChecked = false;
        Owner.fall.setLastTimeFalling();
        Owner.weaponsManager?.setWeaponsJumpStartPositionState(true);
        Owner.pose.changeLeg();
        Owner.ride.leaveGroundBehind();
        Owner.pushes.endSlide();
        if (Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            Owner.floating.pauseGroundCheckWhileFloating();
            Owner.floating.setFootStepManagerState(true);
        }
    }
}
