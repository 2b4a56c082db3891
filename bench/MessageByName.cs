using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A message by name to a component, with an object as argument, against a virtual call.</summary>
internal sealed class MessageByName : Measurement
{
    private readonly SceneObject[] places = new SceneObject[100];
    private readonly Receiver[] receivers = new Receiver[100];

    public MessageByName()
    {
        var scene = new Scene();
        for (int i = 0; i < places.Length; i++)
        {
            places[i] = scene.Create("place");
            // Several classes: a call that always meets the same one is no virtual call any more.
            receivers[i] = (i % 4) switch
            {
                0 => places[i].Add<Door>(),
                1 => places[i].Add<Lamp>(),
                2 => places[i].Add<Lift>(),
                _ => places[i].Add<Trap>(),
            };
        }
    }

    public override double Limit => 10;

    public override void RunEngine()
    {
        foreach (SceneObject place in places)
        {
            place.Send("activate", place);
        }
    }

    public override void RunPlain()
    {
        for (int i = 0; i < receivers.Length; i++)
        {
            receivers[i].activate(places[i]);
        }
    }

    private abstract class Receiver : Component
    {
        protected SceneObject? User { get; set; }

        public abstract void activate(SceneObject user);
    }

    private sealed class Door : Receiver
    {
        public override void activate(SceneObject user) => User = user;
    }

    private sealed class Lamp : Receiver
    {
        public override void activate(SceneObject user) => User = user;
    }

    private sealed class Lift : Receiver
    {
        public override void activate(SceneObject user) => User = user;
    }

    private sealed class Trap : Receiver
    {
        public override void activate(SceneObject user) => User = user;
    }
}
