/*
 * Checks what Scene.Copy takes over and what it leaves alone. References within the copied tree
 * must lead to the copied counterparts, references out of it must stay, and lists and plain data
 * objects must be duplicated. The other tests cover the callbacks of a copy, its place in the tree
 * and a copy that fails halfway. Recorder components write to one list that the scene holds, so
 * tests clear it before they look at a copy's callbacks.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class CopyTests : IDisposable
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    public void Dispose() => game.Dispose();

    /// <summary>A class that was copied often is copied by code of its own.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACopyPointsIntoItselfAndOtherwiseOutside(bool wasCopiedOften)
    {
        // Only slot is copied. Its child inner goes with it, and outside does not, which gives one
        // reference of either kind.
        SceneObject outside = Scene.Create("outside"), slot = Scene.Create("slot"), inner = Scene.Create("inner", slot.Transform);
        sampleLamp lamp = inner.Add<sampleLamp>();
        sampleValues values = slot.Add<sampleValues>();
        values.target = outside;
        values.lamp = lamp;
        values.numbers = [1, 2];
        // The same record is reachable by two ways, directly and through the list. The copy must
        // keep that: one new record, seen from both places.
        values.records = [new() { speed = 3, inner = values.record }];
        Shelf shelf = slot.Add<Shelf>();
        shelf.Width = 2f;
        shelf.Books.Add("Atlas");
        sampleDoor door = slot.Add<sampleDoor>();
        door.hinge = inner;
        door.onOpen.Wire(inner, nameof(SceneObject.SetActive), false);
        door.onOpen.Wire(values, nameof(sampleValues.take), slot);

        // Makes the copying code for these classes beforehand, so that the same assertions run
        // against both ways of copying.
        Type[] copiedOften = wasCopiedOften ? [typeof(sampleValues), typeof(sampleDoor), typeof(Shelf)] : [];
        Array.ForEach(copiedOften, static type => DataType.Of(type).Copier.MakeCode());

        SceneObject copy = Scene.Copy(slot, new Vector3(1, 2, 3), Quaternion.Identity);
        sampleValues copied = copy.Get<sampleValues>()!;
        SceneObject copiedInner = copy.Find("inner")!;
        Assert.Equal(("slot", new Vector3(1, 2, 3)), (copy.Name, copy.Transform.Position));
        Assert.Same(outside, copied.target);
        Assert.Same(copiedInner.Get<sampleLamp>(), copied.lamp);
        Assert.Same(copiedInner, copy.Get<sampleDoor>()!.hinge);
        Assert.NotSame(values.numbers, copied.numbers);
        Assert.Equal([1, 2], copied.numbers);
        Assert.Equal(3f, copied.records[0].speed);
        Assert.NotSame(values.record, copied.record);
        Assert.Same(copied.record, copied.records[0].inner);
        Assert.Equal((2f, "Atlas"), (copy.Get<Shelf>()!.Width, Assert.Single(copy.Get<Shelf>()!.Books)));

        copy.Get<sampleDoor>()!.onOpen.Raise();
        // The copied event has switched off the copied child only. Had its target not been
        // redirected, the original's child would be off instead.
        Assert.Equal((true, false), (inner.IsActive, copiedInner.IsActive));
        // The wired argument, slot, is redirected just like the targets are, so the copied
        // component was given the copy.
        Assert.Same(copy, copied.taken);
        Assert.Null(values.taken);
    }

    [Fact]
    public void ItsCreationCallbacksHaveRunInItsPlace()
    {
        Recorder original = Scene.Create("original").Add<Recorder>();
        Scene.Single<List<string>>().Clear();
        Recorder copy = Scene.Copy(original, new Vector3(0, 5, 0), Quaternion.Identity);
        // The copy bears the name of its original, so these notes are its own; the original's were
        // cleared before. Notes is the one list for both.
        Assert.Equal(["original.create", "original.enable"], original.Notes);
        Assert.Equal(5f, copy.Transform.Position.Y);

        original.Object.SetActive(false);
        original.Notes.Clear();
        // The copy of an inactive object is inactive too, so none of its callbacks may run.
        Assert.False(Scene.Copy(original.Object).IsActive);
        Assert.Empty(original.Notes);
    }

    [Fact]
    public void EventsKeepTheirClass()
    {
        SceneObject original = Scene.Create("original");
        original.Add<sampleValues>().onAmount.Wire(original, nameof(SceneObject.SetActive), false);

        SceneObject copy = Scene.Copy(original);
        copy.Get<sampleValues>()!.onAmount.Raise(3f);
        // The event is wired to its own object. Raised on the copy, it switches off the copy and
        // leaves the original on.
        Assert.Equal((true, false), (original.IsActive, copy.IsActive));
    }

    [Fact]
    public void TheCopyOfAComponentIsFoundBesideOthersThatGo()
    {
        SceneObject original = Scene.Create("original");
        // The door is still among the components until the frame ends, ahead of the lamp. Whoever
        // looked up the copied lamp by its position could miss it if the door isn't copied.
        Scene.Destroy(original.Add<sampleDoor>());
        sampleLamp lamp = original.Add<sampleLamp>();
        original.Add<sampleValues>();

        Assert.NotSame(lamp, Scene.Copy(lamp, Vector3.Zero, Quaternion.Identity));
    }

    [Fact]
    public void ACopyMayHangBelowItsOriginal()
    {
        SceneObject original = Scene.Create("original"), inner = Scene.Create("inner", original.Transform);
        // The target lies within the tree that is being copied, so the new objects appear below
        // one that is still to be read. The copy must hold the tree as it was before, or it would
        // contain itself.
        Scene.Copy(original, inner.Transform);
        Assert.NotNull(original.Find("inner/original/inner"));
        Assert.Null(original.Find("inner/original/inner/original"));
    }

    [Fact]
    public void AFailedCopyLeavesTheSceneAsUsableAsBefore()
    {
        SceneObject original = Scene.Create("original");
        original.Add<Fragile>().Name = "fragile";
        Assert.Throws<ArgumentOutOfRangeException>(() => Scene.Copy(original));

        // Callbacks that run at once show that the failed copy has not left the scene in a state
        // where it holds them back.
        Scene.Create("next").Add<Recorder>();
        Assert.Equal(["next.create", "next.enable"], Scene.Single<List<string>>());
    }

    private sealed class Shelf : Component
    {
        public float Width { get; set; }

        /// <summary>
        /// Has no setter, so the property can't simply be assigned. The copy must still end up with
        /// the same books.
        /// </summary>
        public List<string> Books { get; } = [];
    }

    private sealed class Fragile : Component
    {
        public int Value
        {
            get => 1;
            // Throws once the name is "fragile". The test gives that name only after adding the
            // component, so the original comes about without trouble and the failure falls into
            // the copying.
            set => ArgumentOutOfRangeException.ThrowIfEqual(Name, "fragile");
        }
    }
}
