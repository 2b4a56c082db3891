/*
 * Stands in for the held weapons with likenesses in front of the camera while the camera manager
 * reports hasLostFigure. advance drives it and has to be called repeatedly: it removes likenesses
 * that are no longer valid, lets raise add missing ones and places them all anew. The list shown
 * holds each likeness with the time it appeared, from which hold works out how far it has risen.
 */
namespace Tarnwick.Game;

/// <summary>
/// Who stands with his back in a corner isn't in his own picture, for want of room. He sees what his hands hold, and fire, before his eyes
/// then, as in first person. Everybody else sees it on his body.
/// </summary>
public sealed class weaponsInCorner : ComponentPart<playerWeaponsManager>
{
    private const float SecondsToRaise = 0.25f;
    private const float SecondsOfKick = 0.12f;

    private readonly List<(weaponLikeness Likeness, double Begun)> shown = [];

    internal bool areShown => shown.Count > 0;

    /// <summary>What he sees of this weapon, or null if he sees itself.</summary>
    internal weaponLikeness? of(IKWeaponSystem? weapon)
    {
        foreach ((weaponLikeness likeness, _) in shown)
        {
            // A likeness whose Transform is gone counts as none, so the caller falls back to the
            // weapon itself.
            if (likeness.weapon == weapon && likeness.Transform.IsAlive())
            {
                return likeness;
            }
        }

        return null;
    }

    internal void advance()
    {
        bool wereShown = areShown, isWanted = Owner.playerCameraManager is { hasLostFigure: true };
        // Runs backwards because RemoveAt shifts later entries down; going forwards would skip the
        // one after a removal.
        for (int i = shown.Count - 1; i >= 0; i--)
        {
            weaponLikeness likeness = shown[i].Likeness;
            if (!isWanted || !isHeld(likeness.weapon) || !likeness.Transform.IsAlive())
            {
                likeness.destroy();
                shown.RemoveAt(i);
            }
        }

        if (isWanted)
        {
            raise();
        }

        // The view is told just when the first likeness appears or the last one goes, not when one
        // weapon replaces another within the same call.
        if (areShown != wereShown)
        {
            Owner.view.showBeforeCamera();
        }
    }

    private void raise()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            // The test with of keeps it to one likeness for each weapon, however often this runs.
            if (isHeld(weapon) && weapon.mesh.IsAlive() && Owner.view.firstPersonParent.IsAlive() && of(weapon) == null)
            {
                shown.Add((new weaponLikeness(weapon, $"{weapon.Object.Name} in a corner", Owner.view.firstPersonParent, show), Time.Now));
            }
        }

        foreach ((weaponLikeness likeness, double begun) in shown)
        {
            likeness.follow();
            // Progress is time over SecondsToRaise, held within 0 and 1: after 0.125 s it is 0.5
            // before easing.
            hold(likeness, Maths.Ease(Maths.Clamp01(Time.Since(begun) / SecondsToRaise)));
        }
    }

    private void show(MeshRenderer part)
    {
        part.SeenOnlyBy = Owner.view.eyes;
        part.Object.SetLayer(Owner.view.weaponsLayer);
    }

    /// <param name="likeness">Of a weapon in his hands.</param>
    /// <param name="height">0 below the picture, 1 where first person has it.</param>
    private void hold(weaponLikeness likeness, float height)
    {
        IKWeaponSystem weapon = likeness.weapon;
        IKWeaponSystem.weaponPoses poses = weapon.poses.first;
        if (poses.walkPosition.OrNull() is not { } pose)
        {
            return;
        }

        // Full at the shot and gone after SecondsOfKick: 0.06 s later it is 0.5. A weapon without
        // a last shot gets negative infinity, hence an endless time since and a kick of 0.
        float kick = 1f - Maths.Clamp01(Time.Since(weapon.firing.OrNull()?.shot.lastShoot ?? double.NegativeInfinity) / SecondsOfKick);
        Transform? away = poses.keepPosition.OrNull() ?? weapon.firstPersonWeaponInfo.keepPosition;
        (Vector3 Position, Quaternion Rotation) place = weapon.poses.placeOf(pose);
        place = blend(weapon, place, poses.walkRecoilPosition, kick);
        // Blended last, so at height 0 the weapon is wholly at its away pose, whatever the kick.
        // Without an away pose it appears at full height.
        place = blend(weapon, place, away, 1f - height);
        (Vector3 origin, Quaternion turn) = Owner.view.firstPersonPlace;
        // The pose is relative to the first-person place, so its position is turned before the
        // origin is added, and its rotation is applied under the same turn.
        likeness.Transform.LocalPosition = origin + turn.Rotate(place.Position);
        likeness.Transform.LocalRotation = turn * place.Rotation;
    }

    private static (Vector3 Position, Quaternion Rotation) blend(
        IKWeaponSystem weapon, (Vector3 Position, Quaternion Rotation) from, Transform? to, float part)
    {
        // A missing pose or a part of 0 leaves the place unchanged, which makes recoil and away
        // poses optional.
        if (!to.IsAlive() || part <= 0f)
        {
            return from;
        }

        (Vector3 position, Quaternion rotation) = weapon.poses.placeOf(to);
        return (Maths.Lerp(from.Position, position, part), Rotation.Slerp(from.Rotation, rotation, part));
    }

    /// <summary>
    /// IsAlive comes first so that carrying isn't read from a destroyed weapon. A weapon the hand
    /// is still reaching for isn't held yet.
    /// </summary>
    private static bool isHeld(IKWeaponSystem weapon) => weapon.IsAlive() && weapon.carrying;
}
