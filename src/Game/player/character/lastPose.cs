namespace Tarnwick.Game;

/// <summary>
/// The first picture of a loaded game is the last one of the saved: whoever strikes, reels, runs or points is in the middle of it. Once the
/// world moves on, his limbs go over into what he does now.
/// </summary>
[Order(99)]
internal sealed class lastPose : Component
{
    private const string Pose = "last pose ", Hips = "hips", Turn = "hips turned";
    private const float SecondsToGoOn = 0.25f;

    private List<(Transform Limb, Quaternion Turn)> limbs = [];
    private Vector3 height;
    private float part = 1f;

    internal static void write(savedValues kept, playerController character)
    {
        if (!character.isDown && onlookers.see(character.Transform) && character.animator is { } figure
            && figure.Bone(HumanBone.Hips).OrNull() is { } hips)
        {
            var pose = new savedValues();
            pose.put(Hips, hips.LocalPosition);
            pose.put(Turn, hips.LocalRotation);
            lyingPose.writeLimbs(pose, figure);
            kept.put(Pose, pose);
        }
    }

    internal static void goOn(savedValues kept, playerController character)
    {
        savedValues pose = kept.below(Pose);
        if (pose.hasPlace(Hips) && character.animator is { } figure && figure.Bone(HumanBone.Hips).OrNull() is { } hips)
        {
            lastPose last = character.Object.Add<lastPose>();
            last.limbs = lyingPose.readLimbs(pose, figure);
            last.limbs.Insert(0, (hips, pose.turn(Turn)));
            last.height = pose.vector(Hips);
        }
    }

    protected override void OnAfterFrame()
    {
        part -= Scene.Animation.IsSettling ? 0f : Time.Delta / SecondsToGoOn;
        if (part <= 0f || Get<playerController>()?.isDown == true)
        {
            Scene.Destroy(this);
            return;
        }

        float share = Maths.Ease(part);
        foreach ((Transform limb, Quaternion turn) in limbs)
        {
            if (limb.IsAlive())
            {
                limb.LocalRotation = Rotation.Slerp(limb.LocalRotation, turn, share);
            }
        }

        if (limbs[0].Limb.IsAlive())
        {
            limbs[0].Limb.LocalPosition = Maths.Lerp(limbs[0].Limb.LocalPosition, height, share);
        }
    }
}
