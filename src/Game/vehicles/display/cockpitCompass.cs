namespace Tarnwick.Game;

/// <summary>The tape of the compass, and the ladder that shows how steeply the vehicle climbs.</summary>
public sealed class cockpitCompass : ComponentPart<shipInterfaceInfo>
{
    /// <summary>Units of the canvas for each degree.</summary>
    private const float Scale = 2f;

    public bool compassEnabled = true;

    /// <summary>The letters, which pass the middle of the tape as the vehicle turns.</summary>
    public Element? north;
    public Element? east;
    public Element? south;
    public Element? west;

    /// <summary>Moves up by a unit for each degree that the nose rises.</summary>
    public Element? altitudeMarks;

    /// <summary>Units a second.</summary>
    public float altitudeMarkSpeed = 120f;

    internal void turn()
    {
        Vector3 up = Owner.HUDManager!.currentUp, ahead = Owner.vehicle.Forward.OnPlane(up);
        if (compassEnabled)
        {
            Vector3 northward = Vector3.UnitZ.OnPlane(up);
            float heading = Maths.SignedAngleOnPlane(northward.LengthSquared() > 0.01f ? northward : Vector3.UnitX, ahead, up);
            place(north, 0f - heading);
            place(east, 90f - heading);
            place(south, 180f - heading);
            place(west, 270f - heading);
        }

        if (altitudeMarks.IsAlive())
        {
            float climb = 90f - Maths.Angle(Owner.vehicle.Forward, up);
            altitudeMarks.Offset = Maths.MoveTowards(altitudeMarks.Offset, new Vector2(0f, -climb * Scale), altitudeMarkSpeed * Time.Delta);
        }
    }

    /// <summary>A letter that has left the tape is gone, also where the vehicle leans and the tape can't cut it off.</summary>
    private static void place(Element? letter, float degrees)
    {
        if (letter.IsAlive())
        {
            letter.Offset = new Vector2(Maths.AngleDifference(0f, degrees) * Scale, 0f);
            float half = letter.Transform.Parent?.Object.Get<Element>()?.Size.X / 2f ?? float.PositiveInfinity;
            letter.Object.SetActive(MathF.Abs(letter.Offset.X) < half);
        }
    }
}
