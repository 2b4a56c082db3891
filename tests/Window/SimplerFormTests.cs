using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class SimplerFormTests
{
    /// <summary>How much of the picture's height a thing takes, and which of its forms is drawn.</summary>
    [Theory]
    [InlineData(1f, 0)]
    [InlineData(0.6f, 0)]
    [InlineData(0.4f, 1)]
    [InlineData(0.25f, 2)]
    [InlineData(0.01f, 3)]
    public void ThingsGetSimplerWithTheDistance(float share, int form)
    {
        var full = new Mesh { Simpler = [new Mesh(), new Mesh(), new Mesh()] };
        Assert.Same(form == 0 ? full : full.Simpler[form - 1], SimplerForms.Choose(full, share));
        Mesh only = new();
        Assert.Same(only, SimplerForms.Choose(only, share));
    }
}
