using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The states of one layer that play now. A change fades the new state in over all that play, also over another change that is not
/// finished, so the pose never jumps.
/// </summary>
internal sealed class AnimatorLayer
{
    private const int MostPlays = 8;

    /// <summary>From the bottom up: the lowest is the settled one.</summary>
    private readonly StatePlay[] plays = new StatePlay[MostPlays];

    private readonly LayerPlan plan;
    private int count = 1;

    public AnimatorLayer(LayerPlan plan, int mostClips, float[] parameters)
    {
        this.plan = plan;
        for (int i = 0; i < MostPlays; i++)
        {
            plays[i] = new StatePlay(mostClips);
        }

        plays[0].Begin(plan.States[0], parameters, 0f, 0f);
    }

    public float[] Mask => plan.Mask;

    /// <summary>In a change this is still the old state.</summary>
    public StatePlay Current => plays[0];

    public bool IsChanging => count > 1;

    private StatePlay Top => plays[count - 1];

    public bool Go(string state, float seconds, float[] parameters, float from = 0f)
    {
        if (plan.Find(state) is not { } next)
        {
            return false;
        }

        Go(next, seconds, parameters, from);
        return true;
    }

    /// <param name="isCut">A change takes no time.</param>
    public void Step(float[] parameters, float seconds, bool isCut)
    {
        if (FindExit(parameters) is { } exit)
        {
            Go(exit.To, isCut ? 0f : exit.Seconds, parameters);
        }

        for (int i = 0; i < count; i++)
        {
            plays[i].Advance(parameters, seconds);
        }

        for (int i = count - 1; i > 0; i--)
        {
            if (plays[i].IsFadedIn)
            {
                DropBelow(i);
                break;
            }
        }
    }

    /// <summary>Mixes all that plays. Returns how much of it covers the layers below, 0..1.</summary>
    public float AddTo(HumanPose pose, float between)
    {
        float left = 1f, covered = 0f;
        for (int i = count - 1; i >= 0 && left > 0f; i--)
        {
            float share = left * (i == 0 ? 1f : plays[i].Cover(between));
            left -= share;
            if (plays[i].Plan.Clips.Length > 0)
            {
                plays[i].AddTo(pose, between, share);
                covered += share;
            }
        }

        return covered;
    }

    public (Vector3 Move, Vector3 Turn) RootMotion()
    {
        Vector3 move = Vector3.Zero, turn = Vector3.Zero;
        float left = 1f, carried = 0f;
        for (int i = count - 1; i >= 0 && left > 0f; i--)
        {
            float share = left * (i == 0 ? 1f : plays[i].Cover(1f));
            left -= share;
            if (plays[i].Plan.IsAirborne)
            {
                continue;
            }

            carried += share;
            (Vector3 ownMove, Vector3 ownTurn) = plays[i].RootMotion();
            move += ownMove * share;
            turn += ownTurn * share;
        }

        // Who lands running runs on, though the pose still comes down.
        return carried > 0f ? (move / carried, turn / carried) : (move, turn);
    }

    private ExitPlan? FindExit(float[] parameters)
    {
        StatePlay top = Top;
        foreach (ExitPlan exit in plan.AnytimeExits)
        {
            if (exit.To != top.Plan && exit.IsOpen(parameters, top.Time))
            {
                return exit;
            }
        }

        foreach (ExitPlan exit in top.Plan.Exits)
        {
            if (exit.IsOpen(parameters, top.Time))
            {
                return exit;
            }
        }

        return null;
    }

    private void Go(StatePlan next, float seconds, float[] parameters, float from = 0f)
    {
        if (count == MostPlays)
        {
            // So many changes at once leave next to nothing of the oldest.
            DropBelow(1);
        }

        // From steps to steps the legs keep their rhythm.
        float time = next.HasGaits && Top.Plan.HasGaits ? Maths.Repeat(Top.Time, 1f) : from;
        plays[count++].Begin(next, parameters, time, seconds);
        if (seconds <= 0f)
        {
            DropBelow(count - 1);
        }
    }

    private void DropBelow(int kept)
    {
        for (int i = kept; i < count; i++)
        {
            (plays[i - kept], plays[i]) = (plays[i], plays[i - kept]);
        }

        count -= kept;
    }
}
