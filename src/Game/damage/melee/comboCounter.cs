/*
 * Counts the blows of a chain and tells the animator about them through two integers. `strike`
 * raises a count and the time left; `run` watches the clips on the combat layer and ends the chain
 * when they stop or that time runs out, whichever comes first. Both ends go through
 * `disableCombat`.
 */
namespace Tarnwick.Game;

/// <summary>Up to three punches or four kicks that follow each other.</summary>
public sealed class comboCounter : ComponentPart<closeCombatSystem>
{
    private const int MostPunches = 3;
    private const int MostKicks = 4;

    private readonly List<HumanClip> playing = [];
    private float timerCombat;
    private float currentAnimLenght;
    private bool fighting;

    /// <summary>The animator's layer that is empty but for attacks.</summary>
    public int combatLayerIndex = 3;
    public string punchIDName = "Punch ID";
    public string kickIDName = "Kick ID";

    public int npunch { get; private set; }

    public int nkick { get; private set; }

    /// <summary>Ends the combo and disarms all limbs.</summary>
    public void disableCombat()
    {
        timerCombat = 0f;
        count(0, 0);
        Owner.limbs.disarm();
    }

    internal void strike(bool kicks)
    {
        // Only blows of the same kind count: a kick after two punches finds `nkick` at 0, so it
        // starts a chain of its own with 0.96 s and armed legs.
        int done = kicks ? nkick : npunch;
        if (!Owner.canStrike(kicks) || done >= (kicks ? MostKicks : MostPunches) || Owner.view.isStriking)
        {
            return;
        }

        if (done == 0)
        {
            timerCombat = kicks ? 0.96f : 0.33f;
            Owner.limbs.changeCollidersState(true, kicks ? strikingLimbs.colliderPlace.leg : strikingLimbs.colliderPlace.arm, trail: true);
        }
        else
        {
            // With 0.1 s left and a last seen clip of 0.8 s, the chain now has 0.9 s.
            timerCombat += currentAnimLenght;
        }

        count(kicks ? 0 : done + 1, kicks ? done + 1 : 0);
        Owner.limbs.swing();
        if (Owner.view.isActive)
        {
            Owner.view.begin(kicks);
        }
    }

    internal void run()
    {
        if ((Owner.currentPlayerMode || fighting) && Owner.animator.IsAlive())
        {
            playing.Clear();
            Owner.animator.GetClips(combatLayerIndex, playing);
            if (playing.Count > 0)
            {
                currentAnimLenght = playing[^1].Length;
                // Set only once a clip is seen, so an empty layer just after the press doesn't end
                // the chain.
                fighting = true;
            }
            else if (fighting)
            {
                fighting = false;
                disableCombat();
            }
        }

        if (timerCombat > 0f)
        {
            timerCombat -= Time.Delta;
            if (timerCombat <= 0f)
            {
                disableCombat();
            }
        }
    }

    private void count(int punches, int kicks)
    {
        npunch = punches;
        nkick = kicks;
        // Zeros are written too, so the animator drops the other kind.
        Owner.animator?.SetInteger(punchIDName, punches);
        Owner.animator?.SetInteger(kickIDName, kicks);
    }
}
