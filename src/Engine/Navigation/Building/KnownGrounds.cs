using System.Numerics;
using System.Runtime.InteropServices;

namespace Tarnwick.Engine;

/// <summary>
/// The ground of levels that were entered, for whoever enters them again: a player who tries once more, or the next test.
/// </summary>
internal static class KnownGrounds
{
    private static readonly List<((ulong, ulong) Key, Lazy<CutGround> Ground)> Known = [];

    /// <summary>How many stay in memory, those that were asked for last. Large levels take tens of megabytes.</summary>
    public static int Most { get; set; } = 1;

    public static CutGround Of(LevelSurvey survey)
    {
        (ulong, ulong) key = KeyOf(survey);
        while (true)
        {
            Lazy<CutGround> ground = Take(key, survey);
            try
            {
                return ground.Value;
            }
            catch (OperationCanceledException)
            {
                // Whoever made it has left the level. Somebody else may have waited for it.
                lock (Known)
                {
                    Known.RemoveAll(known => known.Ground == ground);
                }

                survey.Ending.ThrowIfCancellationRequested();
            }
        }
    }

    /// <summary>Another level begins, and may need no ground at all.</summary>
    public static void MakeRoom()
    {
        lock (Known)
        {
            Known.RemoveRange(0, Math.Max(0, Known.Count - Most + 1));
        }
    }

    private static Lazy<CutGround> Take((ulong, ulong) key, LevelSurvey survey)
    {
        lock (Known)
        {
            int index = Known.FindIndex(known => known.Key == key);
            Lazy<CutGround> ground = index < 0 ? new Lazy<CutGround>(() => new CutGround(survey)) : Known[index].Ground;
            if (index >= 0)
            {
                Known.RemoveAt(index);
            }

            Known.Add((key, ground));
            Known.RemoveRange(0, Math.Max(0, Known.Count - Most));
            return ground;
        }
    }

    /// <summary>Differs wherever a corner, a place or a rule does.</summary>
    private static (ulong, ulong) KeyOf(LevelSurvey survey)
    {
        var sum = new Sum();
        NavigationRules rules = survey.Rules;
        sum.Add<float>([rules.Cell, rules.Radius, rules.Height, rules.Step, rules.Slope]);
        Dictionary<Mesh, int> met = [];
        foreach (SolidPiece piece in survey.Pieces)
        {
            if (!met.TryGetValue(piece.Mesh, out int number))
            {
                met[piece.Mesh] = number = met.Count;
                sum.Add<Vector3>(piece.Mesh.Vertices);
                sum.Add<int>(piece.Mesh.Triangles);
            }

            sum.Add<Vector3>([piece.Size, piece.Centre, piece.Pose.Position, piece.Scale]);
            sum.Add<Quaternion>([piece.Pose.Rotation]);
            sum.Add<int>([number, piece.Area]);
        }

        foreach (GatePlace gate in survey.Gates)
        {
            sum.Add<Vector3>([gate.Pose.Position, gate.Size]);
            sum.Add<Quaternion>([gate.Pose.Rotation]);
        }

        return sum.Value;
    }

    /// <summary>128 bits made of any number of values, so that two levels never share them by chance.</summary>
    private struct Sum
    {
        private ulong one;
        private ulong other;

        public readonly (ulong, ulong) Value => (one, other);

        public void Add<T>(ReadOnlySpan<T> values)
            where T : unmanaged
        {
            Mix((uint)values.Length);
            foreach (uint part in MemoryMarshal.Cast<T, uint>(values))
            {
                Mix(part);
            }
        }

        private void Mix(uint part)
        {
            one = BitOperations.RotateLeft((one ^ part) * 0x9E3779B97F4A7C15, 29);
            other = (BitOperations.RotateLeft(other, 23) + part + 1) * 0xD6E8FEB86659FD93;
        }
    }
}
