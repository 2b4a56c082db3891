namespace Tarnwick.Game;

/// <summary>Scatters pickups around its object when an event calls it: what is in a barrel that bursts.</summary>
public sealed class dropPickUpSystem : Component
{
    public bool dropPickupsEnabled = true;
    public List<dropPickUpElementInfo> dropPickUpList = [];

    /// <summary>Where the pickups come from; empty, it is the list of the scene's <see cref="pickUpManager"/>.</summary>
    public List<pickUpElementInfo> managerPickUpList = [];
    public float dropDelay;
    public bool destroyAfterDropping;
    public bool setPickupScale;
    public float pickUpScale;
    public bool randomContent;
    public float maxRadiusToInstantiate = 1f;

    /// <summary>To the right, up and forward.</summary>
    public Vector3 pickUpOffset;
    public float extraForceToPickup = 5f;
    public float extraForceToPickupRadius = 5f;
    public ForceMode forceMode = ForceMode.Impulse;

    /// <summary>Metres: whoever has just been slain has his place at his feet, and nothing falls through the floor there.</summary>
    private const float AboveFloor = 0.3f;

    public void createDropPickUpObjects()
    {
        if (dropPickupsEnabled && dropDelay > 0f)
        {
            due.after(this, dropDelay, nameof(drop));
        }
        else if (dropPickupsEnabled)
        {
            drop();
        }
    }

    /// <summary>Its bearer is about to vanish: what was still to come comes now.</summary>
    internal void dropAtOnce() => due.settleNow(this, nameof(drop));

    public void getManagerPickUpList() => managerPickUpList = Scene.Find<pickUpManager>()?.mainPickUpList ?? managerPickUpList;

    protected override (string Field, string Text)? FindOversight() => pickUpManager.findMissing(
        this, managerPickUpList, randomContent,
        dropPickUpList.SelectMany(static kind => kind.dropPickUpTypeList.Select(content => (kind.typeIndex, (pickupContent)content))))
        is { } text ? ("dropPickUpList", text) : null;

    protected override void OnStart()
    {
        if (managerPickUpList.Count == 0)
        {
            getManagerPickUpList();
        }
    }

    private void drop()
    {
        // A loaded game knows what lies about.
        if (!Scene.IsReplay)
        {
            scatterAll();
        }

        if (destroyAfterDropping)
        {
            Object.Destroy();
        }
    }

    private void scatterAll()
    {
        foreach (dropPickUpElementInfo kind in dropPickUpList)
        {
            foreach (dropPickUpTypeElementInfo content in kind.dropPickUpTypeList)
            {
                scatter(content, pickUpManager.find(managerPickUpList, kind.typeIndex, content.nameIndex));
            }
        }
    }

    private void scatter(dropPickUpTypeElementInfo content, SceneObject? template)
    {
        RandomSource? random = randomContent ? Scene.Random : null;
        for (int left = content.drawAmount(random); left > 0; left--)
        {
            if (template == null)
            {
                Scene.Log.Info("Warning, the pickups haven't been configured correctly in the pickup manager settings");
                continue;
            }

            Vector3 middle = Transform.Position + Transform.ToWorldDirection(pickUpOffset) + (Physics.UpOf(Object) * AboveFloor);
            Vector3 place = clearPlace.Towards(Scene, middle, middle + Scene.Random.InSphere(maxRadiusToInstantiate));
            SceneObject made = content.make(template, random, place, Transform.Rotation);
            if (setPickupScale && pickUpScale > 0f)
            {
                made.Transform.LocalScale = new Vector3(pickUpScale);
            }

            if (made.Get<Rigidbody>() is { } body)
            {
                body.ComeOff(Object);
                push(body);
            }
        }
    }

    /// <summary>Outward, and out of the object's own top: a tilted spout scatters to its side.</summary>
    private void push(Rigidbody body)
    {
        Vector3 way = body.WorldCentreOfMass - Transform.Position;
        float share = 1f - (way.Length() / extraForceToPickupRadius);
        if (share > 0f)
        {
            body.AddPush((way + Transform.Up).Normalized() * (extraForceToPickup * share), forceMode);
        }
    }

    public sealed class dropPickUpElementInfo
    {
        [EntryName] public string pickUpType = "";

        /// <summary>The place of the kind in the catalogue.</summary>
        public int typeIndex;
        public List<dropPickUpTypeElementInfo> dropPickUpTypeList = [];
    }

    public sealed class dropPickUpTypeElementInfo : pickupContent;
}
