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

    public bool showScreenInfoEnabled;

    /// <summary>On the players' screens; else in the world.</summary>
    public bool useUIDamageNumber;

    /// <summary>What the numbers on the screen follow; the object itself when empty.</summary>
    public Transform? targetTransform;

    /// <summary>The scene's own is taken when none is named.</summary>
    public damageOnScreenInfoSystem? damageOnScreenInfoManager;
    public bool pauseDamageInScreen;

    public void pauseOrPlayDamageInScreen(bool state) => pauseDamageInScreen = state;

    public void showScreenInfo(float amount, bool damage, Vector3 direction, float healthAmount)
    {
        // What flows frame after frame is summed up, or the numbers would hide the one they are about.
        float shown = damage ? damageFlow.add(amount, Time) : healFlow.add(amount, Time);
        if (!showScreenInfoEnabled || pauseDamageInScreen || (shown <= 0f && amount > 0f))
        {
            return;
        }

        if (useUIDamageNumber)
        {
            damageOnScreenInfoManager.OrNull()?.setDamageInfo(damageOnScreenId, shown, damage, direction, healthAmount);
        }
        else
        {
            world.add(shown, damage, direction);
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

    protected override void OnFrame() => world.move();
}
