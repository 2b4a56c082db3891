namespace Tarnwick.Game;

/// <summary>Up to three punches or four kicks that follow each other.</summary>
public sealed class comboCounter : ComponentPart<closeCombatSystem>
{
    private const int MostPunches = 3;
    private const int MostKicks = 4;

    /// <summary>For which the end of a blow is still to be seen.</summary>
    private const float FadeSeconds = 0.25f;

    /// <summary>Two steps, in which the animator sees that the last combo is over.</summary>
    private const float RestSeconds = 0.04f;

    /// <summary>For which a blow of a combo is seen before the next one takes its place.</summary>
    private const float SeenSeconds = 0.25f;

    private readonly List<HumanClip> playing = [];
    private float timerCombat;
    private float currentAnimLenght;
    private bool fighting;
    private double lastStrike;
    private double lastEnd;
    private HumanClip? shown;

    /// <summary>What was still to be seen of the last blow when this one began; none once this one is seen itself.</summary>
    private HumanClip? covering;

    /// <summary>A kick or a punch that came too late for the combo, and begins the next one.</summary>
    private bool? next;

    /// <summary>The animator's layer that is empty but for attacks.</summary>
    public int combatLayerIndex = 3;
    public string punchIDName = "Punch ID";
    public string kickIDName = "Kick ID";

    public int npunch { get; private set; }

    public int nkick { get; private set; }

    /// <summary>Limbs are still on their way, or come back.</summary>
    internal bool isSeen => fighting;

    /// <summary>A kick, or the last punch of a combo.</summary>
    internal bool isHard => nkick > 0 || npunch >= MostPunches;

    /// <summary>Ends the combo and disarms all limbs.</summary>
    public void disableCombat()
    {
        timerCombat = 0f;
        covering = null;
        next = null;
        count(0, 0);
        Owner.limbs.disarm();
    }

    /// <summary>The next blow would be one of its own: those that are counted up at once are seen, and land, as one.</summary>
    internal bool hasRoomFor(bool kicks)
    {
        if (npunch + nkick == 0)
        {
            return !fighting && Time.Since(lastEnd) > RestSeconds;
        }

        bool isSameKind = kicks == nkick > 0, isComplete = npunch >= MostPunches || nkick >= MostKicks;
        return isSameKind && !isComplete && Time.Since(lastStrike) > SeenSeconds;
    }

    internal void strike(bool kicks)
    {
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
            timerCombat += currentAnimLenght;
        }

        covering = fighting ? shown : null;
        lastStrike = Time.Now;
        count(kicks ? 0 : done + 1, kicks ? done + 1 : 0);
        Owner.limbs.swing();
        Owner.stance.keepUp();
        if (Owner.view.isShown)
        {
            Owner.view.begin(kicks);
        }
    }

    internal void run()
    {
        if (next is { } kicks && Time.Since(lastEnd) > RestSeconds)
        {
            next = null;
            strike(kicks);
        }

        if ((Owner.currentPlayerMode || fighting) && Owner.animator.IsAlive())
        {
            playing.Clear();
            Owner.animator.GetClips(combatLayerIndex, playing);
            if (playing.Count > 0)
            {
                shown = playing[^1];
                covering = shown == covering ? covering : null;
                currentAnimLenght = shown.Length;
                fighting = true;
            }
            else if (fighting)
            {
                fighting = false;
                lastEnd = Time.Now;
                bool? late = covering != null && Time.Since(lastStrike) < FadeSeconds ? nkick > 0 : null;
                disableCombat();
                next = late;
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
        Owner.animator?.SetInteger(punchIDName, punches);
        Owner.animator?.SetInteger(kickIDName, kicks);
    }
}
