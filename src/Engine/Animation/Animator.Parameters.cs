namespace Tarnwick.Engine;

/// <summary>The values that steer the state machine. An unknown name is ignored with one line in the log.</summary>
public sealed partial class Animator
{
    /// <summary>A damped value this near to its target has arrived.</summary>
    private const float Arrived = 1e-3f;

    private readonly HashSet<string> reported = [];
    private float[] parameters = [];
    private float[] velocities = [];

    public void SetFloat(string name, float value)
    {
        if (Find(name) is var number and >= 0 && float.IsFinite(value))
        {
            parameters[number] = value;
            velocities[number] = 0f;
        }
    }

    /// <summary>Approaches the value without overshoot, as fast as <paramref name="dampTime"/> says; call it every step or frame.</summary>
    public void SetFloat(string name, float value, float dampTime, float deltaTime)
    {
        if (Scene.Animation.IsSettling)
        {
            SetFloat(name, value);
        }
        else if (Find(name) is var number and >= 0 && float.IsFinite(value))
        {
            float next = Maths.SmoothDamp(parameters[number], value, ref velocities[number], dampTime, deltaTime);
            parameters[number] = MathF.Abs(next - value) < Arrived && MathF.Abs(velocities[number]) < Arrived ? value : next;
        }
    }

    public void SetBool(string name, bool value) => SetFloat(name, value ? 1f : 0f);

    public void SetInteger(string name, int value) => SetFloat(name, value);

    public float GetFloat(string name) => Find(name) is var number and >= 0 ? parameters[number] : 0f;

    /// <summary>For whoever can do without it, where a level brings a controller of its own.</summary>
    public bool HasParameter(string name) => Plan?.Find(name) >= 0;

    private void StartParameters(int count)
    {
        parameters = new float[count];
        velocities = new float[count];
    }

    private int Find(string name)
    {
        if (Plan is not { } plan)
        {
            return -1;
        }

        int number = plan.Find(name);
        if (number < 0 && reported.Add(name))
        {
            Scene.Log.Error($"{Object.Path}: the animator \"{Controller}\" has no parameter \"{name}\"");
        }

        return number;
    }
}
