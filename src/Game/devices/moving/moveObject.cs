namespace Tarnwick.Game;

/// <summary>Swings to and fro, and turns back before somebody who stays in the way.</summary>
[Order(-30)]
public sealed class moveObject : Component, ISavedProgress
{
    public float speed;

    /// <summary>Metres from one end to the other.</summary>
    public float moveAmount;

    /// <summary>As the object sees it.</summary>
    public Vector3 direction = new(0f, 1f, 0f);
    public bool movementEnabled = true;

    private Mover? mover;
    private Vector3 originalPosition;
    private float time;
    private float pace = 1f;

    public void enableMovement() => movementEnabled = true;

    public void disableMovement() => movementEnabled = false;

    public void setMovementEnabledState(bool state) => movementEnabled = state;

    public void changeMovementEnabledState() => movementEnabled = !movementEnabled;

    protected override string? FindGap(NameScope level) => speed == 0f ? "stands still without a `speed`" : null;

    /// <summary>Whoever stood on it while he saved stands on it again.</summary>
    void ISavedProgress.write(savedValues kept) => kept.put("time", time);

    void ISavedProgress.read(savedValues kept) => time = kept.number("time");

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        mover = Mover.Of(Object);
        if (time != 0f)
        {
            mover.FindLoad();
        }

        originalPosition = Transform.LocalPosition;
        if (!movementEnabled && time == 0f && speed != 0f)
        {
            // It waits in the middle of its way, and sets out from there.
            time = MathF.PI * 0.5f / speed;
        }

        if (movementEnabled || time != 0f)
        {
            mover.JumpTo(placeAt(time), Transform.LocalRotation);
        }
    }

    protected override void OnStep()
    {
        if (!movementEnabled)
        {
            return;
        }

        float next = time + (Time.Delta * pace);
        if (mover!.MoveTo(placeAt(next)))
        {
            time = next;
        }
        else if (mover.IsStuck)
        {
            pace = -pace;
        }
    }

    private Vector3 placeAt(float now) =>
        originalPosition + Vector3.Transform(direction * (MathF.Cos(now * speed) * 0.5f * moveAmount), Transform.LocalRotation);
}
