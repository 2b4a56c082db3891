namespace Tarnwick.Game;

/// <summary>Nobody is missing in the last picture: whoever lies dead or is far away then stands beside his friend.</summary>
public sealed class lastPicture : ComponentPart<levelEnd>
{
    /// <summary>In the middle of the last picture. Left out, all stay where they are.</summary>
    public Transform? pictured;

    /// <summary>Metres around it that the picture shows.</summary>
    public float picturedReach = 5f;

    internal void gather()
    {
        if (!pictured.IsAlive() || findFirst(pictured.Position) is not { } first)
        {
            return;
        }

        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player != first && (player.isDead || Vector3.Distance(player.Transform.Position, pictured.Position) > picturedReach))
            {
                rise(player);
                wayToFriend.follow(player, first);
            }
        }
    }

    private playerController? findFirst(Vector3 place)
    {
        playerController? first = null;
        float least = float.PositiveInfinity;
        foreach (playerController player in localPlayers.In(Scene))
        {
            float distance = Vector3.DistanceSquared(player.Transform.Position, place);
            if (!player.isDead && distance < least)
            {
                (first, least) = (player, distance);
            }
        }

        return first;
    }

    private static void rise(playerController player)
    {
        if (player.isDead)
        {
            player.Get<ragdollActivator>()?.quickGetUp();
            menuPause? menus = player.playerInput.OrNull()?.pauseManager.OrNull();
            menus?.exits.dieMenu.OrNull()?.SetActive(false);
            menus?.getUp();
        }
    }
}
