/*
 * Times a frame of twenty cars that circle on one large floor, each with a bump near its start.
 * The constructor builds the scene, lets it run for 500 frames and refuses to go on unless all the
 * cars are moving. After that RunEngine only plays further frames, and the cars keep to what
 * steadyHand told them at its start.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>Twenty cars that drive themselves, each round its own place and over a bump. A step may take 0.5 ms.</summary>
internal sealed class StepOfDrivingCars : Allowance
{
    private const int Count = 20;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });

    public StepOfDrivingCars()
    {
        scene.MakeCurrent();
        scene.Create("floor", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>().Size = new Vector3(1000f, 1f, 1000f);
        for (int i = 0; i < Count; i++)
        {
            // Five cars in a row, 60 units apart: car 7 stands at x = 120, z = 60.
            var place = new Vector3(i % 5 * 60f, 0.1f, i / 5 * 60f);
            // The centre lies at a height of 0.05, so the bump reaches from the floor's top at 0
            // up to 0.1, six units along z from the car.
            scene.Create("bump", place + new Vector3(0f, -0.05f, 6f)).Add<BoxCollider>().Size = new Vector3(6f, 0.1f, 0.5f);
            SceneObject car = scene.Copy(scene.Templates.Find("car")!, place, Quaternion.Identity);
            car.Get<vehicleHUDManager>()!.usedByAI = true;
            car.Add<steadyHand>();
        }

        for (int i = 0; i < 500; i++)
        {
            RunEngine();
        }

        List<carController> cars = [];
        scene.FindAll(cars);
        // Cars that stand still would make a step cheap and the result worthless, so this stops
        // the measurement before it begins.
        if (cars.Count != Count || cars.Exists(static car => car.currentSpeed < 5f))
        {
            throw new InvalidOperationException("A car doesn't drive.");
        }
    }

    protected override double Seconds => 0.5e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);

    /// <summary>Drives in circles.</summary>
    private sealed class steadyHand : Component
    {
        protected internal override void OnStart() =>
            Get<carController>()!.Move(new vehicleAINavMesh.movementInfo { accel = 0.4f, steering = 0.6f });
    }
}
