namespace Tarnwick.Engine;

/// <summary>Calls what a level wired when something enters or leaves the triggers of this object or body.</summary>
public sealed class TriggerEvents : Component
{
    /// <summary>Only colliders on objects with this tag count; empty counts all.</summary>
    public string OnlyTag { get; set; } = "";

    public SceneEvent<Collider> Entered { get; } = new();

    public SceneEvent<Collider> Left { get; } = new();

    protected internal override void OnTriggerEnter(Collider other) => Raise(Entered, other);

    protected internal override void OnTriggerExit(Collider other) => Raise(Left, other);

    private void Raise(SceneEvent<Collider> what, Collider other)
    {
        if (OnlyTag.Length == 0 || other.Object.Tag == OnlyTag)
        {
            what.Raise(other);
        }
    }
}
