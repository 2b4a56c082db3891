/*
 * Writes each shot still in flight into the saved game as a numbered group of values, and after
 * loading makes it anew from its template and lets it fly on.
 */
namespace Tarnwick.Game;

/// <summary>Rockets, grenades and bullets on their way: whoever saved meanwhile sees them arrive.</summary>
public sealed class flyingShots : ComponentPart<gameManager>
{
    private const string Flying = "flying ", Template = "template", Place = "place", Turn = "turn";

    internal void write(savedValues kept)
    {
        List<projectileSystem> shots = [];
        Scene.FindAll(shots);
        int count = 0;
        foreach (projectileSystem shot in shots)
        {
            // Without a template there is nothing from which read could make the shot again.
            if (shot.saved.isFlying && shot.Object.Template is { } template)
            {
                var one = new savedValues();
                one.put(Template, template);
                one.put(Place, shot.Transform.Position);
                one.put(Turn, shot.Transform.Rotation);
                shot.saved.write(one, Owner.names);
                // Only a kept shot takes a number, so there are no gaps and read can stop at the
                // first one missing: the second shot's template lies under "flying 1 template".
                kept.put($"{Flying}{count++} ", one);
            }
        }
    }

    /// <summary>Whom a game spares that saved itself, nobody has shot at.</summary>
    internal void read(savedValues kept)
    {
        for (int i = 0; savedProgress.isSameMoment(Scene) && kept.has($"{Flying}{i} {Template}"); i++)
        {
            savedValues one = kept.below($"{Flying}{i} ");
            savedDeeds.endAfterLoading(Owner, () =>
            {
                // A template not found or a missing place drops this shot alone.
                if (Scene.FindTemplate(one.text(Template)) is { } template && one.hasPlace(Place))
                {
                    projectileSystem.create(template, one.vector(Place), one.turn(Turn))?.saved.flyOn(one, Owner.names);
                }
            });
        }
    }
}
