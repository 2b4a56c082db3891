using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Desktop;

/// <summary>Whoever has begun to use something wants to see that, and not the hint before it.</summary>
internal sealed class RoomHintEnd : Component
{
    private playerCharactersManager? players;

    protected internal override void OnStart() => players = Scene.Find<playerCharactersManager>();

    protected internal override void OnFrame()
    {
        if (players.IsAlive()
            && players.playerList.Exists(static player => player.playerControllerManager.OrNull()?.isFree(claims.atDevice) == false))
        {
            Object.Destroy();
        }
    }
}
