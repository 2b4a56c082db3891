namespace Tarnwick.Game;

/// <summary>
/// Builds a player around another humanoid model, for level designers: checks that the model has all bones, takes it into the content, and
/// writes templates that are used in place of <c>game</c>, <c>guard</c>, <c>ally</c> and <c>dummy</c>. Nothing is written unless the model
/// fits.
/// </summary>
public sealed class buildPlayer(Scene scene)
{
    private static readonly HumanBone[] NeededBones =
    [
        HumanBone.Head, HumanBone.Neck, HumanBone.Chest, HumanBone.Spine, HumanBone.Hips,
        HumanBone.RightLowerArm, HumanBone.LeftLowerArm, HumanBone.RightHand, HumanBone.LeftHand,
        HumanBone.RightLowerLeg, HumanBone.LeftLowerLeg, HumanBone.RightFoot, HumanBone.LeftFoot, HumanBone.RightToes, HumanBone.LeftToes,
    ];

    private const string CarriedBody = """, "inside": { "HIPS": { "children": [{ "template": "carried-body" }] } }""";

    /// <summary>Who else can have the figure, what his own is called, and whether one can carry him when he lies there.</summary>
    private static readonly (string Template, string Figure, bool IsCarried)[] People =
        [("guard", "Figure", true), ("ally", "Body", false), ("dummy", "Figure", true)];

    /// <summary>As <see cref="findChestUp"/> has it, in JSON.</summary>
    private string chestUp = "";

    /// <summary>The way to the hips below the model.</summary>
    private string hips = "";

    /// <summary>The ways to what else follows the bones, such as clothes.</summary>
    private readonly List<string> clothes = [];

    private string models => Path.Combine(scene.Options.ContentFolder, "models");

    /// <summary>The new template's name, or null when the model doesn't fit; then <paramref name="problem"/> says why.</summary>
    /// <param name="file">The model.</param>
    /// <param name="problem">Nothing, where it fits.</param>
    /// <param name="bones">Which nodes are which bones, where their names don't tell: "Head=Skull, Chest=Upper Body".</param>
    public string? buildCharacter(string file, out string problem, string bones = "")
    {
        string name = Path.GetFileNameWithoutExtension(file);
        string template = $"game-{name}";
        string target = Path.Combine(models, name + ".glb"), templates = Path.Combine(scene.Options.ContentFolder, "templates");
        string[] written = [template, .. People.Select(who => $"{who.Template}-{name}")];
        written = [.. written.Select(made => Path.Combine(templates, made + ".json"))];
        bool isInContent = Path.GetFullPath(file) == Path.GetFullPath(target);
        problem = findProblem(file, name, Array.Find(written, File.Exists), isInContent || !File.Exists(target));
        if (problem.Length > 0)
        {
            return null;
        }

        if (bones.Length > 0)
        {
            byte[]? named = isInContent ? null : assignBones(file, bones, out problem);
            if (named == null)
            {
                problem = isInContent ? $"Levels may use {name}.glb as it is. Name the bones of a copy elsewhere." : problem;
                return null;
            }

            File.WriteAllBytes(target, named);
        }
        else if (!isInContent)
        {
            File.Copy(file, target);
        }

        string? mesh = findMesh(name, out problem);
        if (mesh == null)
        {
            if (!isInContent)
            {
                File.Delete(target);
            }

            return null;
        }

        File.WriteAllText(written[0], write(template, name, mesh));
        for (int i = 0; i < People.Length; i++)
        {
            File.WriteAllText(written[i + 1], writePerson(People[i], name, mesh));
        }

        return template;
    }

    /// <summary>Which bones of the last figure were taken for which, where their names differ.</summary>
    public string otherNames { get; private set; } = "";

    /// <summary>Says which of the needed bones a figure lacks; nothing when it has all.</summary>
    public static string findMissingBones(SceneObject figure)
    {
        HumanSkeleton? skeleton = HumanSkeleton.Find(figure.Transform);

        // On figures without a neck the head sits on what carries it.
        bool hasNeck = skeleton?.Bone(HumanBone.Head)?.Parent != null;
        return string.Join(", ", NeededBones.Where(bone => bone == HumanBone.Neck ? !hasNeck : skeleton?.Bone(bone) == null));
    }

    /// <summary>
    /// Which of the chest's own axes leads up: about that a figure leans into its aim. Null for a figure without chest.
    /// </summary>
    internal static Vector3? findChestUp(SceneObject figure)
    {
        if (HumanSkeleton.Find(figure.Transform)?.Bone(HumanBone.Chest) is not { } chest)
        {
            return null;
        }

        Vector3 way = chest.ToLocalDirection(figure.Transform.Up);
        return new Vector3(MathF.Round(way.X), MathF.Round(way.Y), MathF.Round(way.Z));
    }

