using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class FontFaceTests
{
    [Fact]
    public void LettersHaveTheWidthsOfTheFont()
    {
        FontFace font = FontFace.Regular;
        Assert.True(font.Advance('W') > font.Advance('n') && font.Advance('n') > font.Advance('i'));
        Assert.True(FontFace.Bold.Advance('n') > font.Advance('n'));
        Assert.InRange(font.Advance('n'), 0.4f, 0.6f);
        Assert.All("Aäß€→'~0", letter => Assert.True(font.Has(letter), $"no {letter}"));
        Assert.True(font.Advance('\uE000') > 0f);
    }
}
