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

        Assert.Equal(100, Holes.Count);
        Assert.Equal(249f, Holes.Bounds.Max.X, 1f);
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
        Assert.Equal(2.5f, Holes.SizeOf(Holes.All[0]), 0.05f);
        game.Run(1.4);
        Assert.Equal(3.9f, Holes.SizeOf(Holes.All[0]), 0.05f);
        Assert.InRange(Holes.Bounds.Max.X, 0.19f, 0.4f);
    }

    private void Add(float x, Transform? carrier = null) => Holes.Add(new Vector3(x, 0f, 0f), Quaternion.Identity, new Vector2(0.1f), carrier);
}
