/*
 * Puts a ready-made table segment into a JPEG that reaches its scan without one, for JpegFile to
 * decode. Complete walks the segments from behind the two-byte start mark; a picture that has
 * tables, or whose segments cannot be followed to a scan, comes back as the same array.
 */
namespace Tarnwick.Engine;

/// <summary>
/// Many film cameras leave out the tables that every picture of theirs shares: those that the JPEG standard prints as examples.
/// </summary>
internal static class HuffmanTables
{
    private const byte Marker = 0xff;
    private const byte Tables = 0xc4;
    private const byte StartOfScan = 0xda;

    private static readonly byte[] Usual = Convert.FromBase64String(
        "/8QBogAAAQUBAQEBAQEAAAAAAAAAAAECAwQFBgcICQoLAQADAQEBAQEBAQEBAAAAAAAAAQIDBAUGBwgJCgsQAAIBAwMCBAMFBQQEAAABfQECAwAEEQUSITFB"
        + "BhNRYQcicRQygZGhCCNCscEVUtHwJDNicoIJChYXGBkaJSYnKCkqNDU2Nzg5OkNERUZHSElKU1RVVldYWVpjZGVmZ2hpanN0dXZ3eHl6g4SFhoeIiYqSk5SV"
        + "lpeYmZqio6Slpqeoqaqys7S1tre4ubrCw8TFxsfIycrS09TV1tfY2drh4uPk5ebn6Onq8fLz9PX29/j5+hEAAgECBAQDBAcFBAQAAQJ3AAECAxEEBSExBhJB"
        + "UQdhcRMiMoEIFEKRobHBCSMzUvAVYnLRChYkNOEl8RcYGRomJygpKjU2Nzg5OkNERUZHSElKU1RVVldYWVpjZGVmZ2hpanN0dXZ3eHl6goOEhYaHiImKkpOU"
        + "lZaXmJmaoqOkpaanqKmqsrO0tba3uLm6wsPExcbHyMnK0tPU1dbX2Nna4uPk5ebn6Onq8vP09fb3+Pn6");

    /// <summary>The same picture, with tables.</summary>
    public static byte[] Complete(byte[] picture)
    {
        for (int place = 2; place + 4 <= picture.Length && picture[place] == Marker;)
        {
            if (picture[place + 1] == Tables)
            {
                return picture;
            }

            if (picture[place + 1] == StartOfScan)
            {
                return [.. picture[..place], .. Usual, .. picture[place..]];
            }

            // The big-endian length counts its own two bytes but not the marker's two: 00 43 is
            // 67, so the next segment starts 69 bytes on.
            place += 2 + (picture[place + 2] << 8) + picture[place + 3];
        }

        return picture;
    }
}
