using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Leads each finger and the mouse to the front-most widget, and where there is none, to the world. A press goes to the nearest object, at
/// or above what was hit, that listens; the same object gets the release, and a click if the pointer is still over it.
/// </summary>
internal sealed class Pointers(Scene scene)
{
    /// <summary>Canvas units that a finger may tremble before a press becomes a drag.</summary>
    private const float DragStart = 10f;

    /// <summary>
    /// Canvas units from where on a finger swipes. A menu may open under the thumb that looks around, and would take the next swipe for a
    /// choice.
    /// </summary>
    private const float Swipe = 60f;

    private readonly List<Pointer> pointers = [];
    private readonly List<Touch> touches = [];
    private readonly List<MenuDevices> leaders = [];
    private readonly WorldHit world = new(scene);
    private bool isMouseDown;

    /// <summary>All pointers of this frame.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    public bool IsOver(int id) => Get(id).IsOverSomething;

    public bool IsScrolling(int id) => Get(id).IsScrolling;

    public void Dispatch()
    {
        InputState input = scene.Input;
        touches.Clear();
        for (int i = 0; i < pointers.Count; i++)
        {
            ReleaseWhatIsHidden(pointers[i]);
        }

        if (!scene.Options.IsTouchPlatform)
        {
            DispatchMouse(input);
        }

        IReadOnlyList<Touch> fingers = input.Touches;
        for (int i = 0; i < fingers.Count; i++)
        {
            Touch touch = fingers[i];
            touches.Add(touch);
            Pointer pointer = Get(touch.FingerId);
            SceneObject? hit = Move(pointer, touch.Position);
            if (touch.Phase == TouchPhase.Began)
            {
                Press(pointer, hit);
            }
            else if (touch.Phase == TouchPhase.Ended)
            {
                Release(pointer, clicks: Listener(hit) == pointer.Target && !pointer.HasSwiped);
                Leave(pointer);
                pointers.Remove(pointer);
            }
        }
    }

    /// <summary>Keys stand in for a pointer that goes down or up on the focused control.</summary>
    public void Show(Pointer keys, TouchPhase phase) => touches.Add(new Touch(keys.Id, keys.Position, phase));

    /// <summary>Sends the press to whoever listens at or above the object.</summary>
    public void Press(Pointer pointer, SceneObject? hit)
    {
        pointer.Start = pointer.Position;
        pointer.IsScrolling = pointer.HasSwiped = false;
        pointer.Target = Listener(hit);
        pointer.View = hit?.GetInParents<ScrollView>();
        if (pointer.Target is not { } item)
        {
            return;
        }

        Control? control = item.Get<Control>();
        if (control is { IsUsable: true })
        {
            control.IsPressed = true;
            control.BeginPress();
            scene.Interface.Focus(control);
        }

        pointer.Told.Clear();
        foreach (Component component in item.Components)
        {
            if (component is { IsRunning: true, Kind.HasPointer: true })
            {
                pointer.Told.Add(component);
            }
        }

        Tell(pointer, static (component, happening) => component.OnPointerDown(happening));
        if (pointer.Id != PointerEvent.Keys)
        {
            // Keys press a slider as a whole, and no place on it.
            Drag(pointer);
        }
    }

    /// <summary>Nobody can hold a button that is gone.</summary>
    public void ReleaseWhatIsHidden(Pointer pointer)
    {
        if (pointer.Target is { IsActive: false })
        {
            Release(pointer, clicks: false);
        }
    }

    public void Release(Pointer pointer, bool clicks)
    {
        SceneObject? item = pointer.Target.OrNull();
        pointer.Target = null;
        pointer.View = null;
        if (item == null)
        {
            return;
        }

        Control? control = item.Get<Control>();
        bool wasPressed = control is { IsPressed: true };
        if (control != null)
        {
            control.IsPressed = false;
        }

        Tell(pointer, static (component, happening) => component.OnPointerUp(happening), evenIfOff: true);
        if (wasPressed && control!.TakesDrags)
        {
            control.EndDrag();
        }

        if (clicks && !pointer.IsScrolling && item.IsAlive())
        {
            Tell(pointer, static (component, happening) => component.OnPointerClick(happening));
            if (wasPressed && control!.IsUsable)
            {
                if (control is Button { IsSilent: false } or Toggle)
                {
                    scene.Interface.SoundClick();
                }

                control.Activate();
            }
        }
    }

    private void DispatchMouse(InputState input)
    {
        Pointer mouse = Get(InputState.MouseFinger);
        if (input.Cursor.Lock == CursorLock.Locked)
        {
            if (isMouseDown)
            {
                // Nobody goes on dragging with a mouse that looks around.
                isMouseDown = false;
                touches.Add(input.MouseTouch with { Phase = TouchPhase.Ended });
            }

            Release(mouse, clicks: false);
            Leave(mouse);
            return;
        }

        touches.Add(input.MouseTouch);
        isMouseDown = input.IsHeld(KeyCode.Mouse0);

        SceneObject? hit = Move(mouse, input.MousePosition);
        if (scene.Interface.ShowsFocus)
        {
            // One light is enough: the keys lead until the mouse moves again.
            Unlight(mouse);
        }

        if (input.WentDown(KeyCode.Mouse0))
        {
            Press(mouse, hit);
        }
        else if (input.WentUp(KeyCode.Mouse0))
        {
            Release(mouse, clicks: Listener(hit) == mouse.Target);
        }

        for (ScrollView? view = hit?.GetInParents<ScrollView>(); input.MouseWheel != 0f && view != null;)
        {
            view = view.TurnWheel(input.MouseWheel) ? null : view.Transform.Parent?.Object.GetInParents<ScrollView>();
        }
    }

