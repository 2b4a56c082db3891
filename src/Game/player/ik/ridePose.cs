/*
 * Leads the limbs to the places that a ride's settings name, with one weight from Owner.reach for
 * all three kinds of ride. The state methods start and end a ride, advance moves the weight, and
 * lead passes goals and hints to Owner.limbs. A zipline's pose ends at once, while jetpack and
 * flight can stay on until the weight is back at 0, so that their limbs ease out.
 */
namespace Tarnwick.Game;

/// <summary>Hands and feet on a zipline's carriage, a jetpack or in free flight.</summary>
public sealed class ridePose : ComponentPart<IKSystem>
{
    private zipline.IKZiplineInfo? ziplineSettings;
    private jetpackSystem.IKJetpackInfo? jetpackSettings;
    private flySystem.IKFlyInfo? flightSettings;

    public bool usingZipline { get; private set; }

    public bool usingJetpack { get; private set; }

    public bool usingFlyingMode { get; private set; }

    internal bool isRiding => usingZipline || usingJetpack || usingFlyingMode;

    /// <summary>The body hangs below the carriage.</summary>
    public void ziplineState(bool state, zipline.IKZiplineInfo? info)
    {
        usingZipline = state;
        ziplineSettings = state ? info : null;
        Owner.reach.ride(state);
    }

    public void jetpackState(bool state, jetpackSystem.IKJetpackInfo? info)
    {
        // On switching off, a true from ride ends the pose here; otherwise flag and settings stay
        // until advance finds the weight at 0.
        usingJetpack &= !Owner.reach.ride(state);
        if (state)
        {
            jetpackSettings = info;
            usingJetpack = true;
        }
    }

    public void flyingModeState(bool state, flySystem.IKFlyInfo? info)
    {
        usingFlyingMode &= !Owner.reach.ride(state);
        if (state)
        {
            flightSettings = info;
            usingFlyingMode = true;
        }
    }

    internal void advance()
    {
        if (!isRiding)
        {
            return;
        }

        Owner.reach.advanceWeight();
        // Tested after the weight has moved, or a ride that starts from weight 0 would end before
        // it began.
        if (Owner.reach.IKWeight == 0f)
        {
            usingJetpack = usingFlyingMode = false;
        }
    }

    internal void lead()
    {
        if (usingZipline && ziplineSettings is { } line)
        {
            if (line.bodyPosition.IsAlive())
            {
                // Turned before the goals are led: ledLimbs stores them as seen from the
                // character, so a later turn would swing them away.
                Transform.Rotation = line.bodyPosition.Rotation;
            }

            line.IKGoals.ForEach(goal => lead(goal.limb, goal.position));
            line.IKHints.ForEach(hint => Owner.limbs.bend(hint.limb, hint.position, Owner.reach.IKWeight));
        }

        if (usingJetpack && jetpackSettings is { } jetpack)
        {
            jetpack.IKGoals.ForEach(goal => lead(goal.limb, goal.position));
            jetpack.IKHints.ForEach(hint => Owner.limbs.bend(hint.limb, hint.position, Owner.reach.IKWeight));
        }

        if (usingFlyingMode && flightSettings is { } flight)
        {
            flight.IKGoals.ForEach(goal => lead(goal.limb, goal.position));
            flight.IKHints.ForEach(hint => Owner.limbs.bend(hint.limb, hint.position, Owner.reach.IKWeight));
        }
    }

    private void lead(IkGoal limb, Transform? place)
    {
        if (place.IsAlive())
        {
            Owner.limbs.lead(limb, place, Owner.reach.IKWeight);
        }
    }
}
