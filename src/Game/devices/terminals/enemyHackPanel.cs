/*
 * Turns the start and the outcome of a hack into events. activateHackPanel starts or stops the
 * hackTerminal found on hackPanel; the outcome comes in through setHackResult, which raises one of
 * two events and leaves usingDevice and the terminal as they are.
 */
namespace Tarnwick.Game;

/// <summary>Lets a player hack an enemy instead of a terminal, and tells how it went.</summary>
public sealed class enemyHackPanel : Component
{
    private const float SecondsToClose = 1f;

    /// <summary>Carries the <see cref="hackTerminal"/>.</summary>
    public SceneObject? hackPanel;
    public SceneEvent startHackFunction = new();
    public SceneEvent correctHackedlyFunction = new();
    public SceneEvent incorrectlyHackedFunction = new();

    /// <summary>
    /// Null until OnStart: activateHackPanel then still raises its event, but no hack begins.
    /// </summary>
    private hackTerminal? hackTerinalManager;

    public bool usingDevice { get; private set; }

    [ActsOnce]
    public void activateHackPanel(bool state)
    {
        usingDevice = state;
        if (state)
        {
            startHackFunction.Raise();
            hackTerinalManager.OrNull()?.activeHack();
        }
        else
        {
            // A try still running counts as failed, so the terminal raises its own failure event
            // first.
            hackTerinalManager.OrNull()?.stopHacking();
        }
    }

    public void setCorrectlyHackedState() => setHackResult(true);

    public void setIncorrectlyHackedState() => setHackResult(false);

    public void setHackResult(bool state) => (state ? correctHackedlyFunction : incorrectlyHackedFunction).Raise();

    public void disablePanelHack() => StartRoutine(close());

    protected override void OnStart() => hackTerinalManager = hackPanel.OrNull()?.Get<hackTerminal>();

    private IEnumerator<Wait> close()
    {
        yield return Wait.Seconds(SecondsToClose);
        hackTerinalManager.OrNull()?.moveHackTerminal(false);
    }
}
