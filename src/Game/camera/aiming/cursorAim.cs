namespace Tarnwick.Game;

/// <summary>Aiming with a cursor on the screen, where the camera stands somewhere in the level.</summary>
public sealed class cursorAim : ComponentPart<playerCamera>
{
    /// <summary>Units of the HUD that the cursor moves when an aimed point would move a metre.</summary>
    private const float UnitsPerMetre = 100f;

    /// <summary>What lies below the cursor; null above the sky.</summary>
    internal Vector3? point(Vector2 hand, bool begins)
    {
        if (Owner.modes.playerNavMeshEnabled)
        {
            followPointer();
        }
        else if (begins || Owner.targets.lookingAtFixedTarget)
        {
            Transform? target = Owner.targets.targetToLook.OrNull();
            Owner.cursor.place(target?.Position ?? findStart(Owner.playerControllerManager!.Transform));
            if (target != null && !Owner.mainCamera!.Sees(target.Position))
            {
                // No mark can lie on whoever stands behind the camera.
                return target.Position;
            }
        }

        Owner.cursor.moveTo(Owner.cursor.currentLockedCameraCursor!.Offset + (hand * UnitsPerMetre));
        return Owner.cursor.findBelow(out RayHit hit) ? middleOf(hit) : null;
    }

    /// <summary>Who aims at somebody means his chest, not the shoulder that the camera happens to see.</summary>
    private static Vector3 middleOf(RayHit hit) =>
        applyDamage.getPlaceToShoot(hit.Object).OrNull()?.Position ?? (hit.Collider.IsFirm ? hit.Point : hit.Collider.Bounds.Centre);

    private Vector3 findStart(Transform character)
    {
        bool hits = Physics.Look(
            character.Position + character.Up, character.Forward, out RayHit hit, Owner.mainCamera!.Far, Owner.search.layerToLook);
        return hits && Owner.mainCamera.Sees(hit.Point) ? hit.Point : character.Position + (character.Forward * 3f);
    }

    private void followPointer()
    {
        if (!Owner.modes.cameraCanBeUsed || Owner.cursor.currentLockedCameraCursor!.Canvas is not { } canvas)
        {
            return;
        }

        // A mouse or stick always points; a finger does when it comes down, unless on a button.
        Vector2 middle = canvas.PixelArea.Centre;
        if (!Scene.Options.IsTouchPlatform && Owner.playerInput is { } hands)
        {
            Owner.cursor.moveTo((hands.pointer - middle) / canvas.Scale);
        }

        foreach (Touch touch in fingers.of(Owner.playerInput, Scene))
        {
            if (touch.FingerId != InputState.MouseFinger && touch.Phase == TouchPhase.Began
                && Scene.Interface.FrontMost(touch.Position) == null)
            {
                Owner.cursor.moveTo((touch.Position - middle) / canvas.Scale);
            }
        }
    }
}
