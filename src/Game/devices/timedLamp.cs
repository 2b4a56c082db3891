/*
 * Lights the lamp on call or at start, then goOut darkens it after burnSeconds and raises onOut.
 */
namespace Tarnwick.Game;

/// <summary>A lamp that goes out by itself.</summary>
public sealed class timedLamp : Component
{
    public Light? lamp;
    public float burnSeconds = 2f;
    public bool startsOn;
    public SceneEvent onOut = new();

    public void turnOn()
    {
        if (lamp.IsAlive())
        {
            lamp.Enabled = true;
            // Drops the pending goOut, so a second turnOn at 1 s moves the end from 2 s to 3 s.
            due.forget(this, nameof(goOut));
            due.after(this, burnSeconds, nameof(goOut));
        }
        else
        {
            Scene.Log.Error($"{Object.Path}: timedLamp has no lamp");
        }
    }

    protected override void OnStart()
    {
        if (startsOn)
        {
            turnOn();
        }
    }

    private void goOut()
    {
        // A lamp lost meanwhile is skipped, yet onOut is still raised.
        lamp.OrNull()?.Enabled = false;
        onOut.Raise();
    }
}
