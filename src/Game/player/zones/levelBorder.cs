namespace Tarnwick.Game;

/// <summary>Tells whoever runs, drives or flies against it that a level ends here: nobody sees what holds him.</summary>
public sealed class levelBorder : Component
{
    private const float Seconds = 2.5f;

    /// <summary>Seconds in which nobody is told again, such as who scrapes along it.</summary>
    private const float Patience = 8f;

    public string notice = "You can't go any farther here";

    private double lastTold = double.NegativeInfinity;

    protected override void OnCollisionEnter(Collision collision)
    {
        if (Time.Since(lastTold) < Patience)
        {
            return;
        }

        SceneObject? who = collision.Object.GetInParents<vehicleHUDManager>()?.boarding.driver
            ?? collision.Object.GetInParents<playerController>()?.Object;
        if (who?.Get<playerController>() is { usedByAI: false } && who.Get<usingDevicesSystem>() is { } screen)
        {
            lastTold = Time.Now;
            screen.checkShowObjectMessage(notice, Seconds);
        }
    }
}
