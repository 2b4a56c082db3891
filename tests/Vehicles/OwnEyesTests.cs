using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two friends in one vehicle, each of whom looks out of his own eyes.</summary>
public sealed class OwnEyesTests
{
    /// <summary>A motorbike leans with both of them while it stands.</summary>
    [Theory]
    [InlineData("car", "Car", 1f)]
    [InlineData("motorbike", "Motorbike", 0.15f)]
    public void EachLooksOutOfHisOwnHeadAndSeesThatOfHisFriend(string room, string name, float restOfTheDriver)
    {
        using TestGame game = Party.OfTwo(room, new(-20f, 0f, -6f), new(-22f, 0f, -6f));
        vehicleHUDManager hub = game.Get<vehicleHUDManager>(name);
        playerController[] friends = [game.Get<playerController>("Game/Players/Player 1/Character"),
            game.Get<playerController>("Game/Players/Player 2/Character")];
        Array.ForEach(friends, static friend => friend.getPlayerCameraManager()!.changeCameraToThirdOrFirstView(true));
        hub.IKDrivingManager!.setDriverExternally(friends[0].Object);
        friends[1].Transform.Position = hub.Transform.ToWorldPoint(new Vector3(1.2f, 0f, -1.2f));
        game.Run(0.5);
        friends[1].Get<usingDevicesSystem>()!.useDevice();
        game.Run(3);
        Assert.True(hub.IKDrivingManager.isSeated(friends[1].Object));
        foreach (playerController friend in friends)
        {
            Camera eyes = friend.getPlayerCameraManager()!.getMainCamera()!;
            Assert.InRange(Vector3.Distance(eyes.Transform.Position, friend.head!.Position), 0f, 0.3f);
            SkinnedRenderer figure = friend.Object.GetInChildren<SkinnedRenderer>()!;
            Assert.Equal((friend.head, eyes, Vector3.One), (figure.BoneAroundEyes, figure.EyesInBone, friend.head.LocalScale));
        }

        // On one saddle, whoever sits behind looks through the driver's back. The driver himself has nobody before him.
        Assert.Equal(restOfTheDriver, friends[0].Object.GetInChildren<SkinnedRenderer>()!.Opacity, 0.01f);
        Assert.Equal(1f, friends[1].Object.GetInChildren<SkinnedRenderer>()!.Opacity);
    }
}
