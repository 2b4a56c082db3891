using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class ViewMemoryTests
{
    /// <summary>Following, looking through walls and keeping the sight free go on in every frame.</summary>
    [Theory]
    [InlineData("corridor")]
    [InlineData("side-view")]
    [InlineData("see-through")]
    [InlineData("in-the-way")]
    public void NoViewLeavesGarbage(string room)
    {
        using TestGame game = TestGame.Load(room);
        game.Hold(3, KeyCode.A);
        game.Hold(3, KeyCode.D);
        long before = GC.GetAllocatedBytesForCurrentThread();
        game.Run(3);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
