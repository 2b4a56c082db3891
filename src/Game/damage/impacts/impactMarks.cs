/*
 * Turns a hit into one mark on the sheet that markSheets keeps for this template and fading, tied
 * to whatever it shall move with.
 */
namespace Tarnwick.Game;

/// <summary>Holes and scorches.</summary>
public sealed class impactMarks : ComponentPart<decalManager>
{
    private readonly shownHull hull = new();

    /// <summary>Marks that shots bring themselves fade.</summary>
    public bool fadeDecals;

    /// <summary>Alpha a second.</summary>
    public float fadeSpeed;

    /// <param name="alphaSpeed">0 keeps the mark.</param>
    internal void add(Quaternion rotation, SceneObject template, RayHit hit, float scale, float alphaSpeed)
    {
        Vector3 point = hit.Point, normal = hit.Normal;
        Transform? carrier = null;
        // On a vehicle, hull gives the point, normal and carrier; where it finds none, no mark is
        // left.
        if (hit.Object.GetInParents<vehicleHUDManager>() is { } vehicle
            && !hull.find(vehicle.Object, in hit, out point, out normal, out carrier))
        {
            return;
        }

        bool fades = alphaSpeed > 0f;
        Vector3 size = template.Transform.LocalScale * scale;
        // A speed of 0.5 fades in 1 / 0.5 = 2 seconds. The wait is 1e-3 because 0 would keep the
        // mark.
        markSheets.Find(template, decalManager.decalParent(), fades ? 1e-3f : 0f, fades ? 1f / alphaSpeed : 0f)?.Add(
            point + (normal * 0.005f), surfacePlace.Lay(rotation, normal), new Vector2(size.X, size.Z),
            carrier ?? surfacePlace.Carrier(hit.Object, hit.Point));
    }
}
