/*
 * Builds one locked and one unlocked sliding door, and reads the colour of both lamps after a
 * single frame, before anything has touched the locks. Then it swaps the two locks and expects the
 * same two colours the other way round.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class DoorLampTests
{
    [Fact]
    public void ItTellsALockedDoorFromTheFirstPictureOn()
    {
        using var game = TestGame.FromObjects("""
            { "template": "sliding-door", "name": "Store", "doorSystem": { "locked": true } }, { "template": "sliding-door", "name": "Hall", "position": [9, 0, 0] }
            """);
        MeshRenderer store = game.Get<MeshRenderer>("Store/Lamp"), hall = game.Get<MeshRenderer>("Hall/Lamp");
        game.Frames(1);
        Colour red = store.Colour, green = hall.Colour;
        Assert.NotEqual(red, green);

        game.Get<doorSystem>("Store").unlockDoor();
        game.Get<doorSystem>("Hall").lockDoor();
        game.Run(0.1);
        Assert.Equal((green, red), (store.Colour, hall.Colour));
    }
}
