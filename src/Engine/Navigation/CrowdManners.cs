using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>How agents mind each other: they queue at narrow places, pass on the right and walk round who stands.</summary>
internal static class CrowdManners
{
    /// <summary>Metres beyond the touch at which they begin to mind.</summary>
    private const float Reach = 0.9f;

    /// <summary>Metres above or below at which somebody walks on another floor.</summary>
    private const float Storey = 2f;

    /// <summary>Nobody waits altogether, so that two never wait for each other.</summary>
    private const float SlowestPace = 0.2f;

    /// <summary>Changes the direction in which an agent wants to walk, of length 1, and says how briskly.</summary>
    public static Vector3 Mind(NavigationAgent agent, Vector3 way, Vector3 corner, Vector3 up, List<NavigationAgent> agents)
    {
        Vector3 position = agent.Transform.Position, aside = Vector3.Zero, right = Vector3.Cross(up, way);
        float pace = 1f, left = (corner - position).OnPlane(up).LengthSquared();
        foreach (NavigationAgent other in agents)
        {
            Vector3 between = other.Transform.Position - position;
            float touch = agent.Radius + other.Radius, reach = touch + Reach;
            if (between.LengthSquared() > (reach * reach) + (Storey * Storey) || other == agent)
            {
                continue;
            }

            Vector3 level = between.OnPlane(up);
            if (MathF.Abs(Vector3.Dot(between, up)) > Storey || level.LengthSquared() > reach * reach)
            {
                continue;
            }

            float distance = MathF.Max(level.Length(), 0.01f), nearness = Maths.Clamp01((reach - distance) / Reach);
            float ahead = Vector3.Dot(between, way) / distance;
            if (Vector3.Dot(other.WantedVelocity, way) > 0.2f * other.Speed)
            {
                // The same way: whoever is nearer to the next corner goes first.
                if ((corner - other.Transform.Position).OnPlane(up).LengthSquared() < left)
                {
                    pace = MathF.Min(pace, 1f - nearness);
                }
            }
            else if (ahead > 0.3f)
            {
                // Towards each other both keep to the right; somebody who stands is passed on the shorter side.
                bool isComing = other.WantedVelocity != Vector3.Zero;
                aside += right * (nearness * (isComing || Vector3.Dot(between, right) <= 0f ? 1f : -1f));
            }

            if (distance < touch)
            {
                aside -= level * (0.5f / distance);
            }
        }

        return (way + aside).Normalized() * MathF.Max(pace, SlowestPace);
    }
}
