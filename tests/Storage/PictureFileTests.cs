/*
 * Checks that picture files of several usual kinds can be read, through PictureFile.Decode and
 * through a texture lookup in a level. The Base64 files in Files feed the theory one by one, and
 * the level test borrows the first of them. A hand-made header covers the refusal of a size that
 * is too large.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>What cameras, shops and other tools save: four pixels by two, all of one orange.</summary>
public sealed class PictureFileTests
{
    /// <summary>
    /// The JPEG has to stay the first row, because the level test takes its content by position and
    /// saves it as a .jpg.
    /// </summary>
    public static TheoryData<string, string> Files => new()
    {
        { "JPEG", "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAAIBAQEBAQIBAQECAgICAgQDAgICAgUEBAMEBgUGBgYFBgYGBwkIBgcJBwYGCAsICQoKCgoKBggLDAsKDAkKCgr/"
            + "2wBDAQICAgICAgUDAwUKBwYHCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgoKCgr/wAARCAACAAQDAREAAhEBAxEB/8QA"
            + "FAABAAAAAAAAAAAAAAAAAAAAB//EABQQAQAAAAAAAAAAAAAAAAAAAAD/xAAVAQEBAAAAAAAAAAAAAAAAAAAICf/EABQRAQAAAAAAAAAAAAAAAAAAAAD/2gAM"
            + "AwEAAhEDEQA/AAsQ1IH/2Q==" },
        { "16 bits", "iVBORw0KGgoAAAANSUhEUgAAAAQAAAACEAIAAACgWjZ3AAAAFUlEQVQI12M8ccLBQUCAAQMwMeAAAGkuAjTr3AkEAAAAAElFTkSuQmCC" },
        { "palette", "iVBORw0KGgoAAAANSUhEUgAAAAQAAAACCAMAAABIdo1RAAAAA1BMVEXIQBDVCKVDAAAAC0lEQVQI12NggAEAAAoAAef42voAAAAASUVORK5CYII=" },
        { "interlaced",
            "iVBORw0KGgoAAAANSUhEUgAAAAQAAAACCAIAAAGHzdqiAAAAGklEQVQI12M44SDAcMJBgPGEgwADAwOUggAAV1UEY6MJmB4AAAAASUVORK5CYII=" },
    };

    [Theory]
    [MemberData(nameof(Files))]
    public void EveryUsualKindOfPictureIsRead(string kind, string file)
    {
        byte[] content = Convert.FromBase64String(file);
        Result<Picture> read = PictureFile.Decode(new MemoryStream(content));
        Assert.True(read.Ok, $"{kind}: {read.Error}");
        Assert.Equal((4, 2), (read.Value.Width, read.Value.Height));
        // JPEG doesn't keep colours exactly, so each channel may be 8 off its middle: 0xc8 for
        // red, 0x40 for green, 0x10 for blue.
        Assert.InRange(read.Value.Pixels[0], 0xc0, 0xd0);
        Assert.InRange(read.Value.Pixels[1], 0x38, 0x48);
        Assert.InRange(read.Value.Pixels[2], 0x08, 0x18);
        // A third of the same file must fail as a result and not as an exception.
        Assert.False(PictureFile.Decode(new MemoryStream(content[..(content.Length / 3)])).Ok);
    }

    /// <summary>Grey, with 8 bits a pixel: the header is all there is.</summary>
    [Fact]
    public void APictureThatIsTooLargeIsRefusedForThat()
    {
        // Eight bytes of signature, the chunk length 13, then IHDR. 0x9c40 is 40000, for width and
        // height alike.
        byte[] file = [137, 80, 78, 71, 13, 10, 26, 10, 0, 0, 0, 13, (byte)'I', (byte)'H',
            (byte)'D', (byte)'R', 0, 0, 0x9c, 0x40, 0, 0, 0x9c, 0x40, 8, 0, 0, 0, 0, 0, 0, 0, 0];
        Assert.Equal("a picture of 40000 x 40000 is out of bounds", PictureFile.Decode(new MemoryStream(file)).Error);
    }

    [Fact]
    public void APictureOfALevelMayBeAJpeg()
    {
        using var game = new TestGame();
        string folder = Path.Combine(game.Scene.Options.ContentFolder, "pictures");
        Directory.CreateDirectory(folder);
        // Column 1 of the row is the Base64 text, column 0 its kind.
        File.WriteAllBytes(Path.Combine(folder, "sunset.jpg"), Convert.FromBase64String((string)Files.First()[1]));
        Assert.Equal(4, Texture.Find(game.Scene, "sunset")!.Width);
    }
}
