namespace Tarnwick.Game;

/// <summary>So many pickups of one sort, as part of what a chest holds or something drops.</summary>
public abstract class pickupContent
{
    public string name = "";

    /// <summary>The place in its kind's list.</summary>
    public int nameIndex;

    /// <summary>How many pickups.</summary>
    [Within(0, 200)] public int amount;

    /// <summary>How much each of them holds.</summary>
    [Within(0, 1000000)] public int quantity;

    /// <summary>For random content: from and up to how many pickups. The upper end hardly ever comes.</summary>
    public Vector2 amountLimits;

    /// <summary>As much each of them holds then, but never nothing.</summary>
    public Vector2 quantityLimits;

    internal int drawAmount(RandomSource? random) => random == null ? amount : (int)random.Range(amountLimits.X, amountLimits.Y);

    /// <summary>A copy of the template that holds its share.</summary>
    internal SceneObject make(SceneObject template, RandomSource? random, Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        SceneObject made = template.Scene.Copy(template, position, rotation, parent);
        made.Get<pickUpObject>()?.setPickUpAmount(
            random == null ? quantity : Math.Max(1, (int)random.Range(quantityLimits.X, quantityLimits.Y)));
        return made;
    }
}
