using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Replaces one file again and again, and prints the number of each content once it is in place.</summary>
internal static class EndlessWriter
{
    public const int Size = 1 << 20;

    public static void Run(string path, int number)
    {
        for (; ; number++)
        {
            SafeFile.Write(path, Content(number));
            Console.WriteLine(number);
        }
    }

    public static byte[] Content(int number)
    {
        byte[] content = new byte[Size];
        for (int i = 0; i < Size; i += sizeof(int))
        {
            BitConverter.TryWriteBytes(content.AsSpan(i), number);
        }

        return content;
    }
}
