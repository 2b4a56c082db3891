/*
 * Times a frame with a hundred laser emitters facing one long wall and a hundred terminals kept in
 * the middle of a hack. RunEngine advances the scene first and then restarts each hack that has
 * ended. CleanUp relies on that order: after a run every panel should be in use again.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// A hundred beams on a wall, and a hundred terminals that are being hacked. They may take 2 ms of a frame.
/// </summary>
internal sealed class BeamsAndLocks : Allowance
{
    private const int Count = 100;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<hackTerminal> panels = [];

    public BeamsAndLocks()
    {
        scene.MakeCurrent();
        // The box is 210 wide around x = 100, so it reaches from -5 to 205 and covers the emitters
        // at 0 to 198.
        scene.Create("Wall", new Vector3(Count, 0f, 20f)).Add<BoxCollider>(static box => box.Size = new Vector3(Count * 2.1f, 4f, 1f));
        for (int i = 0; i < Count; i++)
        {
            scene.Copy(scene.Templates.Find("laser-emitter")!, new Vector3(i * 2f, 0f, 0f), Quaternion.Identity);
            panels.Add(scene.Copy(scene.Templates.Find("hackable-terminal")!, new Vector3(i * 2f, 0f, -20f), Quaternion.Identity)
                .GetInChildren<hackTerminal>()!);
        }

        scene.Frame(FrameWithStep);
    }

    protected override double Seconds => 2e-3;

    public override void RunEngine()
    {
        scene.Frame(FrameWithStep);
        foreach (hackTerminal panel in panels)
        {
            // The time was over.
            if (!panel.usingPanel)
            {
                // This also starts the first hacks, since the constructor starts none.
                panel.activeHack();
            }
        }
    }

    public override void CleanUp()
    {
        if (!panels.TrueForAll(static panel => panel.usingPanel))
        {
            throw new InvalidOperationException("Nobody hacks.");
        }
    }
}
