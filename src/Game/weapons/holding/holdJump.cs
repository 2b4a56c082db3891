namespace Tarnwick.Game;

/// <summary>Throws the weapon up with a jump, and down with the landing.</summary>
public sealed class holdJump : ComponentPart<IKWeaponSystem>
{
    private bool playerOnJumpStart;
    private bool playerOnJumpEnd;
    private bool weaponInJumpStart;
    private bool weaponInJumpEnd;

    public bool jumpingOnProcess { get; private set; }

    public bool weaponUseJumpPositions() => Owner.poses.view.useJumpPositions;

    /// <summary>The character has jumped; the weapon follows as soon as it is off the ground.</summary>
    public void setPlayerOnJumpStartState(bool state) => playerOnJumpStart = state;

    public void setPlayerOnJumpEndState(bool state) => playerOnJumpEnd = state;

    internal void follow(playerWeaponsManager manager)
    {
        if (!Owner.firstPersonWeaponInfo.useJumpPositions)
        {
            return;
        }

        if (playerOnJumpStart && !manager.playerOnGround && !weaponInJumpStart)
        {
            playerOnJumpStart = false;
            Owner.motion.startTo(Owner.poses.first.jumpStartPosition, Owner.firstPersonWeaponInfo.jumpStartMovementSpeed);
            begin(isStart: true);
        }

        if (playerOnJumpEnd && manager.playerOnGround && !weaponInJumpEnd)
        {
            playerOnJumpEnd = false;
            Owner.motion.start(land(Owner.firstPersonWeaponInfo));
            begin(isStart: false);
        }
    }

    /// <summary>Another motion takes its place, such as the kick of a shot.</summary>
    internal void end() => jumpingOnProcess = weaponInJumpStart = weaponInJumpEnd = false;

    /// <summary>What the character did meanwhile is over: nothing of it is made up for later.</summary>
    internal void forget() => playerOnJumpStart = playerOnJumpEnd = false;

    private void begin(bool isStart)
    {
        Owner.run.leave();
        weaponInJumpStart = isStart;
        weaponInJumpEnd = !isStart;
        jumpingOnProcess = true;
    }

    private IEnumerator<Wait> land(IKWeaponSystem.IKWeaponInfo info)
    {
        yield return Wait.For(Owner.motion.glide(Owner.poses.first.jumpEndPosition, info.jumpEndtMovementSpeed));

        yield return Wait.Seconds(info.delayAtJumpEnd);
        end();
        yield return Wait.For(Owner.motion.glide(Owner.poses.carried, info.resetJumpMovementSped));
    }
}
