using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Text;

namespace Tarnwick.Engine;

/// <summary>Finds the font files inside the library they come in. Nothing of that library's code is used.</summary>
internal static class FontPackage
{
    public static byte[] Read(string fileName)
    {
        using Stream packed = typeof(FontPackage).Assembly.GetManifestResourceStream("Inter.dll")!;
        using var library = new PEReader(packed);
        MetadataReader contents = library.GetMetadataReader();
        ManifestResource files = contents.ManifestResources.Select(contents.GetManifestResource)
            .First(resource => contents.StringComparer.Equals(resource.Name, "!AvaloniaResources"));
        int start = library.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress + (int)files.Offset;
        BlobReader data = library.GetSectionData(start).GetReader();
        return Read(new MemoryStream(data.ReadBytes(data.ReadInt32())), fileName);
    }

    /// <summary>An index (its length, version and count; then path, offset and size of each file), and the files behind it.</summary>
    private static byte[] Read(Stream files, string fileName)
    {
        using BinaryReader reader = new(files, Encoding.UTF8);
        int indexLength = reader.ReadInt32();
        reader.ReadInt32();
        int count = reader.ReadInt32();
        for (int i = 0; i < count; i++)
        {
            string path = reader.ReadString();
            int offset = reader.ReadInt32();
            int size = reader.ReadInt32();
            if (path.EndsWith(fileName, StringComparison.Ordinal))
            {
                files.Position = sizeof(int) + indexLength + offset;
                return reader.ReadBytes(size);
            }
        }

        throw new FileNotFoundException($"The font {fileName} is not in its library.");
    }
}
