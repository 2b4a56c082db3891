namespace Tarnwick.Game;

/// <summary>
/// The player's own arms in first person: the character's figure once more, below the camera, whose hands hold the weapon in view, or the
/// thing that it carries, hold on to ledges, cast powers, strike, and reach for what he uses. Its head is folded away, since the camera
/// looks from there. With the back in a corner they shoot, cast and strike in third person, too.
/// </summary>
public sealed class firstPersonHands : Component
{
    /// <summary>Metres from the middle of a ledge to each hand.</summary>
    private const float HalfGrip = 0.24f;

    /// <summary>Degrees from the middle of his picture to a ledge: he sees his hands on it, and later on only his arms.</summary>
    private const float SeesHands = 32f;
    private const float SeesArms = 44f;

    /// <summary>Degrees of each joint of the fingers.</summary>
    private const float Fist = 75f;

    /// <summary>Where the right elbow points, as seen from the figure: down, out of the view.</summary>
    public Vector3 elbowPlace = new(0.25f, 0f, -0.1f);

    /// <summary>Where a right hand hangs that has nothing to do, as seen from the figure: out of the view, too.</summary>
    public Vector3 idlePlace = new(0.3f, 0.8f, 0f);

    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKManager { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }

    private readonly List<Renderer> renderers = [];
    private closeCombatSystem? fists;
    private otherPowers? powers;
    private climbLedgeSystem? climber;
    private closingHand? left;
    private closingHand? right;

    private bool isShown = true;

    protected override void OnStart()
    {
        fists = weaponsManager?.Get<closeCombatSystem>();
        powers = weaponsManager?.Get<otherPowers>();
        climber = weaponsManager?.Get<climbLedgeSystem>();
        wearFigure();
        Object.GetInChildren(renderers, includeInactive: true);
        (left, right) = (new closingHand(animator, isRight: false), new closingHand(animator, isRight: true));
        if ((animator?.Bone(HumanBone.Neck) ?? animator?.Bone(HumanBone.Head)) is { } neck)
        {
            neck.LocalScale = Vector3.Zero;

            // What the collar shares with the neck would stand up into the picture.
            neck.Position -= Transform.Up * 0.2f;
        }

        show(false);
    }

    /// <summary>Whoever takes something into his hands boxes no longer.</summary>
    private blowsInView? blow => fists.OrNull()?.view is { isOnGuard: true } view && !hasHandsFull ? view : null;

    /// <summary>Feet strike whatever the hands hold.</summary>
    private blowsInView? kick =>
        fists.OrNull()?.view is { isInView: true, limb: IkGoal.LeftFoot or IkGoal.RightFoot } view ? view : null;

    private bool hasHandsFull =>
        cast != null || ledge != null || load is { areOnThing: true } || hasWeaponInView();

    private bool areAtWork => hasHandsFull || blow != null || reach != null;

    private powersHand? cast => powers.OrNull()?.hand is { isInView: true } hand ? hand : null;

    private bool isFirstPerson => weaponsManager.IsAlive() && weaponsManager.isFirstPersonActive();

    private carryingHands? load => isFirstPerson ? IKManager?.carrying : null;

    private touchingHand? reach => isFirstPerson && IKManager?.touching is { isBeforeEyes: true } hand && !hasHandsFull ? hand : null;

    private ledgeGrip? ledge => isFirstPerson && climber.OrNull()?.grip is { isHolding: true } grip ? grip : null;

    protected override void OnFrame()
    {
        float opacity = ledge is { } grip ? findOpacity(grip) : 1f;
        show((isFirstPerson || weaponsManager is { corner.isHere: true }) && opacity > 0f && areAtWork);
        for (int i = 0; i < renderers.Count && isShown; i++)
        {
            renderers[i].Opacity = opacity;
        }
    }

    /// <summary>Whoever hangs there and looks about would have his upper arms before his eyes.</summary>
    private float findOpacity(ledgeGrip grip)
    {
        if (weaponsManager?.view.eyes is not { } eyes)
        {
            return 1f;
        }

        float angle = Maths.Angle(eyes.Transform.Forward, grip.edge - eyes.Transform.Position);
        return Maths.Clamp01((SeesArms - angle) / (SeesArms - SeesHands));
    }

