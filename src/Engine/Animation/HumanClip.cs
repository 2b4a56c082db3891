using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// One movement of a humanoid, in equal steps of time. Rotations are those of a figure whose T-pose has no rotation anywhere,
/// so that they can be carried over to any skeleton.
/// </summary>
public sealed class HumanClip
{
    private const int Rate = 30;

    /// <summary>All turns of the first moment, then all of the second; neighbours lie on the same side of the sphere.</summary>
    private readonly Quaternion[] turns;

    private readonly Vector3[] places;
    private readonly Vector3[] rootPositions;
    private readonly Quaternion[] rootRotations;

    /// <param name="turns">For each moment as many as a <see cref="HumanPose"/> has.</param>
    /// <param name="places">The same.</param>
    internal HumanClip(string name, float length, Quaternion[] turns, Vector3[] places, Vector3[] rootPositions, Quaternion[] rootRotations)
    {
        Name = name;
        Length = length;
        this.turns = turns;
        this.places = places;
        this.rootPositions = rootPositions;
        this.rootRotations = rootRotations;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    public bool Loops { get; init; }

    /// <summary>Metres a second that the root covers on average.</summary>
    public float Speed { get; init; }

    public IReadOnlyList<FootContact> LeftFoot { get; init; } = [];

    public IReadOnlyList<FootContact> RightFoot { get; init; } = [];

    /// <summary>The feet take turns: clips of this kind can be blended at equal places in their loops.</summary>
    public bool IsGait { get; init; }

    internal static int FrameCount(float length) => Math.Max(1, (int)MathF.Round(length * Rate)) + 1;

    /// <summary>Adds this clip's pose at a part of its length, 0..1, to a pose that is being mixed.</summary>
    internal void AddTo(HumanPose pose, float part, float weight)
    {
        (int frame, float between) = Place(part);
        pose.Add(
            turns.AsSpan(frame * HumanPose.TurnCount, HumanPose.TurnCount * 2),
            places.AsSpan(frame * HumanPose.PlaceCount, HumanPose.PlaceCount * 2),
            between,
            weight);
    }

    /// <summary>How the root moves between two parts of the length, seen from where it stood at the first.</summary>
    internal (Vector3 Move, Quaternion Turn) RootBetween(float from, float to)
    {
        (Vector3 start, Quaternion startTurn) = Root(from);
        (Vector3 end, Quaternion endTurn) = Root(to);
        Quaternion back = startTurn.Inverse();
        return (Vector3.Transform(end - start, back), back * endTurn);
    }

    private (Vector3 Position, Quaternion Rotation) Root(float part)
    {
        (int frame, float between) = Place(part);
        return (Vector3.Lerp(rootPositions[frame], rootPositions[frame + 1], between),
            Quaternion.Lerp(rootRotations[frame], rootRotations[frame + 1], between));
    }

    private (int Frame, float Between) Place(float part)
    {
        float frames = Maths.Clamp01(part) * (rootPositions.Length - 1);
        int frame = Math.Min((int)frames, rootPositions.Length - 2);
        return (frame, frames - frame);
    }
}
