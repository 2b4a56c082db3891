namespace Tarnwick.Game;

/// <summary>
/// A slot that takes a loose thing named "gear" out of the player's hands, and hands it to a <see cref="mechanismPart"/>. An
/// <see cref="AudioSource"/> beside it is heard when the gear sits.
/// </summary>
public sealed class putGear : Component, ISavedProgress
{
    private const float MoveSpeed = 5f;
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
        if (Scene.FindPath(kept.text("gear")) is { } found && parent.IsAlive() && finalPos.IsAlive())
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
        origin = found.Path;
        puzzleSystem.takeFromHands(found, puzzleManager);
        found.Tag = "Untagged";
        Scene.Destroy(found.Get<Rigidbody>());
        found.Transform.SetParent(machine.Transform, keepPose: true);
    }

    private IEnumerator<Wait> seat(Transform moved, Transform before, Transform inside)
    {
        Quaternion start = moved.Rotation;
        for (float part = 0f; part < 1f;)
        {
            yield return Wait.NextFrame;
            part += Time.Delta / SecondsToTurn;
            moved.Rotation = Rotation.Slerp(start, inside.Rotation, Maths.Clamp01(part));
            moved.Position = Maths.MoveTowards(moved.Position, before.Position, MoveSpeed * Time.Delta);
        }

        foreach (Transform place in new[] { before, inside })
        {
            while (moved.IsAlive() && moved.Position != place.Position)
            {
                moved.Position = Maths.MoveTowards(moved.Position, place.Position, MoveSpeed * Time.Delta);
                yield return Wait.NextFrame;
            }
        }

        Get<AudioSource>()?.Play();
        parent.OrNull()?.Send("gearRotated", moved.Object);
        Enabled = false;
    }
}
