namespace Tarnwick.Game;

/// <summary>
/// The characters of all who play on this machine, for a <c>foreach</c> that may run in each frame. Who is gone is passed over.
/// </summary>
public readonly struct localPlayers
{
    private readonly List<playerCharactersManager.playerInfo>? players;

    private localPlayers(List<playerCharactersManager.playerInfo>? players) => this.players = players;

    public static localPlayers In(Scene scene) => new(scene.Find<playerCharactersManager>()?.playerList);

    public Enumerator GetEnumerator() => new(players);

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
                if (players[next++].playerControllerManager.OrNull() is { } character)
                {
                    Current = character;
                    return true;
                }
            }

            return false;
        }
    }
}
