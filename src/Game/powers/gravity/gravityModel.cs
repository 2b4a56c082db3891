namespace Tarnwick.Game;

/// <summary>The visible model turns about the middle of its character: it tumbles in flight and lies along it.</summary>
public sealed class gravityModel : ComponentPart<gravitySystem>
{
    /// <summary>A third of a second.</summary>
    private const float Speed = 3f;

    /// <summary>Degrees a second about each axis.</summary>
    private const float SpinSpeed = 40f;

    /// <summary>The pivot inside the character about which the model turns. Left out, one is made in its middle.</summary>
    public Transform? gravityCenter;

    /// <summary>The model also tumbles in ordinary falls.</summary>
    public bool randomRotationOnAirEnabled;

    private Transform? figure;
    private Vector3 restPlace;
    private Quaternion restTurn = Quaternion.Identity;
    private Quaternion from = Quaternion.Identity;
    private Quaternion to = Quaternion.Identity;
    private float passed = 1f;
    private Vector3 turnDirection;
    private bool isTilted;

    /// <summary>The model tumbles.</summary>
    public bool turning { get; private set; }

    public Transform getGravityCenter() => gravityCenter.OrNull() ?? Transform;

    /// <summary>Begins to tumble about axes that chance chooses.</summary>
    [ActsOnce]
    public void rotateMeshPlayer()
    {
        if (!turning)
        {
            turning = true;
            turnDirection = new Vector3(Scene.Random.Range(-1, 1), Scene.Random.Range(-1, 1), Scene.Random.Range(-1, 1));
            turnDirection = turnDirection == Vector3.Zero ? Vector3.UnitX : turnDirection;
        }
    }

    /// <summary>Brings the model in line with its character (zero), or with this up.</summary>
    public void checkRotateCharacter(Vector3 normal)
    {
        Transform centre = getGravityCenter();
        if (Maths.Angle(centre.Up, Transform.Up) == 0f && !Owner.ownUp.isUsingRegularGravity())
        {
            return;
        }

        Quaternion goal = normal == Vector3.Zero
            ? Quaternion.Identity : Transform.Rotation.Inverse() * upright.stand(centre.Rotation, normal);
        from = centre.LocalRotation;
        to = goal;
        passed = 0f;
    }

    internal void begin()
    {
        if (!gravityCenter.IsAlive())
        {
            gravityCenter = Scene.Create("Gravity Center", Transform).Transform;
            gravityCenter.LocalPosition = Owner.shape.Centre;
        }

        Transform? bone = Owner.character.animator?.Bone(HumanBone.Hips);
        while (bone != null && bone.Parent != Transform)
        {
            bone = bone.Parent;
        }

        figure = bone;
        if (figure != null)
        {
            (restPlace, restTurn) = (figure.LocalPosition, figure.LocalRotation);
        }
    }

    internal void stopTumbling() => turning = false;

    /// <summary>Softly, with a turn of the whole character.</summary>
    internal void straighten()
    {
        turning = false;
        from = getGravityCenter().LocalRotation;
        to = Quaternion.Identity;
        passed = 0f;
    }

    internal void straightenAtOnce()
    {
        turning = false;
        passed = 1f;
        getGravityCenter().LocalRotation = Quaternion.Identity;
        show();
    }

    internal void advance()
    {
        Transform centre = getGravityCenter();
        if (passed < 1f)
        {
            passed += Time.Delta * Speed;
            centre.LocalRotation = Rotation.Slerp(from, to, Maths.Ease(Maths.Clamp01(passed)));
        }

        if (turning && (randomRotationOnAirEnabled || Owner.power.powerActivated))
        {
            centre.LocalRotation *= Rotation.Euler(turnDirection * (SpinSpeed * Time.Delta));
        }

        show();
    }

    private void show()
    {
        // Whoever lies as a ragdoll has taken the model along.
        if (!figure.IsAlive() || figure.Parent != Transform)
        {
            return;
        }

        Quaternion turn = getGravityCenter().LocalRotation;
        if (!isTilted && MathF.Abs(turn.W) > 0.999999f)
        {
            return;
        }

        isTilted = MathF.Abs(turn.W) <= 0.999999f;
        turn = isTilted ? turn : Quaternion.Identity;
        Vector3 middle = getGravityCenter().LocalPosition;
        figure.LocalPosition = middle + turn.Rotate(restPlace - middle);
        figure.LocalRotation = turn * restTurn;
    }
}
