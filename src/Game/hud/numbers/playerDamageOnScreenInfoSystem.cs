namespace Tarnwick.Game;

/// <summary>Damage and heal numbers on one player's screen, over those whom they are about.</summary>
public sealed class playerDamageOnScreenInfoSystem : Component, IHudPart
{
    /// <summary>The room that a number takes, in canvas units, and how many have a place of their own.</summary>
    private const float NumberWidth = 46f;
    private const float NumberHeight = 26f;
    private const int MostPlaces = 6;

    /// <summary>Metres. What happens further away, or behind a wall, is a number only for whoever did it.</summary>
    private const float Near = 60f;

    private readonly List<numberedTarget> targetInfoList = [];

    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    /// <summary>The scene's own is taken when none is named.</summary>
    public damageOnScreenInfoSystem? damageOnScreenInfoManager;

    [BeginsAnew("numbers fade", Reach = AnewReach.All)] public Element? damageNumberParent;

    /// <summary>Carries a <see cref="Text"/>.</summary>
    public SceneObject? damageNumberText;
    public bool showObjectivesActive = true;
    public bool showObjectivesPaused;
    public bool useRandomDirection;
    public bool useProjectileDirection;

    /// <summary>Canvas units a second.</summary>
    public float movementSpeed;

    /// <summary>Canvas units that a number rises; then it drops <see cref="downMovementAmount"/> times as far.</summary>
    public float movementAmount;
    public float downMovementAmount = 2f;
    public float maxRadiusToInstantiate;

    /// <summary>
    /// Canvas units from the middle to where numbers begin, clear of the bar and the name over a head, on either side and further out while
    /// others are there. At 0 they begin right on the target.
    /// </summary>
    public float distanceAside;

    /// <summary>Numbers move less for each metre of distance.</summary>
    public bool checkDistanceToTarget;
    public float distanceMultiplierAmount;
    public bool useRandomColor;
    public float randomColorAlpha = 1f;
    public Colour damageColor = new(1f, 0f, 0f);
    public Colour healColor = new(0f, 1f, 0f);

    public bool isOverlay => true;

    public void showHudPart(bool state)
    {
        showObjectivesPaused = !state;
        damageNumberParent.OrNull()?.Object.SetActive(state);
    }

    public void addNewTarget(damageOnScreenInfoSystem.targetInfo newTarget)
    {
        if (damageNumberParent.IsAlive())
        {
            SceneObject holder = Scene.Create("Numbers", damageNumberParent.Transform);
            holder.SetActive(false);
            targetInfoList.Add(new numberedTarget(newTarget, holder.Add<Element>()));
        }
    }

    public void setDamageInfo(
        int objectId, float amount, bool isDamage, Vector3 direction, float healthAmount, SceneObject? attacker = null)
    {
        // What nobody sees would pile up, and appear all at once later.
        numberedTarget? shown = showObjectivesActive && !showObjectivesPaused ? targetInfoList.Find(one => one.info.ID == objectId) : null;
        if (shown == null || (shown.isDead && healthAmount <= 0f) || !damageNumberText.IsAlive() || !shown.info.target.IsAlive()
            || !concerns(shown.info.target, attacker))
        {
            return;
        }

        shown.holder.Object.SetActive(true);
        SceneObject made = Scene.Copy(damageNumberText, shown.holder.Transform);
        made.SetActive();
        if (made.Get<Text>() is { } text)
        {
            text.Colour = useRandomColor ? amountText.RandomColour(Scene.Random, randomColorAlpha) : isDamage ? damageColor : healColor;
            text.Value = amountText.Of(amount, isDamage, useRandomColor);
        }

        shown.numbers.Add(launch(made.GetOrAdd<Element>(), shown, isDamage, direction));
        shown.isDead = healthAmount <= 0f && isDamage;
    }

    /// <summary>What he did himself, he learns behind a wall, too.</summary>
    private bool concerns(Transform target, SceneObject? attacker)
    {
        playerController? player = pauseManager?.playerControllerManager;
        if (playerCameraManager?.mainCamera is not { } camera
            || (attacker != null && (aiTarget.driverOf(attacker) ?? attacker) == player?.Object))
        {
            return true;
        }

        Vector3 eye = camera.Transform.Position;
        return Vector3.Distance(eye, target.Position) < Near && plainSight.reaches(player, eye, target, target.Position, LayerMask.Of(0));
    }

