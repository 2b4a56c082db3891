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
            place(north, compassRose.FindAngle(0f, ahead, up));
            place(east, compassRose.FindAngle(90f, ahead, up));
            place(south, compassRose.FindAngle(180f, ahead, up));
            place(west, compassRose.FindAngle(270f, ahead, up));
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
            letter.Offset = new Vector2(degrees * Scale, 0f);
            float half = letter.Transform.Parent?.Object.Get<Element>()?.Size.X / 2f ?? float.PositiveInfinity;
            letter.Object.SetActive(MathF.Abs(letter.Offset.X) < half);
        }
    }
}
