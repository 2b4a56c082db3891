namespace Tarnwick.Game;

/// <summary>What a level says about factions.</summary>
public sealed partial class factionSystem
{
    public sealed class factionInfo : INames
    {
        static string INames.Kind => "faction";

        static IEnumerable<string>? INames.In(NameScope place) =>
            place.Find<factionSystem>()?.factionList.Select(static faction => faction.Name);

        public string Name = "";

        /// <summary>Whoever attacks a member becomes its enemy, even a friend.</summary>
        public bool turnToEnemyIfAttack;

        /// <summary>Then the attacker's whole faction becomes the enemy of this one.</summary>
        public bool turnFactionToEnemy;

        public bool friendlyFireTurnIntoEnemies;

        /// <summary>How this faction treats others; one that isn't listed is an enemy.</summary>
        public List<relationInfo> relationWithFactions = [];

        public relationInfo? relationWith(string factionName)
        {
            foreach (relationInfo relation in relationWithFactions)
            {
                if (relation.factionName == factionName)
                {
                    return relation;
                }
            }

            return null;
        }
    }

    public sealed class relationInfo
    {
        [NameOf<factionInfo>, EntryName] public string factionName = "";

        /// <summary>For tools; the name decides.</summary>
        public int factionIndex;

        public relationType relation;
    }
}
