/*
 * Samples the keys of one animated property and moves its value between clip and object. At, Read,
 * Write and Blend share one Vector4 form, a quaternion for rotations, so MovePlay can read the
 * starting pose, sample each step, blend during a fade and write back without knowing the kind.
 */
using System.Numerics;

namespace Tarnwick.Engine;

internal enum MoveKind
{
    Position,
    Rotation,
    Scale,

    /// <summary>Width and height of a widget.</summary>
    Size,

    /// <summary>Of a widget and all below it.</summary>
    Opacity,
}

/// <summary>How one value of one object changes over a clip.</summary>
internal sealed record MoveTrack(string Path, MoveKind Kind, float[] Times, Vector3[] Values, bool IsSmooth)
{
    /// <summary>The value at a time; before the first key and after the last it stays.</summary>
    public Vector4 At(float time)
    {
        int next = 0;
        // Stops at the first key later than the time, so of keys at the same time the last wins:
        // times 0, 1, 1, 2 at time 1 give 3, and the value starts from key 2. Times must ascend.
        while (next < Times.Length && Times[next] <= time)
        {
            next++;
        }

        Vector3 value = Values[Math.Max(0, next - 1)];
        if (next > 0 && next < Times.Length)
        {
            float part = Maths.InverseLerp(Times[next - 1], Times[next], time);
            value = Vector3.Lerp(value, Values[next], IsSmooth ? Maths.Ease(part) : part);
        }

        // Angles are interpolated before this conversion; between quaternions, 0 to 360 degrees
        // would not move.
        return Kind == MoveKind.Rotation ? Rotation.Euler(value).AsVector4() : value.AsVector4();
    }

    public Vector4 Read(Transform transform) => Kind switch
    {
        MoveKind.Position => transform.LocalPosition.AsVector4(),
        MoveKind.Rotation => transform.LocalRotation.AsVector4(),
        MoveKind.Scale => transform.LocalScale.AsVector4(),
        MoveKind.Size => transform.Object.Get<Element>()?.Size.AsVector4() ?? default,
        _ => new Vector4(transform.Object.Get<Element>()?.Opacity ?? 0f),
    };

    /// <summary>The object stands as it does at this time of the clip.</summary>
    public bool IsAt(Transform transform, float time)
    {
        Vector4 now = Read(transform), then = At(time);
        // A quaternion and its negative are the same rotation, hence the absolute dot product; its
        // limit allows about half a degree. Opacity compares X alone, since Read fills W too and
        // At leaves it 0.
        return Kind switch
        {
            MoveKind.Rotation => MathF.Abs(Vector4.Dot(now, then)) > 0.99999f,
            MoveKind.Opacity => MathF.Abs(now.X - then.X) < 1e-3f,
            _ => Vector4.DistanceSquared(now, then) < 1e-6f,
        };
    }

    public void Write(Transform transform, Vector4 value)
    {
        // Without an Element, size and opacity match no case and nothing is written.
        switch (Kind)
        {
            case MoveKind.Position:
                transform.LocalPosition = value.AsVector3();
                break;
            case MoveKind.Rotation:
                transform.LocalRotation = value.AsQuaternion();
                break;
            case MoveKind.Scale:
                transform.LocalScale = value.AsVector3();
                break;
            case MoveKind.Size when transform.Object.Get<Element>() is { } element:
                element.Size = value.AsVector2();
                break;
            case MoveKind.Opacity when transform.Object.Get<Element>() is { } element:
                element.Opacity = value.X;
                break;
        }
    }

    public Vector4 Blend(Vector4 from, Vector4 to, float part) =>
        Kind == MoveKind.Rotation
            ? Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), part).AsVector4() : Vector4.Lerp(from, to, part);
}
