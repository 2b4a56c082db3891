/*
 * Keeps the list of characters in the room and gives each the room's gravity through his
 * gravitySystem. The room calls add, remove and letAllGo as they come and go, and changeAll when
 * its own gravity changes; change then reads the room's flags as they stand at that moment. A
 * gravitySystem has one current room, so where rooms meet, release undoes the effects of this one
 * only while it is still the current one.
 */
namespace Tarnwick.Game;

/// <summary>Who walks or floats in a room with a gravity of its own.</summary>
public sealed class roomCharacters : ComponentPart<zeroGravityRoomSystem>
{
    public bool charactersAffectedByGravity = true;
    public bool changeGravityForceForCharacters;
    public float newGravityForceForCharacters;

    /// <summary>The tags of characters, and that of players.</summary>
    [NameOf<TagName>] public List<string> charactersTagList = [];
    [NameOf<TagName>] public string playerTag = "";

    private readonly List<SceneObject> charactersInsideList = [];
    /// <summary>
    /// Filled by remove and emptied by add; onlyTouches reads it. Those sent off by letAllGo are
    /// not noted here, so a room that is switched on again takes them in at once.
    /// </summary>
    private readonly List<SceneObject> whoLeft = [];

    /// <summary>
    /// Whoever is inside counts even if his tag has changed since, so that his leaving still goes
    /// through remove and not through the things.
    /// </summary>
    internal bool isCharacter(SceneObject obj) => charactersTagList.Contains(obj.Tag) || isInside(obj);

    internal bool isInside(SceneObject obj) => charactersInsideList.Contains(obj);

    /// <summary>
    /// Whoever left comes upright outside, and may touch the room again by that. Were he taken in again, he would hang at its edge for
    /// ever.
    /// </summary>
    internal bool onlyTouches(SceneObject obj) =>
        whoLeft.Contains(obj) && Owner.outline.hasFloor && obj.Get<gravitySystem>()?.getGravityCenter().Position is { } middle
        && !Owner.outline.contains(middle, middle);

    internal void add(SceneObject obj)
    {
        whoLeft.Remove(obj);
        if (charactersInsideList.Contains(obj))
        {
            return;
        }

        charactersInsideList.Add(obj);
        if (obj.Get<gravitySystem>() is { } gravity && gravity.getCurrentZeroGravityRoom() != Owner)
        {
            Owner.sounds.playForCharacter(Owner.sounds.soundOnEntering);
            gravity.setCurrentZeroGravityRoom(Owner);
        }

        change(obj);
    }

    internal void remove(SceneObject obj)
    {
        gravitySystem? gravity = obj.Get<gravitySystem>();
        // The centre of gravity tells whether he is over the floor, his own position whether he is
        // between floor and ceiling; failing either puts him outside. Without a gravitySystem his
        // position serves for both. While he is still inside nothing happens, and the room asks
        // again each step.
        Vector3 middle = gravity?.getGravityCenter().Position ?? obj.Transform.Position;
        if (!charactersInsideList.Contains(obj) || Owner.outline.contains(middle, obj.Transform.Position))
        {
            return;
        }

        whoLeft.Add(obj);
        release(obj, gravity);
    }

    /// <summary>Wherever they are.</summary>
    internal void letAllGo()
    {
        // A copy is walked, because release takes each one out of the list. A destroyed one has no
        // gravitySystem to give back and is only dropped.
        foreach (SceneObject who in charactersInsideList.ToArray())
        {
            release(who, who.OrNull()?.Get<gravitySystem>());
        }
    }

    internal void changeAll()
    {
        // Destroyed ones go first, since change asks for their components without checking.
        charactersInsideList.RemoveAll(static who => !who.IsAlive());
        charactersInsideList.ForEach(change);
    }

    internal void weigh(bool setOriginal, float newValue)
    {
        if (changeGravityForceForCharacters)
        {
            charactersInsideList.ForEach(who => who.OrNull()?.Get<playerController>()?.setGravityForceValue(setOriginal, newValue));
        }
    }

    private void release(SceneObject obj, gravitySystem? gravity)
    {
        charactersInsideList.Remove(obj);

        // The next room may have taken over already.
        if (gravity == null || gravity.getCurrentZeroGravityRoom() != Owner)
        {
            return;
        }

        Owner.sounds.playForCharacter(Owner.sounds.soundOnExiting);
        zeroGravityRoomSystem? other = Owner.findOtherAround(obj);
        gravity.setCurrentZeroGravityRoom(other);
        // From one weightless room into another he floats on: the mode stays as it is here, and
        // the other room sets it through change below.
        if (charactersAffectedByGravity && other is not { characters.charactersAffectedByGravity: true })
        {
            gravity.setZeroGravityModeOnState(false);
        }

        if (changeGravityForceForCharacters)
        {
            obj.Get<playerController>()?.setGravityForceValue(true, 0f);
        }

        // Comes last, or the force restored above would overwrite the one that the next room
        // gives.
        other?.characters.change(obj);
    }

    private void change(SceneObject who)
    {
        if (who.Get<gravitySystem>() is not { } gravity)
        {
            return;
        }

        // Stands before the check below, so a room can change how heavy characters are and still
        // leave their direction alone.
        if (changeGravityForceForCharacters)
        {
            who.Get<playerController>()?.setGravityForceValue(false, newGravityForceForCharacters);
        }

        if (!charactersAffectedByGravity)
        {
            return;
        }

        if (Owner.roomHasRegularGravity || Owner.roomHasZeroGravity)
        {
            gravity.setZeroGravityModeOnState(Owner.roomHasZeroGravity);
        }
        else
        {
            // He may have been floating until now, so that mode ends before he gets the room's
            // direction.
            gravity.setZeroGravityModeOnStateWithOutRotation(false);
            gravity.changeGravityDirectionDirectlyInvertedValue(Owner.currentGravityDirection, true);
        }
    }
}
