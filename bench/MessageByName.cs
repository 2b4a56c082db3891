/*
 * Times a hundred messages sent by the name "activate" against a hundred virtual calls of that
 * method with the same argument. The constructor puts one Door on each of a hundred scene objects,
 * and both runs walk through all of them, so the ratio of two runs is also that of two single
 * calls.
 */
using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A message by name to a component, with an object as argument, against a virtual call.</summary>
internal sealed class MessageByName : Measurement
{
    private readonly SceneObject[] places = new SceneObject[100];
    private readonly Device[] devices = new Device[100];

    public MessageByName()
    {
        var scene = new Scene();
        for (int i = 0; i < places.Length; i++)
        {
            places[i] = scene.Create("place");
            // Kept as Device, so that RunPlain calls through the abstract method. The device at i
            // sits on the place at i, which both runs pass as the user.
            devices[i] = places[i].Add<Door>();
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
        for (int i = 0; i < devices.Length; i++)
        {
            devices[i].activate(places[i]);
        }
    }

    private abstract class Device : Component
    {
        public abstract void activate(SceneObject user);
    }

    private sealed class Door : Device
    {
        private SceneObject? user;

        // Inlined, the plain call would be none.
        [MethodImpl(MethodImplOptions.NoInlining)]
        public override void activate(SceneObject user) => this.user = user;
    }
}
