/*
 * Launches the rigidbodies that enter its zone. Identify finds the body behind a collider, and
 * OnEntered sorts it into character, vehicle or anything else, each with its own launch overload.
 * Characters first wait in launchOnceFree; the others go at once. A launch lends its power to a
 * key, pushes along the platform's up, or throws at targetPosition with the velocity from
 * findLaunch. OnLeft takes lent power back, or replaces it with that of another platform the body
 * is standing in.
 */
namespace Tarnwick.Game;

/// <summary>
/// Throws up what comes onto it, or throws it to a target. With a key mode it only lends its power to the own jump of whoever stands on it.
/// </summary>
public sealed class jumpPlatform : Zone<Rigidbody>
{
    public bool platformEnabled = true;
    /// <summary>
    /// Along the platform's up it is the strength of the push; with a parable it multiplies the
    /// velocity found, so 2 doubles it.
    /// </summary>
    public float jumpForce;
    public string platformAnimation = "";
    public bool useWithPlayer;
    public bool useWithNPC;
    public bool useWithVehicles;
    public bool useWithAnyRigidbody;
    public bool useKeyToJumpWithPlayer;
    public bool useKeyToJumpWithVehicles;

    /// <summary>A strength of 1 lands exactly on the target.</summary>
    public bool useParableLaunch;
    public Transform? targetPosition;

    private ClipPlayer? mainAnimation;

    public void setPlatformEnabledState(bool state) => platformEnabled = state;

    /// <summary>The velocity that leads from one place to the other under the gravity of the world.</summary>
    public Vector3 getParableSpeed(Vector3 origin, Vector3 target) => throwArc.FindVelocity(Transform, origin, target, Physics.Gravity);

    protected override (string Field, string Text)? FindOversight() =>
        !useWithPlayer && !useWithNPC && !useWithVehicles && !useWithAnyRigidbody
            ? ("useWithPlayer", "is false, and so are `useWithNPC`, `useWithVehicles` and `useWithAnyRigidbody`: it throws nobody")
            : null;

    protected override string? FindGap(NameScope level) => base.FindGap(level)
        ?? (useParableLaunch && targetPosition == null ? "throws nobody without a `targetPosition`" : null);

    protected override void OnStart() => mainAnimation = Object.Get<ClipPlayer>();

    protected override void OnFrame()
    {
        if (platformEnabled)
        {
            // Asked for again each frame. Switching the platform off only ends the asking and
            // doesn't stop a clip that is playing.
            mainAnimation.OrNull()?.Play(platformAnimation);
        }
    }

    /// <summary>
    /// The first object found decides: the assigned parent, then the owner of the collider's body,
    /// then what applyDamage finds. If that object has no Rigidbody the result is null, and the
    /// later ones aren't tried.
    /// </summary>
    protected override Rigidbody? Identify(Collider other) =>
        (other.Get<parentAssignedSystem>()?.getAssignedParent()
            ?? other.Body?.Object ?? applyDamage.getCharacterOrVehicle(other.Object))?.Get<Rigidbody>();

    protected override void OnEntered(Rigidbody who)
    {
        if (!platformEnabled)
        {
            return;
        }

        SceneObject thing = who.Object;
        if (thing.Get<playerController>() is { } character)
        {
            if (canLaunch(thing))
            {
                StartRoutine(launchOnceFree(who, character));
            }

            // Characters end here even when their kind isn't launched, so useWithAnyRigidbody
            // doesn't reach them.
            return;
        }

        heldThing.Of(thing)?.lose();
        // A vehicle that fails this test, for instance because useWithVehicles is false, can still
        // be thrown below as an ordinary body.
        if (useWithVehicles && thing.Tag == "vehicle" && thing.Get<vehicleHUDManager>() is { } vehicle)
        {
            launch(vehicle);
        }
        else if (useWithAnyRigidbody)
        {
            launch(who);
        }
    }

    protected override void OnLeft(Rigidbody who)
    {
        if (!who.IsAlive())
        {
            return;
        }

        // Whoever stepped straight onto another plate has the power of that one.
        jumpPlatform? next = findNext(who);
        // A player going from a plate of force 5 into one of force 8 gets (true, 8); with no other
        // plate there he gets (false, 5), which takes the power back.
        if (useKeyToJumpWithPlayer)
        {
            who.Get<playerController>()?.useJumpPlatformWithKeyButton(next != null, next?.jumpForce ?? jumpForce);
        }

        if (useKeyToJumpWithVehicles)
        {
            who.Get<vehicleHUDManager>()?.useJumpPlatformWithKeyButton(next != null, next?.jumpForce ?? jumpForce);
        }
    }

