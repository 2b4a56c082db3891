namespace Tarnwick.Game;

/// <summary>
/// A room with a gravity of its own: the usual one, none, or one toward a wall. Triggers tell it who comes and goes; whether somebody
/// really left, its floor and its height decide.
/// </summary>
public sealed partial class zeroGravityRoomSystem : Component
{
    private const string WhoIsHere = "whoever is here floats or falls as the room says";

    [Part] internal readonly roomOutline outline = new();
    [Part] internal readonly roomThings things = new();
    [Part] internal readonly roomCharacters characters = new();
    [Part] internal readonly roomPushes pushes = new();
    [Part] internal readonly roomSounds sounds = new();

    /// <summary>They left the trigger where the room goes on: it lets them go once they are really outside.</summary>
    private readonly List<SceneObject> leaving = [];

    /// <summary>They left and touch the trigger again: it takes them in once they are really inside.</summary>
    private readonly List<SceneObject> touching = [];

    private bool hasLookedAround;

    /// <summary>With neither, things fall along the direction below; with both, the usual one counts.</summary>
    public bool roomHasRegularGravity;
    public bool roomHasZeroGravity;

    /// <summary>The up of this object points where things fall.</summary>
    public Transform? gravityDirectionTransform;

    /// <summary>Where things fall while the room has neither the usual gravity nor none.</summary>
    public Vector3 currentGravityDirection { get; private set; }

    /// <summary>Somebody or something came in, perhaps with a part first, such as the door of a car.</summary>
    [ActsOnce, BeginsAnew(WhoIsHere)]
    public void checkObjectToAdd(SceneObject obj)
    {
        obj = wholeOf(obj);
        leaving.Remove(obj);
        if (characters.isCharacter(obj) && characters.onlyTouches(obj))
        {
            touching.Add(obj);
        }
        else if (characters.isCharacter(obj))
        {
            characters.add(obj);
        }
        else
        {
            things.add(obj);
        }
    }

    [ActsOnce, BeginsAnew(WhoIsHere)]
    public void addObjectToRoom(SceneObject obj) => checkObjectToAdd(obj);

    /// <summary>Somebody or something seems to have left.</summary>
    public void checkObjectToRemove(SceneObject obj)
    {
        obj = wholeOf(obj);
        touching.Remove(obj);
        letGo(obj);
        if (holds(obj) && !leaving.Contains(obj))
        {
            leaving.Add(obj);
        }
    }

    public void setZeroGravityStateOnRoom()
    {
        if (!roomHasZeroGravity)
        {
            change(isRegular: false, isZero: true, sounds.zeroGravitySound);
            pushes.begin();
        }
    }

    public void setRegularGravityStateOnRoom()
    {
        if (!roomHasRegularGravity)
        {
            change(isRegular: true, isZero: false, sounds.regularGravitySound);
        }
    }

    public void setCustomGravityStateOnRoom() => change(isRegular: false, isZero: false, sounds.customGravitySound);

    /// <param name="direction">The up of this object points where things shall fall.</param>
    public void setCustomGravityStateOnRoom(Transform direction)
    {
        currentGravityDirection = direction.Up;
        change(isRegular: false, isZero: false, sound: null);
    }

    public void setOriginalGravityDirectionStateOnRoom()
    {
        if (gravityDirectionTransform.IsAlive())
        {
            setCustomGravityStateOnRoom(gravityDirectionTransform);
        }
    }

    public void updateObjectsAndCharactersGravityInsideRoom()
    {
        things.changeAll();
        characters.changeAll();
    }

    public void setGravityForceValueForObjectsInsideRoom(bool setOriginal, float newValue)
    {
        things.weigh(setOriginal, newValue);
        characters.weigh(setOriginal, newValue);
    }

    public void setNewGravityForceValueForObjectsInsideRoom(float newValue) => setGravityForceValueForObjectsInsideRoom(false, newValue);

    public void setOriginalGravityForceValueForObjectsInsideRoom() => setGravityForceValueForObjectsInsideRoom(true, 0f);

    protected override void OnStart()
    {
        roomHasZeroGravity &= !roomHasRegularGravity;
        outline.measure();
        currentGravityDirection = gravityDirectionTransform.OrNull()?.Up ?? -Physics.Up;
        things.begin();
        pushes.beginRoom();
    }

    protected override void OnStep()
    {
        if (!hasLookedAround)
        {
            hasLookedAround = true;
            things.lookAround();
        }

        pushes.advance();
        for (int i = leaving.Count - 1; i >= 0; i--)
        {
            SceneObject obj = leaving[i];
            if (obj.IsAlive())
            {
                letGo(obj);
            }

            if (!obj.IsAlive() || !holds(obj))
            {
                leaving.Remove(obj);
            }
        }

        for (int i = touching.Count - 1; i >= 0; i--)
        {
            SceneObject obj = touching[i];
            if (!obj.IsAlive() || !characters.onlyTouches(obj))
            {
                touching.RemoveAt(i);
                if (obj.IsAlive())
                {
                    characters.add(obj);
                }
            }
        }
    }

    /// <summary>Nobody floats on in a room that is no more. Who is still there when it is switched on again comes in anew.</summary>
    protected override void OnDisable()
    {
        leaving.Clear();
        touching.Clear();
        hasLookedAround = false;
        things.letAllGo();
        characters.letAllGo();
    }

    private static SceneObject wholeOf(SceneObject part) => part.GetInParents<Rigidbody>()?.Object ?? part;

    /// <summary>Rooms lie beside each other: whoever only touched this one is still in that.</summary>
    internal zeroGravityRoomSystem? findOtherAround(SceneObject obj)
    {
        List<zeroGravityRoomSystem> rooms = [];
        Scene.FindAll(rooms);
        return rooms.Find(room => room != this && room.holds(obj));
    }

    private bool holds(SceneObject obj) => characters.isInside(obj) || things.objectInsideRoom(obj);

    private void letGo(SceneObject obj)
    {
        if (characters.isCharacter(obj))
        {
            characters.remove(obj);
        }
        else if (things.objectInsideRoom(obj) && obj.Get<Rigidbody>() is { IsKinematic: true })
        {
            // A limb of somebody who has got up again.
            things.removeObjectFromRoom(obj);
        }
        else
        {
            things.remove(obj);
        }
    }

    private void change(bool isRegular, bool isZero, AudioClip? sound)
    {
        roomHasRegularGravity = isRegular;
        roomHasZeroGravity = isZero;
        sounds.play(sound);
        updateObjectsAndCharactersGravityInsideRoom();
    }
}
