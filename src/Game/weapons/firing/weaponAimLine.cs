namespace Tarnwick.Game;

/// <summary>
/// Where the weapon is aimed: what the middle of the picture shows. In third person the camera looks past the character, so whatever is
/// behind the muzzle doesn't count.
/// </summary>
public sealed class weaponAimLine : ComponentPart<playerWeaponSystem>
{
    /// <summary>Things before the muzzle, and friends, that a look can pass through.</summary>
    private const int MostPassed = 8;

    /// <summary>Into whatever is passed, and not beyond: who touches it isn't passed with it.</summary>
    private const float IntoPassed = 0.01f;
    private const float FarAway = 100f;
    private const float Touch = 0.15f;
    private const float ArmsLength = 1.3f;

    /// <summary>Nearer to the aimed place than this, a shot has hit it.</summary>
    private const float Tolerance = 0.4f;

    internal Vector3 origin { get; private set; }

    internal Vector3 direction { get; private set; }

    internal Quaternion rotation { get; private set; }

    /// <summary>
    /// In first person the muzzle can reach into a wall that the eye is before, or lie behind a parapet that the eye looks over; shots must
    /// start from the eye then.
    /// </summary>
    internal bool isMuzzleBlocked { get; private set; }

    /// <summary>Where something thrown starts if the muzzle is blocked: on this side of the wall.</summary>
    internal Vector3 freePlace { get; private set; }

    internal void take(Transform muzzle, bool isThirdPersonView)
    {
        Transform line = Owner.weaponSettings.fireWeaponForward ? Transform : Owner.companions.sight ?? Transform;
        origin = line == Transform ? muzzle.Position : line.Position;
        rotation = line.Rotation;
        direction = line.Forward;
        freePlace = muzzle.Position;
        isMuzzleBlocked = !isThirdPersonView && line != Transform && (isInWall(muzzle.Position) || isBehindParapet(muzzle.Position));
    }

    private bool isInWall(Vector3 muzzle)
    {
        if (!Physics.LookBetween(origin, muzzle, out RayHit wall, Owner.layer) || letsPass(wall.Collider))
        {
            return false;
        }

        freePlace = origin + ((wall.Point - origin) * 0.7f);
        return true;
    }

    private bool isBehindParapet(Vector3 muzzle)
    {
        Vector3 aimed = find(direction, muzzle, out RayHit seen) ? seen.Point : origin + (direction * FarAway);
        if (!Physics.LookBetween(muzzle, aimed, out RayHit hit, Owner.layer) || letsPass(hit.Collider)
            || Vector3.Distance(hit.Point, muzzle) > ArmsLength || Vector3.Distance(hit.Point, aimed) < Tolerance)
        {
            return false;
        }

        freePlace = origin;
        return true;
    }

    /// <summary>
    /// Somebody stands so near that the weapon reaches past him or into him: where the camera looks from beside the bearer, no way from the
    /// muzzle leads to what the crosshair shows. He is hit all the same.
    /// </summary>
    internal bool findAtArmsLength(Vector3 muzzle, out RayHit hit) => findAtArmsLength(origin, direction, muzzle, Owner.layer, out hit);

    /// <summary>What a beam meets that goes from the muzzle to where an eye looks: also a wall through which the barrel reaches.</summary>
    internal bool meet(Transform eye, Vector3 muzzle, LayerMask layers, out RayHit hit) =>
        findAtArmsLength(eye.Position, eye.Forward, muzzle, layers, out hit)
        || (trunkAt(muzzle) is { } trunk && Physics.LookBetween(trunk, muzzle, out hit, layers) && !letsPass(hit.Collider))
        || see(eye.Position, eye.Forward, muzzle, layers, out hit);

    private bool findAtArmsLength(Vector3 from, Vector3 along, Vector3 muzzle, LayerMask layers, out RayHit hit)
    {
        hit = default;
        return trunkAt(muzzle) is { } trunk
            && ((see(from, along, trunk, layers, out hit, Owner.playerControllerGameObject!.Transform.Forward)
                && Vector3.Distance(trunk, hit.Point) < ArmsLength && applyDamage.isCharacter(hit.Object))
                || (Physics.LookBetween(trunk, muzzle + (along * Touch), out hit, layers)
                    && !letsPass(hit.Collider) && applyDamage.isCharacter(hit.Object)));
    }

