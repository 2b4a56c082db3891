using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Menus without a mouse: arrow keys, the pad or the left stick move the focus to the nearest control in that direction, and
/// Return, Space or gamepad button 0 press it. Return alone presses the main button of a menu. Each player who has a menu open has one of
/// these, with devices and a focus of their own.
/// </summary>
internal sealed class Navigation(Scene scene, Pointers pointers, MenuDevices devices)
{
    private const float FirstRepeat = 0.4f;
    private const float NextRepeat = 0.1f;

    /// <summary>What lies to the side counts as further away than what lies ahead.</summary>
    private const float SideWeight = 2.5f;

    /// <summary>What lies to the side of a control has this part of its near half beyond that one's edge. Some are seen aslant.</summary>
    private const float Beyond = 0.6f;

    /// <summary>Added to the way out of a list: what lies ahead in the same list comes first, in sight or not.</summary>
    private const float LeavingAList = 1e4f;

    private static readonly KeyCode[] PressKeys =
    [
        KeyCode.Return, KeyCode.KeypadEnter, KeyCode.Space, KeyCode.GamepadButton0,
        KeyCode.Gamepad1Button0, KeyCode.Gamepad2Button0, KeyCode.Gamepad3Button0, KeyCode.Gamepad4Button0,
    ];

    /// <summary>More than the longest page has, so that the way back from it isn't forgotten.</summary>
    private const int PlacesToRemember = 100;

    private static readonly Vector2 Nowhere = new(-1e6f);

    private readonly Pointer keys = new(PointerEvent.Keys);

    /// <summary>Where the focus was since the menu opened, the last place last: who comes back to a page goes on there.</summary>
    private readonly List<Control> visited = [];
    private bool hadGamepad;
    private Vector2 heldDirection;

    /// <summary>Whoever still steers himself as a menu opens doesn't choose in it before he has let go once.</summary>
    private bool steersHimself = true;
    private float untilRepeat;

    public MenuDevices Devices => devices;

    /// <summary>The control that these keys act on.</summary>
    public Control? Focused { get; set; }

    /// <summary>The player last used keys or a gamepad here, not a pointer.</summary>
    public bool IsInUse { get; set; }

    /// <summary>No menu of this player is open.</summary>
    public void Rest()
    {
        pointers.Release(keys, clicks: false);
        IsInUse = false;
        hadGamepad = false;
        steersHimself = true;
        visited.Clear();
    }

    /// <summary>The menu is open still, but something else reads the keys: the focus stays where it is.</summary>
    public void Wait()
    {
        pointers.Release(keys, clicks: false);
        GiveWayToPointer();
    }

    public void Run(float seconds)
    {
        InputState input = scene.Input;
        GiveWayToPointer();

        // Whoever takes a gamepad sees at once what it will press.
        bool hasGamepad = !devices.HasKeyboard || (devices.Gamepad >= 0 && input.IsGamepadInHand);
        IsInUse |= hasGamepad && !hadGamepad;
        hadGamepad = hasGamepad;

        Vector2 direction = Direction(input, seconds);
        bool presses = PressKeyWent(down: true);
        if (presses && !IsInUse && ReturnWentDown() && First() is Button { IsPrimary: true } main)
        {
            // The control's colour says already that it's the one.
            (IsInUse, Focused) = (true, main);
        }

        if (direction != Vector2.Zero || (presses && IsInUse))
        {
            Act(direction, presses);
        }
        else if (IsInUse && !IsReachable(Focused))
        {
            // Another menu opened.
            Focused = visited.FindLast(IsReachable) ?? First();
        }

        Remember(Focused);

        pointers.ReleaseWhatIsHidden(keys);
        if (keys.Target != null && PressKeyWent(down: false))
        {
            pointers.Release(keys, clicks: true);
            pointers.Show(keys, TouchPhase.Ended);
        }
    }

    private void GiveWayToPointer()
    {
        InputState input = scene.Input;
        if (devices.HasKeyboard && (input.MouseMovement != Vector2.Zero || input.WentDown(KeyCode.Mouse0) || input.Touches.Count > 0))
        {
            IsInUse = false;
        }
    }

    private void Remember(Control? focused)
    {
        if (focused == null || (visited.Count > 0 && visited[^1] == focused))
        {
            return;
        }

        visited.Remove(focused);
        visited.Add(focused);
        if (visited.Count > PlacesToRemember)
        {
            visited.RemoveAt(0);
        }
    }

