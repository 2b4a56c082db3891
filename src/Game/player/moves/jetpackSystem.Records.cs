/*
 * Holds the limb targets that jetpackSystem passes to IKSystem.jetpackState with each start and
 * stop of the thrust; the lists start empty, and a position may be null.
 */
namespace Tarnwick.Game;

/// <summary>Where hands and feet are while the jetpack burns.</summary>
public sealed partial class jetpackSystem
{
    public sealed class IKJetpackInfo
    {
        public List<IKGoalsJetpackPositions> IKGoals = [];
        public List<IKHintsJetpackPositions> IKHints = [];
    }

    public sealed class IKGoalsJetpackPositions
    {
        public string Name = "";
        public IkGoal limb;
        public Transform? position;
    }

    public sealed class IKHintsJetpackPositions
    {
        public string Name = "";
        public IkHint limb;
        public Transform? position;
    }
}
