namespace Tarnwick.Game;

/// <summary>
/// A place where time runs slower while all who play are in it: for a friend elsewhere the world goes on. Sounds grow deeper with it.
/// </summary>
public sealed class slowMotionZone : Zone<Collider>
{
    [Within(0.01, 100)] public float timeScale = 0.5f;
    [NameOf<TagName>] public string tagToAffect = "Player";

    private bool isSlow;

    protected override Collider? Identify(Collider other) => other.Tag == tagToAffect ? other : null;

    protected override void OnEmptied() => end();

    protected override void OnFrame()
    {
        if (Inside.Length == 0 || isAnybodyElsewhere())
        {
            end();
        }
        else if (!isSlow)
        {
            isSlow = true;
            worldSpeed.slow(this, timeScale);
            show();
        }
    }

    /// <summary>Who lies dead waits for nobody.</summary>
    private bool isAnybodyElsewhere()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (!isHere(player.Transform) && !applyDamage.checkIfDead(player.Object))
            {
                return true;
            }
        }

        return false;
    }

    private bool isHere(Transform player)
    {
        foreach (Collider visitor in Inside)
        {
            if (visitor.Transform.IsAtOrBelow(player))
            {
                return true;
            }
        }

        return false;
    }

    private void end()
    {
        if (isSlow)
        {
            isSlow = false;
            worldSpeed.letGo(this);
            show();
        }
    }

    /// <summary>Whoever is in it sees that it is time that runs slower, not the game.</summary>
    private void show()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            player.Get<timeBullet>()?.showPlace(isSlow);
        }
    }
}
