/*
 * Checks positions, turns and scales through parents, the writes that a Transform refuses, and the
 * order of siblings. Each test builds its few objects in an empty game and compares what it reads
 * back, with a small tolerance where values pass through a parent.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class TransformTests : IDisposable
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    public void Dispose() => game.Dispose();

    [Fact]
    public void ReparentingKeepsTheWorldPoseUnderScaledAndTurnedParents()
    {
        Transform parent = Scene.Create("parent", new Vector3(1, 2, 3)).Transform,
            child = Scene.Create("child", new Vector3(4, 5, 6)).Transform;
        parent.LocalScale = new Vector3(2, 3, 0.5f);
        parent.EulerAngles = new Vector3(10, 50, 20);
        child.EulerAngles = new Vector3(0, 30, 0);
        child.Parent = parent;
        Assert.True(Vector3.Distance(new Vector3(4, 5, 6), child.Position) < 0.001f);
        Assert.True(Rotation.Angle(Rotation.Euler(0, 30, 0), child.Rotation) < 0.01f);
        Assert.True(Vector3.Distance(Vector3.One, child.Scale) < 0.001f);

        // A write reads back at once, through parents that were moved meanwhile.
        parent.Position += new Vector3(0, 10, 0);
        // The child was at 5 and its parent rose by 10.
        Assert.Equal(15f, child.Position.Y, 0.001f);
        child.Position = Vector3.One;
        Assert.True(Vector3.Distance(Vector3.One, child.Position) < 0.001f);
    }

    [Fact]
    public void NotANumberIsRefusedAndScaleZeroMakesNone()
    {
        Transform place = Scene.Create("place", Vector3.One).Transform, below = Scene.Create("below", place).Transform;
        game.ExpectError("not a number", () => place.Position = new Vector3(float.NaN, 0, 0));
        // The refused write leaves the old position as it was.
        Assert.Equal(Vector3.One, place.Position);

        place.LocalScale = Vector3.Zero;
        // Below a scale of zero no local position leads to (5, 5, 5), and dividing by that scale
        // would give infinity or no number. Only finite values are asked for, not a certain place.
        below.Position = new Vector3(5, 5, 5);
        Assert.True(Maths.IsFinite(below.LocalPosition));
        below.Parent = null;
        Assert.True(Maths.IsFinite(below.Position) && Maths.IsFinite(below.LocalScale));
    }

    [Fact]
    public void ALoopInTheTreeIsRefused()
    {
        Transform a = Scene.Create("a").Transform, b = Scene.Create("b", a).Transform;
        // The object b hangs below a already, so this would close a circle that no walk up the
        // tree could leave.
        game.ExpectError("below itself", () => a.Parent = b);
        Assert.Null(a.Parent);
    }

    [Fact]
    public void SiblingsKeepTheirOrder()
    {
        Transform a = Scene.Create("a").Transform, b = Scene.Create("b").Transform, c = Scene.Create("c").Transform;
        // This gives c, a, b. The next two writes name places that a and b hold by then, so they
        // must not move anything.
        c.SetAsFirst();
        a.SiblingIndex = 1;
        b.SetAsLast();
        Assert.Equal([c, a, b], Scene.Roots);
    }
}
