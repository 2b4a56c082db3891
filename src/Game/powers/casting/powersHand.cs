namespace Tarnwick.Game;

/// <summary>The hand that casts: where shots start, and where the arm reaches while it aims.</summary>
public sealed class powersHand : ComponentPart<otherPowers>
{
    private const float Reach = 0.56f;

    /// <summary>Degrees.</summary>
    private const float PalmAhead = 165f;

    /// <summary>Degrees by which the fingers point up in first person.</summary>
    private const float PalmTilt = -60f;

    private static readonly Vector3 BehindPalm = new(0f, -0.08f, -0.06f);
    private static readonly Vector3 BeforeCamera = new(0.22f, -0.2f, 0.5f);

    /// <summary>Shown in the hand while it aims.</summary>
    public SceneObject? castingGlow;

    /// <summary>The shoulder's up points to where the arm reaches.</summary>
    private Transform? shoulder;

    /// <summary>In first person and in corners the player sees it before the camera, as long as there is a power in it.</summary>
    internal bool isInView => (isInCorner ? Owner.aim.aimingInThirdPerson : Owner.aim.aimingInFirstPerson)
        && Owner.choice.currentPower != null && Owner.shootsettings.shootZone.IsAlive();

    internal IkGoal limb => isRight ? IkGoal.RightHand : IkGoal.LeftHand;

    /// <summary>The wrist, behind and below what the palm holds.</summary>
    internal Vector3 place => Owner.shootsettings.shootZone!.ToWorldPoint(BehindPalm);

    /// <summary>Fingers up, the palm ahead.</summary>
    internal Quaternion rotation => Owner.shootsettings.shootZone!.Rotation * Rotation.Euler(PalmTilt, 0f, 0f);

    private bool isInCorner => Owner.playerCameraManager is { hasLostFigure: true };

    private bool isRight => Owner.aimsettings.aimSide != otherPowers.sideToAim.Left;

    internal void begin()
    {
        if (Owner.shootsettings.powersList.Count == 0)
        {
            return;
        }

        Animator? figure = Owner.Get<Animator>();
        otherPowers.aimSettings aim = Owner.aimsettings;
        aim.rightHand = aim.rightHand.OrNull() ?? figure?.Bone(HumanBone.RightHand)?.Object;
        aim.leftHand = aim.leftHand.OrNull() ?? figure?.Bone(HumanBone.LeftHand)?.Object;
        Owner.shootsettings.shootZone = Owner.shootsettings.shootZone.OrNull() ?? Scene.Create("Casting Hand", Transform).Transform;
        prepareArm();
        take();
    }

    /// <summary>Shots start from the hand of this side, or from before the camera.</summary>
    internal void take()
    {
        Owner.aimsettings.handActive = (isRight ? Owner.aimsettings.rightHand : Owner.aimsettings.leftHand).OrNull();
        if (Owner.shootsettings.shootZone is not { } start || !start.IsAlive())
        {
            return;
        }

        bool isFirstPerson = Owner.sight.isFirstPerson || isInCorner;
        start.SetParent(isFirstPerson ? Owner.sight.eye : Owner.aimsettings.handActive.OrNull()?.Transform ?? Transform, keepPose: false);
        start.LocalPosition = isFirstPerson
            ? Owner.shootsettings.firstPersonShootPosition.OrNull()?.LocalPosition ?? BeforeCamera : Vector3.Zero;
        start.LocalRotation = Quaternion.Identity;
        Owner.IKSystemManager?.changeArmSide(isRight);
    }

    /// <summary>The arm points where the view does.</summary>
    internal void point()
    {
        castingGlow.OrNull()?.SetActive(Owner.aim.isAimingPower() && Owner.choice.currentPower != null);
        if (!Owner.aim.aimingInThirdPerson || !shoulder.IsAlive())
        {
            return;
        }

        Transform? joint = Owner.Get<Animator>()?.Bone(isRight ? HumanBone.RightUpperArm : HumanBone.LeftUpperArm);
        Vector3 from = joint?.Position ?? Transform.ToWorldPoint(Vector3.UnitY * 1.4f);
        Vector3 to = Owner.sight.find(out RayHit hit) ? hit.Point - from : Owner.sight.eye.Forward;
        Vector3 along = Vector3.Dot(to, Transform.Forward) > 0.3f ? to.Normalized() : Owner.sight.eye.Forward;
        shoulder.SetPose(from, Rotation.Look(-Transform.Up, along));
    }

    /// <summary>Levels may name the arm's goals themselves.</summary>
    private void prepareArm()
    {
        if (Owner.IKSystemManager is not { } body || !body.IsAlive() || body.currentHandIKPos.IsAlive())
        {
            return;
        }

        shoulder = Scene.Create("Casting Arm", Transform).Transform;
        body.currentHandIKPos = make("Hand", 0f, Reach);
        body.rightHandIKPos = make("Right Hand", 0f, Reach);
        body.leftHandIKPos = make("Left Hand", 0f, Reach);
        body.currentElbowIKPos = make("Elbow", 0f, Reach * 0.4f);
        body.rightElbowIKPos = make("Right Elbow", 0.2f, Reach * 0.4f);
        body.leftElbowIKPos = make("Left Elbow", -0.2f, Reach * 0.4f);
    }

    private Transform make(string name, float aside, float ahead)
    {
        Transform made = Scene.Create(name, shoulder).Transform;
        made.LocalPosition = new Vector3(aside, ahead, 0f);
        made.LocalRotation = Rotation.Euler(new Vector3(PalmAhead, 0f, 0f));
        return made;
    }
}
