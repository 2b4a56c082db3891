using StbImageSharp;

namespace Tarnwick.Engine;

/// <summary>Reads pictures that cameras and video tools write.</summary>
public static class JpegFile
{
    /// <summary>Null for damaged data.</summary>
    public static Picture? Decode(byte[] file)
    {
        try
        {
            ImageResult picture = ImageResult.FromMemory(HuffmanTables.Complete(file), ColorComponents.RedGreenBlue);
            return new Picture(picture.Width, picture.Height, picture.Data);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            // The library has no exception of its own for damage.
            return null;
        }
    }
}
