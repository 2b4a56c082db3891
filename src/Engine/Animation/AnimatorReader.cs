/*
 * Turns an animator's JSON into an AnimatorPlan in which names have become parameter numbers,
 * clips and links between states. Read fills plain records first, then looks up the clips, and
 * then builds layers, states and exits through one reader instance. A wrong name doesn't stop that
 * last step: it is reported, a placeholder such as -1 may take its spot, and the work goes on so
 * that further mistakes show too. The plan is handed out only while the problem list is empty, so
 * placeholders for mistakes don't get out.
 */
using System.Globalization;
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Makes a state machine from its file, and says of each wrong name where it stands.</summary>
internal sealed class AnimatorReader
{
    private const string Time = "time";

    /// <summary>
    /// The spaces belong to the signs: " = " isn't found inside " != ", and "Jump&lt;-2" counts as
    /// one long parameter name.
    /// </summary>
    private static readonly (string Sign, Comparison Comparison)[] Signs =
    [
        (" > ", Comparison.Greater), (" < ", Comparison.Less), (" != ", Comparison.Different), (" = ", Comparison.Equal),
    ];

    private readonly DataFile file;
    private readonly HumanClips clips;
    /// <summary>
    /// A parameter's place here is its number in axes and conditions: floats, then bools, then
    /// integers. After two floats, the first bool is 2.
    /// </summary>
    private readonly List<string> parameters;
    private readonly Dictionary<object, DataNode> sources;

    private AnimatorReader(DataFile file, HumanClips clips, List<string> parameters, Dictionary<object, DataNode> sources)
    {
        this.sources = sources;
        this.file = file;
        this.clips = clips;
        this.parameters = parameters;
    }

    /// <summary>Reads content/animators/NAME.json. With a mistake in it there is none, and the list tells what to mend.</summary>
    public static AnimatorPlan? Read(Scene scene, string name, List<DataProblem> problems)
    {
        // The list must come in empty, as an older entry also makes the result null.
        var file = DataFile.Read(scene.Options.ContentFolder, $"animators/{name}.json", problems);
        var values = new AnimatorFile();
        Dictionary<object, DataNode> sources = new(ReferenceEqualityComparer.Instance);
        if (file.IsReadable)
        {
            new ValueReader(scene, file, scene.TemplateStore) { Sources = sources }.Fill(
                values, file.Root, scene.TemplateStore.Object, "animator");
        }

        // After a reading mistake the clips aren't looked up; the empty failure only leads to the
        // return below, without a second report.
        Result<HumanClips> clips = problems.Count == 0 ? HumanClips.Find(scene, values.Clips) : Result<HumanClips>.Failed("");
        if (problems.Count == 0 && !clips.Ok)
        {
            file.Report(file.Root.Find("clips")?.Line ?? 0, "", clips.Error);
        }

        if (!clips.Ok)
        {
            return null;
        }

        var reader = new AnimatorReader(file, clips.Value, [.. values.Floats, .. values.Bools, .. values.Integers], sources);
        // One name may not serve two kinds either: the lookup goes by name alone and would stop at
        // the first.
        foreach (IGrouping<string, string> same in reader.parameters.GroupBy(static name => name).Where(static same => same.Count() > 1))
        {
            file.Report(0, "", $"the parameter `{same.Key}` is listed twice");
        }

        LayerPlan[] layers = [.. values.Layers.Select(reader.ReadLayer)];
        if (layers.Length == 0 || layers.Any(static layer => layer.States.Length == 0))
        {
            file.Report(0, "", "there must be at least one layer, and each needs a state");
        }

        return problems.Count == 0 ? new AnimatorPlan(clips.Value, reader.parameters, layers) : null;
    }

    private LayerPlan ReadLayer(AnimatorFile.Layer values)
    {
        if (values.EveryClip)
        {
            // These go behind the states written by hand, so a written first state remains the one
            // the layer starts in.
            values.States.AddRange(clips.Names.Select(static name => new AnimatorFile.State { Name = name, Clip = name }));
        }

        float[] mask = new float[HumanBones.Count];
        for (int i = 0; i < mask.Length; i++)
        {
            mask[i] = values.Bones.Count == 0 || values.Bones.Exists(top => HumanBones.IsAtOrBelow((HumanBone)i, top)) ? 1f : 0f;
        }

        var layer = new LayerPlan
        {
            Name = values.Name,
            Mask = mask,
            States = [.. values.States.Select(state => ReadState(state, values.Name))]
        };
        // Exits come after all states exist, since one may lead to a later state. Records and
        // plans share their index, added clips included.
        for (int i = 0; i < layer.States.Length; i++)
        {
            layer.States[i].Exits = ReadExits(values.States[i].Exits, layer, $"{values.Name}/{values.States[i].Name}");
        }

        layer.AnytimeExits = ReadExits(values.Anytime, layer, values.Name);
        return layer;
    }

