namespace Tarnwick.Game;

/// <summary>
/// Whom shots fly after, whoever fires them: those on whom a weapon locked while fire was held, or else the nearest in view. Nobody's shots
/// seek himself, nor the vehicle he fires from or those who sit in it.
/// </summary>
internal sealed class shotTargets
{
    /// <summary>Told to whoever lets go of fire while nobody is marked: else the weapon passes for a broken one.</summary>
    public const string NoTarget = "Hold it on somebody, then let go";

    private readonly List<SceneObject> candidates = [];
    private readonly List<RayHit> between = [];
    private playerScreenObjectivesSystem? marks;

    public bool isLocking { get; private set; }

    /// <summary>In the order in which they were found.</summary>
    public List<SceneObject> located { get; } = [];

    public void begin() => isLocking = true;

    public void end()
    {
        isLocking = false;
        foreach (SceneObject enemy in located)
        {
            if (enemy.IsAlive())
            {
                marks.OrNull()?.removeElementFromListByPlayer(enemy);
            }
        }

        located.Clear();
    }

    /// <summary>Whoever is looked at becomes a target, if the weapon is made for him.</summary>
    /// <param name="display">Marks him on the screen of whoever aims.</param>
    public void lockOn(SceneObject seen, firingSettings weapon, SceneObject shooter, playerScreenObjectivesSystem? display)
    {
        if (applyDamage.getCharacterOrVehicle(seen) is not { } found || !weapon.tagToLocate.Contains(found.Tag) || isOwn(found, shooter))
        {
            return;
        }

        SceneObject place = applyDamage.getPlaceToShootGameObject(found) ?? found;
        if (!located.Contains(place))
        {
            located.Add(place);
            marks = display;
            marks.OrNull()?.addElementToPlayerList(
                place, addMapIcon: false, useCloseDistance: false, radiusDistance: 0f, showOffScreen: true, showMapWindowIcon: false,
                showDistanceInfo: false, weapon.locatedEnemyIconName,
                useCustomObjectiveColor: false, Colour.White, removeCustomObjectiveColor: true,
                buildingIndex: -1, iconOffset: 0f, addIconOnRestOfPlayers: false);
        }
    }

    /// <summary>The nearest living one in the picture with nothing between him and the muzzle; null if there is none.</summary>
    public SceneObject? findNearest(firingSettings weapon, SceneObject shooter, Transform muzzle, Camera? picture, LayerMask layers)
    {
        candidates.Clear();
        foreach (string tag in weapon.tagToLocate)
        {
            shooter.Scene.FindAllWithTag(tag, candidates);
        }

        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (SceneObject candidate in candidates)
        {
            float distance = Vector3.DistanceSquared(candidate.Transform.Position, shooter.Transform.Position);
            if (distance < least && !isOwn(candidate, shooter) && !applyDamage.checkIfDead(candidate)
                && (picture?.Sees(candidate.Transform.Position) ?? true) && isSeen(candidate, shooter, muzzle.Position, layers))
            {
                (nearest, least) = (candidate, distance);
            }
        }

        return nearest == null ? null : applyDamage.getPlaceToShootGameObject(nearest) ?? nearest;
    }

    private static bool isOwn(SceneObject candidate, SceneObject shooter) =>
        candidate.Transform.IsAtOrBelow(shooter.Transform)
        || shooter.Get<vehicleHUDManager>()?.IKDrivingManager?.isSeated(candidate) == true;

    private bool isSeen(SceneObject candidate, SceneObject shooter, Vector3 from, LayerMask layers)
    {
        Vector3 way = (applyDamage.getPlaceToShoot(candidate)?.Position ?? candidate.Transform.Position) - from;
        shooter.Scene.Physics.LookWideAll(from, 0f, way, between, way.Length(), layers);
        foreach (RayHit hit in between)
        {
            if (!projectileImpact.belongsTo(hit.Collider, candidate) && !projectileImpact.belongsTo(hit.Collider, shooter))
            {
                return false;
            }
        }

        return true;
    }
}
