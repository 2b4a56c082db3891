namespace Tarnwick.Game;

/// <summary>The events that hand over a value, by the names that levels use.</summary>
public static class eventParameters
{
    public sealed class eventToCallWithAmount : SceneEvent<float>;

    public sealed class eventToCallWithBool : SceneEvent<bool>;

    public sealed class eventToCallWithVector3 : SceneEvent<Vector3>;

    public sealed class eventToCallWithGameObject : SceneEvent<SceneObject?>;

    public sealed class eventToCallWithTransform : SceneEvent<Transform?>;
}
