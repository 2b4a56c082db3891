using StbImageSharp;

namespace Tarnwick.Engine;

/// <summary>Reads the pictures that designers bring: JPEG, and every kind of PNG.</summary>
internal static class PictureFile
{
    /// <summary>The endings of files that count as pictures, the first one found first.</summary>
    public static readonly string[] Endings = [".png", ".jpg", ".jpeg"];

    public static Result<Picture> Decode(Stream file)
    {
        using var whole = new MemoryStream();
        file.CopyTo(whole);

        // The usual kind of PNG is read faster, and its damage noticed.
        whole.Position = 0;
        Result<Picture> plain = PngFile.Decode(whole);
        if (plain.Ok || PngFile.IsUsualKind(whole.GetBuffer()))
        {
            return plain;
        }

        try
        {
            // The library takes a PNG that is too large for it for something else.
            if (PngFile.ReadSize(whole.GetBuffer().AsSpan(0, (int)whole.Length)) is var (width, height)
                && width * height > PngFile.MostPixels)
            {
                return TooLarge(width, height);
            }

            whole.Position = 0;
            if (ImageInfo.FromStream(whole) is not { } info)
            {
                return Result<Picture>.Failed("this is neither a PNG nor a JPEG file");
            }

            if ((long)info.Width * info.Height > PngFile.MostPixels)
            {
                return TooLarge(info.Width, info.Height);
            }

            bool hasAlpha = info.ColorComponents is ColorComponents.GreyAlpha or ColorComponents.RedGreenBlueAlpha;
            ImageResult picture = ImageResult.FromMemory(
                whole.ToArray(), hasAlpha ? ColorComponents.RedGreenBlueAlpha : ColorComponents.RedGreenBlue);
            return new Picture(picture.Width, picture.Height, picture.Data);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            // The library has no exception of its own for damage.
            return Result<Picture>.Failed($"the picture is damaged: {problem.Message}");
        }
    }

    private static Result<Picture> TooLarge(long width, long height) =>
        Result<Picture>.Failed($"a picture of {width} x {height} is out of bounds");
}
