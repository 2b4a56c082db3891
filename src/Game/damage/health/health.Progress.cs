namespace Tarnwick.Game;

/// <summary>What was destroyed stays so in a loaded game, also where nothing else remembers it: a lock that somebody shot off, a lamp.</summary>
public sealed partial class health : ISavedProgress
{
    void ISavedProgress.write(savedValues kept)
    {
        if (death.dead && Object.Tag != "Player" && !Object.Components.Any(static part => part is IUsedUp { isUsedUp: true }))
        {
            kept.put("dead", true);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        points.healthAmount = 0f;
        death.die(Vector3.Zero, Transform.Position);
    }

    protected override void OnCreate() => savedProgress.restore(this);
}
