namespace Tarnwick.Game;

/// <summary>In a loaded game he sees from as near or far as he had chosen, and through the same lens.</summary>
public sealed class savedView : ComponentPart<playerCamera>
{
    private savedValues? saved;

    internal void write(savedValues kept)
    {
        if (Owner.showsCharacter && !Owner.views.aimingInThirdPerson && !Owner.modes.driving)
        {
            kept.put("steps back", Owner.views.moveAwayActive);
            kept.put("comes nearer", Owner.wheel.nearer);
            kept.put("zooms", Owner.zoom.usingZoomOn && Owner.zoom.getMainCameraCurrentFov() < Owner.zoom.getOriginalCameraFov());
        }
    }

    internal void read(savedValues kept) => saved = kept.has("comes nearer") ? kept : null;

    /// <summary>In the first frame, when he crouches again: that brings a view of its own.</summary>
    internal void goOn()
    {
        if (saved is not { } then)
        {
            return;
        }

        saved = null;
        if (then.isTrue("steps back") && !Owner.views.moveAwayActive)
        {
            Owner.views.moveAwayCamera();
        }

        Owner.wheel.comeNearer(then.number("comes nearer"));
        Owner.states.resetCurrentCameraStateAtOnce();
        if (then.isTrue("zooms") && savedProgress.isSameMoment(Scene))
        {
            Owner.zoom.setZoom(true);
            Owner.zoom.quickChangeFovValue(Owner.zoom.presentFov);
        }
    }
}
