/*
 * Puts a player into each kind of vehicle and checks his limbs, the picture and how he comes out
 * when ejected. Most tests load a room and go through GetIn, which presses E and waits until the
 * vehicle is driven. The one about beginning at the wheel builds its scene from text instead, as
 * the seat has to be taken while the game starts. Heights are compared with one noted earlier in
 * the same game, so the rooms may lie at any level.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class DriverSeatTests
{
    /// <summary>Wheels, levers and pedals are where a driver's hands and feet come to.</summary>
    [Theory]
    [InlineData("car", "Car")]
    [InlineData("motorbike", "Motorbike")]
    [InlineData("hovercraft", "Hovercraft")]
    [InlineData("flyer", "Flyer")]
    [InlineData("jet", "Jet")]
    [InlineData("ball", "Gun Seat")]
    public void ADriverReachesEverything(string room, string vehicle)
    {
        using var game = TestGame.Load(room);
        SceneObject player = game["Game/Players/Player 1/Character"];
        // GetIn presses E where the player stands, so here he is first put within reach of the gun
        // seat.
        if (room == "ball")
        {
            player.Transform.Position = game[vehicle].Transform.Position + new Vector3(-1.2f, 0f, 0f);
        }

        game.GetIn<vehicleKind>(vehicle);
        game.Run(2);
        Animator body = player.Get<Animator>()!;
        // Only the first seat's entry is checked, the one that GetIn fills.
        foreach (IKDrivingSystem.IKDrivingPositions limb in game.Get<IKDrivingSystem>(
            $"{vehicle}/Seats").IKVehiclePassengersList[0].IKDrivingPos)
        {
            // The two enums are joined by name: a limb without a bone of the same name makes Parse
            // throw, and the test fails.
            HumanBone bone = Enum.Parse<HumanBone>(limb.limb.ToString());
            Assert.InRange(Vector3.Distance(body.Bone(bone)!.Position, limb.position!.Position), 0f, 0.02f);
        }
    }

    /// <summary>Nobody saw him get in: the picture doesn't come from where he never stood.</summary>
    [Fact]
    public void WhoBeginsAtTheWheelIsShownThereAtOnce()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -30] } } },
            {
              "template": "car", "name": "Car", "position": [0, 0.1, 0],
              "inside": { "Seats": { "IKDrivingSystem": { "startGameInThisVehicle": true, "playerForVehicle": "Game/Players/Player/Character" } } },
            },
            """);
        Transform picture = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!.Transform;
        // Four frames in, a picture that still had to travel from the player's place 30 m away
        // would be far from its later position.
        game.Frames(4);
        Vector3 first = picture.Position;
        game.Run(2);
        Assert.InRange(Vector3.Distance(first, picture.Position), 0f, 0.5f);
    }

    /// <summary>At rest and in motion: above the vehicle, down again, and on.</summary>
    [Theory]
    [InlineData("car", "Car")]
    [InlineData("motorbike", "Motorbike")]
    [InlineData("hovercraft", "Hovercraft")]
    [InlineData("hoverboard", "Hoverboard")]
    [InlineData("flyer", "Flyer")]
    [InlineData("jet", "Jet")]
    [InlineData("ball", "Ball")]
    public void WhoeverIsEjectedLandsUnhurt(string room, string vehicle)
    {
        // Each duration gets a game of its own, so the second ejection doesn't start from where
        // the first one ended.
        foreach (float secondsOfDriving in (ReadOnlySpan<float>)[0f, 2f])
        {
            using var game = TestGame.Load(room);
            game.GetIn<vehicleKind>(vehicle);
            game.Hold(secondsOfDriving, KeyCode.W);
            playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
            // The height is taken in the seat after the drive, so a flyer's climb isn't counted as
            // part of the throw.
            float start = player.Transform.Position.Y, top = start;
            game.Get<vehicleHUDManager>(vehicle).ejectFromVehicle();
            for (int i = 0; i < 200; i++)
            {
                game.Frames(1);
                top = MathF.Max(top, player.Transform.Position.Y);
            }

            Assert.InRange(top - start, 2f, 6f);
            Assert.True(player.playerOnGround);
            Assert.Equal(player.Get<health>()!.maxhealthAmount, player.Get<health>()!.healthAmount);
        }
    }

    /// <summary>On the roof a friend would stand for good: no way leads down for him.</summary>
    [Fact]
    public void WhoeverIsEjectedFromAStandingCarLandsBesideIt()
    {
        using var game = TestGame.Load("car");
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        // Measured on foot before he gets in: standing on the roof would put him well above the
        // 0.3 m allowed.
        float ground = player.Transform.Position.Y;
        game.GetIn<vehicleKind>("Car");
        game.Get<vehicleHUDManager>("Car").ejectFromVehicle();
        game.Frames(200);
        Assert.True(player.playerOnGround);
        Assert.InRange(player.Transform.Position.Y, ground - 0.3f, ground + 0.3f);
    }
}
