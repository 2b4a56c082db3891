namespace Tarnwick.Engine;

/// <summary>Stands where a model was built and remembers which one: whatever its bones do later, their rest pose is known.</summary>
public sealed class ModelInstance : Component
{
    public Model? Model { get; set; }

    /// <summary>The objects made for the model's nodes, in the same order.</summary>
    public Transform[] Places { get; set; } = [];

    /// <summary>Removes what was made for the model.</summary>
    public void Clear()
    {
        foreach (Transform transform in Places)
        {
            Scene.DestroyNow(transform.OrNull()?.Object);
        }

        Places = [];
        Model = null;
    }

    /// <summary>The node that a place was made for, or null.</summary>
    internal ModelNode? NodeOf(Transform transform)
    {
        int index = Array.IndexOf(Places, transform);
        return index < 0 || index >= Model?.Nodes.Count ? null : Model?.Nodes[index];
    }
}
