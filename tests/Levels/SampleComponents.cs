/*
 * Provides components with hardly any behaviour, so that tests can fill their fields from level
 * data and look at the outcome without the real game's rules. They range from a door and a lamp
 * with a few fields to one with a wide mix of field types, and one that can fail on purpose.
 */
using Tarnwick.Engine;

#pragma warning disable CA1050, SA1649 // Small components that levels in tests use.

namespace Tarnwick.Tests;

public enum SampleChoice
{
    first,
    second,
    third,
}

public sealed class sampleDoor : Component
{
    public float openSpeed = 1f;
    public SceneObject? hinge;
    public SceneEvent onOpen = new();
}

public sealed class sampleLamp : Component
{
    [MainValue]
    public Colour colour = Colour.White;

    public void setColour(Colour value) => colour = value;
}

public sealed class sampleValues : Component
{
    public bool flag;
    public int whole;
    public float real;
    public string text = "";
    public SampleChoice choice, other;
    public Vector2 point;
    public Quaternion turn;
    public Colour colour;
    public Rectangle area;
    public LayerMask mask;
    public int[] numbers = [];
    public List<string> texts = [];
    public Record record = new();
    public List<Record> records = [];
    public SceneObject? target;
    public sampleLamp? lamp;
    public eventWithAmount onAmount = new();
    public SceneEvent<Light> onLight = new();
    /// <summary>
    /// Not filled from level data: it changes through take, so a test can see which object an event
    /// handed over.
    /// </summary>
    [NotLevelData]
    public SceneObject? taken;

    public void take(SceneObject? given) => taken = given;

    public sealed class eventWithAmount : SceneEvent<float>;

    public sealed class Record
    {
        public string name = "";
        public float speed;
        public int untouched = 1;
        /// <summary>
        /// Stays null unless given; a record that made its own inner one would never finish.
        /// </summary>
        public Record? inner;
    }
}

/// <summary>Fails to come into being when a test says so.</summary>
public sealed class sampleFaulty : Component
{
    /// <summary>
    /// Each thread has its own value, false at first, so a test that sets it doesn't disturb others
    /// running beside it. Whoever sets it must clear it, since threads are used again.
    /// </summary>
    [ThreadStatic]
    public static bool Fails;

    public sampleFaulty()
    {
        if (Fails)
        {
            throw new InvalidOperationException("no luck today");
        }
    }
}
