namespace Tarnwick.Tests;

/// <summary>
/// Whatever happens to a player, and whatever he is doing: afterwards he is alive, upright and free, and looks, walks, jumps and shoots.
/// A new thing to do is one more line in <see cref="Moments"/>, a new happening one in <see cref="Happenings"/>.
/// </summary>
[Trait("Length", "Long")]
public sealed class HappeningTests
{
    /// <summary>
    /// Of so many happenings one meets each moment in the quick part, the next one the next moment: so all have their turn.
    /// </summary>
    private const int Share = 9;

    public static TheoryData<string> Doings => [.. Moments.All.Select(static moment => moment.Name)];

    [Theory, Trait("Pace", "Fast")]
    [MemberData(nameof(Doings))]
    public void HeGoesOn(string doing)
    {
        int turn = Array.FindIndex(Moments.All, moment => moment.Name == doing) % Share;
        Cross(doing, Happenings.All.Where((_, index) => index % Share == turn));
    }

    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(Doings))]
    public void HeGoesOnWhateverItWas(string doing) => Cross(doing, Happenings.All);

    /// <summary>And his friend, who stands by and has the gamepad, goes on as if nothing had been.</summary>
    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(Doings))]
    public void HeGoesOnBesideAFriend(string doing) =>
        Cross(doing, Happenings.All.Where(static one => one.Name != "loses his gamepad"), hasFriend: true);

    private static void Cross(string doing, IEnumerable<Happening> happenings, bool hasFriend = false)
    {
        Moment moment = Moments.Find(doing);
        using var crossing = new Crossing(moment.Room, hasFriend);
        List<string> failures = [];
        foreach (Happening happening in happenings)
        {
            if (Record.Exception(() => crossing.Play(moment, happening)) is { } failure)
            {
                failures.Add($"He {doing} and {happening.Name}: {failure}");
            }

            crossing.Renew();
        }

        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }
}
