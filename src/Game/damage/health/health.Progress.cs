/*
 * Writes what has befallen a character or thing into the saved values, and puts it back when
 * OnCreate has savedProgress restore it. Both ways go by the same keys: "fallen", "dead" and
 * "lost" here, while the parts for weak spots and lasting damage are handed the same values. A
 * missing key leaves that state alone.
 */
namespace Tarnwick.Game;

/// <summary>
/// What was destroyed stays so in a loaded game, also where nothing else remembers it: a lock that somebody shot off, a lamp. Who was hurt
/// is hurt. Players keep their own.
/// </summary>
public sealed partial class health : ISavedProgress
{
    void ISavedProgress.write(savedValues kept)
    {
        lasting.write(kept);
        if (!death.dead && ragdollManager?.lying.isFallen == true)
        {
            // The value counts as well as the key: with true the body lies down again in any
            // loaded game, with false only where savedProgress.isSameMoment holds for the scene.
            kept.put("fallen", ragdollManager.lying.staysDown);
            ragdollManager.lying.write(kept);
            ragdollManager.fall.writeSleep(kept);
        }

        if (death.dead && !IUsedUp.isGone(Object))
        {
            kept.put("dead", true);
            ragdollManager?.lying.write(kept);
        }

        if (Object.Tag == "Player")
        {
            return;
        }

        spots.write(kept);
        if (!death.dead && points.healthAmount < points.maxhealthAmount)
        {
            kept.put("lost", points.maxhealthAmount - points.healthAmount);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        spots.tellAgain(kept);
        lasting.tellAgain(kept, mostLost: Object.Tag == "Player" ? points.healthAmount : float.PositiveInfinity);
        if (kept.has("lost"))
        {
            float left = points.maxhealthAmount - kept.number("lost");
            // With a maximum of 100 and 30 left, 70 is kept as lost. Should the maximum now be 60,
            // 60 - 70 gives -10 and 1 is set instead, so a loss alone doesn't bring anybody back
            // without life.
            points.healthAmount = left > 0f ? left : 1f;
        }

        if (kept.isTrue("fallen") || (kept.has("fallen") && savedProgress.isSameMoment(Scene)))
        {
            ragdollManager?.fall.lieAgain(kept);
        }

        if (kept.has("dead") && (Object.Tag != "Player" || ragdollManager?.playerControllerManager?.comeback.staysDead == true))
        {
            points.healthAmount = 0f;
            death.die(Vector3.Zero, Transform.Position, attacker: null);
            ragdollManager?.death.lieAgain(kept);
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);
}
