/*
 * Times the opening of an inventory that the constructor has filled with 300 new kinds of things.
 * A run opens it, plays one frame, arranges the interface and paints the canvas of the inventory
 * panel into a list that all runs share. It closes the inventory again at the end, and that call
 * is part of the time taken.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// The inventory opens with 300 kinds of things in it, all within one frame: the game, the layout and what the window is to draw.
/// </summary>
internal sealed class OpeningOfFullInventory : Allowance
{
    private const int Kinds = 300;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly PaintList list = new();
    private readonly inventoryManager inventory;
    private readonly Canvas canvas;

    public OpeningOfFullInventory()
    {
        scene.Screen.Width = 1280;
        scene.Screen.Height = 720;
        scene.LoadLevel("inventory");
        scene.Frame(1 / 60.0);
        inventory = scene.Find<inventoryManager>()!;
        canvas = inventory.inventoryPanel!.GetInParents<Canvas>()!;
        List<inventoryInfo> catalogue = scene.Find<inventoryListManager>()!.inventoryList;
        inventory.addInventoryExtraSpace(Kinds);
        // The count is read once, before the list grows, so that only entries of the level serve
        // as models: with 4 of them, thing 5 is made from entry 1. The level must bring at least
        // one, or the remainder divides by zero.
        for (int i = 0, known = catalogue.Count; i < Kinds; i++)
        {
            catalogue.Add(new inventoryInfo(
                catalogue[i % known])
            { Name = $"Thing {i}", inventoryGameObject = scene.Create($"Thing {i}"), amount = i + 1 });
            // The entry just added, with an amount of i + 1, so from 1 to 300.
            inventory.tryToPickUpObject(catalogue[^1]);
        }
    }

    public override bool MayAllocate => true;

    protected override double Seconds => 1 / 60.0;

    public override void RunEngine()
    {
        inventory.openOrCloseInventory(true);
        scene.Frame(1 / 60.0);
        scene.Interface.Arrange();
        scene.Interface.Paint(canvas, list);

        // For the next time.
        inventory.openOrCloseInventory(false);
    }
}
