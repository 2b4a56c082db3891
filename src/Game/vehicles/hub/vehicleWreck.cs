namespace Tarnwick.Game;

/// <summary>The end of a vehicle: it bursts, its parts fly apart, lie, fade and are gone.</summary>
public sealed class vehicleWreck : ComponentPart<vehicleHUDManager>
{
    private readonly looseParts pieces = new();

    public SceneObject? destroyedParticles;
    public AudioClip? destroyedSound;
    public AudioSource? destroyedSource;

    /// <summary>Told as it happens.</summary>
    [SwitchedBy(nameof(vehicleBoarding.useEventsOnStateChanged))] public SceneEvent eventOnDestroyed = new();

    /// <summary>Seconds until the parts begin to fade.</summary>
    public float timeToFadePieces = 3f;
    public float vehicleExplosionForce = 500f;
    public float vehicleExplosionRadius = 50f;
    public ForceMode vehicleExplosionForceMode = ForceMode.Impulse;

    /// <summary>How the parts are drawn from then on; left out, as before.</summary>
    public Shader? destroyedMeshShader;

    /// <summary>Burnt parts are nearly black.</summary>
    public Colour scorchedColour = new(0.25f, 0.23f, 0.22f);

    /// <summary>Nothing is left of it, at once and without a sound.</summary>
    public void destroyVehicleAtOnce() => Object.Destroy();

    internal void burst(Vector3 damagePos)
    {
        Owner.countdown.callOff();
        if (Owner.boarding.useEventsOnStateChanged)
        {
            eventOnDestroyed.Raise();
        }

        seenBursts.show(Owner, destroyedParticles);
        destroyedSource.OrNull()?.PlayOnce(destroyedSound);
        List<SceneObject> aboard = [.. Owner.IKDrivingManager?.getPassengerGameObjectList() ?? []];
        Owner.IKDrivingManager?.loss.loseVehicle();
        if (Owner.mainRigidbody.IsAlive())
        {
            Owner.mainRigidbody.Velocity = Vector3.Zero;
            Owner.mainRigidbody.IsKinematic = true;
        }

        flyApart(damagePos);

        // The parts that fly from under the seats take nobody along into the sky.
        aboard.ForEach(passenger => Owner.ejection.letGo(passenger, fromSeat: true));
        Object.Get<mapObjectInformation>()?.removeMapObject();
    }

    internal void fade()
    {
        if (Owner.hull.destroyed)
        {
            timeToFadePieces -= Time.Delta;
            if (timeToFadePieces <= 0f && pieces.fade(Time.Delta))
            {
                Object.Destroy();
            }
        }
    }

    /// <summary>Parts that are seen lie about for a while; the rest has nothing left to hold.</summary>
    private void flyApart(Vector3 damagePos)
    {
        List<MeshRenderer> meshes = [];
        Object.GetInChildren(meshes);
        markSheets.Wipe(Object);
        int scanner = Scene.Project.FindLayer("Scanner") ?? -1;
        foreach (MeshRenderer mesh in meshes)
        {
            if (mesh.Enabled && mesh.Object.Layer != scanner)
            {
                mesh.Object.SetLayer("Ignore Rays");
                mesh.Colour = mesh.Colour.Times(scorchedColour);
                for (int i = 0; destroyedMeshShader != null && i < mesh.MaterialCount; i++)
                {
                    mesh.MaterialAt(i).Shader = destroyedMeshShader;
                }

                pieces.loosen(mesh, Object).AddExplosionForce(
                    vehicleExplosionForce, damagePos, vehicleExplosionRadius, 3f, vehicleExplosionForceMode);
            }
        }

        List<Canvas> panels = [];
        Object.GetInChildren(panels);
        panels.ForEach(static panel => panel.Object.SetActive(false));
        List<Collider> colliders = [];
        Object.GetInChildren(colliders);
        foreach (Collider collider in colliders)
        {
            collider.Enabled &= collider.Get<Renderer>() != null;
        }
    }
}
