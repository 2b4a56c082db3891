/*
 * Gathers pointer events and noted values as lines of text in the order they arrive, so that a
 * test can compare the whole sequence.
 */
using System.Globalization;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Notes what events and pointers tell it.</summary>
public sealed class pointerLog : Component
{
    [NotLevelData]
    public readonly List<string> lines = [];

    /// <summary>The last line as frame code found it.</summary>
    [NotLevelData]
    public string seenInFrame = "";

    public void note(string text) => lines.Add(text);

    /// <summary>
    /// At most two decimals, and a point whatever the machine's language: 0.256 becomes 0.26.
    /// </summary>
    public void noteNumber(float number) => lines.Add(MathF.Round(number, 2).ToString(CultureInfo.InvariantCulture));

    public void noteFlag(bool flag) => lines.Add(flag.ToString());

    /// <summary>
    /// Keeps what was there when frame code ran; a line added later in the same frame shows only in
    /// the next one.
    /// </summary>
    protected internal override void OnFrame() => seenInFrame = lines.Count > 0 ? lines[^1] : "";

    protected internal override void OnPointerEnter(PointerEvent pointer) => lines.Add($"enter {pointer.FingerId}");

    protected internal override void OnPointerExit(PointerEvent pointer) => lines.Add($"exit {pointer.FingerId}");

    protected internal override void OnPointerDown(PointerEvent pointer) => lines.Add($"down {pointer.FingerId}");

    protected internal override void OnPointerUp(PointerEvent pointer) => lines.Add($"up {pointer.FingerId}");

    protected internal override void OnPointerClick(PointerEvent pointer) => lines.Add($"click {pointer.FingerId}");
}
