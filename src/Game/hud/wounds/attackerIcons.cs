namespace Tarnwick.Game;

/// <summary>Who hurt the player lately, and where they are.</summary>
public sealed class attackerIcons : ComponentPart<damageScreenSystem>
{
    /// <summary>Degrees that an arrow covers: closer ones would run into each other.</summary>
    private const float Broad = 22f;

    private readonly List<damageInfo> enemiesDamageList = [];
    private readonly List<Vector2> shownSides = [];

    /// <summary>An arrow that points up when it isn't turned.</summary>
    public SceneObject? damageDirectionIcon;

    /// <summary>Stands on an attacker in view.</summary>
    public SceneObject? damagePositionIcon;

    /// <summary>Both must be set for arrows to appear: hits are remembered, and shown.</summary>
    public bool showAllDamageDirections;
    public bool showDamageDirection;
    public bool showDamagePositionWhenEnemyVisible;

    /// <summary>Seconds after its last hit in which an attacker is shown, and the tint stays.</summary>
    public float timeToStartToHeal;

    internal void add(SceneObject? enemy)
    {
        if (!showAllDamageDirections || !enemy.IsAlive() || isFriend(enemy))
        {
            return;
        }

        damageInfo? known = enemiesDamageList.Find(one => one.enemy == enemy);
        if (known == null)
        {
            known = new damageInfo(enemy, copy(damageDirectionIcon), copy(damagePositionIcon));
            enemiesDamageList.Add(known);
        }

        known.woundTime = Time.Now;
    }

    internal void show()
    {
        Camera? camera = Owner.playerCameraManager?.mainCamera;
        Vector2 canvas = Owner.pauseManager?.getMainCanvasSizeDelta() ?? Vector2.Zero;
        shownSides.Clear();
        for (int i = enemiesDamageList.Count - 1; i >= 0; i--)
        {
            damageInfo attacker = enemiesDamageList[i];
            if (!attacker.enemy.IsAlive() || isDown(attacker.enemy) || Time.Now > attacker.woundTime + timeToStartToHeal)
            {
                attacker.damageDirection.OrNull()?.Object.Destroy();
                attacker.damagePosition.OrNull()?.Object.Destroy();
                enemiesDamageList.RemoveAt(i);
            }
            else if (showDamageDirection && attacker.enemy != Object && camera.IsAlive())
            {
                // At the height of the chest; objects of characters stand at their feet.
                Vector3 place = (applyDamage.getPlaceToShoot(attacker.enemy) ?? attacker.enemy.Transform).Position;
                overlayPoint seen = overlayPoint.Of(place, camera, canvas);
                bool isVisible = seen.IsOnScreen && plainSight.reaches(
                    Owner.playerControllerManager, camera.Transform.Position, attacker.enemy.Transform, place, LayerMask.Of(0));
                Vector2 side = borderPoint.Bearing(place - Transform.Position, camera.Transform.Right, Transform.Up);
                point(attacker, seen.Offset, isVisible, side);
            }
        }
    }

    /// <summary>Who was in the way of a friend's shot needs no warning of him.</summary>
    private bool isFriend(SceneObject enemy) =>
        (aiTarget.driverOf(enemy) ?? enemy).Get<characterFactionManager>() is { } other
        && Object.Get<characterFactionManager>()?.isCharacterFriendly(other.factionName) == true;

    /// <summary>Whoever lies there, dead or not, is no danger, and no longer where he stood.</summary>
    private static bool isDown(SceneObject enemy) => enemy.Get<playerController>() is { isDown: true } || applyDamage.checkIfDead(enemy);

    /// <summary>
    /// Of one attacker there is one sign: the marker on him where the level wants that, else an arrow to his side. Those who stand close
    /// together share one.
    /// </summary>
    private void point(damageInfo attacker, Vector2 place, bool isVisible, Vector2 side)
    {
        bool isMarked = isVisible && !Owner.isOverWindow && showDamagePositionWhenEnemyVisible && attacker.damagePosition.IsAlive();
        attacker.damagePosition.OrNull()?.Object.SetActive(isMarked);
        attacker.damagePosition.OrNull()?.Offset = place;
        attacker.damageDirection.OrNull()?.Object.SetActive(!isMarked && isFirstAt(side.Normalized()));
        attacker.damageDirection.OrNull()?.Transform.LocalEulerAngles = borderPoint.TurnOfArrow(side);
    }

    private bool isFirstAt(Vector2 side)
    {
        foreach (Vector2 other in shownSides)
        {
            if (Vector2.Dot(side, other) > MathF.Cos(Broad * Maths.DegreesToRadians))
            {
                return false;
            }
        }

        shownSides.Add(side);
        return true;
    }

    private Element? copy(SceneObject? icon)
    {
        if (!icon.IsAlive() || !Owner.damageScreen.IsAlive())
        {
            return null;
        }

        SceneObject made = Scene.Copy(icon, Owner.damageScreen.Transform);
        made.SetActive(false);
        return made.GetOrAdd<Element>();
    }

    private sealed class damageInfo(SceneObject enemy, Element? arrow, Element? marker)
    {
        public SceneObject enemy { get; } = enemy;

        public Element? damageDirection { get; } = arrow;

        public Element? damagePosition { get; } = marker;

        public double woundTime { get; set; }
    }
}
