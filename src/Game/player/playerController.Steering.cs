namespace Tarnwick.Game;

/// <summary>Characters that an AI or a click on the ground leads, and what an AI sees of a character.</summary>
public sealed partial class playerController
{
    public bool visibleToAI = true;

    private Vector3 navMeshMoveInput;

    /// <summary>Point-and-click steering leads the character.</summary>
    public bool playerNavMeshEnabled { get; internal set; }

    /// <summary>A request to move, obeyed from the next step on. A move longer than 1 is shortened in the request itself.</summary>
    public void Move(AINavMeshMoveInfo inputInfo)
    {
        if (inputInfo.moveInput.LengthSquared() > 1f)
        {
            inputInfo.moveInput = inputInfo.moveInput.Normalized();
        }

        navMeshMoveInput = inputInfo.moveInput;
        jumpInput = inputInfo.jumpInput;
        lookInCameraDirection = inputInfo.lookAtTarget;
    }

    public void changeControlInputType(bool value)
    {
        usedByAI = value;
        if (value)
        {
            resetPlayerControllerInput();
        }
    }

    public bool isCharacterUsedByAI() => usedByAI;

    public void setPlayerNavMeshEnabledState(bool state)
    {
        playerNavMeshEnabled = state;
        resetPlayerControllerInput();
    }

    public void setVisibleToAIState(bool state) => visibleToAI = state;

    public bool isCharacterVisibleToAI() => visibleToAI;

    public void setCharacterStateIcon(string stateName) => characterStateIconManager.OrNull()?.setCharacterStateIcon(stateName);

    public void disableCharacterStateIcon() => characterStateIconManager.OrNull()?.disableCharacterStateIcon();

    /// <summary>Sent by whatever slows the character down.</summary>
    public void setReducedVelocity(float newValue) => animSpeedMultiplier = newValue;

    public void setNormalVelocity() => animSpeedMultiplier = originalAnimationSpeed;
}
