namespace Tarnwick.Game;

/// <summary>
/// Numbers that rise from this object when it is hurt or healed: in the world, or on every player's screen. Off until
/// <see cref="showScreenInfoEnabled"/> is set.
/// </summary>
public sealed partial class damageInScreen : Component
{
    [Part] internal readonly worldNumbers world = new();

    private steadyAmount damageFlow;
    private steadyAmount healFlow;
    private int damageOnScreenId = -1;
    private Vector3 lastDirection;
    private SceneObject? lastAttacker;
    private float lastHealth;

    public bool showScreenInfoEnabled;

    /// <summary>On the players' screens; else in the world.</summary>
    public bool useUIDamageNumber;

    /// <summary>What the numbers on the screen follow; the object itself when empty.</summary>
    public Transform? targetTransform;

    /// <summary>The scene's own is taken when none is named.</summary>
    public damageOnScreenInfoSystem? damageOnScreenInfoManager;
    public bool pauseDamageInScreen;

    public void pauseOrPlayDamageInScreen(bool state) => pauseDamageInScreen = state;

    /// <param name="attacker">Whoever did it sees it from any distance.</param>
    public void showScreenInfo(float amount, bool damage, Vector3 direction, float healthAmount, SceneObject? attacker = null)
    {
        // What flows frame after frame is summed up, or the numbers would hide the one they are about.
        float shown = damage ? damageFlow.add(amount, Time) : healFlow.add(amount, Time);
        lastDirection = direction;
        lastAttacker = attacker;
        lastHealth = healthAmount;
        if (shown > 0f || amount <= 0f)
        {
            show(shown, damage);
        }
    }

    protected override void OnStart()
    {
        if (useUIDamageNumber)
        {
            damageOnScreenInfoManager = damageOnScreenInfoManager.OrNull() ?? Scene.Find<damageOnScreenInfoSystem>();
            damageOnScreenId = damageOnScreenInfoManager.OrNull()?.addNewTarget(targetTransform.OrNull() ?? Transform) ?? -1;
        }
    }

    protected override void OnFrame()
    {
        world.move();
        if (damageFlow.takeRest(Time) is > 0f and var lost)
        {
            show(lost, damage: true);
        }

        if (healFlow.takeRest(Time) is > 0f and var gained)
        {
            show(gained, damage: false);
        }
    }

    private void show(float amount, bool damage)
    {
        if (!showScreenInfoEnabled || pauseDamageInScreen)
        {
            return;
        }

        if (useUIDamageNumber)
        {
            damageOnScreenInfoManager.OrNull()?.setDamageInfo(
                damageOnScreenId, amount, damage, lastDirection, lastHealth, lastAttacker.OrNull());
        }
        else
        {
            world.add(amount, damage, lastDirection);
        }
    }
}
