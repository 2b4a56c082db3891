namespace Tarnwick.Game;

/// <summary>While fire is held, whoever is looked at becomes a target, one for each muzzle.</summary>
public sealed class weaponLocking : ComponentPart<playerWeaponSystem>
{
    public bool aimingHommingProjectile { get; private set; }

    /// <summary>In the order in which they were found.</summary>
    [NotLevelData] public readonly List<SceneObject> locatedEnemies = [];

    public void removeLocatedEnemiesIcons()
    {
        foreach (SceneObject enemy in locatedEnemies)
        {
            if (enemy.IsAlive())
            {
                Owner.companions.weaponsManager.OrNull()?.playerScreenObjectivesManager?.removeElementFromListByPlayer(enemy);
            }
        }

        locatedEnemies.Clear();
    }

    internal void begin() => aimingHommingProjectile = true;

    internal void end()
    {
        aimingHommingProjectile = false;
        if (locatedEnemies.Count > 0)
        {
            removeLocatedEnemiesIcons();
        }
    }

    internal void look()
    {
        if (!aimingHommingProjectile || locatedEnemies.Count >= Owner.weaponSettings.projectilePosition.Count
            || Owner.companions.mainCameraTransform is not { } eye || Owner.companions.weaponsManager is not { } manager || !manager.IsAlive()
            || !Physics.Look(eye.Position, eye.Forward, out RayHit hit, float.PositiveInfinity, Owner.companions.targets))
        {
            return;
        }

        SceneObject? found = applyDamage.getCharacterOrVehicle(hit.Object);
        if (found == null || found == Owner.playerControllerGameObject || !Owner.weaponSettings.tagToLocate.Contains(found.Tag))
        {
            return;
        }

        SceneObject place = applyDamage.getPlaceToShootGameObject(found) ?? found;
        if (!locatedEnemies.Contains(place))
        {
            locatedEnemies.Add(place);
            manager.playerScreenObjectivesManager?.addElementToPlayerList(
                place, addMapIcon: false, useCloseDistance: false, radiusDistance: 0f, showOffScreen: true, showMapWindowIcon: false,
                showDistanceInfo: false, Owner.weaponSettings.locatedEnemyIconName, useCustomObjectiveColor: false, Colour.White,
                removeCustomObjectiveColor: true, buildingIndex: -1, iconOffset: 0f, addIconOnRestOfPlayers: false);
        }
    }
}
