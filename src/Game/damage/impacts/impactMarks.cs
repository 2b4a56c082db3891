namespace Tarnwick.Game;

/// <summary>Holes and scorches.</summary>
public sealed class impactMarks : ComponentPart<decalManager>
{
    /// <summary>Marks that shots bring themselves fade.</summary>
    public bool fadeDecals;

    /// <summary>Alpha a second.</summary>
    public float fadeSpeed;

    /// <param name="alphaSpeed">0 keeps the mark.</param>
    internal void add(Quaternion rotation, SceneObject template, RayHit hit, float scale, float alphaSpeed)
    {
        bool fades = alphaSpeed > 0f;
        Vector3 size = template.Transform.LocalScale * scale;
        markSheets.Find(template, decalManager.decalParent(), fades ? 1e-3f : 0f, fades ? 1f / alphaSpeed : 0f)?.Add(
            hit.Point + (hit.Normal * 0.005f), surfacePlace.Lay(rotation, hit.Normal), new Vector2(size.X, size.Z),
            surfacePlace.Carrier(hit.Object, hit.Point));
    }
}
