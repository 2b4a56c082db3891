/*
 * Checks how a routine, an iterator of Wait values started on a component, goes on from frame to
 * frame and in which ways it ends. The tests start local iterators on the Recorder that the
 * constructor made, advance the game by whole frames and compare the notes that were left. The
 * `finally` blocks inside the iterators show that an ended routine is also cleaned up, even in the
 * middle of a wait.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

[FrameByFrame]
public sealed class RoutineTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly List<string> notes = [];
    private readonly Recorder owner;

    public RoutineTests() => owner = game.Scene.Create("owner").Add<Recorder>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ItRunsAtOnceAndEveryWaitGivesUpAFrame()
    {
        owner.StartRoutine(Steps());
        // StartRoutine runs the body up to its first wait before it returns, so this note is there
        // without any frame.
        Assert.Equal(["begun"], notes);
        game.Frames(1);
        Assert.Equal(["begun", "frame"], notes);
        // Even a wait of no seconds gives up one frame.
        game.Frames(1);
        Assert.Equal(["begun", "frame", "no time"], notes);
        // A frame lasts 0.02 s here, so 0.1 s takes five: after four there are still three notes,
        // and the fifth brings the last one.
        game.Frames(4);
        Assert.Equal(3, notes.Count);
        game.Frames(1);
        Assert.Equal("0.1 s", notes[^1]);

        IEnumerator<Wait> Steps()
        {
            notes.Add("begun");
            yield return Wait.NextFrame;
            notes.Add("frame");
            yield return Wait.Seconds(0);
            notes.Add("no time");
            yield return Wait.Seconds(0.1f);
            notes.Add("0.1 s");
        }
    }

    [Fact]
    public void AnotherRoutinesStepsCostNoFrameOfTheirOwnAndStopWithIt()
    {
        Routine running = owner.StartRoutine(Outer())!;
        Assert.Equal(["inner"], notes);
        game.Frames(1);
        // All in one frame: the first inner routine ends, the outer one goes on, and the second
        // inner one runs to its first wait.
        Assert.Equal(["inner", "inner done", "outer", "inner"], notes);
        running.Stop();
        // The inner iterator is cleaned up before the outer one that waits for it.
        Assert.Equal(["inner left", "outer left"], notes[^2..]);
        game.Frames(2);
        Assert.Equal(6, notes.Count);

        IEnumerator<Wait> Outer()
        {
            try
            {
                yield return Wait.For(Inner());
                notes.Add("outer");
                yield return Wait.For(Inner());
            }
            finally
            {
                notes.Add("outer left");
            }
        }

        IEnumerator<Wait> Inner()
        {
            // The `finally` block runs in both cases; this flag tells a normal end from a stop
            // during the wait.
            bool isDone = false;
            try
            {
                notes.Add("inner");
                yield return Wait.NextFrame;
                isDone = true;
            }
            finally
            {
                notes.Add(isDone ? "inner done" : "inner left");
            }
        }
    }

    [Fact]
    public void StoppingItselfOnlyCancelsTheNextResume()
    {
        // Declared before the start because Steps captures it. The first wait in Steps makes sure
        // that it is assigned when it is read.
        Routine? running = null;
        running = owner.StartRoutine(Steps());
        game.Frames(3);

        Assert.Equal(["after the stop", "successor"], notes);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.NextFrame;
            // The body isn't cut off here: it runs on to its next wait, and only the resume after
            // that is cancelled. The successor it starts meanwhile is a routine of its own and
            // lives on.
            Component.StopRoutine(running);
            notes.Add("after the stop");
            owner.StartRoutine(Successor());
            yield return Wait.NextFrame;
            notes.Add("never");
        }

        IEnumerator<Wait> Successor()
        {
            yield return Wait.NextFrame;
            notes.Add("successor");
        }
    }

    [Theory]
    [InlineData("disable", true)]
    [InlineData("deactivate the parent", false)]
    [InlineData("destroy", false)]
    [InlineData("pause", true)]
    public void OnlyDeactivationAndDestructionEndIt(string what, bool goesOn)
    {
        owner.Transform.Parent = game.Scene.Create("parent").Transform;
        owner.StartRoutine(Steps());
        switch (what)
        {
            case "disable":
                owner.Enabled = false;
                break;
            case "deactivate the parent":
                // Switching the parent off is enough to end the routine, and switching it on again
                // in the same frame doesn't bring it back.
                game["parent"].SetActive(false);
                game["parent"].SetActive(true);
                break;
            case "destroy":
                game.Scene.DestroyNow(owner);
                break;
            default:
                // NextFrame counts frames and not game time, so the routine resumes though the
                // time stands still.
                game.Scene.Time.Scale = 0f;
                break;
        }

        game.Frames(1);
        Assert.Equal(goesOn ? ["resumed"] : [], notes);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.NextFrame;
            notes.Add("resumed");
        }
    }

    [Fact]
    public void ItEndsWhenItHidesItsObjectBeforeItsFirstWait()
    {
        owner.StartRoutine(Steps());
        // The object is active again before the next frame, yet the routine stays ended: what
        // counts is that the object was inactive when the first wait was reached.
        owner.Object.SetActive(true);
        game.Frames(2);
        Assert.Equal(["hidden"], notes);

        IEnumerator<Wait> Steps()
        {
            owner.Object.SetActive(false);
            notes.Add("hidden");
            yield return Wait.NextFrame;
            notes.Add("never");
        }
    }

    [Fact]
    public void NoneStartsOnAnInactiveObject()
    {
        owner.Object.SetActive(false);
        Assert.Null(owner.StartRoutine(Enumerable.Empty<Wait>().GetEnumerator()));
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("deactivate")]
    [InlineData("destroy")]
    [InlineData("from inside")]
    public void HoweverItEndsItCleansUpOnce(string how)
    {
        Routine? running = null;
        running = owner.StartRoutine(Steps());
        // One frame takes the routine past its first wait into the one of ten seconds, so the
        // endings below strike in mid-wait. "from inside" needs no case, as Steps stops itself.
        game.Frames(1);
        switch (how)
        {
            case "stop":
                running!.Stop();
                break;
            case "deactivate":
                owner.Object.SetActive(false);
                break;
            case "destroy":
                owner.Object.DestroyNow();
                break;
        }

        game.Frames(2);
        Assert.Equal(["inside", "cleaned up"], notes);

        IEnumerator<Wait> Steps()
        {
            try
            {
                yield return Wait.NextFrame;
                if (how == "from inside")
                {
                    // The iterator is still running, so its cleanup has to wait until it yields:
                    // "inside" is noted first.
                    running!.Stop();
                }

                notes.Add("inside");
                yield return Wait.Seconds(10);
            }
            finally
            {
                // Cleanup comes before the owner counts as dead, also when its object is
                // destroyed.
                Assert.True(owner.IsAlive());
                notes.Add("cleaned up");
            }
        }
    }
}