    private bool PressKeyWent(bool down)
    {
        foreach (KeyCode key in PressKeys)
        {
            if (devices.Has(key) && (down ? scene.Input.WentDown(key) : scene.Input.WentUp(key)))
            {
                return true;
            }
        }

        return false;
    }

    private bool ReturnWentDown() =>
        devices.HasKeyboard && (scene.Input.WentDown(KeyCode.Return) || scene.Input.WentDown(KeyCode.KeypadEnter));

    private void Act(Vector2 direction, bool presses)
    {
        Control? focused = Focused;
        if (!IsInUse || !IsReachable(focused))
        {
            IsInUse = true;
            Focused = focused = IsReachable(focused) ? focused : First();
            if (presses || focused is not Button { IsPrimary: true })
            {
                // The first key only shows where the focus is, unless the main button's colour did so before.
                return;
            }
        }

        if (presses)
        {
            keys.Position = Middle(focused!);
            pointers.Press(keys, focused!.Object);
            pointers.Show(keys, TouchPhase.Began);
        }
        else if (!focused!.Steer(direction) && (Nearest(focused, direction) ?? OtherEnd(focused, direction)) is { } next)
        {
            Focused = next;
            scene.Audio.PlayOnce(scene.Audio.Find(scene.Interface.Theme.MoveSound), scene.Interface.Theme.MoveVolume);
            ListAround(next)?.Reveal(next.Element);
        }
    }

    private Vector2 Direction(InputState input, float seconds)
    {
        Vector2 direction = !devices.HasKeyboard ? Vector2.Zero : new(
            Pair(input, KeyCode.RightArrow, KeyCode.LeftArrow), Pair(input, KeyCode.UpArrow, KeyCode.DownArrow));
        for (int slot = 1; slot <= InputState.GamepadSlots; slot++)
        {
            if (!devices.Has(slot))
            {
                continue;
            }

            direction.X += input.GamepadValue(slot, GamepadAxis.LeftX) + input.GamepadValue(slot, GamepadAxis.DPadX);
            direction.Y += input.GamepadValue(slot, GamepadAxis.LeftY) - input.GamepadValue(slot, GamepadAxis.DPadY);
        }

        direction = direction.Length() < 0.5f ? Vector2.Zero
            : MathF.Abs(direction.X) > MathF.Abs(direction.Y) ? new Vector2(MathF.Sign(direction.X), 0f)
            : new Vector2(0f, MathF.Sign(direction.Y));
        steersHimself &= direction != Vector2.Zero;
        direction = steersHimself ? Vector2.Zero : direction;
        untilRepeat = direction == heldDirection ? untilRepeat - seconds : 0f;
        bool isNew = direction != heldDirection;
        heldDirection = direction;
        if (direction == Vector2.Zero || untilRepeat > 0f)
        {
            return Vector2.Zero;
        }

        untilRepeat = isNew ? FirstRepeat : NextRepeat;
        return direction;
    }

    private static float Pair(InputState input, KeyCode plus, KeyCode minus) =>
        (input.IsHeld(plus) ? 1f : 0f) - (input.IsHeld(minus) ? 1f : 0f);

    private Control? Nearest(Control from, Vector2 direction)
    {
        Control? best = null;
        float bestCost = float.PositiveInfinity;
        ScrollView? list = ListAround(from);
        Vector2 across = new(direction.Y, direction.X);
        foreach (Control control in scene.Interface.Controls)
        {
            Vector2 way = Middle(control) - Middle(from);
            float ahead = Vector2.Dot(way, direction);

            // What lies ahead of any part of the control is straight ahead; of several such, the one nearest to its middle.
            float aside = (way - (direction * ahead)).Length();
            float gap = MathF.Max(0f, aside - Reach(control, direction) - Reach(from, direction));
            float cost = ahead + (SideWeight * gap) + (aside * 0.01f);
            bool isInList = list != null && ListAround(control) == list;
            cost += list == null || (gap == 0f && isInList) ? 0f : LeavingAList;

            // Whoever runs along a row stops at its end, instead of at a button above it.
            bool isPastTheRow = direction.X != 0f && gap > 0f && !isInList && list is { ScrollsHorizontally: true };

            // A wide one above isn't to the right, though its middle may be. Up and down lead to the next row, however far aside.
            bool isAside = ahead < Reach(from, across) + (Reach(control, across) * Beyond) || (direction.X != 0f && gap > ahead);
            bool isNearest = !isAside && !isPastTheRow && cost < bestCost && (isInList || !IsScrolledAway(control));
            if (isNearest && control != from && IsReachable(control) && !IsBarOfControls(control))
            {
                (best, bestCost) = (control, cost);
            }
        }

        return best;
    }

