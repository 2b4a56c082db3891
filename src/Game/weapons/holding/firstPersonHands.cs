namespace Tarnwick.Game;

/// <summary>
/// The player's own arms in first person: a second figure below the camera, whose hands hold whatever weapon is in view. Its head is folded
/// away, since the camera looks from there.
/// </summary>
public sealed class firstPersonHands : Component
{
    /// <summary>Where the right elbow points, as seen from the figure: down, out of the view.</summary>
    public Vector3 elbowPlace = new(0.25f, 0f, -0.1f);

    [Partner] public playerWeaponsManager? weaponsManager;
    [Partner] public Animator? animator;

    private readonly List<Renderer> renderers = [];
    private bool isShown = true;

    protected override void OnStart()
    {
        Object.GetInChildren(renderers, includeInactive: true);
        if (animator.OrNull()?.Bone(HumanBone.Neck) is { } neck)
        {
            neck.LocalScale = Vector3.Zero;
        }

        show(false);
    }

    protected override void OnFrame() => show(weaponsManager.IsAlive() && weaponsManager.isFirstPersonActive() && weaponsManager.weaponsList.Exists(isInView));

    protected override void OnPose(Animator posed)
    {
        if (!isShown || !weaponsManager.IsAlive())
        {
            return;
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
                    }
                }
            }
        }
    }

    private static bool isInView(IKWeaponSystem weapon) => weapon.IsAlive() && (weapon.carrying || weapon.moving);

    /// <summary>The grip as the swaying mesh has it.</summary>
    private static void hold(Animator posed, IKWeaponSystem weapon, IKWeaponSystem.IKWeaponsPosition hand)
    {
        if (hand.position.OrNull() is { } grip && weapon.mesh.OrNull() is { } mesh)
        {
            Transform still = weapon.weaponTransform;
            posed.SetGoal(hand.limb, mesh.ToWorldPoint(still.ToLocalPoint(grip.Position)), mesh.Rotation * still.Rotation.Inverse() * grip.Rotation, 1f);
        }
    }

    private void bend(Animator posed, bool isRight) => posed.SetHint(
        isRight ? IkHint.RightElbow : IkHint.LeftElbow, Transform.ToWorldPoint(elbowPlace with { X = isRight ? elbowPlace.X : -elbowPlace.X }), 1f);

    private void show(bool state)
    {
        if (state == isShown)
        {
            return;
        }

        isShown = state;
        animator.OrNull()?.Enabled = state;
        foreach (Renderer renderer in renderers)
        {
            renderer.Enabled = state;
            renderer.CastsShadow = false;
            renderer.Object.SetLayer(weaponsManager.OrNull()?.weaponsLayer ?? "Default");
        }
    }
}
