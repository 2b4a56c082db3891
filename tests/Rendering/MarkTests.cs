/*
 * Checks the marks that are left on surfaces: how many are kept, how they age, and how they follow
 * or leave the object that carries them. The level in the game field allows 100 marks that last 2
 * seconds and fade for 1, so a mark is gone after 3. Add puts a small one at a given X, which lets
 * a test tell by its place which marks are left.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class MarkTests : IDisposable
{
    private readonly TestGame game = TestGame.FromText("""
        {
          "objects": [
            { "name": "Holes", "Marks": { "most": 100, "lasts": 2, "fades": 1 } },
            { "name": "Door", "position": [5, 0, 0], "children": [{ "name": "Leaf" }] },
          ],
        }
        """);

    private Marks Holes => game.Get<Marks>("Holes");

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheOldestMakeRoomAndAllFadeInTime()
    {
        for (int i = 0; i < 250; i++)
        {
            Add(i);
        }

        // The newest 100 are left, those from X 150 to 249.
        Assert.Equal(100, Holes.Count);
        Assert.Equal(249f, Holes.Bounds.Max.X, 1f);
        // At 2.5 seconds the marks are fading but still count. One second later they are gone, and
        // only the one added in between remains.
        game.Run(2.5);
        Assert.Equal(100, Holes.Count);
        Add(0);
        game.Run(1);
        Assert.Equal(1, Holes.Count);
    }

    [Fact]
    public void MarksMoveAndVanishWithTheirCarrier()
    {
        Add(6, game["Door/Leaf"].Transform);
        game["Door"].Transform.Position = new Vector3(5f, 40f, 0f);
        Assert.Equal(40f, Holes.Bounds.Max.Y, 1f);
        // Switching the carrier off only hides its marks, for they come back with it; destroying
        // it takes them for good.
        game["Door"].SetActive(false);
        Assert.Equal(0, Holes.Count);
        game["Door"].SetActive(true);
        Assert.Equal(1, Holes.Count);
        game["Door/Leaf"].Destroy();
        game.Frames(1);
        Assert.Equal(0, Holes.Count);
    }

    [Fact]
    public void RipplesSpreadUntilTheyAreGone()
    {
        Holes.Growth = 4f;
        Add(0);
        Assert.Equal(1f, Holes.SizeOf(Holes.All[0]));
        game.Run(1.5);
        // Growth is spread over the whole life of 3 seconds: 1 + 3 * 1.5 / 3 = 2.5, and 3.9 at 2.9
        // seconds.
        Assert.Equal(2.5f, Holes.SizeOf(Holes.All[0]), 0.05f);
        game.Run(1.4);
        Assert.Equal(3.9f, Holes.SizeOf(Holes.All[0]), 0.05f);
        // The mark is 0.1 wide, so 3.9 times that reaches 0.195 to the side.
        Assert.InRange(Holes.Bounds.Max.X, 0.19f, 0.4f);
    }

    /// <summary>A level may ask for few, and change its mind.</summary>
    [Fact]
    public void FewerThanThereArePlacesLeaveTheNewest()
    {
        for (int i = 0; i < 40; i++)
        {
            Add(i);
            Holes.Most = i < 20 ? 100 : 10;
        }

        Assert.Equal(10, Holes.Count);
        // The bounds still begin at the first mark, though that one has long made room.
        Assert.InRange(Holes.Bounds.Min.X, -0.2f, 0.2f);
        Assert.Equal([30f, 31f, 32f, 33f, 34f, 35f, 36f, 37f, 38f, 39f],
            Holes.All.ToArray().Select(static mark => mark.PositionInWorld.X).Order());
    }

    /// <summary>A large mark at the corner of a box covers what the box shows of itself there, and no air.</summary>
    [Fact]
    public void ALargeMarkEndsWhereItsSurfaceDoes()
    {
        Holes.Bends = true;
        SceneObject box = game.Scene.Create("Box", new Vector3(0f, 0f, 20f));
        box.Add<MeshRenderer>(static look => (look.Shape, look.Size, look.Bevel) = (Shape.Box, new Vector3(2f), 0f));
        // The mark would cover X 0 to 2, but the top of the box ends at X 1. What is left is 1 by
        // 2, the area of 2 expected below. Corners are measured from the mark, so the box's edge
        // is at X 0 there.
        Holes.Add(new Vector3(1f, 1f, 20f), Quaternion.Identity, new Vector2(2f), box.Transform);
        MarkPatch patch = Holes.All[0].Patch!;
        float area = 0f;
        for (int i = 0; i < patch.Corners.Count; i += 3)
        {
            Assert.All(patch.Corners.Skip(i).Take(3), static corner => Assert.True(corner.Position.X < 0.01f && corner.Normal.Y > 0.9f));
            area += Vector3.Cross(
                patch.Corners[i + 1].Position - patch.Corners[i].Position, patch.Corners[i + 2].Position - patch.Corners[i].Position)
                    .Length() * 0.5f;
        }

        Assert.Equal(2f, area, 0.01f);
    }

    private void Add(float x, Transform? carrier = null) =>
        Holes.Add(new Vector3(x, 0f, 0f), Quaternion.Identity, new Vector2(0.1f), carrier);
}
