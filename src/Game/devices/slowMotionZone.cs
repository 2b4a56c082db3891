namespace Tarnwick.Game;

/// <summary>A place where time runs slower for everybody while a player is in it. Sounds grow deeper with it.</summary>
public sealed class slowMotionZone : Zone<Collider>
{
    [Within(0.01, 100)] public float timeScale = 0.5f;
    [NameOf<TagName>] public string tagToAffect = "Player";

    private bool isSlow;

    protected override Collider? Identify(Collider other) => other.Tag == tagToAffect ? other : null;

    protected override void OnEmptied()
    {
        if (isSlow)
        {
            isSlow = false;
            worldSpeed.set(Scene, timeBullet.slowestOf(Scene, []));
        }
    }

    protected override void OnFrame()
    {
        // Also after a pause, which ends at full speed.
        if (Inside.Length > 0 && Time.Scale == 1f)
        {
            isSlow = true;
            worldSpeed.set(Scene, timeScale);
        }
    }
}
