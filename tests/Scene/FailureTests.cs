/*
 * Runs scenes that are set to survive failures and lets one component throw in a callback, a
 * message or an event. Each test then expects exactly one log entry and that the others carry on.
 * Recorder throws through its Reactions in the callbacks of its life, while Failing throws in
 * those that come from physics, animation and input. The scene writes to a temporary folder, which
 * goes with the test.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>A player's game, in which the code of some component fails.</summary>
public sealed class FailureTests : IDisposable
{
    private readonly TemporaryFolder folder = new();
    private readonly Scene scene;

    public FailureTests() => scene = new Scene(new SceneOptions { DataFolder = folder.Path, SurvivesFailures = true });

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData("create")]
    [InlineData("enable")]
    [InlineData("start")]
    [InlineData("step")]
    [InlineData("frame")]
    [InlineData("after")]
    public void AFailingComponentDoesNotStopTheGameOfAPlayer(string callback)
    {
        Recorder broken = null!, sound = null!;
        // Build holds the callbacks back until its end. Without it, create and enable would have
        // run inside Add, before the reaction was set.
        scene.Build(() =>
        {
            broken = scene.Create("broken").Add<Recorder>();
            broken.Reactions[callback] = () => throw new InvalidOperationException("Oops");
            sound = scene.Create("sound").Add<Recorder>();
        });
        scene.Frame(0.02);
        scene.Frame(0.02);

        // A single entry after two frames: the broken component was switched off at its first
        // failure and not called again.
        Assert.Contains("Oops", Assert.Single(scene.Log.Entries).Text);
        Assert.False(broken.Enabled);
        // Once for each frame, so the component after the broken one missed nothing.
        Assert.Equal(2, sound.Notes.Count(note => note == "sound.after"));
    }

    [Theory]
    [InlineData("trigger")]
    [InlineData("collision")]
    [InlineData("motion")]
    [InlineData("pose")]
    [InlineData("pointer")]
    [InlineData("click")]
    public void NeitherDoesOneThatFailsWhenItIsTold(string what)
    {
        // Ball and zone share one place, and the floor lies close below, so both a trigger and a
        // collision come about within the few frames. The button has to be below a canvas.
        SceneObject ball = scene.Create("ball"), zone = scene.Create("zone"),
            button = scene.Create("button", scene.Create("screen").Add<Canvas>().Transform);
        ball.Add<SphereCollider>();
        ball.Add<Rigidbody>();
        ball.Add<Animator>();
        zone.Add<BoxCollider>().IsTrigger = true;
        scene.Create("floor", new Vector3(0f, -0.9f, 0f)).Add<BoxCollider>();
        // A click reaches the button's listeners and not an override, so this listener hands it on
        // to Failing.
        button.Add<Button>().Clicked.Add(() => button.Get<Failing>()!.Note("click"));
        button.Get<Element>()!.Size = new Vector2(100f, 50f);
        // All three are told to fail at the same thing, but only the one that it happens to does.
        // The test needn't know which.
        foreach (SceneObject place in new[] { ball, zone, button })
        {
            place.Add<Failing>().At = what;
        }

        // The pointer has to be over the button before the tap, or neither pointer nor click would
        // come.
        scene.Input.MoveMouse(scene.Screen.Size * 0.5f);
        scene.Input.Tap(KeyCode.Mouse0);
        for (int i = 0; i < 5; i++)
        {
            scene.Frame(0.02);
        }

        // The text is the end of the exception's type name and its message. One entry for five
        // frames also means that the failure doesn't repeat.
        Assert.Contains($"Exception: {what}", Assert.Single(scene.Log.Entries).Text);
    }

    [Fact]
    public void AnEventGoesOnToItsNextListener()
    {
        Failing broken = scene.Create("broken").Add<Failing>();
        SceneObject lamp = scene.Create("lamp");
        var raised = new SceneEvent();
        // Wired first, so that the lamp can only be switched off if the event goes on after the
        // exception.
        raised.Wire(broken, nameof(Failing.fail));
        raised.Wire(lamp, nameof(SceneObject.SetActive), false);
        raised.Raise();

        Assert.False(lamp.IsActive);
        Assert.Contains("broken (Failing): the operation \"fail\" failed", Assert.Single(scene.Log.Entries).Text);
    }

    private sealed class Failing : Component
    {
        public string At { get; set; } = "operation";

        public void fail() => Note("operation");

        /// <summary>
        /// Throws only for the chosen occasion, and lets the others pass, so that one class serves
        /// every case.
        /// </summary>
        public void Note(string what)
        {
            if (what == At)
            {
                throw new InvalidOperationException(what);
            }
        }

        protected internal override void OnTriggerEnter(Collider other) => Note("trigger");

        protected internal override void OnCollisionEnter(Collision collision) => Note("collision");

        protected internal override void OnRootMotion(RootMotion motion) => Note("motion");

        protected internal override void OnPose(Animator animator) => Note("pose");

        protected internal override void OnPointerDown(PointerEvent pointer) => Note("pointer");
    }
}
