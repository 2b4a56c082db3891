/*
 * Provides the scene that shot tests share: a loaded game, boxes and living targets at height 1,
 * and projectiles started at the same height so that they meet them. A test builds its obstacles,
 * fires with settings from Shot or its own, then advances the game. Disposing the lane disposes
 * the game with it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>An empty hall in which shots fly from its middle along z.</summary>
public sealed class ShotLane : IDisposable
{
    /// <summary>
    /// Game is set by its initializer before this body runs, so Scene can already be used. One
    /// frame passes before any test adds to it.
    /// </summary>
    public ShotLane()
    {
        Scene.Copy(Scene.Templates.Find("surfaces")!);
        Game.Frames(1);
    }

    public TestGame Game { get; } = TestGame.Load("empty");

    public Scene Scene => Game.Scene;

    /// <summary>A shot as most weapons fire it.</summary>
    public static projectileInfo Shot(float speed = 100f, float damage = 10f) => new()
    {
        projectileSpeed = speed,
        projectileDamage = damage,
        targetToDamageLayer = LayerMask.Everything,
        targetForScorchLayer = LayerMask.Everything,
        scorchRayCastDistance = 2f,
        useDisableTimer = true,
        noImpactDisableTimer = 2f,
        impactDisableTimer = 0.1f,
    };

    public projectileSystem Fire(projectileInfo shot, string template = "bullet", float x = 0f)
    {
        projectileSystem projectile =
            projectileSystem.create(Scene.Templates.Find(template)!, new Vector3(x, 1f, 0f), Quaternion.Identity)!;
        // The settings go in before the caller can run a frame.
        projectile.setProjectileInfo(shot);
        return projectile;
    }

    public health Target(float z, float thickness = 0.4f, float hitPoints = 100f, float x = 0f)
    {
        SceneObject made = Box(z, thickness, x);
        return made.Add<health>(health => health.healthAmount = hitPoints);
    }

    /// <summary>
    /// The given z is the middle of the box: at z 10 with a thickness of 0.4, the near face lies at
    /// 9.8.
    /// </summary>
    public SceneObject Box(float z, float thickness, float x = 0f)
    {
        SceneObject made = Scene.Create("Box", new Vector3(x, 1f, z));
        made.Add<BoxCollider>(box => box.Size = new Vector3(1f, 1f, thickness));
        return made;
    }

    public void Dispose() => Game.Dispose();
}
