/*
 * Renders the game's sounds, or the songs for the radio, to WAV files in a folder named on the
 * command line. The songs branch writes its two files and ends; otherwise a table pairs each file
 * name with a peak and a function that makes the Wave. Because the table holds functions and not
 * waves, sounds that are left out by name are never rendered. The chosen ones are made and saved
 * in parallel, so a maker must build its own waves and random generators and may only read what it
 * shares, as Mood.Play does with its chords.
 */
using Tarnwick.Sounds;

// Sounds FOLDER [PART]: makes every sound of the game anew, or those with this part in their names. The same code gives the same files.
// Sounds --songs FOLDER: the songs for the radio.
if (args is ["--songs", var songs])
{
    // This branch has to come before the check for FOLDER and PART, which would also accept these
    // two arguments and take "--songs" for the folder and the real folder for the part.
    Directory.CreateDirectory(songs);
    // The second argument of Save is on the same scale as Peak in the table below, and the title
    // serves as the file name.
    Songs.LongRoad().Save(Path.Combine(songs, "The long road.wav"), 0.8f);
    Songs.LastFerry().Save(Path.Combine(songs, "Last ferry.wav"), 0.75f);
    return 0;
}

// Accepts one or two arguments, with part as an array of none or one. "out" gives folder "out" and
// an empty part; "out shot" gives a part that holds "shot". No argument, or three and more, ends
// in the usage text.
if (args is not [var folder, .. { Length: <= 1 } part])
{
    // Goes to the error stream, and the code 2 lets a calling script tell wrong arguments from a
    // finished run.
    Console.Error.WriteLine("Sounds FOLDER [PART]\nSounds --songs FOLDER");
    return 2;
}

// Has to exist before the parallel saves below write into it; a folder that is already there is
// left as it is.
Directory.CreateDirectory(folder);

