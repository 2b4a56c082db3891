/*
 * Indexes an AVI file once, then reads its pictures and sound on demand. `Open` checks the first
 * 12 bytes, `ReadChunks` walks the nested lists, and `ReadChunk` keeps the stream headers and
 * notes where each picture and piece of sound lies, without loading them. Headers have to come
 * before the data, since data chunks are matched against stream numbers that the headers settle.
 * After `Open` the index no longer changes; `Decode` and `ReadSound` open the path anew at each
 * call, so the file must stay where and as it was.
 */
using System.Buffers.Binary;

namespace Tarnwick.Engine;

/// <summary>
/// The chunks of an AVI file: a list of headers that says how pictures and sound are written, and a long one of pictures and pieces
/// of sound in turn. Each stream's chunks begin with its number.
/// </summary>
internal sealed class AviFile
{
    private const int PlainSound = 1;
    private const int MostPictures = 1 << 20;

    /// <summary>Lists within lists; no film needs half as many.</summary>
    private const int Deepest = 8;

    private readonly string path;
    private readonly List<Chunk> pictures = [];
    private readonly List<Chunk> sounds = [];
    private byte[] soundFormat = [];
    private int streams;
    private int pictureStream = -1;
    private int soundStream = -1;
    private string codec = "";

    private AviFile(string path) => this.path = path;

    public float PictureSeconds { get; private set; } = 0.04f;

    public int PictureCount => pictures.Count;

    /// <summary>
    /// The count goes first: a piece of sound is only listed once a format is stored, and without
    /// one `SoundBytesPerSecond` would read beyond an empty array and throw.
    /// </summary>
    public bool HasSound => sounds.Count > 0 && SoundBytesPerSecond > 0;

    public float SoundSeconds => sounds.Sum(static piece => (float)piece.Size) / SoundBytesPerSecond;

    private int SoundBytesPerSecond => BinaryPrimitives.ReadInt32LittleEndian(soundFormat.AsSpan(8));

    public static Result<AviFile> Open(string path)
    {
        var avi = new AviFile(path);
        using FileStream file = File.OpenRead(path);
        byte[] start = new byte[12];
        if (file.ReadAtLeast(start, 12, throwOnEndOfStream: false) < 12
            || !start.AsSpan().StartsWith("RIFF"u8) || !start.AsSpan(8).SequenceEqual("AVI "u8))
        {
            return Result<AviFile>.Failed("is no AVI file");
        }

        // Goes to the end of the file, not to the size in the first head, so that further RIFF
        // lists behind the first are indexed too.
        avi.ReadChunks(file, 12, file.Length, depth: 0);
        return avi.codec is not ("MJPG" or "")
            ? Result<AviFile>.Failed($"its pictures are written as \"{avi.codec}\"; only Motion JPEG can be shown")
            : avi.pictures.Count == 0 ? Result<AviFile>.Failed("has no pictures")
            : avi.soundFormat.Length >= 16 && BinaryPrimitives.ReadInt16LittleEndian(avi.soundFormat) != PlainSound
                ? Result<AviFile>.Failed("its sound is pressed; write it as plain samples (pcm_s16le)")
            : avi;
    }

