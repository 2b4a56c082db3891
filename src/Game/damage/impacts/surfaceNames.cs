namespace Tarnwick.Game;

/// <summary>What things are made of, for steps, shots and falls alike.</summary>
internal static class surfaceNames
{
    /// <summary>
    /// What the thing says itself, or else its material; then what it is part of. Null where nobody knows. A body or vehicle is felt
    /// through colliders that show nothing, so it is asked as a whole.
    /// </summary>
    public static string? Find(SceneObject thing)
    {
        string? inside = thing.Get<Renderer>() == null && thing.Get<footStepSurfaceSystem>() == null
            ? nameOfLook(thing.GetInChildren<MeshRenderer>()) : null;
        for (Transform? place = thing.Transform; place != null && inside == null; place = place.Parent)
        {
            inside = place.Object.Get<footStepSurfaceSystem>()?.surfaceName ?? nameOfLook(place.Object.Get<Renderer>());
        }

        return inside ?? nameOfLook(applyDamage.getCharacterOrVehicle(thing).OrNull()?.GetInChildren<MeshRenderer>());
    }

    private static string? nameOfLook(Renderer? look) => look?.Surface is { Length: > 0 } name ? name : null;
}
