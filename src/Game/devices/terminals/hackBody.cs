/*
 * Glides content between its resting pose and hackTerminalTargetTransform. The terminal calls
 * remember at its start, which stores the resting pose and hides the panel, then show when a hack
 * begins; moveHackTerminal(false) sends it back. By isBack the terminal knows when the panel no
 * longer keeps it from switching off.
 */
namespace Tarnwick.Game;

/// <summary>The panel comes out of its hiding place, and goes back.</summary>
public sealed class hackBody : ComponentPart<hackTerminal>
{
    private const float SecondsToMove = 1f;

    private Routine? hackTerminalMovementCoroutine;
    private Vector3 originalHackTerminalPosition;
    private Quaternion originalHackTerminalRotation;
    private bool hackTerminalMoving;
    private bool hackTerminalOpened;
    private bool panelClosed;

    /// <summary>What moves; hidden until the first try.</summary>
    [BeginsAnew("comes out when somebody hacks", Reach = AnewReach.All)] public SceneObject? content;

    /// <summary>Where it is while somebody hacks.</summary>
    public Transform? hackTerminalTargetTransform;

    internal bool isBack => panelClosed && !hackTerminalMoving;

    /// <summary>Out once, and back once, when its last words are read.</summary>
    public void moveHackTerminal(bool state)
    {
        // hackTerminalOpened stays true after the first way out, so a second true ends here, and
        // false passes only while the panel is out and not yet sent back.
        if (!content.IsAlive() || (state ? hackTerminalOpened : !hackTerminalOpened || panelClosed))
        {
            return;
        }

        (Vector3 place, Quaternion turn) = state && hackTerminalTargetTransform.IsAlive()
            ? (hackTerminalTargetTransform.LocalPosition, hackTerminalTargetTransform.LocalRotation)
            : (originalHackTerminalPosition, originalHackTerminalRotation);
        hackTerminalOpened = true;
        panelClosed = !state;
        // Two glides at once would pull at the same transform.
        StopRoutine(hackTerminalMovementCoroutine);
        // With a typeTime of 2, going back right after a new text waits 2 + 1 = 3 seconds.
        hackTerminalMovementCoroutine = StartRoutine(move(content.Transform, place, turn, state ? 0f : Owner.words.secondsLeft));
    }

    internal void show()
    {
        if (content.IsAlive())
        {
            content.SetActive(true);
            moveHackTerminal(true);
        }
    }

    internal void remember()
    {
        if (content.IsAlive())
        {
            originalHackTerminalPosition = content.Transform.LocalPosition;
            originalHackTerminalRotation = content.Transform.LocalRotation;
            content.SetActive(false);
        }
    }

    private IEnumerator<Wait> move(Transform moved, Vector3 place, Quaternion turn, float delay)
    {
        // Set before the wait, so isBack stays false while the last words are still being read.
        hackTerminalMoving = true;
        if (delay > 0f)
        {
            yield return Wait.Seconds(delay);
        }

        var way = new poseGlide(moved);
        do
        {
            yield return Wait.NextFrame;
        }
        while (way.advance(Time.Delta / SecondsToMove, place, turn));

        hackTerminalMoving = false;
    }
}
