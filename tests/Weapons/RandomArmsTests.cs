/*
 * Plays RandomArms with many seeds in parallel and gathers the failures, so that one bad seed
 * doesn't hide the others.
 */
using Xunit.Sdk;

namespace Tarnwick.Tests;

public sealed class RandomArmsTests
{
    [Fact]
    public void AnyMinuteOfInterruptionsLeavesOneWeaponInTheHandsOrNone() => Play(seeds: 6, seconds: 15);

    [Fact]
    [Trait("Kind", "Endurance")]
    public void TenMinutesOfInterruptionsLeaveOneWeaponInTheHandsOrNone() => Play(seeds: 20, seconds: 30);

    private static void Play(int seeds, double seconds)
    {
        List<string> failures = [];
        Parallel.For(1, seeds + 1, seed =>
        {
            try
            {
                // Every third seed plays with the inventory: of 1 to 6 these are 3 and 6.
                using var arms = new RandomArms(seed, seed % 3 == 0 ? "weapon-slots" : "weapons");
                arms.Play(seconds);
            }
            catch (XunitException e)
            {
                // Seeds run on several threads, and a List can't take additions from two at once.
                lock (failures)
                {
                    failures.Add($"Seed {seed}: {e.Message}");
                }
            }
        });
        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }
}