    protected override void OnPose(Animator posed)
    {
        if (!isShown || !weaponsManager.IsAlive())
        {
            return;
        }

        // On a gun the fingers lie as they are.
        left?.open();
        right?.open();
        rest(posed, IkGoal.LeftHand);
        rest(posed, IkGoal.RightHand);
        if (cast is { } casting)
        {
            posed.SetGoal(casting.limb, casting.place, casting.rotation, 1f);
            bend(posed, casting.limb == IkGoal.RightHand);
        }

        if (blow is { } striking)
        {
            box(posed, striking, IkGoal.LeftHand);
            box(posed, striking, IkGoal.RightHand);
        }

        if (reach is { } reaching && weaponsManager.view.eyes is { } eyes)
        {
            (Vector3 place, Quaternion rotation) = reaching.reachBefore(eyes.Transform);
            posed.SetGoal(IkGoal.RightHand, place, rotation, 1f);
            bend(posed, isRight: true);
        }

        if (kick is { } kicking)
        {
            posed.SetGoal(kicking.limb, kicking.placeOf(kicking.limb), kicking.rotationOf(kicking.limb), 1f);
        }

        if (ledge is { } grip)
        {
            holdOn(posed, grip, IkGoal.LeftHand, -HalfGrip);
            holdOn(posed, grip, IkGoal.RightHand, HalfGrip);
        }

        if (load is { areOnThing: true } carrying)
        {
            foreach (grabObjects.handInfo hand in carrying.hands)
            {
                if (hand.useHand && hand.handTransform.IsAlive())
                {
                    posed.SetGoal(hand.IKGoal, hand.handTransform.Position, hand.handTransform.Rotation, 1f);
                    bend(posed, hand.IKGoal == IkGoal.RightHand);
                }
            }
        }

        foreach (IKWeaponSystem weapon in weaponsManager.weaponsList)
        {
            if (isInView(weapon))
            {
                foreach (IKWeaponSystem.IKWeaponsPosition hand in weapon.hands.held)
                {
                    if (hand.handUsedInWeapon)
                    {
                        hold(posed, weapon, hand);
                        bend(posed, hand.limb == IkGoal.RightHand);
                        if (!weapon.canAimInFirstPerson)
                        {
                            fingersOf(hand.limb)?.close(Fist);
                        }
                    }
                }
            }
        }
    }

    protected override void OnAfterFrame()
    {
        if (isShown)
        {
            left?.bend();
            right?.bend();
        }
    }

    private void box(Animator posed, blowsInView blows, IkGoal hand)
    {
        posed.SetGoal(hand, blows.placeOf(hand), blows.rotationOf(hand), 1f);
        bend(posed, hand == IkGoal.RightHand);
        fingersOf(hand)?.close(Fist);
    }

    /// <summary>The fingers reach up to the edge: what lies on top of it would be seen through the wall.</summary>
    private static void holdOn(Animator posed, ledgeGrip grip, IkGoal hand, float side) => posed.SetGoal(
        hand, grip.edge + Vector3.Transform(new Vector3(side, -0.15f, -0.06f), grip.playerTargetRotation),
        grip.playerTargetRotation * Rotation.Euler(-75f, 0f, 0f), 1f);

    private closingHand? fingersOf(IkGoal hand) => hand == IkGoal.RightHand ? right : left;

    /// <summary>Players may be made of another model than the one that levels know.</summary>
    private void wearFigure()
    {
        SceneObject? body = weaponsManager?.Get<playerController>()?.characterMeshGameObject;
        if (body.OrNull()?.GetInParents<ModelInstance>()?.Model is { } figure && Object.Get<ModelInstance>()?.Model != figure)
        {
            float height = neckHeight();
            figure.Build(Object);
            Transform.LocalPosition += new Vector3(0f, height - neckHeight(), 0f);
        }
    }

    private float neckHeight() =>
        HumanSkeleton.Find(Transform)?.Bone(HumanBone.Neck) is { } neck ? Transform.ToLocalPoint(neck.Position).Y : 0f;

    private bool hasWeaponInView()
    {
        foreach (IKWeaponSystem weapon in weaponsManager!.weaponsList)
        {
            if (isInView(weapon))
            {
                return true;
            }
        }

        return false;
    }

    private bool isInView(IKWeaponSystem weapon) => weapon.IsAlive()
        && (isFirstPerson ? weapon.carrying || weapon.moving : weaponsManager!.corner.of(weapon) != null);

    /// <summary>The grip as the swaying mesh has it.</summary>
    private void hold(Animator posed, IKWeaponSystem weapon, IKWeaponSystem.IKWeaponsPosition hand)
    {
        if (hand.position.OrNull() is { } grip && (weaponsManager!.corner.of(weapon)?.Transform ?? weapon.mesh.OrNull()) is { } mesh)
        {
            Transform still = weapon.weaponTransform;
            posed.SetGoal(hand.limb, mesh.ToWorldPoint(still.ToLocalPoint(grip.Position)),
                mesh.Rotation * still.Rotation.Inverse() * grip.Rotation, 1f);
        }
    }

    /// <summary>Until something below asks for this hand.</summary>
    private void rest(Animator posed, IkGoal hand) => posed.SetGoal(
        hand, Transform.ToWorldPoint(idlePlace with { X = hand == IkGoal.RightHand ? idlePlace.X : -idlePlace.X }),
        Transform.Rotation * Rotation.Look(-Vector3.UnitY, Vector3.UnitZ), 1f);

    private void bend(Animator posed, bool isRight) => posed.SetHint(
        isRight ? IkHint.RightElbow : IkHint.LeftElbow,
        Transform.ToWorldPoint(elbowPlace with { X = isRight ? elbowPlace.X : -elbowPlace.X }), 1f);

    private void show(bool state)
    {
        if (state == isShown)
        {
            return;
        }

        isShown = state;
        animator?.Enabled = state;
        foreach (Renderer renderer in renderers)
        {
            renderer.Enabled = state;
            renderer.SeenOnlyBy = weaponsManager?.view.eyes;
            renderer.Object.SetLayer(weaponsManager?.weaponsLayer ?? "Default");
        }
    }
}