// The loudest moment of each, so that they sit well beside each other at equal volume.
(string Name, float Peak, Func<Wave> Make)[] sounds =
[
    ("jump", 0.5f, () => Bodies.Jump().Pressed(1.8f)),
    ("land-soft", 0.65f, Bodies.LandSoft),
    ("land-hard", 0.9f, Bodies.LandHard),
    ("climb-1", 0.5f, () => Bodies.Climb(1)),
    ("climb-2", 0.5f, () => Bodies.Climb(2)),
    ("splash", 0.6f, Bodies.Splash),
    ("drain", 0.8f, Bodies.Drain),
    ("hurt", 0.75f, Bodies.Hurt),
    ("death", 0.65f, Bodies.Death),
    ("blow-1", 0.8f, () => Bodies.Blow(1)),
    ("blow-2", 0.8f, () => Bodies.Blow(2)),
    ("blow-3", 0.8f, () => Bodies.Blow(3)),
    ("grunt-1", 0.6f, () => Bodies.Grunt(1)),
    ("grunt-2", 0.6f, () => Bodies.Grunt(2)),
    ("grunt-3", 0.6f, () => Bodies.Grunt(3)),
    ("click", 0.5f, Devices.Click),
    ("menu-open", 0.38f, Devices.MenuOpen),
    ("menu-close", 0.38f, Devices.MenuClose),
    ("lever", 0.8f, Devices.Lever),
    ("bell", 0.8f, Devices.Bell),
    ("door-open", 0.6f, Devices.DoorOpen),
    ("door-close", 0.7f, () => Devices.DoorClose().Pressed(1.6f)),
    ("slide-open", 0.6f, Devices.SlideOpen),
    ("slide-close", 0.6f, () => Devices.SlideClose().Pressed(2f)),
    ("lamp-on", 0.6f, Devices.LampOn),
    ("checkpoint", 0.45f, Devices.Checkpoint),
    ("alert", 0.6f, Devices.Alert),
    ("wonder", 0.45f, Devices.Wonder),
    ("lost", 0.45f, Devices.Lost),
    ("saved", 0.38f, Devices.Saved),
    ("pickup", 0.4f, Devices.Pickup),
    ("key-press", 0.38f, Puzzles.KeyPress),
    ("wrong", 0.6f, Puzzles.Wrong),
    ("solved", 0.38f, Puzzles.Solved),
    ("dial", 0.45f, Puzzles.Dial),
    ("stone", 0.6f, Puzzles.Stone),
    ("shutter", 0.55f, Puzzles.Shutter),
    ("beep", 0.38f, Puzzles.Beep),
    ("slot-in", 0.65f, Puzzles.SlotIn),
    .. Puzzles.PianoNotes(),
    .. Weapons.Shots("shot-pistol", 0.85f, 200, 92, 0.10f, 1f),
    .. Weapons.Shots("shot-rifle", 0.9f, 202, 74, 0.13f, 1.3f),
    .. Weapons.Shots("shot-shotgun", 0.95f, 204, 55, 0.22f, 0.9f),
    ("shot-silenced", 0.4f, Weapons.Silenced),
    ("shot-launcher", 0.9f, Weapons.Lob),
    ("explosion", 0.97f, Weapons.Explosion),
    ("weapon-reload", 0.6f, Weapons.Reload),
    ("weapon-pump", 0.55f, Weapons.Pump),
    ("weapon-draw", 0.45f, Weapons.Draw),
    ("weapon-keep", 0.4f, Weapons.Keep),
    ("weapon-empty", 0.45f, Weapons.Empty),
    ("shell-1", 0.38f, () => Weapons.Shell(1)),
    ("shell-2", 0.38f, () => Weapons.Shell(2)),
    ("shell-3", 0.38f, () => Weapons.Shell(3)),
    ("blade-swing", 0.5f, Weapons.Swing),
    ("blade-hit", 0.75f, Weapons.Strike),
    ("beam", 0.45f, Weapons.Beam),
    ("lift-hum", 0.6f, Places.LiftHum),
    ("fire", 0.6f, () => Places.Fire().Pressed(3f).Halved()),
    ("cast-light", 0.7f, () => Powers.Cast(800, 620f, 0.16f)),
    ("cast-heavy", 0.8f, () => Powers.Cast(802, 330f, 0.3f)),
    ("cast-hit", 0.65f, Powers.Hit),
    ("shield-up", 0.6f, Powers.ShieldUp),
    ("shield-down", 0.5f, Powers.ShieldDown),
    ("shield-catch", 0.65f, Powers.ShieldCatch),
    ("energy-spent", 0.5f, Powers.Spent),
    ("gravity-off", 0.55f, Places.GravityOff),
    ("gravity-on", 0.75f, Places.GravityOn),
    ("gravity-turn", 0.5f, Places.GravityTurn),
    ("teleport-aim", 0.4f, Forces.TeleportAim),
    ("teleport", 0.45f, Forces.Teleport),
    ("power-push", 0.85f, Forces.Push),
    ("power-lift", 0.55f, Forces.Lift),
    ("power-join", 0.5f, Forces.Join),
    ("power-swap", 0.42f, Forces.Swap),
    ("ambience-morning", 0.45f, () => Surroundings.Morning().Halved()),
    ("ambience-quarry", 0.75f, () => Surroundings.Quarry().Halved()),
    ("ambience-road", 0.45f, () => Surroundings.Road().Halved()),
    ("ambience-lake", 0.45f, () => Surroundings.Lake().Halved()),
    ("ambience-station", 0.5f, () => Surroundings.Station().Pressed(2f).Halved()),
    ("ambience-evening", 0.45f, () => Surroundings.Evening().Halved()),
    ("music-home", 0.7f, () => Music.Home().Halved()),
    ("music-morning", 0.6f, () => Mood.Morning.Play().Halved()),
    ("music-dusk", 0.6f, () => Mood.Dusk.Play().Halved()),
    ("music-road", 0.92f, () => Mood.Road.Play().Halved()),
    ("music-lake", 0.6f, () => Mood.Lake.Play().Halved()),
    ("music-station", 0.6f, () => Mood.Station.Play().Halved()),
    ("music-homeward", 0.6f, () => Mood.Homeward.Play().Halved()),
    ("music-danger", 0.75f, () => Music.Danger().Halved()),
    ("music-done", 0.7f, Music.Done),
    ("music-over", 0.7f, Music.Over),
    ("wood-breaks", 0.85f, Grounds.WoodBreaks),
    ("engine-car", 0.38f, () => Vehicles.Engine(700, 24, 0.8f, 62f, 1.7f).Pressed(2.6f)),
    ("engine-motorbike", 0.38f, () => Vehicles.Engine(740, 18, 0.5f, 96f, 1.1f).Pressed(1.6f)),
    ("engine-hover", 0.38f, () => Vehicles.Hum(760, 74f, 0.5f)),
    ("engine-fan", 0.38f, () => Vehicles.Hum(770, 52f, 1f)),
    ("engine-jet", 0.7f, Vehicles.Jet),
    ("engine-start", 0.7f, Vehicles.EngineStart),
    ("engine-end", 0.6f, Vehicles.EngineEnd),
    ("gear-shift", 0.5f, Vehicles.Shift),
    ("skid", 0.5f, Vehicles.Skid),
    ("scrape", 0.55f, Vehicles.Scrape),
    ("wind", 0.5f, Vehicles.Wind),
    ("bump", 0.7f, Vehicles.Bump),
    ("crash-1", 0.85f, () => Vehicles.Crash(1)),
    ("crash-2", 0.85f, () => Vehicles.Crash(2)),
    ("horn", 0.6f, Vehicles.Horn),
    .. Grounds.Sounds(),
];

// With an empty part the first test is true and every sound passes; with one entry, wanted is
// bound and the name must contain it, upper and lower case counting. "lift" thus picks both
// lift-hum and power-lift, and a part found in no name writes nothing. The name becomes the file
// name, so it must be unique in the table, or two threads would write to one path. The order in
// which sounds finish is not fixed.
Parallel.ForEach(sounds.Where(sound => part is not [var wanted] || sound.Name.Contains(wanted, StringComparison.Ordinal)),
    sound => sound.Make().Save(Path.Combine(folder, sound.Name + ".wav"), sound.Peak));
// Parallel.ForEach returns only after the chosen sounds are done and throws if one of them failed,
// so this is reached only when no maker or save threw.
return 0;
