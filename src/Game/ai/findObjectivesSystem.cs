namespace Tarnwick.Game;

/// <summary>The senses and targets of an AI character.</summary>
[Outline("seeing, hearing and choosing targets")]
public sealed class findObjectivesSystem : Component
{
    public void checkNoisePosition(Vector3 noisePosition) { }
}
