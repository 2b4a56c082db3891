using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Who pushes uphill along a bank that is too steep for him bumps into it again and again. The picture doesn't tremble with him.
/// </summary>
public sealed class SteadyEyeTests
{
    [Theory]
    [InlineData(24.1f, 1f, 15.4f, 33f, false)]
    [InlineData(-39.8f, 1f, -5.4f, 110f, false)]
    [InlineData(-40.9f, 0.3f, -30.9f, 245f, true)]
    public void ABankBesideTheWayDoesNotShakeIt(float x, float y, float z, float yaw, bool isFirstPerson)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        rig.changeCameraToThirdOrFirstView(isFirstPerson);
        game["Game/Players/Player 1/Character"].Transform.SetPose(new Vector3(x, y + 0.05f, z), Rotation.Euler(0f, yaw, 0f));
        rig.Transform.Rotation = Rotation.Euler(0f, yaw, 0f);
        game.FrameLength = 1.0 / 60.0;
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.W);
        if (isFirstPerson)
        {
            game.Scene.Input.Press(KeyCode.LeftShift);
        }

        game.Run(0.5);
        Vector3[] places = new Vector3[150];
        for (int i = 0; i < places.Length; i++)
        {
            game.Frames(1);
            places[i] = rig.mainCamera!.Transform.Position;
        }

        // Changes of speed that don't last: what the eye takes for trembling.
        float[] shakes = [.. Enumerable.Range(3, places.Length - 3)
            .Select(i => (places[i] - (3f * places[i - 1]) + (3f * places[i - 2]) - places[i - 3]).Length()).Order()];
        Assert.InRange(shakes[shakes.Length * 8 / 10], 0f, 0.009f);
    }
}
