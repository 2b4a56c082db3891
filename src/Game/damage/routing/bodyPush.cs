using static Tarnwick.Game.struckObject;

namespace Tarnwick.Game;

/// <summary>Which body moves when an object is pushed, and pushing it.</summary>
internal static class bodyPush
{
    /// <summary>Whether the object has a free body of its own and is no part of a player, enemy or friend.</summary>
    internal static bool canApplyForce(SceneObject? objectToCheck) =>
        freeBody(objectToCheck) != null
        && !(find<characterDamageReceiver>(objectToCheck)?.character is { } character && holdsItself(character));

    /// <summary>The body that a push or an explosion may move, or null. Applies no force itself.</summary>
    internal static Rigidbody? applyForce(SceneObject? objectToCheck)
    {
        if (find<Rigidbody>(objectToCheck) is not { } own)
        {
            return vehicleBody(objectToCheck);
        }

        if (own.IsKinematic)
        {
            return null;
        }

        if (find<characterDamageReceiver>(objectToCheck) is { } part)
        {
            if (part.isCharacterDead())
            {
                return own;
            }

            return holdsItself(part.character) ? null : find<Rigidbody>(part.character);
        }

        return find<vehicleDamageReceiver>(objectToCheck) is { } vehiclePart ? freeBody(vehiclePart.vehicle) : own;
    }

    /// <summary>Throws a character that has a ragdoll and hit points to the ground.</summary>
    internal static void pushCharacter(SceneObject? character, Vector3 direction)
    {
        if (find<health>(character)?.advancedSettings.haveRagdoll == true)
        {
            pushRagdoll(character, direction);
        }
    }

    internal static bool checkIfCharacterCanBePushedOnExplosions(SceneObject? character) =>
        find<health>(character)?.advancedSettings is { haveRagdoll: true, allowPushCharacterOnExplosions: true };

    /// <summary>Throws whoever has a ragdoll to the ground, but not out of a vehicle.</summary>
    internal static void pushRagdoll(SceneObject? character, Vector3 direction)
    {
        if (find<playerController>(character) is not { occupation.isInVehicle: true })
        {
            find<ragdollActivator>(character)?.pushCharacter(direction);
        }
    }

    /// <summary>Pushes whatever was hit: the living fall, everything else gets an impulse that fits its mass.</summary>
    internal static void pushAnyCharacter(
        SceneObject? character, float pushCharacterForce, float pushCharacterRagdollForce, Vector3 direction)
    {
        Rigidbody? own = find<Rigidbody>(character);
        if (own is { IsKinematic: true })
        {
            return;
        }

        if (own != null && find<characterDamageReceiver>(character) is { } part && !part.isCharacterDead()
            && (holdsItself(part.character) || find<ragdollActivator>(part.character) != null))
        {
            if (part.healthManager.IsAlive() && part.healthManager.advancedSettings.haveRagdoll)
            {
                pushRagdoll(character, direction * pushCharacterRagdollForce);
            }

            return;
        }

        Rigidbody? pushed = find<vehicleDamageReceiver>(character) is { } vehiclePart ? freeBody(vehiclePart.vehicle) : own;
        pushed?.AddForce(direction * (pushCharacterForce * pushed.Mass), ForceMode.Impulse);
    }

    private static Rigidbody? freeBody(SceneObject? place) => find<Rigidbody>(place) is { IsKinematic: false } body ? body : null;

    private static Rigidbody? vehicleBody(SceneObject? place) =>
        find<vehicleDamageReceiver>(place) is { } part ? freeBody(part.vehicle) : null;

    /// <summary>The living of these tags aren't shoved about like crates; they fall as ragdolls instead.</summary>
    private static bool holdsItself(SceneObject? character) => character.IsAlive() && character.Tag is "Player" or "enemy" or "friend";
}