    /// <summary>
    /// Searches the whole scene for another enabled plate that holds the body and lends power to
    /// its kind. If several do, the first in the list wins.
    /// </summary>
    private jumpPlatform? findNext(Rigidbody who)
    {
        List<jumpPlatform> plates = [];
        Scene.FindAll(plates);
        bool isVehicle = who.Get<vehicleHUDManager>() != null;
        return plates.Find(plate => plate != this && plate.platformEnabled
            && (isVehicle ? plate is { useKeyToJumpWithVehicles: true, useWithVehicles: true }
                : plate.useKeyToJumpWithPlayer && plate.canLaunch(who.Object))
            && plate.Inside.Contains(who));
    }

    /// <summary>
    /// Goes by tag alone: "Player" needs useWithPlayer, "friend" and "enemy" need useWithNPC, and a
    /// character with another tag isn't launched.
    /// </summary>
    private bool canLaunch(SceneObject character) =>
        (useWithPlayer && character.Tag == "Player") || (useWithNPC && character.Tag is "friend" or "enemy");

    /// <summary>Whoever pulls himself up onto it stands there before his body is his own again.</summary>
    private IEnumerator<Wait> launchOnceFree(Rigidbody who, playerController character)
    {
        // Leaving the zone or switching the platform off ends the wait without a launch. A
        // character who is free already is launched before the first wait.
        while (platformEnabled && Inside.Contains(who))
        {
            if (character.isFree(claims.body))
            {
                launch(character);
                yield break;
            }

            yield return Wait.NextFrame;
        }
    }

    private void launch(playerController character)
    {
        // With a key nothing moves yet; the power stays lent until OnLeft.
        if (useKeyToJumpWithPlayer)
        {
            character.useJumpPlatformWithKeyButton(true, jumpForce);
            return;
        }

        if (!character.firstPersonActive)
        {
            character.hands.letGo();
            character.Get<playerStatesManager>()?.neutral.settle();
        }

        // The parable needs the pull this character feels, which is against his own normal: with a
        // gravity of length 10 and a normal of (0, 1, 0) that is (0, -10, 0). Without a velocity
        // from findLaunch nothing happens.
        if (!useParableLaunch)
        {
            character.useJumpPlatform(Transform.Up * jumpForce, ForceMode.Impulse);
        }
        else if (findLaunch(character.mainRigidbody, character.currentNormal * -Physics.Gravity.Length()) is { } velocity)
        {
            character.useJumpPlatform(velocity, ForceMode.VelocityChange);
        }
    }

    private void launch(vehicleHUDManager vehicle)
    {
        if (useKeyToJumpWithVehicles)
        {
            vehicle.useJumpPlatformWithKeyButton(true, jumpForce);
        }
        else if (!useParableLaunch)
        {
            // The vehicle gets only the vector and applies it by itself, so no ForceMode is given
            // here.
            vehicle.useJumpPlatform(Transform.Up * jumpForce);
        }
        else if (findLaunch(vehicle.mainRigidbody, Physics.GravityOf(vehicle.Object)) is { } velocity)
        {
            vehicle.useJumpPlatformParable(velocity);
        }
    }

    private void launch(Rigidbody body)
    {
        if (!useParableLaunch)
        {
            // The mass cancels out, so light and heavy things leave equally fast: force 20 and
            // mass 3 make an impulse of 30, a gain in speed of 10.
            body.AddForce(Transform.Up * (jumpForce * 0.5f * body.Mass), ForceMode.Impulse);
        }
        else if (findLaunch(body, body.Gravity) is { } velocity)
        {
            // VelocityChange adds to the velocity the body has, so what it brought along must go
            // first or it would miss the target.
            body.Velocity = Vector3.Zero;
            body.AddForce(velocity, ForceMode.VelocityChange);
        }
    }

    /// <summary>Nothing can be thrown to where it is.</summary>
    /// <param name="gravity">What pulls it on its way, however the platform is tilted.</param>
    private Vector3? findLaunch(Rigidbody? thing, Vector3 gravity) =>
        thing != null && targetPosition.IsAlive() && Vector3.Distance(thing.Transform.Position, targetPosition.Position) > 0.01f
            ? throwArc.FindVelocity(Transform, thing.Transform.Position, targetPosition.Position, gravity, thing.Damping) * jumpForce
            : null;
}
