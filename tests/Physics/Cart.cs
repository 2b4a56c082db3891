using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>A plain car of 1,400 kg on four wheels, for tests of the wheels themselves.</summary>
internal sealed class Cart
{
    /// <summary>Metres from the ground to the object of a car that stands.</summary>
    public const float Height = 0.8f;

    public Cart(Scene scene, Vector3 ground, Vector3? up = null)
    {
        Quaternion turn = Rotation.FromTo(Vector3.UnitY, up ?? Vector3.UnitY);
        SceneObject place = scene.Create("Cart", ground + Vector3.Transform(new Vector3(0f, Height, 0f), turn));
        place.Transform.Rotation = turn;
        SceneObject hull = scene.Create("Hull", place.Transform);
        hull.Transform.LocalPosition = new Vector3(0f, 0.2f, 0f);
        hull.Add<BoxCollider>().Size = new Vector3(1.6f, 0.6f, 3.8f);
        Body = place.Add<Rigidbody>();
        Body.Mass = 1400f;
        Body.CentreOfMass = new Vector3(0f, -0.1f, 0f);
        for (int i = 0; i < 4; i++)
        {
            SceneObject corner = scene.Create($"Wheel {i}", place.Transform);
            corner.Transform.LocalPosition = new Vector3(i % 2 == 0 ? -0.75f : 0.75f, -0.3f, i < 2 ? 1.3f : -1.3f);
            Wheels[i] = corner.Add<Wheel>();
        }
    }

    public Rigidbody Body { get; }

    /// <summary>Front left, front right, back left, back right.</summary>
    public Wheel[] Wheels { get; } = new Wheel[4];

    public float Brake { set => Array.ForEach(Wheels, wheel => wheel.BrakeTorque = value); }

    /// <summary>On the back wheels.</summary>
    public float Motor { set => Wheels[2].MotorTorque = Wheels[3].MotorTorque = value; }

    /// <summary>Of the front wheels.</summary>
    public float Steering { set => Wheels[0].SteerAngle = Wheels[1].SteerAngle = value; }
}
