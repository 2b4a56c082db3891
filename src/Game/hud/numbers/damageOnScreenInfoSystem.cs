namespace Tarnwick.Game;

/// <summary>Everybody whose damage numbers appear on the players' screens. Who joins later gets those that are there.</summary>
public sealed class damageOnScreenInfoSystem : Component
{
    private readonly List<targetInfo> targetInfoList = [];
    private readonly List<playerDamageOnScreenInfoSystem> playerDamageOnScreenInfoSystemList = [];
    private int currentID;

    /// <summary>Returns the number by which the target is known from now on.</summary>
    public int addNewTarget(Transform newTarget)
    {
        var target = new targetInfo(currentID++, newTarget);
        targetInfoList.Add(target);
        foreach (playerDamageOnScreenInfoSystem player in playerDamageOnScreenInfoSystemList)
        {
            player.OrNull()?.addNewTarget(target);
        }

        return target.ID;
    }

    public void addNewPlayer(playerDamageOnScreenInfoSystem newPlayer)
    {
        playerDamageOnScreenInfoSystemList.RemoveAll(static player => !player.IsAlive());
        playerDamageOnScreenInfoSystemList.Add(newPlayer);
        foreach (targetInfo target in targetInfoList)
        {
            newPlayer.addNewTarget(target);
        }
    }

    /// <summary>Shows a number to every player who is near, and to the one who did it.</summary>
    public void setDamageInfo(
        int objectId, float amount, bool isDamage, Vector3 direction, float healhtAmount, SceneObject? attacker = null)
    {
        foreach (playerDamageOnScreenInfoSystem player in playerDamageOnScreenInfoSystemList)
        {
            player.OrNull()?.setDamageInfo(objectId, amount, isDamage, direction, healhtAmount, attacker);
        }
    }

    public void removeElementFromList(int objectId)
    {
        if (targetInfoList.RemoveAll(target => target.ID == objectId) > 0)
        {
            foreach (playerDamageOnScreenInfoSystem player in playerDamageOnScreenInfoSystemList)
            {
                player.OrNull()?.removeElementFromList(objectId);
            }
        }
    }

    /// <summary>Somebody who can be hurt.</summary>
    public sealed record targetInfo(int ID, Transform target);
}
