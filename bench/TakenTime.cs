namespace Tarnwick.Bench;

/// <summary>What counts of a measurement. A busy machine lets everybody wait, so processor time is fairer where the system tells it.</summary>
internal enum TakenTime
{
    /// <summary>The processor time of the thread that does the work.</summary>
    OfThread,

    /// <summary>That of all threads: how much work there is, however many share it.</summary>
    OfProcess,

    /// <summary>By the clock on the wall, where it matters how well several threads share the work.</summary>
    OnWall,
}
