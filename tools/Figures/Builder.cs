/*
 * Writes the models and animations of the game's people into a content folder. Write makes each
 * figure and saves it under its own name, then saves the clips together in one file with an index
 * beside it. The figures come as functions, so that the work of making them is spread over
 * threads.
 */
namespace Tarnwick.Figures;

internal static class Builder
{
    public static IEnumerable<Func<Figure>> Figures()
    {
        yield return Explorer.Make;
        yield return Explorer.MakeCompanion;
        yield return Friends.Ada;
        yield return Friends.Tam;
        yield return Friends.Una;
        yield return Friends.Bo;
        yield return Friends.Ira;
        yield return Friends.Villager;
        yield return Friends.VillagerInApron;
        yield return Friends.VillagerInSmock;
        yield return Guard.Make;
        yield return Guard.Friend;
    }

    public static IEnumerable<Clip> Clips()
    {
        Skeleton skeleton = Skeleton.Reference;
        return
        [
            .. Idles.All(skeleton), .. Gaits.All(skeleton), .. Airborne.All(skeleton), .. Ledge.All(skeleton), .. Deeds.All(skeleton),
            .. Rising.All(skeleton), .. Fighting.All(skeleton), .. Manners.All(skeleton),
        ];
    }

    public static void Write(string content)
    {
        string models = Directory.CreateDirectory(Path.Combine(content, "models")).FullName;
        string animations = Directory.CreateDirectory(Path.Combine(content, "animations")).FullName;
        // Up to four makers run at once in no fixed order, and figure names must differ, or two
        // would write to the same path.
        Parallel.ForEach(Figures(), new() { MaxDegreeOfParallelism = 4 }, make =>
        {
            Figure figure = make();
            GltfFile.Write(figure, Path.Combine(models, $"{figure.Name}.glb"));
        });

        // Built once, so that the animation file and its index get the same clips in the same
        // order.
        Clip[] clips = Clips().ToArray();
        GltfFile.Write(Skeleton.Reference, clips, Path.Combine(animations, "humanoid.glb"));
        ClipIndex.Write(clips, Path.Combine(animations, "humanoid.json"));
    }
}
