/*
 * Gathers the thirteen bones a ragdoll is built from and decides whether they suffice. find is the
 * entry point: unless the level assigns the bones by hand, it has getCharacterBones ask the
 * owner's animator for them, then tests the fields and after them the list. Both are filled in the
 * same pass, so a bone added to one belongs in the other and in checkAllBonesFound.
 */
namespace Tarnwick.Game;

/// <summary>The bones of the model that a ragdoll needs.</summary>
public sealed class boneFinder : ComponentPart<ragdollBuilder>
{
    public Transform? head;
    public Transform? rightElbow;
    public Transform? leftElbow;
    public Transform? rightArm;
    public Transform? leftArm;
    public Transform? middleSpine;
    public Transform? pelvis;
    public Transform? rightHips;
    public Transform? leftHips;
    public Transform? rightKnee;
    public Transform? leftKnee;
    public Transform? rightFoot;
    public Transform? leftFoot;

    /// <summary>The level names the bones; they are not looked up.</summary>
    public bool assignBonesManually;

    [NotLevelData] public List<Transform?> bonesTransforms = [];
    [NotLevelData] public bool canBeCreated;

    public void getCharacterBones()
    {
        // Without an animator the fields and the list keep what they held, and find goes on to
        // judge those.
        if (!Owner.animator.IsAlive())
        {
            Scene.Log.Info("WARNING: animator not assigned");
            return;
        }

        // Emptied first, or a second search would leave twenty-six entries.
        bonesTransforms.Clear();
        pelvis = take(HumanBone.Hips);
        leftHips = take(HumanBone.LeftUpperLeg);
        leftKnee = take(HumanBone.LeftLowerLeg);
        leftFoot = take(HumanBone.LeftFoot);
        rightHips = take(HumanBone.RightUpperLeg);
        rightKnee = take(HumanBone.RightLowerLeg);
        rightFoot = take(HumanBone.RightFoot);
        leftArm = take(HumanBone.LeftUpperArm);
        leftElbow = take(HumanBone.LeftLowerArm);
        rightArm = take(HumanBone.RightUpperArm);
        rightElbow = take(HumanBone.RightLowerArm);
        middleSpine = take(HumanBone.Chest);
        head = take(HumanBone.Head);

        // Adds a missing bone as null too, so the list shows the gap.
        Transform? take(HumanBone bone)
        {
            Transform? found = Owner.animator.Bone(bone);
            bonesTransforms.Add(found);
            return found;
        }
    }

    public bool checkAllBonesFound() =>
        head.IsAlive() && rightElbow.IsAlive() && leftElbow.IsAlive() && rightArm.IsAlive() && leftArm.IsAlive() && middleSpine.IsAlive()
        && pelvis.IsAlive() && rightHips.IsAlive() && leftHips.IsAlive() && rightKnee.IsAlive() && leftKnee.IsAlive() && rightFoot.IsAlive()
        && leftFoot.IsAlive();

    internal bool find()
    {
        // Set anew, so that an earlier refusal doesn't last.
        canBeCreated = true;
        if (!assignBonesManually)
        {
            getCharacterBones();
        }

        if (!checkAllBonesFound())
        {
            Scene.Log.Info(
                "WARNING: not all bones necessary for the new player has been found, assign them manually to make sure all of them are "
                + "configured correctly");
            return false;
        }

        // Matters when the list wasn't just refilled: with bones assigned by hand, an empty list
        // passes, but one dead entry refuses.
        if (bonesTransforms.Exists(static bone => !bone.IsAlive()))
        {
            canBeCreated = false;
            Scene.Log.Info("Some bone is not placed in the ragdollBuilder settings");
        }

        return canBeCreated;
    }
}
