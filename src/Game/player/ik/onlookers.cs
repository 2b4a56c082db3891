using System.Diagnostics.CodeAnalysis;

namespace Tarnwick.Game;

/// <summary>Whether anybody looks. A body that nobody sees needs no fine touches.</summary>
internal static class onlookers
{
    private const float Farthest = 50f;

    /// <summary>Metres behind a camera where a body still reaches into its view, or its shadow does.</summary>
    private const float BehindCamera = 4f;

    public static bool see(Transform body) => see(body, Farthest, out _);

    /// <param name="eye">The camera that sees it.</param>
    public static bool see(Transform body, float farthest, [NotNullWhen(true)] out Transform? eye)
    {
        IReadOnlyList<Camera> cameras = body.Scene.Rendering.Cameras;
        for (int i = 0; i < cameras.Count; i++)
        {
            Vector3 way = body.Position - cameras[i].Transform.Position;
            if (cameras[i].IsRunning && way.LengthSquared() < farthest * farthest
                && Vector3.Dot(way, cameras[i].Transform.Forward) > -BehindCamera)
            {
                eye = cameras[i].Transform;
                return true;
            }
        }

        eye = null;
        return false;
    }
}