    /// <summary>From the last row on to the first, or back. Who holds the key down stops there, and a list ends where it ends.</summary>
    private Control? OtherEnd(Control from, Vector2 direction)
    {
        if (direction.Y == 0f || untilRepeat < FirstRepeat || ListAround(from) != null)
        {
            return null;
        }

        Control? end = null;
        for (Control? next = Nearest(from, -direction); next != null; next = Nearest(next, -direction))
        {
            end = next;
        }

        return end;
    }

    /// <summary>Whoever comes from outside goes to what he sees of a list.</summary>
    private bool IsScrolledAway(Control control) => ListAround(control) is { } view && !view.Element.Contains(Middle(control));

    /// <summary>Half of its size across a direction.</summary>
    private float Reach(Control control, Vector2 direction)
    {
        Rectangle area = control.Element.Area;
        Vector2 half = Vector2.Abs(Middle(control) - Seen(control, new Vector2(area.X, area.Y)));
        return direction.X != 0f ? half.Y : half.X;
    }

    private static ScrollView? ListAround(Control control) => control.Transform.Parent?.Object.GetInParents<ScrollView>();

    /// <summary>A list follows the focus by itself; its bar would only be in the way.</summary>
    private bool IsBarOfControls(Control control)
    {
        if (control is not ScrollBar bar)
        {
            return false;
        }

        foreach (Control other in scene.Interface.Controls)
        {
            if (other is ScrollView view && (view.VerticalBar == bar || view.HorizontalBar == bar))
            {
                foreach (Control inside in scene.Interface.Controls)
                {
                    if (inside != view && inside.IsUsable && inside.Transform.IsAtOrBelow(view.Transform))
                    {
                        return true;
                    }
                }
            }
        }

        return false;
    }

    /// <summary>The main button of a menu, or else its top left control. Nobody opens a page to close it.</summary>
    private Control? First()
    {
        Control? best = null;
        float bestRank = float.NegativeInfinity;
        foreach (Control control in scene.Interface.Controls)
        {
            Vector2 middle = Middle(control);
            float rank = (control is Button { IsPrimary: true } ? 1e6f : control is Button { LeadsOut: true } ? -1e6f : 0f)
                + middle.Y - (middle.X * 0.1f);
            if (rank > bestRank && IsReachable(control))
            {
                (best, bestRank) = (control, rank);
            }
        }

        return best;
    }

    /// <summary>Nothing covers it; it may be scrolled out of sight. Panels in the world wait until no menu is open.</summary>
    private bool IsReachable(Control? control) => IsUncovered(control)
        && (control!.Element.Canvas is not { Mode: CanvasMode.World } || !HasMenu());

    private bool HasMenu()
    {
        foreach (Control control in scene.Interface.Controls)
        {
            if (control.Element.Canvas is not { Mode: CanvasMode.World } && IsUncovered(control))
            {
                return true;
            }
        }

        return false;
    }

    private bool IsUncovered(Control? control)
    {
        if (control is not { IsUsable: true } or ScrollView || !devices.Reaches(control.Element.Canvas))
        {
            return false;
        }

        Vector2 middle = Middle(control);
        if (ListAround(control) is { } view && !view.Element.Contains(middle))
        {
            middle = Middle(view);
            return scene.Interface.FrontMost(middle)?.Transform.IsAtOrBelow(view.Transform) == true;
        }

        return scene.Interface.FrontMost(middle)?.Transform.IsAtOrBelow(control.Transform) == true;
    }

    private Vector2 Middle(Control control) => Seen(control, control.Element.Area.Centre);

    /// <summary>Where a point of the control is on the screen, also for a panel in the world.</summary>
    private Vector2 Seen(Control control, Vector2 own)
    {
        Vector3 point = control.Transform.ToWorldPoint(new Vector3(own, 0f));
        return control.Element.Canvas is { } canvas ? canvas.ToScreen(point, devices.Canvas) ?? Nowhere : new Vector2(point.X, point.Y);
    }
}
