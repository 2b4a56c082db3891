/*
 * Checks that animation made for a humanoid body fits models whose bones are named, turned, scaled
 * or arranged otherwise. Most tests run two figures, or one figure before and after an exchange of
 * its model, and look at where the bones end up. The altered models come from the two builders at
 * the end, which take the "explorer" of a running scene and return a new Model, so the first
 * figure has to exist before the second can be made.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class OtherModelTests
{
    /// <summary>
    /// Mixes several naming habits in one skeleton: plain words, a side after a dot, a prefix
    /// before a colon and a side after an underscore. Bones that aren't listed keep their names,
    /// because the lookup in Estrange falls back to the node's own name.
    /// </summary>
    private static readonly Dictionary<string, string> Names = new()
    {
        ["Hips"] = "pelvis",
        ["LeftUpperLeg"] = "thigh.l",
        ["RightUpperLeg"] = "thigh.r",
        ["LeftLowerLeg"] = "shin.l",
        ["RightLowerLeg"] = "shin.r",
        ["LeftUpperArm"] = "figure:LeftArm",
        ["LeftLowerArm"] = "figure:LeftForeArm",
        ["RightUpperArm"] = "arm_r",
        ["RightLowerArm"] = "forearm_r",
    };

    /// <summary>
    /// Prefixes, spaces, case and the place of the side mustn't matter. Numbered spines count
    /// upwards, so spine_01 is the Spine and spine_02 the Chest, while a node that is no bone, such
    /// as "Armature", has to give null.
    /// </summary>
    [Theory]
    [InlineData("acme:LeftUpLeg", HumanBone.LeftUpperLeg)]
    [InlineData("acmeHips", HumanBone.Hips)]
    [InlineData("acmeRightForeArm", HumanBone.RightLowerArm)]
    [InlineData("Figure01 L Thigh", HumanBone.LeftUpperLeg)]
    [InlineData("Figure01 Pelvis", HumanBone.Hips)]
    [InlineData("upper_arm.R", HumanBone.RightUpperArm)]
    [InlineData("spine_01", HumanBone.Spine)]
    [InlineData("spine_02", HumanBone.Chest)]
    [InlineData("Armature", null)]
    public void UsualNamesOfBonesAreKnown(string name, HumanBone? bone) => Assert.Equal(bone, BoneNames.Find(name));

    /// <summary>
    /// The same body, but made by somebody else: arms hanging at 45 degrees, every bone turned in its own way, other names, in centimetres.
    /// </summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.5f)]
    [InlineData(1f)]
    public void ClipsLookTheSameOnAModelThatRestsOtherwise(float forward)
    {
        using var usual = new Figure();
        using var strange = new Figure(Estrange(Model.Find(usual.Game.Scene, "explorer")!));
        usual.Animator.SetFloat("Forward", forward);
        strange.Animator.SetFloat("Forward", forward);
        // Both games advance by one frame at a time, so the two animators stand at the same moment
        // of their clips when the places are compared. A bone may differ by less than 2 cm, and
        // the message tells which one strayed.
        for (int i = 0; i < 50; i++)
        {
            usual.Game.Frames(1);
            strange.Game.Frames(1);
            foreach (HumanBone bone in Enum.GetValues<HumanBone>())
            {
                float off = Vector3.Distance(usual.Place(bone), strange.Place(bone));
                Assert.True(off < 0.02f, $"{bone} is {off:0.000} m off");
            }
        }

        Assert.True(Rotation.Angle(usual.Animator.GoalRotation(IkGoal.LeftHand), strange.Animator.GoalRotation(IkGoal.LeftHand)) < 1f);
    }

    /// <summary>
    /// The turn of the chest has to reach the head by way of the remaining bones, or the head would
    /// look elsewhere. The null check comes first because a model whose chest was still recognised
    /// would pass without testing anything.
    /// </summary>
    [Fact]
    public void AMissingChestHandsItsTurnOn()
    {
        using var usual = new Figure();
        using var simple = new Figure(WithoutChest(Model.Find(usual.Game.Scene, "explorer")!));
        Assert.Null(simple.Animator.Bone(HumanBone.Chest));
        foreach (Figure figure in new[] { usual, simple })
        {
            figure.Animator.SetFloat("Forward", 1f);
            figure.Game.Run(0.5);
        }

        Quaternion head = usual.Animator.Bone(HumanBone.Head)!.Rotation;
        Assert.True(Rotation.Angle(head, simple.Animator.Bone(HumanBone.Head)!.Rotation) < 0.5f);
    }

    [Fact]
    public void ModelsCanBeExchangedWhileTheFigureWalks()
    {
        using var figure = new Figure();
        figure.Animator.SetFloat("Forward", 0.5f);
        figure.Game.Run(0.5);

        // In the same place.
        Scene scene = figure.Game.Scene;
        // Builds the new model on the object that already carries the running animator, which has
        // to find the new bones by itself.
        Model.Find(scene, "guard")!.Build(figure.Object);
        figure.Game.Run(0.5);
        Assert.True(figure.Place(HumanBone.LeftHand).Y < 1.1f, "the arms hang down");

        // Or brought along by another animator, whose model then hangs below this object; wherever its bones are by now.
        SceneObject other = scene.Create("Other");
        Model.Find(scene, "explorer")!.Build(other);
        Animator donor = other.Add<Animator>();
        donor.CrossFade("Hang", 0f);
        figure.Game.Run(0.1);
        donor.Enabled = false;
        // The donor is switched off first, so that two animators don't move the same bones. With
        // keepPose false its object takes its local pose over below the figure instead of staying
        // where it was in the world.
        other.Transform.SetParent(figure.Object.Transform, keepPose: false);
        figure.Animator.Skeleton = donor.Skeleton;
        figure.Game.Run(0.1);
        // Cuts the figure's own path and the slash after it, so that only the way from the figure
        // to the hips is compared.
        Assert.Equal("Other/Root/Hips", figure.Animator.Bone(HumanBone.Hips)!.Object.Path[(figure.Object.Path.Length + 1)..]);
        Assert.True(figure.Place(HumanBone.LeftHand).Y < 1.1f, "the arms hang down");
    }

    /// <summary>
    /// Rebuilds the model with lowered arms and arbitrary bone axes. It works in the space of the
    /// whole model first and turns the results into local values at the end, so the places of the
    /// joints stay right however the bones are turned.
    /// </summary>
    private static Model Estrange(Model model)
    {
        // Three values for each node in model space: where it lies with lowered arms, the rotation
        // it is given in the new model, and the rotation of the lowered pose without the arbitrary
        // turn. Children build on the last one, so the arbitrary turns don't move them.
        var positions = new Vector3[model.Nodes.Count];
        var turns = new Quaternion[positions.Length];
        var lowered = new Quaternion[positions.Length];
        List<ModelNode> nodes =
            [new ModelNode { Name = "Armature", Parent = -1, Rotation = Rotation.Euler(-90f, 0f, 0f), Scale = new Vector3(0.01f) }];
        // Parents must stand before their children in the list, since a child reads the entries
        // that its parent has just filled.
        for (int i = 0; i < positions.Length; i++)
        {
            ModelNode node = model.Nodes[i];
            Quaternion above = node.Parent < 0 ? Quaternion.Identity : lowered[node.Parent];
            positions[i] = (node.Parent < 0 ? Vector3.Zero : positions[node.Parent]) + Vector3.Transform(node.Position, above);
            lowered[i] = node.Name switch
            {
                "LeftUpperArm" => Rotation.Euler(0f, 0f, 45f),
                "RightUpperArm" => Rotation.Euler(0f, 0f, -45f),
                _ => above,
            };
            // Gives the bones differing axes: node 1 is turned by 37, 71 and 13 degrees, node 2 by
            // 74, 142 and 26. Node 0 gets no turn.
            turns[i] = lowered[i] * Rotation.Euler(i * 37f, i * 71f, i * 13f);
            (Vector3 from, Quaternion back) = node.Parent < 0
                ? (Vector3.Zero, Rotation.Euler(-90f, 0f, 0f).Inverse())
                : (positions[node.Parent], turns[node.Parent].Inverse());
            // Armature takes index 0, so indices move up by one and a root's -1 becomes 0.
            // Positions are multiplied by 100 to cancel Armature's scale of 0.01: an offset of 0.5
            // is stored as 50. The inverse of the parent's rotation, for a root that of Armature,
            // makes both values local.
            nodes.Add(new ModelNode
            {
                Name = Names.GetValueOrDefault(node.Name, node.Name),
                Parent = node.Parent + 1,
                Position = Vector3.Transform(positions[i] - from, back) * 100f,
                Rotation = Rotation.Normalize(back * turns[i]),
            });
        }

        return new Model { Name = "strange", Nodes = nodes };
    }

    /// <summary>
    /// Only renames the chest, so the number of nodes, the parents and the resting pose stay as
    /// they were, and the one difference is that no bone is recognised as the chest.
    /// </summary>
    private static Model WithoutChest(Model model) => new()
    {
        Name = "simple",
        Nodes = [.. model.Nodes.Select(node => new ModelNode
        {
            Name = node.Name == "Chest" ? "Ribs" : node.Name,
            Parent = node.Parent,
            Position = node.Position,
            Rotation = node.Rotation,
        })],
    };
}
