namespace Tarnwick.Engine;

/// <summary>Who wants to know what happens to a trigger: components on its own object, or else on that of its body.</summary>
internal static class TriggerListeners
{
    public static bool AreOn(SceneObject item)
    {
        for (int i = 0; i < item.Components.Count; i++)
        {
            if (item.Components[i].Kind.HasTrigger)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether anybody here wants to know of other triggers, too.</summary>
    public static bool AdmitTriggers(Collider trigger)
    {
        SceneObject? told = AreOn(trigger.Object) ? trigger.Object : trigger.Sim?.Owner?.Object;
        for (int i = 0; i < told?.Components.Count; i++)
        {
            if (told.Components[i] is { Kind.AdmitsTriggers: true } and not IZone { AdmitsTriggers: false })
            {
                return true;
            }
        }

        return false;
    }
}
