namespace Tarnwick.Game;

/// <summary>While the trigger of a homing weapon is held, whoever is aimed at becomes a target, one for each barrel.</summary>
public sealed class vehicleLocking : ComponentPart<vehicleWeaponSystem>
{
    private readonly List<SceneObject> candidates = [];

    public bool aimingHomingProjectile { get; private set; }

    /// <summary>In the order in which they were found.</summary>
    [NotLevelData] public readonly List<SceneObject> locatedEnemies = [];

    private playerScreenObjectivesSystem? marks => Owner.driver?.pauseManager.OrNull()?.Object.GetInChildren<playerScreenObjectivesSystem>();

    internal void begin() => aimingHomingProjectile = true;

    internal void end()
    {
        aimingHomingProjectile = false;
        foreach (SceneObject enemy in locatedEnemies)
        {
            if (enemy.IsAlive())
            {
                marks.OrNull()?.removeElementFromListByPlayer(enemy);
            }
        }

        locatedEnemies.Clear();
    }

    internal void look()
    {
        if (!aimingHomingProjectile || Owner.choice.currentWeapon is not { } weapon || locatedEnemies.Count >= weapon.projectilePosition.Count
            || Owner.aim.currentDetectedSurface is not { } seen || !seen.IsAlive()
            || applyDamage.getCharacterOrVehicle(seen.Object) is not { } found || !weapon.tagToLocate.Contains(found.Tag))
        {
            return;
        }

        SceneObject place = applyDamage.getPlaceToShootGameObject(found) ?? found;
        if (!locatedEnemies.Contains(place))
        {
            locatedEnemies.Add(place);
            marks.OrNull()?.addElementToPlayerList(
                place, addMapIcon: false, useCloseDistance: false, radiusDistance: 0f, showOffScreen: true, showMapWindowIcon: false,
                showDistanceInfo: false, weapon.locatedEnemyIconName, useCustomObjectiveColor: false, Colour.White, removeCustomObjectiveColor: true,
                buildingIndex: -1, iconOffset: 0f, addIconOnRestOfPlayers: false);
        }
    }

    /// <summary>The nearest in the picture that the vehicle can see; null if there is none.</summary>
    internal SceneObject? findNearest(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        candidates.Clear();
        weapon.tagToLocate.ForEach(tag => Scene.FindAllWithTag(tag, candidates));
        Camera? picture = Owner.driver?.rig.OrNull()?.mainCamera.OrNull();
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (SceneObject candidate in candidates)
        {
            float distance = Vector3.Distance(candidate.Transform.Position, Transform.Position);
            if (distance < least && !applyDamage.checkIfDead(candidate) && (picture?.Sees(candidate.Transform.Position) ?? true) && isSeen(candidate))
            {
                (nearest, least) = (candidate, distance);
            }
        }

        return nearest == null ? null : applyDamage.getPlaceToShootGameObject(nearest) ?? nearest;
    }

    private bool isSeen(SceneObject candidate)
    {
        Vector3 eye = Owner.hudManager!.getPlaceToShoot().Position, way = (applyDamage.getPlaceToShoot(candidate)?.Position ?? candidate.Transform.Position) - eye;
        return !Owner.aim.cast(eye, way, out RayHit hit, way.Length()) || hit.Collider.Transform.IsAtOrBelow(candidate.Transform);
    }
}
