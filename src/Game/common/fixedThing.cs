namespace Tarnwick.Game;

/// <summary>
/// Something that was fixed where it stood goes wherever that goes: a ferry may set off later. Whoever sets its body free again ends it.
/// </summary>
[BeginsAnew("what fixes it does so again")]
public sealed class fixedThing : Component
{
    private Rigidbody? body;
    private GroundPlace place;

    internal static void fix(SceneObject thing, GroundPlace place)
    {
        if (thing.Get<Rigidbody>() is { } body)
        {
            body.IsKinematic = true;
            fixedThing hold = thing.GetOrAdd<fixedThing>();
            (hold.body, hold.place, hold.Enabled) = (body, place, true);
        }
    }

    protected override void OnAfterFrame()
    {
        if (body is { IsKinematic: true } && place.On != null)
        {
            Transform.SetPose(place.Position, place.Rotation);
        }
        else
        {
            Enabled = false;
        }
    }
}
