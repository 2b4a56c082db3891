/*
 * Checks PngFile against pixels that another program stored, against what Picture.ToPng writes,
 * and against files that are damaged or lie about themselves. The tests reach the decoder through
 * the private Decode, which wraps the bytes in a stream. The last test also uses PngChunks, to put
 * a false header before data that is otherwise good.
 */
using System.Buffers.Binary;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class PngFileTests
{
    // The same 5 x 8 pixels as another program stores them: rows of filters 0, 1, 2 and 4, and rows of filter 3.
    private const string MixedRows =
        "iVBORw0KGgoAAAANSUhEUgAAAAUAAAAICAYAAAAx8TU7AAAAmUlEQVQI11XDMQrCMBiA0a9SJ5ecoTfIGvjBIYODo2NPIbmIuPYM2bs4ZRQnl4"
        + "LQzYYOUjDiEoizD14FFAT+cqCYky7uForf9CXuVKnJYLLG5YDLM01WVCSKlzNeeryMeFlTsaVECUuU/RLlvkRpl5oEJulvk8KrSf3UJDXVdGBE"
        + "f9rhOLfDZWw79VhhwVj9djY8ve2HaNX1B4s2RfIOYwRQAAAAAElFTkSuQmCC";

    private const string AverageRows =
        "iVBORw0KGgoAAAANSUhEUgAAAAUAAAAICAYAAAAx8TU7AAAAs0lEQVQImQGoAFf/AwAAAP8APQCAAFwAgAB6AIAAmQCAAwBUAIA6STEAV0msAH"
        + "RJVwCRybQAAwAmAIBXHUoAdB31AJGd0gAuHd8AAwDMAIB0cWIAkfG/AK5xzABLcQsAAwDGAICRRXvwLkWI6EtFx+DoRbbYAwAUAICuGZPvyxlS"
        + "6+gZweYFmeLiAwC2AIBLbazpaO0b44XtvN4ibQ3YAwCsAIBoQUThhUHl26JBttS/QTnOCTRBAikGnfsAAAAASUVORK5CYII=";

    [Theory]
    [InlineData(MixedRows)]
    [InlineData(AverageRows)]
    public void AFileOfAnotherProgramIsRead(string file)
    {
        Picture? picture = Decode(Convert.FromBase64String(file)).Value;

        Assert.NotNull(picture);
        Assert.Equal((5, 8, true), (picture.Width, picture.Height, picture.HasAlpha));
        for (int y = 0; y < 8; y++)
        {
            for (int x = 0; x < 5; x++)
            {
                // The upper four rows are opaque. Below them alpha falls with x: at x = 4, y = 7
                // it is 255 - 196 = 59, the lowest there is.
                int alpha = 255 - (y > 3 ? x * y * y : 0);
                // The casts keep the low eight bits, so the colours wrap. At x = 4, y = 7 red is
                // 1624, stored as 88, green 4360, stored as 8, and blue 5488, stored as 112.
                byte[] expected = [(byte)(58 * x * y), (byte)(61 * x + 84 * y * y), (byte)(49 * y * x * x), (byte)alpha];
                // Pixels lie row by row without gaps, four bytes each, so x = 2, y = 1 starts at
                // byte 28.
                Assert.Equal(expected, picture.Pixels.AsSpan((y * 5 + x) * 4, 4).ToArray());
            }
        }
    }

    [Theory]
    [InlineData(1, 1, 3)]
    [InlineData(67, 31, 3)]
    [InlineData(31, 67, 4)]
    public void APictureComesBackAsItWas(int width, int height, int pixelSize)
    {
        byte[] pixels = new byte[width * height * pixelSize];
        // The seed is fixed, so a failure comes back with the same pixels.
        new Random(1).NextBytes(pixels);

        Picture? picture = Decode(new Picture(width, height, pixels).ToPng()).Value;

        Assert.Equal(pixels, picture!.Pixels);
        Assert.Equal((width, height), (picture.Width, picture.Height));
    }

    [Fact]
    public void DamageIsAnErrorWhereverItIs()
    {
        byte[] good = new Picture(3, 2, new byte[18]).ToPng();
        // Two kinds of damage at each place: the file cut off before that byte, from empty to one
        // byte short, and the whole file with one bit of that byte flipped. The flip works on a
        // copy, so that good stays whole for the next round.
        for (int at = 0; at < good.Length; at++)
        {
            Assert.False(Decode(good[..at]).Ok);
            byte[] bad = [.. good];
            bad[at] ^= 0x10;
            Assert.False(Decode(bad).Ok);
        }
    }

    /// <summary>
    /// 30000 x 30000 pixels of three bytes are 2.7 billion bytes, more than an int holds. 8000 x
    /// 8000 are 192 million, which the data of a 3 x 2 picture can't fill. The empty text is in any
    /// message, so that row asks just for some error.
    /// </summary>
    [Theory]
    [InlineData(30_000, 30_000, 8, 2, 0, "out of bounds")]
    [InlineData(-1, 2, 8, 2, 0, "out of bounds")]
    [InlineData(8_000, 8_000, 8, 2, 0, "missing")]
    [InlineData(3, 3, 8, 2, 0, "")]
    [InlineData(3, 2, 16, 2, 0, "only")]
    [InlineData(3, 2, 8, 3, 0, "only")]
    [InlineData(3, 2, 8, 2, 1, "only")]
    public void AHeaderThatLiesIsAnErrorAndTakesNoRoom(int width, int height, byte depth, byte kind, byte interlaced, string error)
    {
        byte[] header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), height);
        header[8] = depth;
        header[9] = kind;
        header[12] = interlaced;
        // The data comes from a sound 3 x 2 picture, so the header alone is what varies between
        // the cases.
        byte[] data = PngChunks.Read(new MemoryStream(new Picture(3, 2, new byte[18]).ToPng())).Data.ToArray();
        byte[] file = PngChunks.Write(header, data);
        // Counted from here, the making of the file stays out of the sum. The count is for this
        // thread alone, and its limit is far below the 192 million bytes that one header promises.
        long before = GC.GetAllocatedBytesForCurrentThread();

        Assert.Contains(error, Decode(file).Error);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
    }

    private static Result<Picture> Decode(byte[] file) => PngFile.Decode(new MemoryStream(file));
}
