namespace Tarnwick.Figures;

internal static class Builder
{
    public static IEnumerable<Figure> Figures()
    {
        yield return Explorer.Make();
        yield return Explorer.MakeCompanion();
        yield return Explorer.MakeVillager();
        yield return Explorer.MakeKeeper();
        yield return Explorer.MakeCourier();
        yield return Explorer.MakeElder();
        yield return Guard.Make();
        yield return Guard.Friend();
    }

    public static IEnumerable<Clip> Clips()
    {
        Skeleton skeleton = Skeleton.Reference;
        return
        [
            .. Idles.All(skeleton), .. Gaits.All(skeleton), .. Airborne.All(skeleton), .. Ledge.All(skeleton), .. Deeds.All(skeleton),
            .. Rising.All(skeleton), .. Fighting.All(skeleton),
        ];
    }

    public static void Write(string content)
    {
        string models = Directory.CreateDirectory(Path.Combine(content, "models")).FullName;
        string animations = Directory.CreateDirectory(Path.Combine(content, "animations")).FullName;
        foreach (Figure figure in Figures())
        {
            GltfFile.Write(figure, Path.Combine(models, $"{figure.Name}.glb"));
        }

        Clip[] clips = Clips().ToArray();
        GltfFile.Write(Skeleton.Reference, clips, Path.Combine(animations, "humanoid.glb"));
        ClipIndex.Write(clips, Path.Combine(animations, "humanoid.json"));
    }
}
