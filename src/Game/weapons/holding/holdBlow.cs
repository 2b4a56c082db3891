/*
 * Finds what one stroke of the weapon meets, and deals damage, push, impact effects and sound.
 * checkMeleeAttackDamage looks along a ray from the eye in first person, or from the weapon's
 * raycast point in third, and corrects the result for the target that was meant and for those whom
 * the blow passes. What lies around the final hit point then goes to strike, collider by collider.
 * cutAir is separate, as the swing is heard whether it hits or not.
 */
namespace Tarnwick.Game;

/// <summary>What a strike does to whatever it meets.</summary>
public sealed class holdBlow : ComponentPart<IKWeaponSystem>
{
    private const float EffectDistance = 0.1f;
    private const float VehicleMassShare = 0.25f;
    private const float Loudness = 0.8f;

    /// <summary>
    /// Kept between strokes to spare a new list, and cleared before each use.
    /// </summary>
    private readonly List<Collider> struck = [];

    private aimedBlows? aim => Owner.player.OrNull()?.Get<closeCombatSystem>()?.aim;

    public void checkMeleeAttackDamage()
    {
        bool isFirstPerson = Owner.poses.isFirstPerson;
        IKWeaponSystem.IKWeaponInfo info = Owner.poses.view;
        Transform? origin = (isFirstPerson ? Owner.weaponsManager.OrNull()?.playerCameraManager?.aiming.eye
            : Owner.poses.third.meleeAttackRaycastPosition).OrNull();
        if (origin == null)
        {
            return;
        }

        Vector3 direction = origin.Forward;
        bool isHit = Physics.Look(origin.Position, direction, out RayHit hit, info.meleeAttackRaycastDistance, Owner.layer);
        // Only in third person, and only if the straight ray met nothing with health left, is the
        // stroke led by the aim. The first result stays if the led ray meets nothing.
        if (!isFirstPerson && !(isHit && applyDamage.getCurrentHealthAmount(hit.Object) > 0f) && aim is { } blow)
        {
            // Over what was meant the weapon may strike the wall behind it.
            Vector3 led = blow.lead(origin.Position, direction);
            if (Physics.Look(origin.Position, led, out RayHit meant, info.meleeAttackRaycastDistance, Owner.layer))
            {
                (isHit, hit, direction) = (true, meant, led);
            }
        }

        // Whoever the blow passes is looked through once, and what stands behind is hit instead.
        // If nothing does, isHit turns false and neither impact nor surface sound follows.
        if (isHit && findWhole(hit.Object) is var friend && passes(friend))
        {
            isHit = Physics.LookPast(
                friend.Transform, origin.Position, direction, out hit, info.meleeAttackRaycastDistance, Owner.layer);
        }

        if (isHit)
        {
            struck.Clear();
            Physics.OverlapSphere(hit.Point, info.meleeAttackRaycastRadius, struck, Owner.layer);
            foreach (Collider collider in struck)
            {
                // The collider that the ray met always counts; others within the radius only if no
                // wall hides them from where the stroke began.
                if (collider == hit.Collider || (collider.IsAlive() && !walls.hide(collider, origin.Position)))
                {
                    strike(info, collider.Object, direction, hit.Point);
                }
            }

            decalManager.playImpact(hit.Object, hit.Point, Loudness);
            if (info.useMeleeAttackParticles && info.meleeAttackParticles.IsAlive())
            {
                particleEmitters.Emit(
                    info.meleeAttackParticles, decalManager.decalParent(), hit.Point + (hit.Normal * EffectDistance), hit.Normal, Object);
            }
        }

        if (info.useMeleeAttackSound && isHit)
        {
            Owner.firing.OrNull()?.playSound(info.meleeAttackSurfaceSound);
        }
    }

    /// <summary>The air is heard while the weapon moves through it, and not when the stroke is over.</summary>
    internal void cutAir()
    {
        if (Owner.poses.view is { useMeleeAttackSound: true } info)
        {
            Owner.firing.OrNull()?.playSound(info.meleeAttackAirSound);
        }
    }

    private static SceneObject findWhole(SceneObject part) => applyDamage.getCharacterOrVehicle(part) ?? part;

    private bool passes(SceneObject whole) => aim?.passes(whole) == true;

    private void strike(IKWeaponSystem.IKWeaponInfo info, SceneObject target, Vector3 direction, Vector3 place)
    {
        // Spares the bearer and all below him, and those whom the blow passes. The shield is asked
        // last, so only about a blow that would otherwise land.
        if (!target.IsAlive() || (Owner.player.IsAlive() && target.Transform.IsAtOrBelow(Owner.player.Transform))
            || passes(findWhole(target))
            || applyDamage.getCharacterOrVehicle(target)?.Get<otherPowers>()?.shield.wardsOff(Owner.player, place) == true)
        {
            return;
        }

        applyDamage.checkHealth(
            Owner.weaponGameObject, target, info.meleeAttackDamageAmount, direction,
            aimedBlows.spareHead(findWhole(target), place), Owner.player, damageConstant: false, searchClosestWeakSpot: true);
        // The damage may have destroyed the target, so it is checked again before the push.
        if (!info.applyMeleeAtackForce || !target.IsAlive() || applyDamage.applyForce(target) is not { } body)
        {
            return;
        }

        if (!applyDamage.isVehicle(target))
        {
            // What lies on the ground flies off, and isn't pressed into it.
            Vector3 up = Physics.UpOf(body.Object);
            // Only the downward part is taken out: with up (0, 1, 0), a stroke along (0, -0.6,
            // 0.8) becomes (0, 0, 0.8) and then (0, 0, 1). One that rises stays as it is.
            direction = (direction - (up * MathF.Min(Vector3.Dot(direction, up), 0f))).Normalized();
            body.AddPush(direction * info.meleeAttackForceAmount * body.Mass, info.meleeAttackForceMode);
        }
        else if (info.meleeAttackApplyForceToVehicles)
        {
            // With a force of 2, a vehicle of mass 1000 gets a push of 500.
            body.AddPush(direction * info.meleAttackForceToVehicles * body.Mass * VehicleMassShare, info.meleeAttackForceMode);
        }
    }
}
