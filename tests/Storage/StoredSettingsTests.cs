/*
 * Checks that StoredSettings keeps its values over a restart, and what it answers for missing
 * names and damaged files. A restart is played by calling Open again on the same folder, so a
 * value must have gone through Save to be seen there. Messages from the game folder are gathered
 * in reports.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class StoredSettingsTests : IDisposable
{
    private readonly TemporaryFolder place = new();
    private readonly List<string> reports = [];

    public void Dispose() => place.Dispose();

    [Fact]
    public void ValuesOutliveTheProgramExactly()
    {
        StoredSettings settings = Open();
        settings.Write("saveNumber", int.MinValue);
        settings.Write("x", 0.1f);
        settings.Write("far", float.PositiveInfinity);
        settings.Write("chapter", "Chapter 2 \"Dépôt\"");
        settings.Save();

        settings = Open();
        Assert.Equal(int.MinValue, settings.ReadInt("saveNumber"));
        Assert.Equal(0.1f, settings.ReadFloat("x"));
        Assert.Equal(float.PositiveInfinity, settings.ReadFloat("far"));
        Assert.Equal("Chapter 2 \"Dépôt\"", settings.ReadText("chapter"));

        settings.EraseAll();
        settings.Save();
        Assert.False(Open().Has("saveNumber"));
    }

    [Fact]
    public void AMissingNameReadsAsNothing()
    {
        StoredSettings settings = Open();

        Assert.False(settings.Has("none"));
        Assert.Equal(0, settings.ReadInt("none"));
        Assert.Equal(0f, settings.ReadFloat("none"));
        Assert.Equal("", settings.ReadText("none"));
    }

    [Fact]
    public void ANameHoldsOnlyItsLastValue()
    {
        StoredSettings settings = Open();
        // The text takes the place of the number, although they differ in type, so reading the
        // name as a number gives 0.
        settings.Write("value", 3);
        settings.Write("value", "three");

        Assert.Equal(0, settings.ReadInt("value"));
        Assert.Equal("three", settings.ReadText("value"));
    }

    /// <summary>
    /// Nothing at all, a bare null, a null in place of the numbers, text where a number belongs,
    /// and a file that breaks off.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"Integers\": null}")]
    [InlineData("{\"Integers\": {\"a\": \"b\"}}")]
    [InlineData("{\"Integers\": {\"a\": 1")]
    public void ADamagedFileReadsAsEmptyAndIsReported(string content)
    {
        File.WriteAllText(place.Path + "/settings.json", content);

        StoredSettings settings = Open();
        Assert.False(settings.Has("a"));
        Assert.Single(reports);
        // The damage must not stick: the next Save has to leave a file that reads well again.
        settings.Write("a", 1);
        settings.Save();
        Assert.Equal(1, Open().ReadInt("a"));
    }

    private StoredSettings Open() => new(new GameFolder(place.Path, reports.Add));
}