    /// <summary>The middle of the bearer at the height of the muzzle.</summary>
    private Vector3? trunkAt(Vector3 muzzle) => Owner.playerControllerGameObject.OrNull()?.Transform is { } bearer
        ? bearer.Position + (bearer.Up * Vector3.Dot(muzzle - bearer.Position, bearer.Up))
        : null;

    /// <summary>A shot with the muzzle at this place would hit somebody at arm's length.</summary>
    internal bool isAtSomebodyNear(Vector3 muzzle)
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (settings.projectilePosition.Count == 0 || settings.launchProjectile)
        {
            return false;
        }

        take(settings.projectilePosition[0], isThirdPersonView: true);
        return findAtArmsLength(muzzle, out _);
    }

    /// <summary>What lies on a line that begins at <see cref="origin"/>.</summary>
    internal bool find(Vector3 along, Vector3 muzzle, out RayHit hit) => see(origin, along, muzzle, Owner.layer, out hit);

    /// <summary>What a look meets that begins at an eye, except for what lets shots pass and whatever is behind the muzzle.</summary>
    /// <param name="ahead">The way that leads from the muzzle to what is before it, if not that of the look: the camera may look steeply
    /// down.</param>
    internal bool see(Vector3 from, Vector3 along, Vector3 muzzle, LayerMask layers, out RayHit hit, Vector3? ahead = null)
    {
        Transform? bearer = Owner.playerControllerGameObject.OrNull()?.Transform;
        for (int i = 0; i < MostPassed && Physics.LookPast(bearer, from, along, out hit, layers: layers); i++)
        {
            if (!letsPass(hit.Collider) && Vector3.Dot(hit.Point - muzzle, ahead ?? along) > 0f)
            {
                return true;
            }

            from = hit.Point + (along * IntoPassed);
        }

        hit = default;
        return false;
    }

    /// <summary>Whether the shot is aimed at a friend past whom it flies, and not at an enemy behind him.</summary>
    internal bool findFriend(Vector3 muzzle, out RayHit friend)
    {
        friend = default;
        bool isFound = false;
        Vector3 from = origin;
        Transform? bearer = Owner.playerControllerGameObject.OrNull()?.Transform;
        for (int i = 0; i < MostPassed && Physics.LookPast(bearer, from, direction, out RayHit hit, layers: Owner.layer); i++)
        {
            if (Vector3.Dot(hit.Point - muzzle, direction) > 0f)
            {
                if (!letsPass(hit.Collider))
                {
                    return isFound && !applyDamage.isCharacter(hit.Object) && !applyDamage.isVehicle(hit.Object);
                }

                (friend, isFound) = isFound ? (friend, true) : (hit, true);
            }

            from = hit.Point + (direction * IntoPassed);
        }

        return isFound;
    }

    /// <summary>What stops a shot before it arrives, though the camera looks past it: a corner, a post.</summary>
    internal bool findObstacle(out Vector3 place)
    {
        place = default;
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (settings.projectilePosition.Count == 0 || settings.projectilesPerShoot == 0 || settings.launchProjectile)
        {
            return false;
        }

        Vector3 muzzle = settings.projectilePosition[0].Position;
        take(settings.projectilePosition[0], isThirdPersonView: true);
        Vector3 aimed = find(direction, muzzle, out RayHit seen) ? seen.Point : origin + (direction * FarAway);
        if (!Physics.LookBetween(muzzle, aimed, out RayHit hit, Owner.layer)
            || letsPass(hit.Collider) || Vector3.Distance(hit.Point, aimed) < Tolerance)
        {
            return false;
        }

        place = hit.Point;
        return true;
    }

    /// <summary>The bearer never stops what he fires, nor do friends whom nothing hurts.</summary>
    private bool letsPass(Collider collider) =>
        Owner.playerControllerGameObject.OrNull() is { } bearer
        && (collider.Transform.IsAtOrBelow(bearer.Transform) || applyDamage.letsShotPass(collider.Object, bearer));
}
