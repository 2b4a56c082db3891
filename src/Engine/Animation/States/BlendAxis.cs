namespace Tarnwick.Engine;

/// <summary>What places a state between its clips: one parameter, or two multiplied; -1 stands for none.</summary>
internal readonly record struct BlendAxis(int First, int Second)
{
    public static BlendAxis None => new(-1, -1);

    public float Read(float[] parameters) => First < 0 ? 0f : Second < 0 ? parameters[First] : parameters[First] * parameters[Second];
}
