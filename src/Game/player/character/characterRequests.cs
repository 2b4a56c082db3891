namespace Tarnwick.Game;

/// <summary>Characters that an AI or a click on the ground leads, and what an AI sees of a character.</summary>
public sealed class characterRequests : characterPart
{
    /// <summary>An AI steers through <see cref="Move"/>.</summary>
    public bool usedByAI;

    /// <summary>Off, nobody notices him any more. Whoever fights him already goes on.</summary>
    public bool visibleToAI = true;

    /// <summary>Point-and-click steering leads the character.</summary>
    public bool playerNavMeshEnabled { get; private set; }

    public bool characterControlOverrideActive { get; private set; }

    internal Vector3 navMeshMoveInput { get; private set; }

    /// <summary>A request to move, obeyed from the next step on. A move longer than 1 is shortened in the request itself.</summary>
    public void Move(AINavMeshMoveInfo inputInfo)
    {
        if (inputInfo.moveInput.LengthSquared() > 1f)
        {
            inputInfo.moveInput = inputInfo.moveInput.Normalized();
        }

        navMeshMoveInput = inputInfo.moveInput;
        Owner.leaps.askForJump(inputInfo.jumpInput);
        Owner.facing.setLookInCameraDirectionState(inputInfo.lookAtTarget);
    }

    public void changeControlInputType(bool value)
    {
        usedByAI = value;
        if (value)
        {
            Owner.stick.resetPlayerControllerInput();
        }
    }

    public bool isCharacterUsedByAI() => usedByAI;

    public void setPlayerNavMeshEnabledState(bool state)
    {
        playerNavMeshEnabled = state;
        Owner.activity.occupations.request(nameof(setPlayerNavMeshEnabledState), state ? claims.jumping : claims.none);
        Owner.stick.resetPlayerControllerInput();
    }

    /// <summary>A player takes over this AI character.</summary>
    [ActsOnce]
    public void startOverride() => overrideCharacterControlState(true);

    [ActsOnce]
    public void stopOverride() => overrideCharacterControlState(false);

    public void overrideCharacterControlState(bool state)
    {
        characterControlOverrideActive = state;
        usedByAI = !state;
    }

    public bool isCharacterControlOverrideActive() => characterControlOverrideActive;

    public void setVisibleToAIState(bool state) => visibleToAI = state;

    public bool isCharacterVisibleToAI() => visibleToAI && Owner.activity.isFree(claims.hidden);

    [ActsOnce]
    public void setCharacterStateIcon(string stateName) => Owner.characterStateIconManager?.setCharacterStateIcon(stateName);

    [ActsOnce]
    public void disableCharacterStateIcon() => Owner.characterStateIconManager?.disableCharacterStateIcon();
}
