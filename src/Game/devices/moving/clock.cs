/*
 * Adds up frame time scaled by `speed`, carries whole seconds into minutes and hours, and sets the
 * needles from those three numbers. OnStart looks the needles up by name and shows the starting
 * time; after that OnFrame shows it again when at least one second has gone by.
 */
namespace Tarnwick.Game;

/// <summary>Turns its children "hours", "minutes" and "seconds" about the axis that stands on its dial.</summary>
[BeginsAnew("it tells the time", Reach = AnewReach.PlacesBelow)]
public sealed class clock : Component
{
    public float speed = 1f;
    public int hours;
    public int minutes;

    private float secInterval;
    private Transform? secondsNeedle;
    private Transform? minutesNeedle;
    private Transform? hoursNeedle;

    public int seconds { get; private set; }

    protected override void OnStart()
    {
        secondsNeedle = find("seconds");
        minutesNeedle = find("minutes");
        hoursNeedle = find("hours");
        show();
    }

    protected override void OnFrame()
    {
        secInterval += Time.Delta * speed;
        if (secInterval < 1f)
        {
            return;
        }

        // A fast clock passes several seconds in one frame: 2.75 gives 2, and the 0.75 left over
        // counts towards the next.
        int passed = (int)secInterval;
        secInterval -= passed;
        (int more, seconds) = Math.DivRem(seconds + passed, 60);
        (more, minutes) = Math.DivRem(minutes + more, 60);
        // From 23:59:59 one second carries 1 through both divisions, and 24 % 24 gives 0.
        hours = (hours + more) % 24;
        show();
    }

    private Transform? find(string name)
    {
        List<Transform> parts = [];
        Object.GetInChildren(parts);
        return parts.Find(part => part.Object.Name == name);
    }

    private void show()
    {
        turn(secondsNeedle, seconds * 6f);
        turn(minutesNeedle, minutes * 6f);
        turn(hoursNeedle, hours * 30f);
    }

    private static void turn(Transform? needle, float angle)
    {
        if (needle.IsAlive())
        {
            needle.LocalEulerAngles = new Vector3(0f, angle, 0f);
        }
    }
}
