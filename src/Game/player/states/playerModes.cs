/*
 * Steps a character through a list of modes and reports each change through events. A caller moves
 * currentStateIndex on, and setNextPlayerMode then flags the mode at that index as the current
 * one, unless the hands are full. Saved progress holds the name of the flagged mode; read restores
 * the flags and start turns them into an index, so read has to come first.
 */
namespace Tarnwick.Game;

/// <summary>The player modes, such as weapons or powers, one after the other.</summary>
public sealed class playerModes : ComponentPart<playerStatesManager>
{
    public List<playerStatesManager.playerMode> playersMode = [];
    public Text? currentPlayerModeText;
    public bool changeModeEnabled = true;

    public int currentStateIndex { get; private set; }

    public void inputChangeMode()
    {
        if (!(Owner.playerManager?.driving ?? false))
        {
            setModeIndex();
        }
    }

    /// <summary>Goes on to the next mode. A change that is refused still counts, so that the next one goes a mode further.</summary>
    public void setModeIndex()
    {
        // The count check also keeps the remainder below from dividing by zero.
        if (changeModeEnabled && playersMode.Count > 0)
        {
            currentStateIndex = (currentStateIndex + 1) % playersMode.Count;
            setNextPlayerMode();
        }
    }

    public void setNextPlayerMode()
    {
        if (hasHandsFull() || currentStateIndex >= playersMode.Count)
        {
            return;
        }

        playerStatesManager.playerMode current = playersMode[currentStateIndex];
        foreach (playerStatesManager.playerMode mode in playersMode)
        {
            mode.isCurrentState = mode == current;
            if (mode != current)
            {
                mode.deactivatePlayerModeEvent.Raise();
            }
            else if (currentPlayerModeText.IsAlive())
            {
                currentPlayerModeText.Value = mode.nameMode;
            }
        }

        // Raised after the loop, so that no deactivation can undo what this activation has set up.
        current.activatePlayerModeEvent.Raise();
    }

    internal void write(savedValues kept)
    {
        if (playersMode.Find(static mode => mode.isCurrentState) is { } current && Owner.playerManager is { usedByAI: false })
        {
            kept.put("mode", current.nameMode);
        }
    }

    /// <summary>Before it starts with it.</summary>
    internal void read(savedValues kept) => playersMode.ForEach(mode => mode.isCurrentState = mode.nameMode == kept.text("mode"));

    internal void start()
    {
        // FindLastIndex gives -1 when no mode is flagged, which Max turns into the first mode; an
        // empty list is then stopped by the range check in setNextPlayerMode.
        currentStateIndex = Math.Max(playersMode.FindLastIndex(static mode => mode.isCurrentState), 0);
        setNextPlayerMode();
    }

    private bool hasHandsFull() =>
        (Owner.powersManager?.aimingInThirdPerson ?? false)
        || (Owner.weaponsManager is { drawKeepWeaponWhenModeChanged: false } weapons && weapons.isUsingWeapons());
}
