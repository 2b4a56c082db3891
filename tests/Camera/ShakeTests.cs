/*
 * Sets off camera shakes in the world and checks what reaches the headBob of a camera. Shake puts
 * the character at a given distance from the blast, fires it and returns the widest swing of the
 * view. The scene's lamp serves as a witness: it is lit while the blast's shake runs, so tests
 * read from it whether that shake has begun, ended or been forgotten.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Shakes that come from the world.</summary>
public sealed class ShakeTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("shakes");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ShakesThoseWhoAreNearAndTheNearerTheMore()
    {
        float near = Shake(1f), half = Shake(5f);
        Assert.InRange(near, 0.5f, 6f);
        Assert.InRange(half, near * 0.2f, near * 0.9f);
        Assert.Equal(0f, Shake(11f), 0.01f);
    }

    /// <summary>Whichever of the two begins first.</summary>
    [Fact]
    public void ACameraKnowsTheShakesOfItsScene()
    {
        headBob old = game.Scene.Find<headBob>()!;
        externalShakeListManager all = game.Scene.Create("Shakes").Add<externalShakeListManager>();
        all.externalShakeInfoList.Add(new externalShakeInfoListElement { name = "Quake" });
        game.Frames(2);
        headBob late = game.Scene.Create("Late Camera").Add<headBob>();
        game.Frames(2);
        // One camera is there before the list and one comes after it. Single also fails if a
        // camera was given the entry twice.
        Assert.Equal(["Quake", "Quake"], ((headBob[])[old, late]).Select(static camera => camera.externalShakeInfoList.Single().name));
    }

    /// <summary>The lamp that shines while it shakes goes out, though a shot's shake took over.</summary>
    [Fact]
    public void AShakeThatAnotherTakesOverStillEnds()
    {
        game["Player/Character"].Transform.Position = new Vector3(0f, 0f, -1f);
        game.Run(1);
        game.Get<externalCameraShakeSystem>("Blast").setCameraShake();
        game.Frames(3);
        Assert.True(game.Get<Light>("Signal/Lamp").Enabled);
        game.Scene.Find<headBob>()!.setShotShakeState(new IKWeaponSystem.weaponShotShakeInfo { shotForce = 1f, shakeDuration = 0.1f });
        game.Run(4);
        Assert.False(game.Get<Light>("Signal/Lamp").Enabled);
    }

    [Fact]
    public void WhatWasSwitchedOffMeanwhileShakesNoMore()
    {
        headBob camera = game.Scene.Find<headBob>()!;
        camera.setShotShakeState(new IKWeaponSystem.weaponShotShakeInfo { shotForce = 1f, shakeDuration = 2f });
        game.Frames(3);
        Assert.True(camera.externalShakingActive);
        // No frame passes between off and on, so the shake has to be cleared by the switching
        // itself. Its 2 seconds have hardly begun and can't have run out.
        camera.Object.SetActive(false);
        camera.Object.SetActive(true);
        Assert.False(camera.externalShakingActive);
    }

    /// <summary>Nobody hears of it when he fires for the next time.</summary>
    [Fact]
    public void AShakeThatMovesNoCameraIsForgotten()
    {
        game["Player/Character"].Transform.Position = new Vector3(0f, 0f, -1f);
        game.Run(1);
        headBob camera = game.Scene.Find<headBob>()!;
        camera.externalShakeEnabled = false;
        game.Get<externalCameraShakeSystem>("Blast").setCameraShake();
        game.Run(1);
        camera.externalShakeEnabled = true;
        // A blast kept for later would start along with this shot and light the lamp.
        camera.setShotShakeState(new IKWeaponSystem.weaponShotShakeInfo { shotForce = 1f, shakeDuration = 0.1f });
        Assert.False(game.Get<Light>("Signal/Lamp").Enabled);
    }

    /// <summary>Degrees that the view leaves its rest, at a distance from the blast.</summary>
    private float Shake(float distance)
    {
        game["Player/Character"].Transform.Position = new Vector3(0f, 0f, -distance);
        // Gives the shake of an earlier call time to die down, as three calls share one game. The
        // lamp must be out before the next blast, or its light would prove nothing.
        game.Run(3);
        Light signal = game.Get<Light>("Signal/Lamp");
        Assert.False(signal.Enabled);
        game.Get<externalCameraShakeSystem>("Blast").setCameraShake();
        game.Frames(2);
        Assert.Equal(distance < 10f, signal.Enabled);
        Transform view = game.Scene.Find<playerCamera>()!.mainCamera!.Transform;
        float most = 0f;
        for (int i = 0; i < 50; i++)
        {
            game.Frames(1);
            // A shake swings back through its rest, so a single reading could be near 0 by chance.
            // The largest of 50 counts.
            most = MathF.Max(most, Rotation.Angle(Quaternion.Identity, view.LocalRotation));
        }

        return most;
    }
}
