using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Turns spine, neck and head towards a place, keeping the head upright.</summary>
internal static class GazeSolver
{
    /// <summary>How much of a part's turn each of its bones takes over from what is still missing; the last one takes the rest.</summary>
    private static readonly (HumanBone Bone, float Share)[] Body = [(HumanBone.Spine, 0.5f), (HumanBone.Chest, 1f)];
    private static readonly (HumanBone Bone, float Share)[] Head = [(HumanBone.Neck, 0.4f), (HumanBone.Head, 1f)];

    /// <summary>Degrees up and down: a neck goes far, a back hardly bends for a look.</summary>
    private const float NeckBends = 60f;
    private const float BackBends = 15f;

    /// <param name="body">The rotation of the figure in the world: its forward is the middle of the range.</param>
    /// <param name="clamp">0 lets it look all round, 0.5 to each side.</param>
    public static void Look(HumanSkeleton skeleton, Quaternion body, Vector3 position, float bodyWeight, float headWeight, float clamp)
    {
        if (skeleton.Bone(HumanBone.Head) is not { } head)
        {
            return;
        }

        Vector3 up = Vector3.Transform(Vector3.UnitY, body), forward = Vector3.Transform(Vector3.UnitZ, body);
        Turn(skeleton, Body, head, bodyWeight, BackBends);
        Turn(skeleton, Head, head, headWeight, NeckBends);

        void Turn(HumanSkeleton skeleton, (HumanBone Bone, float Share)[] bones, Transform head, float weight, float bends)
        {
            if (weight <= 0f)
            {
                return;
            }

            Vector3 goal = Rotation.RotateTowards(forward, (position - head.Position).Normalized(), 180f * (1f - clamp));
            goal = Bend(goal, forward, up, bends);
            Quaternion present = head.Rotation * skeleton.Stand(HumanBone.Head).Inverse();
            Quaternion wanted = Rotation.Slerp(present, LookFrom(present, goal, up), weight);
            foreach ((HumanBone bone, float share) in bones)
            {
                if (skeleton.Bone(bone) is { } transform)
                {
                    present = head.Rotation * skeleton.Stand(HumanBone.Head).Inverse();
                    transform.Rotation = Rotation.Slerp(Quaternion.Identity, wanted * present.Inverse(), share) * transform.Rotation;
                }
            }
        }
    }

    /// <summary>The way to look, no steeper than that. What is nearly overhead counts as ahead, so that nobody twists towards it.</summary>
    private static Vector3 Bend(Vector3 way, Vector3 forward, Vector3 up, float most)
    {
        (float height, float reach) = MathF.SinCos(most * Maths.DegreesToRadians);
        float rise = Vector3.Dot(way, up);
        if (MathF.Abs(rise) <= height)
        {
            return way;
        }

        Vector3 level = way.OnPlane(up);
        return (level + (forward * (reach - level.Length())) + (up * (height * MathF.Sign(rise)))).Normalized();
    }

    /// <summary>The present rotation turned to the goal without tilting: what it leans to the side, it goes on leaning.</summary>
    private static Quaternion LookFrom(Quaternion present, Vector3 goal, Vector3 up)
    {
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, present);
        return Rotation.Look(goal, up) * Rotation.Look(forward, up).Inverse() * present;
    }
}
