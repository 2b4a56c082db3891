namespace Tarnwick.Game;

/// <summary>The scene's flat marks: all that come from one template and fade alike are one renderer, whoever leaves them.</summary>
internal sealed class markSheets
{
    private readonly List<(SceneObject Template, float Lasts, float Fades, Marks Marks)> sheets = [];

    /// <param name="lasts">Seconds until a mark fades; 0 keeps it.</param>
    /// <param name="fades">Seconds that fading takes.</param>
    /// <returns>Null, with a line in the log, for a template without <see cref="Marks"/>.</returns>
    public static Marks? Find(SceneObject template, Transform parent, float lasts, float fades) =>
        template.Scene.SingleOfLevel<markSheets>().FindOrMake(template, parent, lasts, fades);

    /// <summary>A thing that broke has taken its holes with it, though what is left of it still lives for a while.</summary>
    public static void Wipe(SceneObject thing) =>
        thing.Scene.SingleOfLevel<markSheets>().sheets.ForEach(sheet => sheet.Marks.OrNull()?.Wipe(thing.Transform));

    private Marks? FindOrMake(SceneObject template, Transform parent, float lasts, float fades)
    {
        foreach ((SceneObject known, float knownLasts, float knownFades, Marks marks) in sheets)
        {
            if (known == template && knownLasts == lasts && knownFades == fades && marks.IsAlive())
            {
                return marks;
            }
        }

        SceneObject made = template.Scene.Copy(template, parent);
        made.Transform.LocalScale = Vector3.One;
        if (made.Get<Marks>() is not { } sheet)
        {
            template.Scene.Log.Error($"the template \"{template.Name}\" of a mark has no Marks");
            made.DestroyNow();
            return null;
        }

        sheet.Lasts = lasts;
        sheet.Fades = fades;
        sheets.RemoveAll(static old => !old.Marks.IsAlive());
        sheets.Add((template, lasts, fades, sheet));
        return sheet;
    }
}
