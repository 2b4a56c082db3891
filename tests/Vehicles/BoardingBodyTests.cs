/*
 * Watches the visible body of a character while he boards or leaves a vehicle with E. His driving
 * state changes at once, but his figure needs time to follow, and the tests look at that lag. One
 * follows hips, feet and head frame by frame; the other cuts the movement short and checks that
 * figure and character end up together.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>One sees whoever gets into a vehicle or out of it do so, though he is there at once.</summary>
public sealed class BoardingBodyTests
{
    private const string PlayerPath = "Game/Players/Player 1/Character";

    /// <summary>Neither does he slide there sitting, nor does his head come through a roof.</summary>
    [Theory]
    [InlineData("car", "Car", 1.64f)]
    [InlineData("motorbike", "Motorbike", 9f)]
    [InlineData("hovercraft", "Hovercraft", 9f)]
    [InlineData("jet", "Jet", 9f)]
    public void OneFootComesAfterTheOther(string room, string name, float roof)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(1);
        Animator body = game.Get<Animator>(PlayerPath);
        playerController player = game.Get<playerController>(PlayerPath);
        Transform vehicle = game[name].Transform, head = body.Bone(HumanBone.Head)!, hips = body.Bone(HumanBone.Hips)!;
        float ground = player.Transform.Position.Y;
        foreach (bool getsIn in (ReadOnlySpan<bool>)[true, false])
        {
            int astride = 0;
            Vector3 before = hips.Position;
            // E is down for the first frame; the releases in later frames change nothing.
            game.Scene.Input.Press(KeyCode.E);
            for (int frame = 0; frame < 52; frame++)
            {
                game.Frames(1);
                game.Scene.Input.Release(KeyCode.E);
                Assert.Equal(getsIn, player.driving);
                // A body that jumped to its seat would move much farther than 0.25 between two
                // frames.
                Assert.InRange(Vector3.Distance(before, hips.Position), 0f, 0.25f);
                before = hips.Position;
                float left = Height(HumanBone.LeftFoot), right = Height(HumanBone.RightFoot);
                // Counts the frames in which one foot is up and the other still low: heights of
                // 0.5 and 0.1 count, 0.5 and 0.45 don't.
                astride += MathF.Abs(left - right) > 0.25f && MathF.Min(left, right) < 0.4f ? 1 : 0;
                Vector3 top = vehicle.ToLocalPoint(head.Position);
                // Within 0.7 of the vehicle's middle the head bone plus 0.14 must stay below the
                // roof, in the car thus below 1.5; farther out he is beside it and may stand
                // taller.
                Assert.True(MathF.Abs(top.X) > 0.7f || top.Y + 0.14f < roof, $"{top} in frame {frame}");
            }

            Assert.InRange(astride, 3, 40);
            Vector3 there = hips.Position;
            game.Run(0.5);
            // The movement has to be over after the 52 frames, so half a second more may hardly
            // shift him.
            Assert.InRange(Vector3.Distance(there, hips.Position), 0f, 0.2f);
        }

        float Height(HumanBone foot) => body.Bone(foot)!.Position.Y - ground;
    }

    /// <summary>Whatever comes between, his body is where he is afterwards.</summary>
    [Theory]
    [InlineData("a key")]
    [InlineData("out again")]
    [InlineData("thrown out")]
    [InlineData("destroyed")]
    [InlineData("killed")]
    [InlineData("another place")]
    public void HeCanBeInterrupted(string how)
    {
        using TestGame game = TestGame.Load("car");
        game.Run(1);
        playerController player = game.Get<playerController>(PlayerPath);
        Transform figure = player.characterMeshGameObject!.Transform;
        game.Tap(KeyCode.E);
        game.Frames(5);
        // Makes sure he is still on his way, or there would be nothing to interrupt.
        Assert.True(WayLeft() > 0.2f);
        switch (how)
        {
            case "a key":
                game.Tap(KeyCode.H);
                game.Run(0.2);
                Assert.Equal(0f, WayLeft(), 0.01f);
                break;
            case "out again":
                game.Tap(KeyCode.E);
                break;
            case "thrown out":
                game.Get<vehicleHUDManager>("Car").ejectFromVehicle();
                break;
            case "destroyed":
                game["Car"].Destroy();
                break;
            case "killed":
                ragdollActivator body = game.Get<ragdollActivator>(PlayerPath);
                // Set before he falls, so that he needn't lie long; the wait below ends when the
                // animation has his body again.
                body.timeToGetUp = 0.1f;
                body.die(player.Transform.Position);
                game.Run(0.5);
                body.getUp();
                game.RunUntil(() => !player.isDown && body.currentState == ragdollActivator.ragdollState.animated);
                break;
            default:
                game.Get<vehicleHUDManager>("Car").boarding.letOut(player.Object);
                // The character is moved while his figure is still under way, and it must not stay
                // 30 behind.
                player.Transform.Position += new Vector3(-30f, 0f, 0f);
                break;
        }

        game.Run(3);
        Assert.Equal(0f, WayLeft(), 0.02f);
        // Only the key leaves him in his seat; the other five cases end outside.
        Assert.Equal(how == "a key", player.driving);

        float WayLeft() => Vector3.Distance(figure.Position, player.Transform.Position);
    }
}
