namespace Tarnwick.Game;

/// <summary>What is left of something that broke, until it has faded. Whoever saves meanwhile finds each piece where it flew.</summary>
internal sealed class brokenPieces : Component
{
    private readonly looseParts parts = new();
    private SceneObject? template;
    private float secondsLeft;

    /// <param name="whole">They fall where it would; without one, as things do.</param>
    /// <param name="seconds">Until they begin to fade.</param>
    /// <param name="push">Gets a piece, and the middle of all.</param>
    internal void fall(SceneObject template, SceneObject? whole, float seconds, Action<Rigidbody, Vector3> push)
    {
        (this.template, secondsLeft) = (template, seconds);
        List<MeshRenderer> meshes = [];
        Object.GetInChildren(meshes);
        Vector3 middle = meshes.Aggregate(Vector3.Zero, static (sum, part) => sum + part.Transform.Position) / MathF.Max(1f, meshes.Count);
        meshes.ForEach(mesh => push(parts.loosen(mesh, whole), middle));
    }

    internal savedValues describe()
    {
        var kept = new savedValues();
        kept.put("of", template);
        kept.put("size", Transform.Scale);
        kept.put("seconds", secondsLeft);
        parts.write(kept);
        return kept;
    }

    internal static void lieAgain(Scene scene, savedValues kept)
    {
        if (kept.thing("of", scene) is { } template)
        {
            SceneObject broken = scene.Copy(template, Vector3.Zero, Quaternion.Identity);
            broken.Transform.LocalScale = kept.vector("size");
            brokenPieces pieces = broken.Add<brokenPieces>();
            pieces.fall(template, whole: null, kept.number("seconds"), static (_, _) => { });
            pieces.parts.lieAgain(kept);
            pieces.parts.removeLost(kept);
        }
    }

    protected override void OnFrame()
    {
        secondsLeft -= Time.Delta;
        if (secondsLeft <= 0f && parts.fade(Time.Delta))
        {
            Object.Destroy();
        }
    }
}
