using System.Globalization;

namespace Tarnwick.Game;

/// <summary>How somebody dead lies, for saved games: a loaded one finds him so.</summary>
public sealed class remains : ComponentPart<ragdollActivator>
{
    private const string Place = "lies", Turn = "lies turned", Pose = "limbs";

    /// <summary>Without the fingers.</summary>
    private const HumanBone LastBone = HumanBone.RightToes;

    internal void write(savedValues kept)
    {
        if (Owner.body.rootMotion.OrNull() is not { } hips || Owner.mainAnimator is not { } figure)
        {
            return;
        }

        kept.put(Place, hips.Position);
        kept.put(Turn, hips.Rotation);
        List<string> limbs = [];
        for (HumanBone bone = HumanBone.Hips + 1; bone <= LastBone; bone++)
        {
            Vector3 turn = figure.Bone(bone).OrNull()?.LocalRotation.ToEuler() ?? Vector3.Zero;
            limbs.Add(string.Create(CultureInfo.InvariantCulture, $"{turn.X:0} {turn.Y:0} {turn.Z:0}"));
        }

        kept.put(Pose, string.Join(',', limbs));
    }

    /// <summary>The body has just been left to physics.</summary>
    internal void read(savedValues kept)
    {
        if (!kept.hasPlace(Place) || Owner.body.rootMotion.OrNull() is not { } hips || Owner.mainAnimator is not { } figure)
        {
            return;
        }

        string[] limbs = kept.text(Pose).Split(',');
        for (int i = 0; i < limbs.Length && HumanBone.Hips + 1 + i <= LastBone; i++)
        {
            float[] turn = [.. limbs[i].Split(' ').Select(readDegrees)];
            if (turn is [var x, var y, var z] && figure.Bone(HumanBone.Hips + 1 + i).OrNull() is { } limb)
            {
                limb.LocalRotation = Rotation.Euler(new Vector3(x, y, z));
            }
        }

        hips.SetPose(kept.vector(Place), kept.turn(Turn));
        Transform.Position = hips.Position;
        Owner.model.startFromHere();
        Owner.body.rigidbodyBodyParts.ForEach(static part => part.OrNull()?.Velocity = Vector3.Zero);
    }

    private static float readDegrees(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float degrees) && float.IsFinite(degrees) ? degrees : 0f;
}
