namespace Tarnwick.Game;

/// <summary>A door of one or more leaves.</summary>
[Outline("doors that open")]
public sealed class doorSystem : Component
{
    public List<singleDoorInfo> doorsInfo = [];

    /// <summary>One leaf.</summary>
    public sealed class singleDoorInfo
    {
        /// <summary>What moves.</summary>
        public SceneObject? doorMesh;
    }
}