    private static byte[]? assignBones(string file, string bones, out string problem)
    {
        Dictionary<HumanBone, string> nodes = [];
        foreach (string pair in bones.Split(','))
        {
            string[] sides = pair.Split('=', 2, StringSplitOptions.TrimEntries);
            if (sides.Length < 2 || !Enum.TryParse(sides[0], ignoreCase: true, out HumanBone bone) || !Enum.IsDefined(bone))
            {
                problem = $"`{pair.Trim()}` doesn't say which bone a node is. Write Head=NODE, and so for {string.Join(", ", NeededBones)}.";
                return null;
            }

            nodes[bone] = sides[1];
        }

        return BoneLabels.Write(File.ReadAllBytes(file), nodes, out problem);
    }

    private static string findProblem(string file, string name, string? written, bool isNameFree) =>
        !File.Exists(file) ? $"There is no file {file}."
        : !file.EndsWith(".glb", StringComparison.OrdinalIgnoreCase)
            ? $"{file} is no .glb file. Other tools save glTF models as one such file."
        : !name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '-')
            ? $"`{name}` can't be a name here: use letters, digits and -."
        : !isNameFree ? $"The content has another model called {name}. Give the file a new name."
        : written != null ? $"The model is in use already: {Path.GetFileName(written)} exists. Remove that first to build it anew."
        : "";

    private string write(string template, string model, string mesh) => $$"""
        // Like `game`, with another figure for the player: { "template": "{{template}}", "inside": { "Players/Player": { "position": [0, 0,
        // -6] } } }
        {
          "template": "game", "name": "Game",
          "inside": {
            "Players/Player/Character/Body": null,
            "Players/Player/Character": {
              "playerController": { {{writeMeshes("Body", mesh)}} },
              "upperBodyRotationSystem": { "chestUpVector": {{chestUp}} },
              "children": [{ "name": "Body", "model": "{{model}}" }],
            },
          },
        }

        """;

    /// <summary>All of them are hidden before his own eyes.</summary>
    private string writeMeshes(string figure, string mesh) => $"\"characterMeshGameObject\": \"{figure}/{mesh}\"" + (clothes.Count == 0 ? ""
        : $", \"extraCharacterMeshGameObject\": {{ \"+\": [{string.Join(", ", clothes.Select(one => $"\"{figure}/{one}\""))}] }}");

    private string writePerson((string Template, string Figure, bool IsCarried) who, string model, string mesh) => $$"""
        // Like `{{who.Template}}`, with another figure.
        {
          "template": "{{who.Template}}",
          "inside": { "{{who.Figure}}": null },
          "playerController": { {{writeMeshes(who.Figure, mesh)}} },
          "upperBodyRotationSystem": { "chestUpVector": {{chestUp}} },
          "children": [{ "name": "{{who.Figure}}", "model": "{{model}}"{{(who.IsCarried ? CarriedBody.Replace("HIPS", hips, StringComparison.Ordinal) : "")}} }],
        }

        """;

    /// <summary>Without these the other bones can't be told from each other either.</summary>
    private static string warnOfTrunk(HumanSkeleton? skeleton) => string.Concat(
        new[] { HumanBone.Head, HumanBone.Spine, HumanBone.Chest }.Where(bone => skeleton?.Bone(bone) == null)
            .Select(static bone => $"WARNING: no {bone.ToString().ToLowerInvariant()} found, assign it manually to make sure all of them are "
                + "configured correctly\n"));

    /// <summary>The part of the model that is seen.</summary>
    private string? findMesh(string name, out string problem)
    {
        if (Model.Find(scene, name) is not { } model)
        {
            problem = $"{name}.glb can't be read as a model.";
            return null;
        }

        SceneObject figure = scene.Create(name, Vector3.Zero);
        model.Build(figure);
        string missing = findMissingBones(figure);
        HumanSkeleton? skeleton = HumanSkeleton.Find(figure.Transform);
        otherNames = string.Join(", ", Enum.GetValues<HumanBone>().Select(bone => (bone, skeleton?.Bone(bone)?.Name))
            .Where(static pair => pair.Name != null && pair.Name != pair.bone.ToString())
            .Select(static pair => $"{pair.Name} = {pair.bone}"));
        List<SkinnedRenderer> skins = [];
        figure.GetInChildren(skins);
        problem = missing.Length > 0
            ? $"{warnOfTrunk(skeleton)}WARNING: not all bones necessary for the new player has been found, assign them manually to make "
                + $"sure all of them are configured correctly. These are missing: {missing}. Name them so in {name}.glb, or with --bones."
            : skins.Count == 0 ? $"{name}.glb has no mesh that follows its bones."
            : "";
        string[] paths = [.. skins.Select(skin => skin.Object.Path[(figure.Path.Length + 1)..]).Distinct()];
        string? path = problem.Length > 0 ? null : paths[0];
        clothes.Clear();
        clothes.AddRange(paths.Skip(1));
        chestUp = findChestUp(figure) is { } way ? $"[{way.X:0}, {way.Y:0}, {way.Z:0}]" : "";
        hips = skeleton?.Bone(HumanBone.Hips) is { } bone ? bone.Object.Path[(figure.Path.Length + 1)..] : "";
        scene.Destroy(figure);
        return path;
    }
}
