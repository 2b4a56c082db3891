/*
 * Checks that clips read from JSON move objects as their keys say, and how play, speed, time,
 * fading and sleep act on them. Most of the tests share a small scene, a Door with a player and a
 * child Wing, and read the Wing's X as the measure of how far a clip has come. The last one loads
 * a whole room instead and works its buttons. Expected numbers follow from the keys and the
 * seconds run, so a change to the clip texts changes them too.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class ClipPlayerTests : IDisposable
{
    /// <summary>
    /// Without smoothing the values run in a straight line over one second: X is twice the clip's
    /// time and the yaw 90 times it, so 0.5 seconds give 1 and 45 degrees.
    /// </summary>
    private const string Open = """
        { "smooth": false, "parts": [{ "path": "Wing", "keys": [
            { "at": 0, "position": [0, 0, 0], "rotation": [0, 0, 0] },
            { "at": 1, "position": [2, 0, 0], "rotation": [0, 90, 0] } ] }] }
        """;

    /// <summary>
    /// The part names no path and so turns the Door itself, which leaves the Wing's own position to
    /// the other clip.
    /// </summary>
    private const string Spin = """{ "parts": [{ "keys": [{ "at": 0, "rotation": [0, 0, 0] }, { "at": 2, "rotation": [0, 0, 360] }] }] }""";

    private readonly TestGame game = TestGame.FromText(
        """{ "objects": [{ "name": "Door", "ClipPlayer": { "clips": ["open", "spin"] }, "children": [{ "name": "Wing" }] }] }""",
        ("clips/open.json", Open),
        ("clips/spin.json", Spin));

    private ClipPlayer Player => game.Get<ClipPlayer>("Door");

    private float Wing => game["Door/Wing"].Transform.LocalPosition.X;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AClipRunsOnceAndItsLastPoseStays()
    {
        Player.Play("open");
        game.Run(0.5);
        Assert.True(Player.IsPlaying("open") && Player.IsPlaying());
        Assert.Equal(1f, Wing, 1e-4f);
        Assert.Equal(45f, game["Door/Wing"].Transform.LocalEulerAngles.Y, 1e-2f);

        game.Run(0.5);
        Assert.False(Player.IsPlaying());
        // At the end the time goes back to 0 while the pose stays at the last key, so the time
        // can't tell whether the clip has run.
        Assert.Equal((2f, 0f, 1f), (Wing, Player.GetTime("open"), Player.GetSpeed("open")));
        game.Run(1);
        Assert.Equal(2f, Wing);
    }

    [Fact]
    public void BackwardItStartsFromTheEndAndTurnsWithoutAJump()
    {
        // Set before playing, so the clip starts from its end: 1 - 0.24 = 0.76 seconds, which puts
        // the Wing at 1.52.
        Player.SetSpeed("open", -1f);
        Player.Play("open");
        game.Run(0.24);
        Assert.Equal(1.52f, Wing, 1e-4f);

        // Asked again every frame, a playing clip goes on.
        Player.Play("open");
        // Goes on from 0.76: 0.02 seconds at double speed make 0.8, so X is 1.6. Had Play started
        // the clip anew, X would be far off.
        Player.SetSpeed("open", 2f);
        game.Run(0.02);
        Assert.Equal(1.6f, Wing, 1e-4f);

        Player.SetTime("open", 1f);
        Player.SetSpeed("open", -1f);
        game.Run(1);
        Assert.Equal((0f, false, -1f), (Wing, Player.IsPlaying("open"), Player.GetSpeed("open")));
    }

    /// <summary>Switched off on the way, or told to open while it sleeps.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(0)]
    public void WhatSleepsStandsWhereItWasToldToStand(double seconds)
    {
        // With 0 seconds the Door is asleep before it is told to open; with 0.3 it falls asleep on
        // the way.
        game["Door"].SetActive(seconds > 0);
        Player.PlayForward("open");
        game.Run(seconds);
        game["Door"].SetActive(false);
        game.Run(0.1);
        game["Door"].SetActive(true);
        game.Run(0.1);
        // Awake, the clip had at most 0.4 seconds, which would give 0.8. Only a clip that is taken
        // to its end by sleeping gives 2.
        Assert.Equal(2f, Wing);
    }

    [Fact]
    public void ACrossFadeStartsFromThePresentPose()
    {
        game["Door/Wing"].Transform.LocalPosition = new Vector3(10f, 0f, 0f);
        Player.CrossFade("open", 0.5f);
        game.Run(0.02);
        Assert.InRange(Wing, 9.5f, 10f);
        game.Run(0.5);
        // The clip ran during the fade as well: 0.52 seconds give 1.04, and nothing is left of the
        // 10 it started from.
        Assert.Equal(1.04f, Wing, 1e-3f);
    }

    [Fact]
    public void ClipsThatMoveDifferentThingsPlaySideBySide()
    {
        Player.Play("spin");
        Player.Play("open");
        Player.Play("");
        Player.Play("unknown");
        // Half a second is short of the end of both clips; neither they nor the two calls after
        // them have stopped one another.
        game.Run(0.5);
        Assert.True(Player.IsPlaying("spin") && Player.IsPlaying("open") && !Player.IsPlaying("unknown"));
        Assert.NotEqual(0f, game["Door"].Transform.LocalEulerAngles.Z);
    }

    [Fact]
    public void NothingMovesWhileTheGameIsPaused()
    {
        Player.Play();
        game.Run(0.2);
        game.Scene.Time.Scale = 0f;
        // One frame passes with the clock already stopped before the place is noted.
        game.Frames(1);
        float before = Wing;
        game.Run(1);
        Assert.Equal(before, Wing);
        Assert.True(Player.IsPlaying());
    }

    [Fact]
    public void TheRoomOfClipsOpensAndCloses()
    {
        using var room = TestGame.Load("clips");
        Transform lid = room["Chest/Hinge"].Transform;
        Element notice = room.Get<Element>("Canvas/Notice");
        room.Get<Button>("Canvas/Buttons/Open").Clicked.Raise();
        room.Run(0.5);
        Assert.InRange(notice.Opacity, 0.99f, 1f);
        room.Run(0.5);
        Assert.Equal(105f, Rotation.Angle(Quaternion.Identity, lid.LocalRotation), 0.5f);

        room.Get<Button>("Canvas/Buttons/Close").Clicked.Raise();
        room.Run(0.3);
        // Opened again while the lid is still closing; it must turn round on the way and be fully
        // open within a second.
        room.Get<Button>("Canvas/Buttons/Open").Clicked.Raise();
        room.Run(1);
        Assert.Equal(105f, Rotation.Angle(Quaternion.Identity, lid.LocalRotation), 0.5f);
        room.Get<Button>("Canvas/Buttons/Close").Clicked.Raise();
        room.Run(1);
        Assert.Equal((Quaternion.Identity, 0f), (lid.LocalRotation, notice.Opacity));
    }
}
