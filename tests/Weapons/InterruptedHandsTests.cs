/*
 * Plays rows of HandsTable in parallel and gathers the failed ones, so that one run names them
 * together. The two tests differ only in the step: 61 takes rows 0, 61, 122 and so on, 1 takes the
 * whole table.
 */
using Xunit.Sdk;

namespace Tarnwick.Tests;

public sealed class InterruptedHandsTests
{
    /// <summary>The whole table takes minutes: each time the same few rows of it, which meet everything once.</summary>
    [Fact]
    public void HandsThatAreInterruptedHoldWhatThePlayerWants() => Play(each: 61);

    [Fact]
    [Trait("Kind", "Endurance")]
    public void WhateverInterruptsThemWheneverHandsHoldWhatThePlayerWants() => Play(each: 1);

    private static void Play(int each)
    {
        List<string> failures = [];
        // A chunk has one weapon and at most 40 rows: 90 rows become 40, 40 and 10.
        Parallel.ForEach(HandsTable.All().Where((_, number) => number % each == 0).GroupBy(static row => row.Weapon)
            .SelectMany(static rows => rows.Chunk(40)), rows =>
        {
            HandsTable? table = null;
            foreach (HandsTable.Case row in rows)
            {
                try
                {
                    table ??= new HandsTable(row.Weapon);
                    table.Play(row);
                }
                catch (XunitException e)
                {
                    // A failed row can leave its game half way through something, so the next row
                    // gets a new table.
                    table?.Dispose();
                    table = null;
                    lock (failures)
                    {
                        failures.Add($"{row}: {e.Message.ReplaceLineEndings(" ")}");
                    }
                }
            }

            table?.Dispose();
        });
        // Chunks end in no fixed order; sorting keeps the message comparable between runs.
        failures.Sort(StringComparer.Ordinal);
        Assert.True(failures.Count == 0, $"{failures.Count} rows:\n{string.Join('\n', failures)}");
    }
}
