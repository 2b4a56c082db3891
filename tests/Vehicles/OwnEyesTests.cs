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
            Assert.Equal((friend.head.Parent, eyes, Vector3.One), (figure.BoneAroundEyes, figure.EyesInBone, friend.head.LocalScale));
        }

        // On one saddle, whoever sits behind looks through the driver's back. The driver himself has nobody before him.
        Assert.Equal(restOfTheDriver, friends[0].Object.GetInChildren<SkinnedRenderer>()!.OpacityInTheWay, 0.01f);
        Assert.Equal(1f, friends[1].Object.GetInChildren<SkinnedRenderer>()!.OpacityInTheWay);
    }

    /// <summary>Whoever hasn't chosen sees as on foot, and whoever changes that sees so in vehicles, too.</summary>
    [Fact]
    public void TheViewThatSomebodyChoseComesBackWithHisNextRide()
    {
        using TestGame game = Party.OfTwo("training-ground", new(0f, 0f, 0f), new(3f, 0f, 0f));
        const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character";
        Assert.False(ride(Host, changes: 2));
        Assert.True(ride(Host));
        Assert.False(ride(Guest));

        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveCurrentGame(0, false, false, -1, -1);
        menu.continueGame();
        game.Run(0.5);
        Assert.True(ride(Host));

        // To his own eyes, and back.
        game.Tap(KeyCode.V);
        game.Run(0.3);
        game.Tap(KeyCode.V);
        game.Run(0.3);
        Assert.False(ride(Host));

        // Whether he looks out of his own eyes when he gets in.
        bool ride(string who, int changes = 0)
        {
            vehicleHUDManager car = game.Get<vehicleHUDManager>("Buggy");
            car.IKDrivingManager!.setDriverExternally(game[who]);
            game.Run(0.5);
            bool isFirstPerson = car.getVehicleCameraController()!.isFirstPerson;
            for (int i = 0; i < changes; i++)
            {
                car.getVehicleCameraController()!.inputChangeCamera();
                game.Run(0.6);
            }

            car.manualStartOrStopVehicle(false, game[who]);
            game.Run(1);
            Assert.Null(car.getCurrentDriver());
            return isFirstPerson;
        }
    }
}
