namespace Tarnwick.Game;

/// <summary>
/// The player's own arms in first person: a second figure below the camera, whose hands hold whatever weapon is in view. Its head is folded
/// away, since the camera looks from there.
/// </summary>
public sealed class firstPersonHands : Component
{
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
                    hold(posed, weapon, hand);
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
            posed.SetGoal(hand.limb, mesh.ToWorldPoint(grip.LocalPosition), mesh.Rotation * grip.LocalRotation, 1f);
        }
    }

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
