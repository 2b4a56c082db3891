/*
 * Writes a projectile's record, motion and hold into kept values, and rebuilds a projectile from
 * them. Fields of projectileInfo go in under their own names, and only where they differ from a
 * fresh record; loading lays them over another fresh record, so a changed default also changes
 * what a left-out field means. What write keeps serves two ways back: flyOn starts the shot again
 * in the air, read puts it down to hang, rest or move.
 */
using System.Reflection;

namespace Tarnwick.Game;

/// <summary>
/// A shot that has something due where it lies or sticks is there in a loaded game, see <see cref="madeThings.keep"/>, and so is one on its
/// way, see <see cref="flyingShots"/>.
/// </summary>
public sealed class savedShot : ComponentPart<projectileSystem>
{
    /// <summary>
    /// These share one store with the field names; their spaces or plain words must never match a
    /// field of projectileInfo.
    /// </summary>
    private const string Hold = "hangs on", Place = "hangs at", Turn = "hangs turned", Rests = "rests", Motion = "flies";

    private static readonly projectileInfo Usual = new();
    private static readonly FieldInfo[] Fields = typeof(projectileInfo).GetFields();

    /// <summary>Those of special kinds know by themselves what becomes of them.</summary>
    internal bool isFlying => Owner is { projectileUsed: false, projectilePaused: false, hasAbility: false }
        && Owner.launch.isFired && !Owner.currentProjectileInfo.useRayCastShoot && Owner.body.velocity != Vector3.Zero;

    internal void write(savedValues kept, thingNames names)
    {
        foreach (FieldInfo field in Fields)
        {
            if (field.GetValue(Owner.currentProjectileInfo) is { } value && !value.Equals(field.GetValue(Usual))
                && savedArgument.write(value, names) is { } text)
            {
                kept.put(field.Name, text);
            }
        }

        kept.put(Rests, Owner.body.isHeld);
        kept.put(Motion, Owner.body.velocity);
        // Place and turn are relative to the parent, so they are kept only if the parent was.
        if (Owner.hold.projectileAttachedToSurface && kept.put(Hold, Transform.Parent?.Object))
        {
            kept.put(Place, Transform.LocalPosition);
            kept.put(Turn, Transform.LocalRotation);
        }
    }

    internal void flyOn(savedValues kept, thingNames names)
    {
        readInfo(kept, names);
        Owner.launch.startBullet();
        Owner.body.fly(kept.vector(Motion));
    }

    internal void read(savedValues kept, thingNames names)
    {
        readInfo(kept, names);
        Owner.launch.stay();
        if (kept.thing(Hold, Scene) is { } hold)
        {
            // Parent first, since the pose is local: 1 along x under an unturned, unscaled parent
            // at 5 ends at 6.
            Transform.SetParent(hold.Transform, keepPose: true);
            (Transform.LocalPosition, Transform.LocalRotation) = (kept.vector(Place), kept.turn(Turn));
            Owner.hold.checkProjectilesParent();
        }
        else if (!kept.isTrue(Rests))
        {
            Owner.launch.enableOrDisableProjectileCollider(true);
            Owner.body.fly(kept.vector(Motion));
        }
    }

    private void readInfo(savedValues kept, thingNames names)
    {
        // A new record, because setProjectileInfo may have stored the shooter's own object, which
        // the loop would otherwise overwrite.
        projectileInfo shot = Owner.currentProjectileInfo = new projectileInfo();
        foreach (FieldInfo field in Fields)
        {
            if (kept.has(field.Name) && savedArgument.read(field.FieldType, kept.text(field.Name), names) is { } value)
            {
                field.SetValue(shot, value);
            }
        }
    }
}
