/*
 * Checks in one loaded room how the animated body fits itself to its surroundings: soles on uneven
 * ground, a hand on a wall, the head towards a sign. Put places the character, the game runs some
 * seconds so that the pose can settle, and bones are then compared with ranges. xUnit makes a new
 * instance for each test, so each has its own game.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class BodyAndWorldTests : IDisposable
{
    private const string Character = "Game/Players/Player 1/Character";
    private readonly TestGame game = TestGame.Load("body-and-world");

    private Animator Body => game.Get<Animator>(Character);

    [Fact]
    public void BothSolesStandOnWhatIsBelowThem()
    {
        Put(new Vector3(0.1f, 0.15f, -2f), 0f);
        game.Run(2);
        // He is put at a height of 0.15 m, yet the left sole has to come down to about 0 while the
        // right one stays near 0.15.
        Assert.InRange(Sole(HumanBone.LeftFoot), -0.02f, 0.03f);
        Assert.InRange(Sole(HumanBone.RightFoot), 0.13f, 0.18f);
    }

    [Fact]
    public void TheHandNearTheWallLiesOnItAndLeavesForAWeapon()
    {
        Put(new Vector3(-2.4f, 0f, 0f), 0f);
        game.Run(4);
        Vector3 hand = Body.Bone(HumanBone.LeftHand)!.Position;
        Assert.InRange(hand.X, -2.9f, -2.75f);
        Assert.True(hand.Y > 1f, $"The hand hangs at {hand}");

        game.Tap(KeyCode.H);
        game.Run(2);
        Assert.True(Body.Bone(HumanBone.LeftHand)!.Position.X > -2.7f);
    }

    [Fact]
    public void TheHeadTurnsToASignThatItCanSee()
    {
        Put(new Vector3(0f, 0f, -4f), 0f);
        game.Run(3);
        Assert.InRange(HeadYaw(), 25f, 70f);

        Put(new Vector3(0.5f, 0f, 2.5f), 180f);
        game.Run(3);
        Assert.InRange(HeadYaw(), 160f, 200f);
    }

    public void Dispose() => game.Dispose();

    private void Put(Vector3 place, float yaw)
    {
        Transform character = game[Character].Transform;
        character.Position = place;
        character.Rotation = Rotation.Euler(0f, yaw, 0f);
    }

    private float HeadYaw()
    {
        Vector3 look = Body.Bone(HumanBone.Head)!.Forward;
        // Atan2 gives -180 to 180. Shifted to 0 to 360, a head at -170 counts as 190, and the
        // range from 160 to 200 has no break in its middle.
        return (MathF.Atan2(look.X, look.Z) * 180f / MathF.PI + 360f) % 360f;
    }

    /// <summary>The height of the sole, 9 cm below the ankle.</summary>
    private float Sole(HumanBone foot) => Body.Bone(foot)!.Position.Y - 0.09f;
}
