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

    private readonly compassRose rose = new();

    internal void turn()
    {
        Vector3 up = Owner.HUDManager!.currentUp, ahead = Owner.vehicle.Forward;
        rose.stand(up);
        if (compassEnabled)
        {
            place(north, rose.findAngle(0f, ahead));
            place(east, rose.findAngle(90f, ahead));
            place(south, rose.findAngle(180f, ahead));
            place(west, rose.findAngle(270f, ahead));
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