    public void removeElementFromList(int objectID)
    {
        if (targetInfoList.Find(one => one.info.ID == objectID) is { } gone)
        {
            gone.holder.OrNull()?.Object.Destroy();
            targetInfoList.Remove(gone);
        }
    }

    protected override void OnCreate()
    {
        damageOnScreenInfoManager = damageOnScreenInfoManager.OrNull() ?? Scene.Find<damageOnScreenInfoSystem>();
        damageOnScreenInfoManager.OrNull()?.addNewPlayer(this);
    }

    protected override void OnAfterFrame()
    {
        if (!showObjectivesActive || showObjectivesPaused || !pauseManager.IsAlive() || playerCameraManager?.mainCamera is not { } camera)
        {
            return;
        }

        Vector2 canvas = pauseManager.getMainCanvasSizeDelta();
        for (int i = targetInfoList.Count - 1; i >= 0; i--)
        {
            numberedTarget shown = targetInfoList[i];
            shown.move(movementSpeed * Time.Delta);
            if (!shown.info.target.IsAlive())
            {
                damageOnScreenInfoManager.OrNull()?.removeElementFromList(shown.info.ID);
                continue;
            }

            if (shown.numbers.Count > 0)
            {
                var point = overlayPoint.Of(shown.info.target.Position, camera, canvas);
                shown.holder.Offset = point.Offset;
                shown.holder.Object.SetActive(point.IsOnScreen);
            }
        }
    }

    private flyingNumber launch(Element number, numberedTarget shown, bool isDamage, Vector3 direction)
    {
        float less = checkDistanceToTarget && playerCameraManager?.mainCamera is { } camera
            ? Vector3.Distance(camera.Transform.Position, shown.info.target.Position) * distanceMultiplierAmount : 0f;
        float rise = MathF.Abs(movementAmount - less);
        Vector2 way = isDamage && useProjectileDirection ? new Vector2(direction.X, direction.Y)
            : useRandomDirection ? new Vector2(Scene.Random.Range(-1f, 1f), Scene.Random.Range(-1f, 1f))
            : Vector2.UnitY;
        number.Offset = useRandomDirection ? Vector2.Zero : Scene.Random.InCircle(MathF.Abs(maxRadiusToInstantiate - less));
        if (distanceAside > 0f && !useRandomDirection)
        {
            number.Offset += new Vector2(shown.findFreeSide(distanceAside), 0f);
        }

        return new flyingNumber(number, number.Offset + (way * rise), useRandomDirection ? 0f : rise * downMovementAmount);
    }

    private sealed class numberedTarget(damageOnScreenInfoSystem.targetInfo info, Element holder)
    {
        public damageOnScreenInfoSystem.targetInfo info { get; } = info;

        public Element holder { get; } = holder;

        public List<flyingNumber> numbers { get; } = [];

        /// <summary>Takes no more numbers until it lives again.</summary>
        public bool isDead { get; set; }

        /// <summary>To the right, to the left, and then further out: where no other number just began.</summary>
        public float findFreeSide(float distance)
        {
            for (int place = 0; place < MostPlaces; place++)
            {
                float side = (distance + (place / 2 * NumberWidth)) * (place % 2 == 0 ? 1f : -1f);
                if (!numbers.Exists(number => number.isNear(side)))
                {
                    return side;
                }
            }

            return distance;
        }

        public void move(float step)
        {
            for (int i = numbers.Count - 1; i >= 0; i--)
            {
                if (!numbers[i].advance(step))
                {
                    numbers.RemoveAt(i);
                }
            }
        }
    }

    private sealed class flyingNumber(Element element, Vector2 target, float drop)
    {
        private float dropLeft = drop;

        /// <summary>Whether a number that begins at this side would lie on it.</summary>
        public bool isNear(float side) =>
            element.IsAlive() && MathF.Abs(element.Offset.X - side) < NumberWidth * 0.7f && element.Offset.Y < NumberHeight;

        /// <summary>Up, then down. False once it is gone.</summary>
        public bool advance(float step)
        {
            if (!element.IsAlive())
            {
                return false;
            }

            element.Offset = Maths.MoveTowards(element.Offset, target, step);
            if (Vector2.Distance(element.Offset, target) > 0.1f)
            {
                return true;
            }

            if (dropLeft <= 0f)
            {
                element.Object.Destroy();
                return false;
            }

            target -= new Vector2(0f, dropLeft);
            dropLeft = 0f;
            return true;
        }
    }
}
