/*
 * Lists a scene's voices by cutting them out of its clip names.
 */
namespace Tarnwick.Game;

/// <summary>The voices in content/sounds.</summary>
public sealed class voiceName : INames
{
    private const string Start = "voice-";

    private voiceName() { }

    public static string Kind => "voice";

    /// <summary>
    /// Drops the prefix and the last two characters: `voice-anna01` and `voice-anna02` give one
    /// `anna`.
    /// </summary>
    public static IEnumerable<string> In(NameScope place) =>
        AudioClip.Names(place.Scene).Where(static name => name.StartsWith(Start, StringComparison.Ordinal))
            .Select(static name => name[Start.Length..^2]).Distinct();
}
