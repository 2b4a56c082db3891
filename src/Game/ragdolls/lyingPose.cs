/*
 * Keeps the pose of a fallen body as saved values and puts it back. The hips are saved with place
 * and rotation in the world, the other bones only with their local rotation, as one text. An
 * entry's position in that text tells its bone, so writing and reading have to go through the
 * bones in the same order.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>How a body lies that was left to physics, for saved games.</summary>
internal static class lyingPose
{
    /// <summary>
    /// Saved games are read by these keys.
    /// </summary>
    private const string Place = "lies", Turn = "lies turned", Pose = "limbs";

    /// <summary>Without the fingers.</summary>
    private const HumanBone LastBone = HumanBone.RightToes;

    internal static void write(savedValues kept, Animator? figure)
    {
        if (figure.OrNull()?.Bone(HumanBone.Hips).OrNull() is not { } hips)
        {
            return;
        }

        kept.put(Place, hips.Position);
        kept.put(Turn, hips.Rotation);
        writeLimbs(kept, figure!);
    }

    internal static void writeLimbs(savedValues kept, Animator figure)
    {
        List<string> limbs = [];
        for (HumanBone bone = HumanBone.Hips + 1; bone <= LastBone; bone++)
        {
            // A missing bone still writes zeros, or all later entries would slip to the wrong
            // bones.
            Vector3 turn = figure.Bone(bone).OrNull()?.LocalRotation.ToEuler() ?? Vector3.Zero;
            // Whole degrees, parted by spaces: "12 0 350". Commas part the bones.
            limbs.Add(string.Create(CultureInfo.InvariantCulture, $"{turn.X:0} {turn.Y:0} {turn.Z:0}"));
        }

        kept.put(Pose, string.Join(',', limbs));
    }

    /// <summary>False where nothing is known.</summary>
    internal static bool read(savedValues kept, Animator? figure)
    {
        // Checked before anything moves, so on false the figure keeps its pose.
        if (!kept.hasPlace(Place) || figure.OrNull()?.Bone(HumanBone.Hips).OrNull() is not { } hips)
        {
            return false;
        }

        foreach ((Transform limb, Quaternion turn) in readLimbs(kept, figure!))
        {
            limb.LocalRotation = turn;
        }

        hips.SetPose(kept.vector(Place), kept.turn(Turn));
        return true;
    }

    internal static List<(Transform Limb, Quaternion Turn)> readLimbs(savedValues kept, Animator figure)
    {
        List<(Transform, Quaternion)> found = [];
        string[] limbs = kept.text(Pose).Split(',');
        // Entry 0 belongs to the bone after the hips. Surplus entries are ignored, and bones
        // without an entry stay as they are.
        for (int i = 0; i < limbs.Length && HumanBone.Hips + 1 + i <= LastBone; i++)
        {
            float[] turn = [.. limbs[i].Split(' ').Select(readDegrees)];
            // An entry without exactly three numbers is skipped, as is a bone the figure lacks.
            if (turn is [var x, var y, var z] && figure.Bone(HumanBone.Hips + 1 + i).OrNull() is { } limb)
            {
                found.Add((limb, Rotation.Euler(new Vector3(x, y, z))));
            }
        }

        return found;
    }

    /// <summary>
    /// What can't be read, or isn't finite, counts as 0: "12 x 30" gives 12, 0 and 30.
    /// </summary>
    private static float readDegrees(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float degrees) && float.IsFinite(degrees) ? degrees : 0f;
}
