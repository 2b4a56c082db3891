namespace Tarnwick.Game;

/// <summary>
/// A slot that takes a loose thing named "gear" out of the player's hands, and hands it to a <see cref="mechanismPart"/>. An
/// <see cref="AudioSource"/> beside it is heard when the gear sits.
/// </summary>
public sealed class putGear : Component, ISavedProgress
{
    private const float SecondsToTurn = 1f;

    /// <summary>Where the gear was in the level: in the machine it has another name.</summary>
    private string origin = "";

    /// <summary>Before the slot.</summary>
    public Transform? initPos;

    /// <summary>In the slot, and turned as the gear then is.</summary>
    public Transform? finalPos;

    /// <summary>The machine that gets the gear.</summary>
    public SceneObject? parent;

    /// <summary>Where players drag the gear with a pointer.</summary>
    public puzzleSystem? puzzleManager;

    public SceneObject? gear { get; private set; }

    protected override void OnTriggerEnter(Collider other)
    {
        SceneObject found = other.Body.OrNull()?.Object ?? other.Object;
        if (gear != null || found.Name != "gear" || !parent.IsAlive() || !initPos.IsAlive() || !finalPos.IsAlive())
        {
            return;
        }

        take(found, parent);
        StartRoutine(seat(found.Transform, initPos, finalPos));
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (gear.IsAlive())
        {
            kept.put("gear", origin);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.thing("gear", Scene) is { } found && parent.IsAlive() && finalPos.IsAlive())
        {
            take(found, parent);
            found.Transform.SetPose(finalPos.Position, finalPos.Rotation);
            parent.Send("gearRotated", found);
            Enabled = false;
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    private void take(SceneObject found, SceneObject machine)
    {
        gear = found;
        origin = Scene.Find<gameManager>()?.names.nameOf(found) ?? "";
        puzzleSystem.takeFromHands(found, puzzleManager);
        found.Tag = "Untagged";
        Scene.Destroy(found.Get<Rigidbody>());
        found.Transform.SetParent(machine.Transform, keepPose: true);
    }

    /// <summary>First before the axle, then onto it. It never rests on the way: it would look as if it hung there.</summary>
    private IEnumerator<Wait> seat(Transform moved, Transform before, Transform inside)
    {
        (Vector3 start, Quaternion turn) = (moved.Position, moved.Rotation);
        for (float part = 0f; part < 1f && moved.IsAlive();)
        {
            yield return Wait.NextFrame;
            part += Time.Delta / SecondsToTurn;
            Vector3 place = part < 0.5f ? Vector3.Lerp(start, before.Position, part * 2f)
                : Vector3.Lerp(before.Position, inside.Position, Maths.Clamp01((part * 2f) - 1f));
            moved.OrNull()?.SetPose(place, Rotation.Slerp(turn, inside.Rotation, part));
        }

        Get<AudioSource>()?.Play();
        parent.OrNull()?.Send("gearRotated", moved.Object);
        Enabled = false;
    }
}
