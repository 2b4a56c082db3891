namespace Tarnwick.Game;

/// <summary>Holes and scorches. Marks from one template that fade alike are one renderer.</summary>
public sealed class impactMarks : ComponentPart<decalManager>
{
    private readonly List<(SceneObject Template, float FadeSpeed, Marks Marks)> sheets = [];

    /// <summary>Marks that shots bring themselves fade.</summary>
    public bool fadeDecals;

    /// <summary>Alpha a second.</summary>
    public float fadeSpeed;

    /// <param name="alphaSpeed">0 keeps the mark.</param>
    internal void add(Quaternion rotation, SceneObject template, RayHit hit, SceneObject target, float scale, float alphaSpeed)
    {
        if (findSheet(template, alphaSpeed) is { } sheet)
        {
            Vector3 size = template.Transform.LocalScale * scale;
            sheet.Add(
                hit.Point + (hit.Normal * 0.005f), surfacePlace.Lay(rotation, hit.Normal), new Vector2(size.X, size.Z),
                surfacePlace.Carrier(target, hit.Point));
        }
    }

    private Marks? findSheet(SceneObject template, float alphaSpeed)
    {
        foreach ((SceneObject known, float speed, Marks marks) in sheets)
        {
            if (known == template && speed == alphaSpeed && marks.IsAlive())
            {
                return marks;
            }
        }

        SceneObject made = Scene.Copy(template, decalManager.decalParent());
        made.Transform.LocalScale = Vector3.One;
        if (made.Get<Marks>() is not { } sheet)
        {
            Scene.Log.Error($"{Object.Path}: the template \"{template.Name}\" of a mark has no Marks");
            made.DestroyNow();
            return null;
        }

        if (alphaSpeed > 0f)
        {
            sheet.Lasts = 1e-3f;
            sheet.Fades = 1f / alphaSpeed;
        }

        sheets.Add((template, alphaSpeed, sheet));
        return sheet;
    }
}
