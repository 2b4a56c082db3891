using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>Twenty cars that drive in circles over uneven ground. A step may take 0.5 ms.</summary>
internal sealed class StepOfDrivingCars : Allowance
{
    private const int Count = 20;

    private readonly Scene scene = new();

    public StepOfDrivingCars()
    {
        scene.Create("floor", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>().Size = new Vector3(1000f, 1f, 1000f);
        for (int i = 0; i < Count; i++)
        {
            var place = new Vector3(i % 5 * 60f, 0f, i / 5 * 60f);
            scene.Create("bump", place + new Vector3(0f, 0.05f, 4f)).Add<BoxCollider>().Size = new Vector3(6f, 0.1f, 0.5f);
            SceneObject car = scene.Create("car", place + new Vector3(0f, 0.8f, 0f));
            SceneObject hull = scene.Create("hull", car.Transform);
            hull.Transform.LocalPosition = new Vector3(0f, 0.2f, 0f);
            hull.Add<BoxCollider>().Size = new Vector3(1.6f, 0.6f, 3.8f);
            car.Add<Rigidbody>().Mass = 1400f;
            for (int corner = 0; corner < 4; corner++)
            {
                SceneObject hub = scene.Create("wheel", car.Transform);
                hub.Transform.LocalPosition = new Vector3(corner % 2 == 0 ? -0.75f : 0.75f, -0.3f, corner < 2 ? 1.3f : -1.3f);
                Wheel wheel = hub.Add<Wheel>();
                wheel.MotorTorque = corner < 2 ? 0f : 200f;
                wheel.SteerAngle = corner < 2 ? 15f : 0f;
            }
        }

        for (int i = 0; i < 300; i++)
        {
            RunEngine();
        }
    }

    protected override double Seconds => 0.5e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);
}
