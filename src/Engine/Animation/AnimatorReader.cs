namespace Tarnwick.Engine;

/// <summary>Reads state machines.</summary>
internal static class AnimatorReader
{
    public static AnimatorPlan? Find(Scene scene, string name) => null;
}