    private SceneObject? Move(Pointer pointer, Vector2 position)
    {
        Vector2 movement = position - pointer.Position;
        pointer.Position = position;
        SceneObject? hit = scene.Interface.FrontMost(position);
        bool isAbroad = IsInFriendsPart(pointer.Id, position);
        hit = isAbroad && hit?.Element?.Canvas is not { Mode: CanvasMode.Overlay } ? null : hit;
        pointer.IsOverSomething = hit != null;
        hit ??= isAbroad ? null : world.Find(position);
        Hover(pointer, Listener(hit));
        if (movement != Vector2.Zero)
        {
            pointer.HasSwiped |= pointer.Target.OrNull()?.Element is { } held
                && (pointer.Position - pointer.Start).Length() > Swipe * held.PixelsPerUnit;
            Scroll(pointer, movement);
            Drag(pointer);
        }

        return hit;
    }

    /// <summary>
    /// Whoever has a page open points in his own part of the screen; what lies over all of it is everybody's. A finger on the glass belongs
    /// to whose part it is in.
    /// </summary>
    private bool IsInFriendsPart(int finger, Vector2 pixel)
    {
        scene.Input.Cursor.ListLeaders(leaders);
        (bool hasOwnPart, bool isHome) = (false, false);
        foreach (MenuDevices devices in leaders)
        {
            if (devices.HasFinger(finger))
            {
                hasOwnPart = true;
                isHome |= devices.Canvas.OrNull()?.PixelArea.Contains(pixel) != false;
            }
        }

        // Their canvases go with their level.
        leaders.Clear();
        return hasOwnPart && !isHome && finger is InputState.MouseFinger or > InputState.GamepadFinger;
    }

    private void Leave(Pointer pointer)
    {
        pointer.IsOverSomething = false;
        Hover(pointer, null);
    }

    private void Hover(Pointer pointer, SceneObject? listener)
    {
        if (pointer.Over != listener)
        {
            SceneObject? left = pointer.Over.OrNull();
            pointer.Over = listener;
            if (left != null)
            {
                Send(left, pointer, static (component, happening) => component.OnPointerExit(happening));
            }

            if (listener.IsAlive())
            {
                Send(listener, pointer, static (component, happening) => component.OnPointerEnter(happening));
            }
        }

        Control? control = listener.OrNull()?.Get<Control>();
        if (pointer.Hovered != control)
        {
            Unlight(pointer);
            pointer.Hovered = control;
        }

        if (control != null)
        {
            control.IsHovered = control.IsUsable;
        }
    }

    private static void Unlight(Pointer pointer)
    {
        if (pointer.Hovered != null)
        {
            pointer.Hovered.IsHovered = false;
        }
    }

    private static void Drag(Pointer pointer)
    {
        if (pointer.Target.OrNull()?.Get<Control>() is { IsPressed: true, TakesDrags: true, IsUsable: true } control
            && control.Element.Canvas?.Project(pointer.Position) is { } point)
        {
            Vector3 own = control.Transform.ToLocalPoint(point);
            control.Drag(new Vector2(own.X, own.Y));
        }
    }

    /// <summary>A drag over content moves it, and what was pressed there is let go without a click.</summary>
    private static void Scroll(Pointer pointer, Vector2 movement)
    {
        if (pointer.View.OrNull() is not { IgnoresDrags: false, IsUsable: true } view
            || pointer.Target.OrNull()?.Get<Control>() is { TakesDrags: true })
        {
            return;
        }

        float scale = view.Element.PixelsPerUnit;
        if (!pointer.IsScrolling && (pointer.Position - pointer.Start).Length() > DragStart * scale)
        {
            if (!view.IsMovedBy(pointer.Id, pointer.Position - pointer.Start))
            {
                pointer.View = null;
                return;
            }

            pointer.IsScrolling = true;
            movement = pointer.Position - pointer.Start;
            if (pointer.Target.OrNull()?.Get<Control>() is { } pressed)
            {
                pressed.IsPressed = false;
            }
        }

        if (pointer.IsScrolling)
        {
            view.ScrollBy(movement / scale);
        }
    }

    internal static SceneObject? Listener(SceneObject? hit)
    {
        for (Transform? transform = hit?.Transform; transform != null; transform = transform.Parent)
        {
            IReadOnlyList<Component> components = transform.Object.Components;
            for (int i = 0; i < components.Count; i++)
            {
                if (components[i] is { IsRunning: true } component && (component.Kind.HasPointer || component is Control))
                {
                    return transform.Object;
                }
            }
        }

        return null;
    }

    private void Tell(Pointer pointer, Action<Component, PointerEvent> call, bool evenIfOff = false)
    {
        PointerEvent happening = new(pointer.Id, pointer.Position);
        foreach (Component component in pointer.Told)
        {
            if (component.IsAlive() && (evenIfOff || component.IsRunning))
            {
                scene.Call(component, happening, call);
            }
        }
    }

    private void Send(SceneObject hovered, Pointer pointer, Action<Component, PointerEvent> call)
    {
        PointerEvent happening = new(pointer.Id, pointer.Position);
        for (int i = 0; i < hovered.Components.Count; i++)
        {
            if (hovered.Components[i] is { IsRunning: true, Kind.HasPointer: true } component)
            {
                scene.Call(component, happening, call);
            }
        }
    }

    private Pointer Get(int id)
    {
        foreach (Pointer known in pointers)
        {
            if (known.Id == id)
            {
                return known;
            }
        }

        var pointer = new Pointer(id);
        pointers.Add(pointer);
        return pointer;
    }
}
