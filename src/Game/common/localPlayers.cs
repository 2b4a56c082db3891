namespace Tarnwick.Game;

/// <summary>
/// The characters of all who play on this machine, for a <c>foreach</c> that may run in each frame. Who is gone is passed over, and
/// so is whose place another took.
/// </summary>
public readonly struct localPlayers
{
    private readonly List<playerCharactersManager.playerInfo>? players;

    private localPlayers(List<playerCharactersManager.playerInfo>? players) => this.players = players;

    public static localPlayers In(Scene scene) => new(scene.Find<playerCharactersManager>()?.playerList);

    public Enumerator GetEnumerator() => new(players);

    /// <summary>Null where nobody plays.</summary>
    public playerController? nearestTo(Vector3 place)
    {
        playerController? nearest = null;
        float least = float.PositiveInfinity;
        foreach (playerController player in this)
        {
            float distance = Vector3.DistanceSquared(player.Transform.Position, place);
            (nearest, least) = distance < least ? (player, distance) : (nearest, least);
        }

        return nearest;
    }

    /// <summary>By the number that saved games know him by; null if he isn't here today.</summary>
    public playerController? find(int saveID)
    {
        foreach (playerController player in this)
        {
            if (player.getPlayerSaveID() == saveID)
            {
                return player;
            }
        }

        return null;
    }

    public struct Enumerator
    {
        private readonly List<playerCharactersManager.playerInfo>? players;
        private int next;

        internal Enumerator(List<playerCharactersManager.playerInfo>? players) => this.players = players;

        public playerController Current { get; private set; } = null!;

        public bool MoveNext()
        {
            while (next < players?.Count)
            {
                if (players[next++].playerControllerManager.OrNull() is { Object.IsActive: true } character)
                {
                    Current = character;
                    return true;
                }
            }

            return false;
        }
    }
}
