namespace Tarnwick.Game;

/// <summary>Whoever uses a thing turns to it and stretches out a hand, whatever it is: a lever, a chest, a fire.</summary>
public sealed class handOnDevice : ComponentPart<usingDevicesSystem>
{
    /// <summary>What is farther away, nobody would take for the thing that he reaches for.</summary>
    private const float Farthest = 2.5f;

    private IKSystem? body => Owner.playerControllerManager?.IKSystemManager;

    /// <param name="thing">Where the thing is, or was: what he takes is gone by now.</param>
    /// <param name="handle">What moves in his hand. Out of his reach he leaves it be, instead of working it through the air.</param>
    internal void reachFor(Vector3 thing, Transform? handle)
    {
        if (Owner.playerControllerManager is { usedByAI: false } character && character.isFree(claims.hands | claims.body)
            && body is { usingHands: false } free && Vector3.Distance(thing, Transform.Position) < Farthest
            && (handle == null || free.touching.canReach(handle.Position)))
        {
            free.touching.reachFor(thing, handle);
        }
    }

    /// <summary>Each frame.</summary>
    internal void advance()
    {
        if (body.OrNull()?.touching.reached is { } thing
            && Owner.playerControllerManager is { firstPersonActive: false, playerOnGround: true } character
            && !character.isPlayerAiming() && !character.heading.isMoving)
        {
            Vector3 way = (thing - Transform.Position).OnPlane(Transform.Up);
            if (way != Vector3.Zero)
            {
                character.facing.hurryTo(way);
            }
        }
    }
}
