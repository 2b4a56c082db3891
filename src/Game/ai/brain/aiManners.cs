namespace Tarnwick.Game;

/// <summary>A friend shows nobody his back who stands before him, or lies dead.</summary>
public sealed class aiManners : ComponentPart<findObjectivesSystem>
{
    /// <summary>Metres within which somebody stands before him, and those after which he has left.</summary>
    private const float Near = 3.2f;
    private const float Left = 3.8f;

    private playerController? guest;

    /// <summary>Each frame: while he stands, and while he makes room.</summary>
    internal void look()
    {
        guest = isFree() && localPlayers.In(Scene).nearestTo(Transform.Position) is { } player
            && (player.isDead || Vector3.Distance(player.Transform.Position, Transform.Position) < (player == guest ? Left : Near))
            ? player : null;
        Owner.navigation.request.looksAtGuest = guest != null;
        if (guest != null)
        {
            Owner.eyes.watch(guest.Object);
        }
    }

    /// <summary>Guards have their eyes elsewhere.</summary>
    private bool isFree() =>
        Owner.company.partner.OrNull()?.Get<playerController>() is { usedByAI: false } && !Owner.company.characterOnVehicle
        && !Owner.alarm.onSpotted && !Owner.suspicion.checkingThreat && !Owner.navigation.isCharacterHiding();
}
