using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What friends do to each other, and say to it.</summary>
public sealed class FriendlyFireTests
{
    /// <summary>The eyes look past him, but a shot might not. He goes on until the way is free.</summary>
    [Theory]
    [InlineData("Enemy", false)]
    [InlineData("Neutral", true)]
    public void AGuardHoldsHisFireWhileAFriendIsInTheLine(string faction, bool isShotPast)
    {
        using TestGame game = TestGame.Load("armed-guard");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        game.Frames(1);
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = new Vector3(0f, 0f, 9f);
        SceneObject other = game.Scene.Copy(game.Scene.Templates.Find("dummy")!, new Vector3(0.38f, 0f, 5f), Quaternion.Identity);
        other.Add<characterFactionManager>(side => side.factionName = faction);
        playerWeaponSystem gun = guard.weaponsManager!.weaponsList[0].getWeaponSystemManager()!;
        game.RunUntil(() => gun.lastShoot > 0.0, atMost: 12);
        Vector3 from = guard.Transform.Position, way = (player.Position - from).Normalized(), there = other.Transform.Position - from;
        bool isInLine = Vector3.Dot(there, way) > 0f && Vector3.Cross(there, way).Length() < 0.45f;
        Assert.Equal(isShotPast, isInLine);
    }

    /// <summary>Also those past whom a shot flies on.</summary>
    [Theory]
    [InlineData("person", "Neutral", true)]
    [InlineData("ally", "Friend", true)]
    [InlineData("ally", "Friend", false)]
    public void AFriendWhomAPlayerShootsSaysSo(string template, string faction, bool isInvincible)
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        Transform me = armed.Player.Transform;
        SceneObject friend = game.Scene.Copy(
            game.Scene.Templates.Find(template)!, me.Position + (me.Forward * 3f), me.Rotation * Rotation.Euler(0f, 180f, 0f));
        friend.Name = "Bo";
        friend.Get<health>()!.invincible = isInvincible;
        friend.Get<characterFactionManager>()!.factionName = faction;
        armed.TakeUp("Pistol");
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.8);
        armed.AimAt("Bo");
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.3);
        Assert.StartsWith("Bo: ", game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value, StringComparison.Ordinal);
    }

    /// <summary>As bullets do.</summary>
    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.1f)]
    [InlineData(1.5f)]
    public void AFistHitsTheOtherPlayerToo(float distance)
    {
        using TestGame game = Party.OfTwo("on-foot", new(0f, 0f, 0f), new(0f, 0f, distance));
        health friend = game.Get<health>("Game/Players/Player 2/Character");
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        Assert.True(friend.healthAmount < 100f);
    }

    /// <summary>With whichever limb the bumper moves.</summary>
    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.1f)]
    public void TheGuestsBlowHitsHisFriend(float distance)
    {
        const int RightBumper = 5;
        using TestGame game = Party.OfTwo("on-foot", new(0f, 0f, distance), new(0f, 0f, 0f));
        health friend = game.Get<health>("Game/Players/Player 1/Character");
        game.Tap(InputState.GamepadButton(1, RightBumper));
        game.Run(1.2);
        Assert.True(friend.healthAmount < 100f);
    }

    /// <summary>They beat at a car beside one another.</summary>
    [Theory]
    [InlineData("Enemy", false)]
    [InlineData("Player", true)]
    public void AGuardsFistSparesHisFriends(string faction, bool isHurt)
    {
        using TestGame game = TestGame.Load("armed-guard");
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -30f);
        game.Frames(2);
        Transform guard = game["Guard"].Transform;
        health other = game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, guard.Position + (guard.Forward * 0.7f), Quaternion.Identity).Get<health>()!;
        other.Object.Add<characterFactionManager>(side => side.factionName = faction);
        game.Frames(2);
        guard.Object.Get<closeCombatSystem>()!.punch();
        game.Run(1);
        Assert.Equal(isHurt, other.healthAmount < 100f);
    }
}
