/*
 * Gives the controller, camera, gravity, weapons and other components of one character the same
 * Enabled state in one call. The collider is switched before them and one of the two events is
 * raised after them, so its listeners find the components already switched. Nothing remembers the
 * last state: a repeated call does it all again, event included.
 */
namespace Tarnwick.Game;

/// <summary>Switches everything that makes a character off at once, and on again.</summary>
public sealed class componentSwitches : ComponentPart<playerStatesManager>
{
    public SceneEvent eventToEnableComponents = new();
    public SceneEvent eevntToDisableComponents = new();

    public void setAllControllerComponentsState(bool state)
    {
        Owner.playerManager?.setMainColliderState(state);
        if (!state)
        {
            // Nothing would stop him any more.
            Owner.playerManager?.setPlayerVelocityToZero();
        }

        set(Owner.playerManager, state);
        set(Owner.playerCameraManager, state);
        set(Owner.gravityManager, state);
        set(Owner.powersManager, state);
        // Health is only told of the change; its own Enabled is not set here.
        Owner.playerManager?.healthManager?.checkIfEnabledStateCanChange(state);
        set(Owner.usingDevicesManager, state);
        set(Owner.combatManager, state);
        set(Object.Get<ragdollActivator>(), state);
        set(Object.Get<footStepManager>(), state);
        set(Owner.IKSystemManager, state);
        set(Owner.weaponsManager, state);
        set(Owner.damageInScreenManager, state);
        set(Object.Get<upperBodyRotationSystem>(), state);
        set(Object.Get<findObjectivesSystem>(), state);
        set(Object.Get<playerNavMeshSystem>(), state);
        (state ? eventToEnableComponents : eevntToDisableComponents).Raise();
    }

    private static void set(Component? component, bool state)
    {
        // Not every character has all of these, so a missing or destroyed component is passed
        // over.
        if (component.IsAlive())
        {
            component.Enabled = state;
        }
    }
}
