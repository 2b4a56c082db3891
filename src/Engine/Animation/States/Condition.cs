namespace Tarnwick.Engine;

internal enum Comparison
{
    Equal,
    Different,
    Greater,
    Less,
}

/// <summary>One thing that must hold for a state to be left.</summary>
/// <param name="Parameter">The number of the parameter, or <see cref="OwnTime"/> for how often the state was played through.</param>
internal readonly record struct Condition(int Parameter, Comparison Comparison, float Value)
{
    public const int OwnTime = -1;

    public bool Holds(float[] parameters, float time)
    {
        float present = Parameter == OwnTime ? time : parameters[Parameter];
        return Comparison switch
        {
            Comparison.Greater => present > Value,
            Comparison.Less => present < Value,
            Comparison.Different => present != Value,
            _ => present == Value,
        };
    }
}
