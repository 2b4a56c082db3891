namespace Tarnwick.Engine;

/// <summary>Tells from a node's name which bone it is, also for models from elsewhere that call it a thigh or a forearm.</summary>
internal static class BoneNames
{
    /// <summary>Parts of names with the left bone they mean; the more special ones come first.</summary>
    private static readonly (string Word, HumanBone Left)[] Limbs =
    [
        ("upperleg", HumanBone.LeftUpperLeg), ("upleg", HumanBone.LeftUpperLeg), ("thigh", HumanBone.LeftUpperLeg),
        ("leg", HumanBone.LeftLowerLeg), ("shin", HumanBone.LeftLowerLeg), ("calf", HumanBone.LeftLowerLeg),
        ("toe", HumanBone.LeftToes), ("ball", HumanBone.LeftToes),
        ("foot", HumanBone.LeftFoot), ("ankle", HumanBone.LeftFoot),
        ("shoulder", HumanBone.LeftShoulder), ("clavicle", HumanBone.LeftShoulder), ("collar", HumanBone.LeftShoulder),
        ("lowerarm", HumanBone.LeftLowerArm), ("forearm", HumanBone.LeftLowerArm), ("elbow", HumanBone.LeftLowerArm),
        ("arm", HumanBone.LeftUpperArm),
        ("thumb", HumanBone.LeftThumb),
        ("hand", HumanBone.LeftHand), ("wrist", HumanBone.LeftHand),
    ];

    private static readonly (string Word, HumanBone Bone)[] Middle =
    [
        ("hips", HumanBone.Hips), ("pelvis", HumanBone.Hips), ("chest", HumanBone.Chest),
        ("spine1", HumanBone.Chest), ("spine2", HumanBone.Chest),

        // Who writes two digits begins with 01.
        ("spine02", HumanBone.Chest), ("spine03", HumanBone.Chest),
        ("spine", HumanBone.Spine), ("neck", HumanBone.Neck), ("head", HumanBone.Head),
    ];

    public static HumanBone? Find(string name)
    {
        if (Enum.TryParse(name, out HumanBone exact) && Enum.IsDefined(exact))
        {
            return exact;
        }

        string lower = name[(name.LastIndexOf(':') + 1)..].ToLowerInvariant();
        string plain = string.Concat(lower.Where(char.IsAsciiLetterOrDigit));
        bool left = IsSide(lower, "left", 'l'), right = IsSide(lower, "right", 'r');
        if (left || right)
        {
            foreach ((string word, HumanBone bone) in Limbs)
            {
                if (plain.Contains(word, StringComparison.Ordinal))
                {
                    return left ? bone : Mirror(bone);
                }
            }

            return null;
        }

        foreach ((string word, HumanBone bone) in Middle)
        {
            // Many tools put the name of the figure before all of them.
            if (plain.StartsWith(word, StringComparison.Ordinal) || plain.EndsWith(word, StringComparison.Ordinal))
            {
                return bone;
            }
        }

        return null;
    }

    private static HumanBone Mirror(HumanBone left) => left switch
    {
        HumanBone.LeftThumb => HumanBone.RightThumb,
        _ => left + 1,
    };

    /// <summary>"LeftArm", "arm_l", "l-arm", "Arm.L" and "Figure L Arm" all stand on the left.</summary>
    private static bool IsSide(string name, string word, char letter) =>
        name.Contains(word, StringComparison.Ordinal)
        || (name.Length > 2 && name[^1] == letter && !char.IsAsciiLetterOrDigit(name[^2]))
        || (name.Length > 2 && name[0] == letter && !char.IsAsciiLetterOrDigit(name[1]))
        || name.Split(' ', '_', '-', '.').Contains(letter.ToString());
}