    private StatePlan ReadState(AnimatorFile.State values, string layer)
    {
        Spot spot = new($"{layer}/{values.Name}", values);
        // The single clip has no `at` and so sits at (0, 0); a listed clip at that point collides
        // with it.
        List<AnimatorFile.Place> places = values.Clip.Length > 0 ? [new() { Clip = values.Clip }, .. values.Clips] : values.Clips;
        List<HumanClip> found = [];
        List<Vector2> points = [];
        foreach (AnimatorFile.Place clip in places)
        {
            // The place made above for a single clip has no line in the file, so the state's line
            // is reported instead.
            Spot own = sources.ContainsKey(clip) ? spot with { Record = clip } : spot;
            // Missing numbers are 0: `at` [0.5] gives (0.5, 0).
            var point = new Vector2(clip.At.ElementAtOrDefault(0), clip.At.ElementAtOrDefault(1));
            if (points.Contains(point))
            {
                Report(own, $"the clip `{clip.Clip}` needs a place `at` of its own");
            }
            else if (clips.TryGet(clip.Clip, out HumanClip? known))
            {
                // Both lists grow together, so a clip and its point keep the same index.
                found.Add(known);
                points.Add(point);
            }
            else
            {
                Report(own, $"no clip `{clip.Clip}`{Nearest.Hint(clip.Clip, clips.Names)}");
            }
        }

        return new StatePlan(values.Name, [.. found], [.. points], ReadAxis(values.Across, spot), ReadAxis(values.Along, spot))
        {
            Speed = MathF.Max(0f, values.Speed),
            IsAirborne = values.Airborne,
        };
    }

    private BlendAxis ReadAxis(string text, Spot spot)
    {
        if (text.Length == 0)
        {
            return BlendAxis.None;
        }

        string[] names = text.Split(" * ");
        if (names.Length > 2)
        {
            Report(spot, $"`{text}`: at most two parameters can be multiplied");
        }

        // -1 means no second factor. Of three names only two are read, but the report has already
        // ruled the plan out.
        return new BlendAxis(ReadParameter(names[0], spot), names.Length > 1 ? ReadParameter(names[1], spot) : -1);
    }

    private ExitPlan[] ReadExits(List<AnimatorFile.Exit> values, LayerPlan layer, string path)
    {
        List<ExitPlan> exits = [];
        foreach (AnimatorFile.Exit exit in values)
        {
            Spot spot = new(path, exit);
            if (layer.Find(exit.To) is not { } to)
            {
                Report(spot, $"no state `{exit.To}`{Nearest.Hint(exit.To, layer.States.Select(static state => state.Name))}");
            }
            else if (exit.When.Length == 0)
            {
                Report(spot, $"the way to `{exit.To}` needs a `when`");
            }
            else
            {
                // "OnGround and time > 0.9" becomes two conditions: OnGround different from 0, and
                // own time greater than 0.9. A parameter name can't contain " and ".
                exits.Add(new ExitPlan(to, [.. exit.When.Split(" and ").Select(condition => ReadCondition(condition, spot))], exit.Blend));
            }
        }

        return [.. exits];
    }

    private Condition ReadCondition(string text, Spot spot)
    {
        foreach ((string sign, Comparison comparison) in Signs)
        {
            int at = text.IndexOf(sign, StringComparison.Ordinal);
            if (at >= 0)
            {
                if (!float.TryParse(text[(at + sign.Length)..], CultureInfo.InvariantCulture, out float value))
                {
                    // The value is then 0, and reading goes on so that a wrong name is reported as
                    // well.
                    Report(spot, $"`{text}`: expected a number after{sign}");
                }

                string name = text[..at].Trim();
                // In a comparison, `time` means the state's own time, even if a parameter has that
                // name.
                return new Condition(name == Time ? Condition.OwnTime : ReadParameter(name, spot), comparison, value);
            }
        }

        const string Not = "not ";
        // Without a sign the number is tested against 0, so floats and integers can stand alone
        // too.
        return text.StartsWith(Not, StringComparison.Ordinal)
            ? new Condition(ReadParameter(text[Not.Length..], spot), Comparison.Equal, 0f)
            : new Condition(ReadParameter(text, spot), Comparison.Different, 0f);
    }

    private int ReadParameter(string name, Spot spot)
    {
        int number = parameters.IndexOf(name.Trim());
        if (number < 0)
        {
            Report(spot, $"no parameter `{name.Trim()}`{Nearest.Hint(name, parameters)}");
        }

        return number;
    }

    private void Report(Spot spot, string text) => file.Report(sources.GetValueOrDefault(spot.Record)?.Line ?? 0, spot.Place, text);

    /// <summary>What messages say of where they are: the state, and the record in the file whose line counts.</summary>
    private readonly record struct Spot(string Place, object Record);
}