    public Picture? Decode(int index)
    {
        // An empty chunk repeats the picture before it.
        while (index > 0 && pictures[index].Size == 0)
        {
            // With sizes 900, 0, 0, index 2 ends at picture 0.
            index--;
        }

        try
        {
            byte[] data = new byte[pictures[index].Size];
            using FileStream file = File.OpenRead(path);
            file.Position = pictures[index].Position;
            file.ReadExactly(data);
            return JpegFile.Decode(data);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>All of the sound as a WAV file.</summary>
    public byte[] ReadSound()
    {
        int length = (int)sounds.Sum(static piece => (long)piece.Size);
        using var wave = new MemoryStream(length + 64);
        using var writer = new BinaryWriter(wave);
        writer.Write("RIFF"u8);
        // Counts what follows this number: 36 of the 44 header bytes, then the samples.
        writer.Write(length + 36);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write(soundFormat, 0, 16);
        writer.Write("data"u8);
        writer.Write(length);
        using FileStream file = File.OpenRead(path);
        foreach (Chunk piece in sounds)
        {
            byte[] data = new byte[piece.Size];
            file.Position = piece.Position;
            file.ReadExactly(data);
            writer.Write(data);
        }

        return wave.ToArray();
    }

    private void ReadChunks(FileStream file, long from, long to, int depth)
    {
        byte[] head = new byte[12];
        for (long place = from; place + 8 <= to && pictures.Count < MostPictures;)
        {
            file.Position = place;
            file.ReadExactly(head, 0, 8);
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(head.AsSpan(4));
            // A chunk that claims more than the list around it is cut at that list's end.
            long end = Math.Min(to, place + 8 + size);
            if (head.AsSpan(0, 4).SequenceEqual("LIST"u8) || head.AsSpan(0, 4).SequenceEqual("RIFF"u8))
            {
                if (depth < Deepest)
                {
                    // The content of a list begins after its 8-byte head and 4 bytes for its type.
                    ReadChunks(file, place + 12, end, depth + 1);
                }
            }
            else
            {
                ReadChunk(file, head, place + 8, (int)Math.Min(end - place - 8, int.MaxValue));
            }

            // Chunks begin at even distances: one of 5 bytes at 100 ends at 113, and the next
            // begins at 114. Even an empty chunk moves on by 8, so the loop ends.
            place = end + (size % 2);
        }
    }

    /// <summary>
    /// Expects the file to stand at `position`, where reading the head left it; `Read` doesn't
    /// seek.
    /// </summary>
    private void ReadChunk(FileStream file, ReadOnlySpan<byte> name, long position, int size)
    {
        if (name.StartsWith("strh"u8) && size >= 28)
        {
            byte[] header = Read(file, size);
            bool isPicture = header.AsSpan().StartsWith("vids"u8);
            if (isPicture && pictureStream < 0)
            {
                pictureStream = streams;
                codec = System.Text.Encoding.ASCII.GetString(header, 4, 4).Trim('\0', ' ').ToUpperInvariant();
                uint scale = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(20)),
                    rate = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(24));
                // Scale 1 and rate 25 give 0.04 seconds a picture; a zero in either keeps the
                // default.
                PictureSeconds = rate > 0 && scale > 0 ? Math.Clamp(scale / (float)rate, 0.001f, 10f) : PictureSeconds;
            }
            else if (header.AsSpan().StartsWith("auds"u8) && soundStream < 0)
            {
                soundStream = streams;
            }

            // Counts streams of other kinds as well, since data chunks are numbered by the order
            // of these headers.
            streams++;
        }
        else if (name.StartsWith("strf"u8) && streams - 1 == soundStream && size >= 16)
        {
            // The header before it has already raised `streams`, so `streams - 1` is the stream
            // this format describes.
            soundFormat = Read(file, size);
        }
        else if (name[0] is >= (byte)'0' and <= (byte)'9' && name[1] is >= (byte)'0' and <= (byte)'9')
        {
            // "01wb" gives stream 1, and its 'w' marks sound.
            int stream = ((name[0] - '0') * 10) + name[1] - '0';
            if (stream == pictureStream && name[2] == 'd')
            {
                // Empty chunks are listed too, or all later pictures would be shown too early.
                pictures.Add(new Chunk(position, size));
            }
            else if (stream == soundStream && name[2] == 'w' && soundFormat.Length > 0)
            {
                sounds.Add(new Chunk(position, size));
            }
        }
    }

    private static byte[] Read(FileStream file, int size)
    {
        // The fields in use lie near the start, so a huge claimed size costs no memory.
        byte[] data = new byte[Math.Min(size, 1024)];
        file.ReadExactly(data);
        return data;
    }

    private readonly record struct Chunk(long Position, int Size);
}
