/*
 * Wraps a running game for the inventory tests and turns names of things and actions into the
 * paths and clicks that reach them. Choose and Press need the menu open, so Open comes first. The
 * room owns its game, even one handed to it, and Dispose ends it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room with a player who carries a bit of everything.</summary>
internal sealed class InventoryRoom : IDisposable
{
    public const string Player = "Game/Players/Player 1/Character";
    public const string Panel = "Game/Players/Player 1/HUD/Inventory Menu/Window/Panel";

    public InventoryRoom(string level = "inventory")
        : this(TestGame.Load(level))
    {
    }

    public InventoryRoom(TestGame game)
    {
        Game = game;
        Game.Run(0.5);
    }

    public TestGame Game { get; }

    public inventoryManager Inventory => Game.Get<inventoryManager>(Player);

    /// <summary>
    /// Adds up the slots, as a thing may fill several; gives 0 if there is none.
    /// </summary>
    public int Count(string thing) => Inventory.inventoryList.Where(slot => slot.Name == thing).Sum(static slot => slot.amount);

    /// <summary>The path of the icon that shows it.</summary>
    public string IconOf(string thing) =>
        $"{Panel}/Slots/List/Inventory Object-{Inventory.inventoryList.FindIndex(slot => slot.Name == thing) + 1}";

    public void Open()
    {
        Game.Tap(KeyCode.I);
        Game.Frames(2);
    }

    /// <summary>
    /// The place in the list is looked up at each click: index 5 gives Inventory Object-6, and a
    /// thing he lacks gives Inventory Object-0.
    /// </summary>
    public void Choose(string thing) => Hand.Click(Game, IconOf(thing));

    public void Press(string action) => Hand.Click(Game, $"{Panel}/Thing/Actions/{action}");

    /// <summary>Puts the player there, and lets things notice.</summary>
    public void Stand(Vector3 place)
    {
        Game[Player].Transform.Position = place;
        Game.Run(0.3);
    }

    public void Dispose() => Game.Dispose();
}
