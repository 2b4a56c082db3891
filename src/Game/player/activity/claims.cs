namespace Tarnwick.Game;

/// <summary>
/// What an activity takes from a character and its player for as long as it lasts, see <see cref="characterActivity.occupy"/> and, for
/// whatever has a window, <see cref="menuPause.hold"/>. Whoever wants to do something asks whether what it needs is free.
/// </summary>
[Flags]
public enum claims
{
    none = 0,

    /// <summary>The character doesn't walk.</summary>
    legs = 1,

    /// <summary>The character neither jumps nor crouches nor dashes.</summary>
    jumping = 1 << 1,

    /// <summary>The character grabs no edge and no wall.</summary>
    climbing = 1 << 2,

    /// <summary>The character's hands hold or operate something.</summary>
    hands = 1 << 3,

    /// <summary>The character draws and fires no weapon.</summary>
    weapons = 1 << 4,

    /// <summary>The character uses no power.</summary>
    powers = 1 << 5,

    /// <summary>The character uses no device and takes nothing, beside the one that claims this.</summary>
    devices = 1 << 6,

    /// <summary>The player opens no menu.</summary>
    menus = 1 << 7,

    /// <summary>The character can't look around.</summary>
    view = 1 << 8,

    /// <summary>The picture comes from elsewhere than from the character's own camera rig.</summary>
    camera = 1 << 9,

    /// <summary>Something else moves the body: a seat, a rope, a hand. It doesn't fall, and passes through things.</summary>
    body = 1 << 10,

    /// <summary>Nobody sees the body.</summary>
    appearance = 1 << 11,

    /// <summary>Neither hits nor falls reach it.</summary>
    health = 1 << 12,

    /// <summary>Nothing touches the body, not even a shot or a trigger.</summary>
    touch = 1 << 26,

    /// <summary>No guard and no turret sees the character.</summary>
    hidden = 1 << 27,

    /// <summary>The character doesn't fall, but flies: a jetpack or wings hold it up.</summary>
    flight = 1 << 28,

    /// <summary>The character comes to a halt within half a second, not at once.</summary>
    gently = 1 << 13,

    // What the character is meanwhile, for the few who treat it differently then.

    /// <summary>The character operates a device.</summary>
    atDevice = 1 << 14,

    /// <summary>The character drives a vehicle, or rides in one.</summary>
    driving = 1 << 15,

    /// <summary>The character lies dead or knocked down.</summary>
    dead = 1 << 16,

    /// <summary>The character has a weapon in its hands.</summary>
    armed = 1 << 29,

    /// <summary>The character's hands hold a thing, which they let go of when somebody needs them empty.</summary>
    load = 1 << 30,

    /// <summary>
    /// Its hands are needed empty: a weapon goes back to the body, and is there again afterwards, see <see cref="characterHands"/>.
    /// </summary>
    emptyHands = 1 << 31,

    // What belongs to the player's screen.

    /// <summary>The mouse cursor is free.</summary>
    cursor = 1 << 17,

    /// <summary>A gamepad moves the cursor too.</summary>
    gamepadCursor = 1 << 18,

    /// <summary>Neither steps nor breath move the camera.</summary>
    headBob = 1 << 19,

    /// <summary>Fingers use the window, not the buttons under it.</summary>
    touchControls = 1 << 20,

    /// <summary>Health bars, markers and icons over the world are hidden.</summary>
    overlays = 1 << 21,

    /// <summary>The displays at the edges of the screen are hidden.</summary>
    hud = 1 << 22,

    /// <summary>The world behind the window is blurred.</summary>
    blur = 1 << 23,

    /// <summary>An open menu of the player, which a pause closes first.</summary>
    playerMenu = 1 << 24,

    /// <summary>A pause request only ends this.</summary>
    pauseKey = 1 << 25,

    /// <summary>The character stands still and does nothing for its player.</summary>
    control = legs | jumping | climbing | weapons | powers,

    /// <summary>A menu beside which the character goes on.</summary>
    smallMenu = hands | devices | menus | playerMenu,

    /// <summary>Who takes all this at once reads, and sees nothing of the world. It waits for him if nobody else plays.</summary>
    reading = control | blur,

    fullScreenMenu = control | view | smallMenu | cursor | gamepadCursor | touchControls | overlays | blur,

    /// <summary>The character's hands put away what they hold, and are busy.</summary>
    bothHands = hands | emptyHands,

    /// <summary>The character's hands are at a device.</summary>
    use = bothHands | devices | menus | atDevice,

    /// <summary>Hands, legs and eyes are at a device, until the player leaves it or asks for a pause.</summary>
    device = control | use | view | headBob | pauseKey,
}
