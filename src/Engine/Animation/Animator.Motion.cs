using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Time passes: in each step the states advance and their way over the ground is handed over.</summary>
public sealed partial class Animator
{
    private readonly Listeners movers = new(static type => type.HasRootMotion);
    private Match? match;
    private long matchedIn;

    /// <summary>
    /// Bends the root motion so that the limb is at the place when the current state reaches <paramref name="endTime"/>.
    /// The weights count along the object's own axes. Call it every frame; outside the window of normalised time and in transitions
    /// it does nothing.
    /// </summary>
    public void MatchTarget(
        Vector3 position, Quaternion rotation, IkGoal limb, Vector3 positionWeight, float rotationWeight, float startTime, float endTime)
    {
        if (Maths.IsFinite(position) && Maths.IsFinite(rotation))
        {
            match = new Match(position, rotation, limb, positionWeight, rotationWeight, startTime, endTime);
            matchedIn = Time.FrameCount;
        }
    }

    internal void Step(float seconds)
    {
        if (Plan == null)
        {
            return;
        }

        float before = layers[0].Current.Time;
        foreach (AnimatorLayer layer in layers)
        {
            layer.Step(parameters, seconds * Speed, IsCut);
        }

        (Vector3 move, Vector3 turn) = layers[0].RootMotion();
        Quaternion rotation = Transform.Rotation;
        Vector3 displacement = Vector3.Transform(move * Size * Transform.Scale, rotation);
        Quaternion turned = ApplyRootMotion ? Rotation.Normalize(rotation * new Quaternion(turn * 0.5f, 1f)) : rotation;
        if (match is { } wanted && matchedIn >= Time.FrameCount - 1 && !layers[0].IsChanging)
        {
            (displacement, turned) = Bend(wanted, before, displacement, turned);
        }

        HandOver(new RootMotion(displacement, turned));
    }

    private void HandOver(RootMotion motion)
    {
        foreach (Component handler in movers.On(Object))
        {
            if (handler.IsTicking)
            {
                Scene.Call(handler, motion, static (moved, way) => moved.OnRootMotion(way));
            }
        }
    }

    /// <summary>Adds this step's share of what the limb would miss its place by at the end of the window.</summary>
    private (Vector3 Displacement, Quaternion Rotation) Bend(Match wanted, float before, Vector3 displacement, Quaternion rotation)
    {
        StatePlay play = layers[0].Current;
        if (play.Time < wanted.StartTime || before >= wanted.EndTime || play.Plan.Clips.Length == 0)
        {
            return (displacement, rotation);
        }

        float now = MathF.Min(play.Time, wanted.EndTime);
        float share = Maths.Clamp01((now - MathF.Max(before, wanted.StartTime)) / (wanted.EndTime - MathF.Max(before, wanted.StartTime)));
        (Vector3 limb, Quaternion limbTurn) = LimbAt(play, wanted.Limb, now, wanted.EndTime);
        Vector3 missing = wanted.Position - (Transform.Position + displacement + Vector3.Transform(limb * Transform.Scale, rotation));
        Vector3 own = Vector3.Transform(missing, rotation.Inverse()) * wanted.PositionWeight * share;
        if (wanted.RotationWeight > 0f)
        {
            Quaternion missingTurn = wanted.Rotation * (rotation * limbTurn).Inverse();
            rotation = Rotation.Slerp(Quaternion.Identity, missingTurn, share * wanted.RotationWeight) * rotation;
        }

        return (displacement + Vector3.Transform(own, Transform.Rotation), rotation);
    }

    private sealed record Match(
        Vector3 Position, Quaternion Rotation, IkGoal Limb, Vector3 PositionWeight, float RotationWeight, float StartTime, float EndTime);
}
