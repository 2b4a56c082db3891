namespace Tarnwick.Game;

/// <summary>The beam of a vehicle: from its barrel to what the driver aims at, as long as the trigger is held.</summary>
[Order(97)]
public sealed class vehicleLaser : hurtingLaser
{
    [Partner] public vehicleWeaponSystem? weapons { get => field.OrNull(); set; }

    public vehicleLaser() => laserDamage = 0.3f;

    public bool working { get; private set; }

    private protected override SceneObject? blamed => weapons?.hudManager?.boarding.driver;

    public void changeLaserState(bool state)
    {
        working = state;
        lRenderer.OrNull()?.Enabled = state;
        if (state)
        {
            StartRoutine(laserAnimation());
        }
        else
        {
            hitSparks.OrNull()?.SetActive(false);
            hitParticles.OrNull()?.SetActive(false);
        }
    }

    private protected override bool find(out RayHit hit) =>
        weapons!.aim.cast(Transform.Position, Transform.Forward, out hit, layers: layer == LayerMask.Nothing ? null : layer);

    protected override void OnStart() => changeLaserState(false);

    protected override void OnAfterFrame()
    {
        if (working && weapons.IsAlive())
        {
            // Only a turret has an end to its reach: where nothing turns the barrel, the beam itself turns.
            bool isAimed = weapons.turret.aimingCorrectly || !weapons.turret.hasBase;
            Transform.LookAt(isAimed ? weapons.aim.pointTargetPosition : Transform.Position + Transform.Parent!.Forward);
            shine();
        }
    }
}
