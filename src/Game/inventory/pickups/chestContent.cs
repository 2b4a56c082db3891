namespace Tarnwick.Game;

/// <summary>What a chest holds, laid out in rows and layers.</summary>
public sealed class chestContent : ComponentPart<chestSystem>
{
    public List<chestPickUpElementInfo> chestPickUpList = [];

    /// <summary>Where the pickups come from; empty, it is the list of the scene's <see cref="pickUpManager"/>.</summary>
    public List<pickUpElementInfo> managerPickUpList = [];
    public bool randomContent;
    public Transform? placeWhereInstantiatePickUps;

    /// <summary>To the right, up and forward.</summary>
    public Vector3 placeOffset;

    /// <summary>From one to the next, from layer to layer, and from row to row.</summary>
    public Vector3 space;

    /// <summary>Rows in a layer, and things in a row.</summary>
    public Vector2 amount;
    public float pickUpScale;

    private readonly List<SceneObject> made = [];

    /// <summary>What chance put into it, so that a loaded game finds the same.</summary>
    private int? seed;
    private Transform? objectsParent;

    public int numberOfObjects { get; private set; }

    internal bool isEmpty => objectsParent is not { ChildCount: > 0 };

    public void getManagerPickUpList() => managerPickUpList = Scene.Find<pickUpManager>()?.mainPickUpList ?? managerPickUpList;

    internal string? findMissing() => pickUpManager.findMissing(
        Owner, managerPickUpList, randomContent,
        chestPickUpList.SelectMany(static kind => kind.chestPickUpTypeList.Select(content => (kind.typeIndex, (pickupContent)content))));

    internal void start()
    {
        objectsParent = Transform.ChildCount > 0 ? Transform.Child(0) : Transform;
        if (managerPickUpList.Count == 0)
        {
            getManagerPickUpList();
        }
    }

    internal void createObjects()
    {
        numberOfObjects = 0;
        made.Clear();
        seed ??= Scene.Random.Range(1, int.MaxValue);
        RandomSource? random = randomContent ? new RandomSource(seed.Value) : null;
        foreach (chestPickUpElementInfo kind in chestPickUpList)
        {
            foreach (chestPickUpTypeElementInfo content in kind.chestPickUpTypeList)
            {
                if (pickUpManager.find(managerPickUpList, kind.typeIndex, content.nameIndex) is not { } template)
                {
                    Scene.Log.Error(
                        $"{Object.Path}: the pickup catalogue has no \"{content.name}\" at {kind.typeIndex}, {content.nameIndex}");
                    continue;
                }

                for (int left = content.drawAmount(random); left > 0; left--)
                {
                    layDown(content.make(template, random, Transform.Position, Quaternion.Identity, objectsParent));
                }
            }
        }
    }

    /// <summary>The next time other things are in it.</summary>
    internal void forget()
    {
        seed = null;
        numberOfObjects = 0;
    }

    internal void write(savedValues kept)
    {
        kept.put("chance", seed ?? 0);
        for (int i = 0; i < made.Count; i++)
        {
            // What somebody lifted out lies about like anything else.
            bool isTaken = !made[i].IsAlive() || IUsedUp.isGone(made[i]) || made[i].GetInParents<chestSystem>() == null;
            kept.put($"taken {i}", isTaken);
            if (!isTaken)
            {
                made[i].Get<pickUpObject>()?.write(kept, $"rest {i}");
            }
        }
    }

    /// <summary>Before anything opens it again.</summary>
    internal void readChance(savedValues kept) => seed = kept.whole("chance") is > 0 and int known ? known : null;

    internal void takeOutAgain(savedValues kept)
    {
        for (int i = 0; i < made.Count; i++)
        {
            if (kept.isTrue($"taken {i}"))
            {
                made[i].Destroy();
            }
            else
            {
                made[i].Get<pickUpObject>()?.read(kept, $"rest {i}");
            }
        }
    }

    private void layDown(SceneObject thing)
    {
        made.Add(thing);
        Transform place = placeWhereInstantiatePickUps.OrNull() ?? Transform;
        int perRow = Math.Max(1, (int)MathF.Round(amount.Y)), rows = Math.Max(1, (int)MathF.Round(amount.X));
        (int row, int column) = Math.DivRem(numberOfObjects++, perRow);
        (int layer, int rowInLayer) = Math.DivRem(row, rows);
        Vector3 steps = placeOffset + (space * new Vector3(column, layer, -rowInLayer));
        thing.Transform.SetPose(place.Position + place.ToWorldDirection(steps), place.Rotation);
        thing.Transform.LocalScale = new Vector3(pickUpScale > 0f ? pickUpScale : 1f);

        // It lies where it is. What has a prompt is taken with the use key, the rest by who stands at the chest and needs it.
        thing.Get<Rigidbody>()?.IsKinematic = true;
        if (thing.Get<pickUpObject>() is { pickUpOption: pickUpObject.pickUpMode.trigger } pickup
            && thing.GetInChildren<electronicDevice>() != null)
        {
            pickup.getPickupTrigger()?.Enabled = false;
        }
    }

    public sealed class chestPickUpElementInfo
    {
        [EntryName] public string pickUpType = "";

        /// <summary>The place of the kind in the catalogue.</summary>
        public int typeIndex;
        public List<chestPickUpTypeElementInfo> chestPickUpTypeList = [];
    }

    public sealed class chestPickUpTypeElementInfo : pickupContent;
}
