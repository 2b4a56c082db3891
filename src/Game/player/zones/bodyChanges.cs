/*
 * Applies chosen settings to a player: jumps, keys, walking speed, stairs and root motion. A value
 * counts only if its own switch is on; otherwise the player keeps what he has. prepare hands a
 * collider from the parents to the player's habits when walking speed or jumps are to change.
 * changeJumps and changeWalk apply everything of their kind, while changeKeys and changeStairs
 * apply just the settings that isLasting names.
 */
namespace Tarnwick.Game;

/// <summary>How the player jumps and walks, and which keys answer.</summary>
public sealed class bodyChanges : ComponentPart<changePlayerStateOnTriggerSystem>
{
    public bool setJumpEnabledState;
    public bool jumpEnabledState;
    public bool setDoubleJumpState;
    public bool doubleJumpState;
    public bool setPlayerInputActionState;
    public bool playerInputActionState;
    /// <summary>
    /// The group and the action within it, which together choose the keys; findUnknownAction checks
    /// the pair against the level's input manager.
    /// </summary>
    public string multiAxesInputName = "";
    public string axesInputName = "";
    public bool setWalkSpeedValue;
    public float walkSpeedValue;
    public bool setStairsAdherenceValue;
    public float stairsMaxValue = 0.25f;
    public float stairsMinValue = 0.2f;
    public float stairsGroundAdherence = 8f;
    public bool changeRootMotionActive;
    public bool useRootMotionActive = true;

    /// <summary>Something that the character doesn't keep by himself.</summary>
    internal bool isLasting => setPlayerInputActionState || setStairsAdherenceValue || changeRootMotionActive;

    /// <summary>Names that switch no key of any player.</summary>
    internal string? findUnknownAction(NameScope level) =>
        setPlayerInputActionState && level.Find<playerInputManager>() is { } keys && !keys.hasAction(multiAxesInputName, axesInputName)
            ? $"switches no key: players have no action `{axesInputName}` in a group `{multiAxesInputName}`" : null;

    /// <summary>
    /// Asks for the three settings that isLasting leaves out, so each switch belongs to one of the
    /// two groups.
    /// </summary>
    internal void prepare(playerController player)
    {
        if (setWalkSpeedValue || setJumpEnabledState || setDoubleJumpState)
        {
            player.habits.enter(Object.GetInParents<Collider>());
        }
    }

    internal void changeJumps(playerController player)
    {
        if (setJumpEnabledState)
        {
            player.enableOrDisableJump(jumpEnabledState);
        }

        if (setDoubleJumpState)
        {
            player.enableOrDisableDoubleJump(doubleJumpState);
        }

        changeKeys(player);
    }

    internal void changeKeys(playerController player)
    {
        if (setPlayerInputActionState)
        {
            // A character without a playerInputManager is passed over.
            player.Get<playerInputManager>()?.setPlayerInputActionState(playerInputActionState, multiAxesInputName, axesInputName);
        }
    }

    internal void changeWalk(playerController player)
    {
        if (setWalkSpeedValue)
        {
            player.setWalkSpeedValue(walkSpeedValue);
        }

        changeStairs(player);
    }

    /// <summary>
    /// Separate from changeWalk, so that stairs and root motion can be set while the walking speed
    /// stays as it is.
    /// </summary>
    internal void changeStairs(playerController player)
    {
        if (setStairsAdherenceValue)
        {
            player.setStairsValues(stairsMinValue, stairsMaxValue, stairsGroundAdherence);
        }

        if (changeRootMotionActive)
        {
            player.setUseRootMotionActiveState(useRootMotionActive);
        }
    }
}
