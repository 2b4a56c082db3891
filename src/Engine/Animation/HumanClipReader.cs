/*
 * Turns a glTF file and the JSON notes beside it into a HumanClips. For each note, ReadClip
 * samples the animation of that name at equal steps and fills the flat rows that HumanClip and
 * HumanPose index. Bone turns come first, because the feet's places and turns are then worked out
 * from them down the leg chain. Helpers throw on bad data, and Read turns that into a failed
 * result for the whole file.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using SharpGLTF.Schema2;
using Source = SharpGLTF.Schema2;

namespace Tarnwick.Engine;

/// <summary>
/// Reads clips from a binary glTF file whose nodes are named like the bones, with "Root" above the hips for the way over the ground.
/// </summary>
internal static partial class HumanClipReader
{
    private const string RootName = "Root";

    public static Result<HumanClips> Read(string path)
    {
        try
        {
            ModelRoot file = GltfFile.Open(path);
            ClipNotes notes =
                JsonSerializer.Deserialize(File.ReadAllText(Path.ChangeExtension(path, ".json")), NotesFormat.Default.ClipNotes)!;
            // Names are matched by exact case, and two nodes of one name throw here, which fails
            // the file.
            Dictionary<string, Node> nodes = GltfFile.Order(file)
                .ToDictionary(static one => one.Node.Name, static one => one.Node, StringComparer.Ordinal);
            Node hips = nodes[nameof(HumanBone.Hips)];
            float hipsHeight = hips.WorldMatrix.Translation.Y - nodes[nameof(HumanBone.LeftFoot)].WorldMatrix.Translation.Y;
            // Select is lazy, but the constructor enumerates it at once, so errors in ReadClip
            // still arise inside this try.
            return new HumanClips(notes.Clips.Select(note => ReadClip(file, nodes, note)), hipsHeight);
        }
        catch (Exception e)
        {
            // A damaged file can fail anywhere in the library that reads it.
            return Result<HumanClips>.Failed($"{path}: {e.Message}");
        }
    }

    private static HumanClip ReadClip(ModelRoot file, Dictionary<string, Node> nodes, ClipNote note)
    {
        Source.Animation animation = file.LogicalAnimations.FirstOrDefault(animation => animation.Name == note.Name)
            ?? throw new InvalidDataException($"there is no animation \"{note.Name}\"");
        // At least 2, so dividing by count - 1 is never by zero. A clip of 0.5 s gets 15 steps and
        // thus 16 moments.
        int count = HumanClip.FrameCount(note.Length);
        var turns = new Quaternion[count * HumanPose.TurnCount];
        for (int bone = 0; bone < HumanBones.Count; bone++)
        {
            // A bone without a node, such as a finger, gets identity turns rather than an error.
            Quaternion[] own = Rotations(animation, nodes.GetValueOrDefault(((HumanBone)bone).ToString()), note.Length, count);
            for (int frame = 0; frame < count; frame++)
            {
                // One moment takes TurnCount = 29 slots: 27 bones, then the two feet. Bone 5 at
                // frame 2 is at 2 * 29 + 5 = 63.
                turns[(frame * HumanPose.TurnCount) + bone] = own[frame];
            }
        }

        Node hips = nodes[nameof(HumanBone.Hips)];
        Vector3 rest = Offset(hips);
        Vector3[] hipsPlaces = Positions(animation, hips, note.Length, count);
        var places = new Vector3[count * HumanPose.PlaceCount];
        // Needs the finished bone turns, since FootFrom reads them from the same row whose last
        // two slots it fills.
        for (int frame = 0; frame < count; frame++)
        {
            Span<Quaternion> now = turns.AsSpan(frame * HumanPose.TurnCount, HumanPose.TurnCount);
            Span<Vector3> placesNow = places.AsSpan(frame * HumanPose.PlaceCount, HumanPose.PlaceCount);
            placesNow[0] = hipsPlaces[frame] - rest;
            (placesNow[1], now[HumanBones.Count]) = FootFrom(placesNow[0], now, nodes, HumanBone.LeftToes, HumanBone.LeftFoot);
            (placesNow[2], now[^1]) = FootFrom(placesNow[0], now, nodes, HumanBone.RightToes, HumanBone.RightFoot);
        }

        // Without this node the root's positions stay zero and its turns identity, so the clip
        // moves on the spot.
        Node? root = nodes.GetValueOrDefault(RootName);
        return new HumanClip(
            note.Name, note.Length, turns, places, Positions(animation, root, note.Length, count),
            Rotations(animation, root, note.Length, count))
        {
            Loops = note.Loop,
            Speed = note.Speed,
            LeftFoot = Contacts(note.Left),
            RightFoot = Contacts(note.Right),
            IsGait = note.Loop && TakesStep(note.Left, note.Length) && TakesStep(note.Right, note.Length),
        };
    }

    private static Vector3 Offset(Node node) => GltfReader.Mirror(node.LocalTransform.GetDecomposed().Translation);

    /// <summary>How far the ball of a foot is from its rest, and how the foot stands, as the hips and the leg's bones carry it.</summary>
    private static (Vector3 Place, Quaternion Turn) FootFrom(
        Vector3 hipsWay, ReadOnlySpan<Quaternion> turns, Dictionary<string, Node> nodes, HumanBone toes, HumanBone foot)
    {
        (Vector3 Way, Quaternion Turn) place = Carry(foot, turns);
        // The indexer throws when toes or a leg bone are missing, so unlike fingers these are
        // required.
        Vector3 offset = Offset(nodes[toes.ToString()]);
        return (place.Way + Vector3.Transform(offset, place.Turn) - offset, place.Turn);

        (Vector3 Way, Quaternion Turn) Carry(HumanBone bone, ReadOnlySpan<Quaternion> turns)
        {
            if (bone == HumanBone.Hips)
            {
                return (hipsWay, turns[0]);
            }

            (Vector3 way, Quaternion turn) = Carry(HumanBones.Parent(bone), turns);
            Vector3 own = Offset(nodes[bone.ToString()]);
            // Adds only the shift from rest: the offset as turned by the bones above, less the
            // unturned offset. An offset of (0, -1, 0) turned to (0, 0, -1) adds (0, 1, -1), and
            // with no turns the foot just moves with the hips.
            return (way + Vector3.Transform(own, turn) - own, turn * turns[(int)bone]);
        }
    }

    private static Quaternion[] Rotations(Source.Animation animation, Node? node, float length, int count)
    {
        var turns = new Quaternion[count];
        Array.Fill(turns, Quaternion.Identity);
        if (node != null && animation.FindRotationChannel(node)?.GetRotationSampler().CreateCurveSampler(isolateMemory: true) is { } curve)
        {
            for (int i = 0; i < count; i++)
            {
                Quaternion turn = Rotation.Normalize(GltfReader.Mirror(curve.GetPoint(length * i / (count - 1))));
                // q and -q are one rotation, but HumanPose.Add mixes neighbouring frames by
                // component, and halfway between the two would be zero. Flipping against the
                // previous, already flipped turn keeps the whole row on one side.
                turns[i] = i > 0 && Quaternion.Dot(turn, turns[i - 1]) < 0f ? Quaternion.Negate(turn) : turn;
            }
        }

        return turns;
    }

    private static Vector3[] Positions(Source.Animation animation, Node? node, float length, int count)
    {
        var places = new Vector3[count];
        if (node == null)
        {
            return places;
        }

        // Without a translation track the node keeps its rest offset, so the hips' way from rest
        // comes out as zero.
        Array.Fill(places, Offset(node));
        if (animation.FindTranslationChannel(node)?.GetTranslationSampler().CreateCurveSampler(isolateMemory: true) is { } curve)
        {
            for (int i = 0; i < count; i++)
            {
                // Times run from 0 to exactly the clip's length, even where that is no whole
                // number of thirtieths.
                places[i] = GltfReader.Mirror(curve.GetPoint(length * i / (count - 1)));
            }
        }

        return places;
    }

    /// <summary>
    /// A span is a pair of start and end; a shorter array throws and fails the file.
    /// </summary>
    private static FootContact[] Contacts(float[][] spans) => [.. spans.Select(static span => new FootContact(span[0], span[1]))];

    /// <summary>
    /// The foot must touch the ground at some time and also leave it: in a 1 s clip, contacts of
    /// 0.6 s in total count as a step, 0.97 s as standing.
    /// </summary>
    private static bool TakesStep(float[][] spans, float length) =>
        spans.Length > 0 && spans.Sum(static span => span[1] - span[0]) < length * 0.95f;

    internal sealed record ClipNotes(ClipNote[] Clips);

    internal sealed record ClipNote(string Name, bool Loop, float Length, float Speed, float[][] Left, float[][] Right);

    [JsonSourceGenerationOptions(JsonSerializerDefaults.Web)]
    [JsonSerializable(typeof(ClipNotes))]
    private sealed partial class NotesFormat : JsonSerializerContext;
}
