using Tarnwick.Desktop;

namespace Tarnwick.Tests.Window;

public sealed class QualityTests
{
    /// <summary>Milliseconds that each frame takes, for so many seconds, on a machine with or without a graphics card.</summary>
    [Theory]
    [InlineData(true, 16.7, 60, "Rich")]
    [InlineData(true, 25, 60, "Fine")]
    [InlineData(true, 30, 60, "Plain")]
    [InlineData(true, 50, 60, "Coarse")]
    [InlineData(false, 5, 60, "Fine")]
    [InlineData(false, 50, 1, "Fine")]
    [InlineData(false, 50, 2.8, "Coarse")]
    [InlineData(false, 30, 60, "Plain")]
    [InlineData(false, 33, 60, "Coarse")]
    [InlineData(false, 50, 60, "Coarse")]
    public void ThePictureIsAsGoodAsTheMachineCanAfford(bool hasCard, double milliseconds, double seconds, string quality)
    {
        var keeper = new QualityKeeper(hasCard);
        Run(keeper, milliseconds, seconds);
        Assert.Equal(quality, keeper.Quality.ToString());
    }

    [Fact]
    public void ItComesBackWhenAllIsEasyAgainButNotAtOnce()
    {
        var keeper = new QualityKeeper(hasCard: false);
        Run(keeper, 50, 10);
        Run(keeper, 25, 10);
        Assert.Equal(PictureQuality.Coarse, keeper.Quality);
        Run(keeper, 8, 10);
        Assert.Equal(PictureQuality.Plain, keeper.Quality);
        Run(keeper, 8, 60);
        Assert.Equal(PictureQuality.Fine, keeper.Quality);
    }

    /// <summary>Where a plain picture is easy and a finer one too much, it doesn't change three times a minute for ever.</summary>
    [Fact]
    public void WhatWasTooMuchIsTriedLessAndLessOften()
    {
        var keeper = new QualityKeeper(hasCard: false);
        int tries = 0;
        for (double passed = 0, milliseconds; passed < 1_200_000; passed += milliseconds)
        {
            PictureQuality before = keeper.Quality;
            milliseconds = before == PictureQuality.Fine ? 36 : 8;
            keeper.EndFrame(milliseconds / 1000);
            tries += keeper.Quality > before ? 1 : 0;
        }

        Assert.InRange(tries, 2, 8);
    }

    /// <summary>
    /// Where a whole picture takes too long, it gets just so much smaller that thirty frames a second hold, and stays like that.
    /// </summary>
    [Theory]
    [InlineData(34, 0.9f)]
    [InlineData(42, 0.8f)]
    [InlineData(58, 0.7f)]
    public void ThirtyFramesASecondHoldInBusyPlaces(double wholePicture, float size)
    {
        var keeper = new QualityKeeper(hasCard: false);
        HashSet<float> sizes = [];
        double milliseconds = 0;
        float least = 1f;
        for (double passed = 0; passed < 120_000; passed += milliseconds)
        {
            milliseconds = 3 + ((wholePicture - 3) * keeper.Size * keeper.Size);
            keeper.EndFrame(milliseconds / 1000);
            least = MathF.Min(least, keeper.Size);
            if (passed > 6000)
            {
                sizes.Add(keeper.Size);
            }
        }

        Assert.Equal([size], sizes);
        Assert.Equal(size, least);
        Assert.InRange(milliseconds, 0, 32);
    }

    private static void Run(QualityKeeper keeper, double milliseconds, double seconds)
    {
        for (double passed = 0; passed < seconds * 1000; passed += milliseconds)
        {
            keeper.EndFrame(milliseconds / 1000);
        }
    }
}
