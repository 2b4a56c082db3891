namespace Tarnwick.Game;

/// <summary>A lamp that goes out by itself.</summary>
public sealed class timedLamp : Component
{
    public Light? lamp;
    public float burnSeconds = 2f;
    public bool startsOn;
    public SceneEvent onOut = new();

    private Routine? burning;

    public void turnOn()
    {
        if (lamp.IsAlive())
        {
            lamp.Enabled = true;
            StopRoutine(burning);
            burning = StartRoutine(burn(lamp));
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

    private IEnumerator<Wait> burn(Light lit)
    {
        yield return Wait.Seconds(burnSeconds);
        lit.Enabled = false;
        onOut.Raise();
    }
}
