/*
 * Pins down the order and timing of a component's life: creation, first start, the parts of a
 * frame and destruction. Recorder and EarlyRecorder write "name.callback" into one list that the
 * scene holds, and the tests compare that list after playing frames. EarlyRecorder's type comes
 * before Recorder's, which tells order by type from order of creation. A good part deals with
 * destruction, which is only marked by Destroy and carried out at the end of the frame, and with
 * objects that enter or leave a dying tree meanwhile.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

[FrameByFrame]
public sealed class LifeTests : IDisposable
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    private List<string> Notes => Scene.Single<List<string>>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void OneFrameRunsInOneOrder()
    {
        // The later type is created first. Create and enable run within Add and so follow this
        // order, while start, frame and after follow the types.
        Recorder late = Scene.Create("late").Add<Recorder>();
        EarlyRecorder early = Scene.Create("early").Add<EarlyRecorder>();
        Scene.Draw = () => Notes.Add("draw");
        late.StartRoutine(Waiting());
        // Destroyed before the frame has begun, but its disable and destroy come only after the
        // drawing and the routines that wait for the end of the frame.
        Scene.Destroy(late);
        game.Frames(1);

        Assert.Equal(
            ["late.create", "late.enable", "early.create", "early.enable", "early.start", "late.start", "early.step",
                "early.frame", "late.frame", "routine", "early.after", "late.after",
                "draw", "end of frame", "late.disable", "late.destroy"],
            Notes);

        IEnumerator<Wait> Waiting()
        {
            // Goes on between the frame and after callbacks, so "routine" stands between
            // late.frame and early.after.
            yield return Wait.NextFrame;
            Notes.Add("routine");
            yield return Wait.EndOfFrame;
            Notes.Add("end of frame");
        }
    }

    [Fact]
    public void PosesAreAskedForInTheOrderOfTypesToo()
    {
        SceneObject figure = Scene.Create("figure");
        figure.Add<Animator>();
        // Added before the early one, so that the order of adding would give the wrong result.
        Recorder late = figure.Add<Recorder>();
        EarlyRecorder early = figure.Add<EarlyRecorder>();
        late.Reactions["pose"] = () => Notes.Add("late");
        early.Reactions["pose"] = () => Notes.Add("early");
        game.Frames(1);

        Assert.Equal(["early", "late"], Notes.Where(note => note is "early" or "late"));
    }

    [Fact]
    public void ABuiltTreeIsCreatedAsOneBeforeAnyFirstFrame()
    {
        Scene.Build(() =>
        {
            Scene.Create("a").Add<Recorder>();
            SceneObject b = Scene.Create("b");
            b.Add<EarlyRecorder>();
            SceneObject hidden = Scene.Create("hidden", b.Transform);
            hidden.SetActive(false);
            hidden.Add<Recorder>();
        });

        // Nothing runs until the whole tree stands. Then all are created before any is enabled,
        // and b precedes a because its class is the earlier one. The hidden object has no notes,
        // as it is inactive.
        Assert.Equal(["b.create", "a.create", "b.enable", "a.enable"], Notes);
    }

    [Fact]
    public void FirstSwitchingOnCreatesWithinTheCall()
    {
        SceneObject hidden = Scene.Create("hidden");
        // Switched off before the component is added, since adding to an active object would
        // create it at once.
        hidden.SetActive(false);
        hidden.Add<Recorder>();
        game.Frames(1);
        Assert.Empty(Notes);

        hidden.SetActive(true);
        Assert.Equal(["hidden.create", "hidden.enable"], Notes);
        // Off and on again before the first frame: enable is repeated, create is not, and start
        // still comes once, with the frame. Skip(2) passes over the two notes checked above.
        hidden.SetActive(false);
        hidden.SetActive(true);
        game.Frames(1);
        Assert.Equal(["disable", "enable", "start", "step", "frame", "after"], Notes.Skip(2).Select(note => note.Split('.')[1]));
    }

    /// <summary>A loaded game tells in the midst of a frame what had happened, which wakes classes that come before all others.</summary>
    [Fact]
    public void NobodyHasTwoFramesSinceAnEarlierClassBeganMeanwhile()
    {
        Recorder teller = Scene.Create("teller").Add<Recorder>();
        bool isTold = false;
        teller.Reactions["frame"] = () =>
        {
            // Wakes one object only. Should the frame callback wrongly come twice, it shows as a
            // second note and doesn't go on waking others.
            if (!isTold)
            {
                isTold = true;
                // The new component's class belongs before the teller's, whose turn it is just
                // now. If the scene kept its place as a mere position, the insertion would push
                // the teller back and call it again.
                Scene.Replay(() => Scene.Create("woken").Add<EarlyRecorder>());
            }
        };
        game.Frames(1);
        Assert.Single(Notes, "teller.frame");
        Assert.Single(Notes, "teller.after");
    }

    [Fact]
    public void WhatIsMadeInACallbackStartsBeforeItsOwnFirstFrame()
    {
        Recorder maker = Scene.Create("maker").Add<Recorder>();
        maker.Reactions["step"] = () =>
        {
            // Cleared by the reaction itself, so that a further step doesn't make a second object.
            maker.Reactions.Clear();
            Recorder made = Scene.Create("made").Add<Recorder>();
            // Running already, although its start is yet to come.
            Assert.True(made.IsRunning);
        };
        game.Frames(1);

        // There is no made.step, since the object came about while steps were being run. Its start
        // still comes before its frame.
        Assert.Equal(["made.create", "made.enable", "made.start", "made.frame", "made.after"],
            Notes.Where(note => note.StartsWith("made")));
    }

    [Fact]
    public void ADestroyedObjectReadsAsMissingFromTheEndOfTheFrameOn()
    {
        SceneObject parent = Scene.Create("parent");
        Recorder below = Scene.Create("below", parent.Transform).Add<Recorder>();
        below.Reactions["frame"] = () =>
        {
            parent.Destroy();
            // For the rest of the frame the object counts as alive to those who hold it, but
            // searches no longer find it.
            Assert.True(below.IsAlive());
            Assert.Null(Scene.Find<Recorder>());
            Assert.Null(Scene.FindObject("parent"));
        };
        game.Frames(1);

        // Destroying the parent has taken along the child, its component and its transform.
        Assert.Equal((false, false, false), (parent.IsAlive(), below.IsAlive(), below.Transform.IsAlive()));
        Assert.Null(below.OrNull());
        Assert.Empty(Scene.Roots);
        Assert.Equal(["below.disable", "below.destroy"], Notes[^2..]);
    }

    [Fact]
    public void ADelayedDestructionWaitsInGameTime()
    {
        SceneObject shell = Scene.Create("shell");
        shell.Destroy(0.1f);
        // A whole second passes with time standing still and must not use up any of the 0.1
        // seconds.
        Scene.Time.Scale = 0f;
        game.Run(1);
        Assert.True(shell.IsAlive());

        Scene.Time.Scale = 1f;
        game.Run(0.08);
        Assert.True(shell.IsAlive());
        // 0.08 and 0.04 make 0.12 seconds of game time, which is past the 0.1.
        game.Run(0.04);
        Assert.False(shell.IsAlive());
    }

    [Fact]
    public void ADisabledComponentStillHearsMessages()
    {
        sampleLamp lamp = Scene.Create("lamp").Add<sampleLamp>();
        // Both the component and its object are off, so neither of the two may keep the message
        // away.
        lamp.Enabled = false;
        lamp.Object.SetActive(false);

        Assert.True(lamp.Object.Send("setColour", Colour.Black));
        Assert.Equal(Colour.Black, lamp.colour);
    }

    [Fact]
    public void WhatLeavesADestroyedParentInTimeLivesOn()
    {
        SceneObject vehicle = Scene.Create("vehicle"), driver = Scene.Create("driver", vehicle.Transform);
        driver.Add<SphereCollider>();
        driver.Add<Recorder>();
        game.Frames(1);
        vehicle.Destroy();
        // Leaves in the same frame, before the destruction is carried out, which takes the mark
        // off the driver.
        driver.Transform.Parent = null;
        game.Frames(1);
        Notes.Clear();
        game.Frames(1);

        Assert.Same(driver, Scene.FindObject("driver"));
        // No disable, enable or start among the notes: the driver just goes on with its life.
        Assert.Equal(["driver.step", "driver.frame", "driver.after"], Notes);
        // The sphere is at the origin and the ray comes from five units behind it, so a hit shows
        // that physics still knows the collider.
        Assert.True(Scene.Physics.RayCast(new Vector3(0f, 0f, -5f), Vector3.Forward));
    }

    /// <summary>It was to go by itself, so that nobody who saves its owner saves it, too.</summary>
    [Fact]
    public void WhatWasDestroyedForItselfStaysBehindWhenItsOwnerIsTakenOut()
    {
        SceneObject vehicle = Scene.Create("vehicle"), driver = Scene.Create("driver", vehicle.Transform);
        driver.Add<Recorder>();
        Recorder hat = Scene.Create("hat", driver.Transform).Add<Recorder>();
        hat.Object.Add<SphereCollider>();
        game.Frames(1);
        // Marked by itself before the vehicle is. Taking out the driver lifts only the mark that
        // came from the vehicle, not this one.
        hat.Object.Destroy();
        vehicle.Destroy();
        driver.Transform.Parent = null;
        Assert.Null(Scene.FindObject("hat"));
        // The collider is out of physics as soon as its object is marked, without waiting for the
        // end of the frame.
        Assert.False(Scene.Physics.RayCast(new Vector3(0f, 0f, -5f), Vector3.Forward));
        game.Frames(1);
        Assert.Equal((true, false), (driver.IsAlive(), hat.IsAlive()));
    }

    [Fact]
    public void ADestroyedObjectNeitherComesBackNorHoldsOthers()
    {
        SceneObject gone = Scene.Create("gone"), other = Scene.Create("other", Scene.Create("parent").Transform);
        gone.DestroyNow();
        // Both this and the next call must do nothing, for a destroyed object has no place among
        // others.
        gone.Transform.Parent = other.Transform;
        gone.Transform.SetAsFirst();
        other.Transform.Parent = gone.Transform;

        // Hanging something below a destroyed object makes it a root. So other has left its parent
        // and stands beside it, and gone is in neither list.
        Assert.Equal(["parent", "other"], Scene.Roots.Select(root => root.Name));
        Assert.Equal(0, other.Transform.ChildCount);
    }

    [Theory]
    [InlineData("disable")]
    [InlineData("destroy")]
    public void TheLastCallbacksCanTakeOthersOutOfADyingTree(string callback)
    {
        SceneObject vehicle = Scene.Create("vehicle");
        Recorder driver = Scene.Create("driver", vehicle.Transform).Add<Recorder>();
        // The vehicle's own last callback frees the driver, when the destruction of the tree is
        // already under way.
        vehicle.Add<Recorder>().Reactions[callback] = () => driver.Transform.Parent = null;
        driver.Object.Add<SphereCollider>();
        game.Frames(1);
        vehicle.DestroyNow();
        Notes.Clear();
        game.Frames(1);
        // After the clearing, the driver has an ordinary frame, so it was neither disabled nor
        // destroyed with the rest.
        Assert.Equal(["driver.step", "driver.frame", "driver.after"], Notes);
        Assert.Equal("driver", Assert.Single(Scene.Roots).Name);
        Assert.True(Scene.Physics.RayCast(new Vector3(0f, 0f, -5f), Vector3.Forward));
    }

    [Fact]
    public void WhatHangsInADyingTreeDiesWithIt()
    {
        SceneObject parent = Scene.Create("parent");
        Recorder? late = null;
        // Adds a child from within the destruction, after the tree's other objects have been dealt
        // with or marked. It has to go as well.
        parent.Add<Recorder>().Reactions["destroy"] = () => late = Scene.Create("late", parent.Transform).Add<Recorder>();
        Scene.Create("hidden", parent.Transform).SetActive(false);
        parent.Destroy();
        // Joins a parent that is marked but still there, and thereby shares its end.
        SceneObject joined = Scene.Create("joined", parent.Transform);
        game.Frames(1);
        Notes.Clear();
        game.Frames(1);
        Assert.Empty(Notes);
        Assert.Equal((false, false), (late.IsAlive(), joined.IsAlive()));
        // Adding to a destroyed object doesn't throw. It returns a component that isn't alive.
        Assert.False(parent.Add<Recorder>().IsAlive());
    }
}
