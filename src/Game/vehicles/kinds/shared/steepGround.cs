namespace Tarnwick.Game;

/// <summary>
/// Ground on which nothing on wheels or cushions of air can stand stops whoever runs up it, and gives its engine no hold: no run-up carries
/// a vehicle up a cliff that begins as a bank. What counts is its own weight, so that one that is drawn to a wall drives there.
/// </summary>
public sealed class steepGround : ComponentPart<motorVehicle>
{
    /// <summary>Degrees from which on ground takes speed, and from which on it takes all.</summary>
    private static readonly Vector2 Steep = new(40f, 50f);

    /// <summary>The part of the speed uphill that it takes in a second.</summary>
    private const float Strength = 9f;

    /// <summary>The part of its way that leads uphill, from which on that counts as its direction.</summary>
    private const float Uphill = 0.6f;

    /// <summary>The part of the way to the side that may lead uphill for whoever only wants to get along a bank's foot.</summary>
    private const float AlongFoot = 0.3f;

    /// <summary>
    /// Metres a second below which it stands, and seconds after which it slides off: engine and tyres would else hold it there for ever.
    /// </summary>
    private const float Standing = 0.7f;
    private const float Patience = 0.6f;
    private const float LongestSlide = 1.5f;

    /// <summary>Degrees: less, and it only stands with a wheel against the bank's foot.</summary>
    private const float Leaning = 15f;

    /// <summary>Metres a second squared, more than tyres hold across.</summary>
    private const float Slide = 8f;

    private float stood;
    private Vector3 steepest;
    private Vector3 uphill;

    /// <summary>Uphill, too, but also where the vehicle itself still stands level and only a wheel is held.</summary>
    private Vector3 bank;

    /// <summary>0 holds it, on 1 it finds no hold.</summary>
    private float part;

    /// <summary>In each step: a wheel or an engine stands over this.</summary>
    internal void feel(Vector3 ground)
    {
        if (steepest == Vector3.Zero || Vector3.Dot(ground, Owner.normal) < Vector3.Dot(steepest, Owner.normal))
        {
            steepest = ground;
        }
    }

    /// <summary>Once everything that bears the vehicle was felt.</summary>
    /// <param name="most">Degrees: steeper the ground can't be, whatever it feels like.</param>
    internal void stop(float most = 90f)
    {
        Vector3 up = Owner.normal;
        float steepness = steepest == Vector3.Zero || Owner.usingGravityControl ? 0f : Maths.Angle(steepest, up);
        float angle = MathF.Min(steepness, most);
        bank = steepness > Steep.X ? up.OnPlane(steepest).Normalized() : Vector3.Zero;
        part = Maths.Clamp01((angle - Steep.X) / (Steep.Y - Steep.X));
        uphill = part > 0f ? up.OnPlane(steepest).Normalized() : Vector3.Zero;
        steepest = Vector3.Zero;
        slideOff();
        float speed = Vector3.Dot(Owner.mainRigidbody!.Velocity, uphill);
        if (speed > 0f)
        {
            Owner.mainRigidbody.AddForce(uphill * (-speed * Strength * part), ForceMode.Acceleration);
        }
    }

    /// <summary>Whoever hangs there under full gas comes down to ground on which he can drive.</summary>
    private void slideOff()
    {
        bool leans = bank != Vector3.Zero && Maths.Angle(Transform.Up, Owner.normal) > Leaning && stood < Patience + LongestSlide;
        bool stands = Owner.driving && Owner.axes.verticalAxis != 0f && Owner.mainRigidbody!.OwnVelocity.Length() < Standing;
        stood = leans && (stands || stood > Patience) ? stood + Time.Delta : 0f;
        if (stood > Patience)
        {
            (part, uphill) = (1f, bank);
            Owner.mainRigidbody!.AddForce(bank * -Slide, ForceMode.Acceleration);
        }
    }

    /// <summary>The part of a push ahead, or back below 0, for which there is a hold. Along a slope and down it there is all.</summary>
    internal float hold(float push) =>
        1f - (part * Maths.Clamp01(MathF.Sign(push) * Vector3.Dot(Transform.Forward, uphill) / Uphill));

    /// <summary>A bank holds a wheel, and whoever steers there gets away from it, or along its foot.</summary>
    /// <param name="steering">To the right above 0.</param>
    internal bool isLeft(float steering) =>
        bank != Vector3.Zero && steering != 0f && MathF.Sign(steering) * Vector3.Dot(Transform.Right, bank) < AlongFoot;
}
