using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A place that goes where its ground goes: where something lay on a ferry is on that ferry, wherever it is now.</summary>
public readonly struct GroundPlace
{
    private readonly Vector3 position;
    private readonly Quaternion rotation;

    /// <param name="on">Null for the firm world.</param>
    public GroundPlace(SceneObject? on, Vector3 position, Quaternion rotation)
    {
        On = on;
        this.position = position;
        this.rotation = rotation;
        LocalPosition = on?.Transform.ToLocalPoint(position) ?? position;
        LocalRotation = on == null ? rotation : on.Transform.Rotation.Inverse() * rotation;
    }

    /// <summary>What it goes with; null for the firm world, and once that is gone.</summary>
    public SceneObject? On { get => field.OrNull(); }

    /// <summary>As <see cref="On"/> sees it.</summary>
    public Vector3 LocalPosition { get; }

    public Quaternion LocalRotation { get; }

    /// <summary>Where it is now, in the world. Once its ground is gone, where it was at first.</summary>
    public Vector3 Position => On is { } on ? on.Transform.ToWorldPoint(LocalPosition) : position;

    public Quaternion Rotation => On is { } on ? Engine.Rotation.Normalize(on.Transform.Rotation * LocalRotation) : rotation;
}
