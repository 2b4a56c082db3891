namespace Tarnwick.Game;

/// <summary>Everything below it with the tag "moving" goes round the sun.</summary>
[Order(-30)]
public sealed class solarSystem : Component
{
    public SceneObject? sun;

    /// <summary>Degrees a second.</summary>
    public float speed;

    /// <summary>Near planets go round faster; at 20 metres it is <see cref="speed"/>.</summary>
    public bool useDistance;

    private readonly List<Mover> planets = [];

    protected override string? FindGap(NameScope level) => speed == 0f ? "stands still without a `speed`" : null;

    protected override void OnStart()
    {
        List<Transform> all = [];
        Object.GetInChildren(all);
        foreach (Transform item in all)
        {
            if (item.Object.Tag == "moving" && item != Transform)
            {
                planets.Add(Mover.Of(item.Object));
            }
        }
    }

    protected override void OnStep()
    {
        if (!sun.IsAlive())
        {
            return;
        }

        Vector3 centre = sun.Transform.Position;
        foreach (Mover planet in planets)
        {
            if (planet.IsAlive())
            {
                Vector3 arm = planet.Transform.Position - centre;
                float pace = useDistance ? speed / MathF.Max(arm.Length() / 20f, 0.01f) : speed;
                Quaternion turn = Rotation.AngleAxis(pace * Time.Delta, planet.Transform.Up);
                planet.MoveInWorld(centre + turn.Rotate(arm), turn * planet.Transform.Rotation);
            }
        }
    }
}
