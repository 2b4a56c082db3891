/*
 * Measures letters through Advance, which takes a letter and the one after it, and compares the
 * widths with each other more than with fixed numbers.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class FontFaceTests
{
    [Fact]
    public void LettersHaveTheWidthsOfTheFont()
    {
        FontFace font = FontFace.Regular;
        Assert.True(font.Advance('W', 'W') > font.Advance('n', 'n') && font.Advance('n', 'n') > font.Advance('i', 'n'));
        Assert.True(FontFace.Bold.Advance('n', 'n') > font.Advance('n', 'n'));
        Assert.InRange(font.Advance('n', 'n'), 0.4f, 0.6f);
        Assert.True(font.Advance('T', 'o') < font.Advance('T', 'T') - 0.03f, "the o moves under the T");
        Assert.All("Aäß€→'~0", letter => Assert.True(font.Has(letter), $"no {letter}"));
        // U+E000 is in Unicode's private use area, where no standard letter stands. It must take
        // up some width all the same.
        Assert.True(font.Advance('\uE000', 'a') > 0f);
    }
}
