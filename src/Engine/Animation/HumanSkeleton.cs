namespace Tarnwick.Engine;

/// <summary>Which objects are the bones of one humanoid, and how they stand at rest. One animator can take it over from another.</summary>
public sealed class HumanSkeleton
{
    /// <summary>The bone's object, or null when the model has none.</summary>
    public Transform? Bone(HumanBone bone) => null;
}
