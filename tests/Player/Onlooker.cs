using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A friend on the other half of the screen, who does nothing: what happens to one player doesn't happen to him.</summary>
internal sealed class Onlooker
{
    private readonly TestGame game;
    private readonly playerController who;
    private readonly claims free;
    private readonly HashSet<string> shown;

    public Onlooker(TestGame game)
    {
        this.game = game;
        who = game.Get<playerController>("Game/Players/Player 2/Character");
        (free, shown) = (who.claimed, Appearance.Of(who));
    }

    public void Check()
    {
        Assert.False(applyDamage.checkIfDead(who.Object), "his friend is dead");

        // He may have been pushed over, and what was found beside him is his.
        game.RunUntil(() => !who.isPlayerDead() && (who.claimed & ~free & ~Crossing.Armed) == claims.none,
            8, $"his friend is free ({who.claimed & ~free})");
        // A pause that has just ended fades from his screen, too, and the last words of a talk are gone in a moment.
        for (int i = 0; i < 10 && !Appearance.Of(who).SetEquals(shown); i++)
        {
            game.Run(0.5);
        }

        HashSet<string> now = Appearance.Of(who);
        string more = string.Join(", ", now.Except(shown).Take(6)), less = string.Join(", ", shown.Except(now).Take(6));
        Assert.True(more.Length + less.Length == 0, $"his friend has more: {more}; less: {less}");
    }
}
