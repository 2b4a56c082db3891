namespace Tarnwick.Game;

/// <summary>What a gravity zone does with players and others who walk.</summary>
public sealed class zoneCharacters : ComponentPart<setGravity>
{
    /// <summary>The cosine of what its hills tilt him at most.</summary>
    private const float RoundIt = 0.6f;

    /// <summary>The cosine of a turn that nobody needs who falls to a point.</summary>
    private const float NearlyThere = 0.98f;

    public bool useWithPlayer;

    /// <summary>Friends and enemies.</summary>
    public bool useWithNPC;

    /// <summary>Off, only what stands below happens.</summary>
    public bool setGravityMode = true;

    /// <summary>Turns them softly, on the spot. Else they fly to the new ground, or stand on it at once.</summary>
    public bool changeGravityDirectionActive;
    public bool rotateToSurfaceSmoothly = true;
    public bool preservePlayerVelocity = true;

    /// <summary>From here on they can walk round things, or no longer.</summary>
    public bool setCircumnavigateSurfaceState;
    public bool circumnavigateSurfaceState;

    /// <summary>While it is remembered as the zone of a character, it leaves that one alone.</summary>
    public bool storeSetGravityManager = true;
    public bool setTargetParent;

    internal bool isCharacter(SceneObject thing) => thing.Tag is "Player" or "friend" or "enemy";

    internal bool concerns(SceneObject thing) => thing.Tag == "Player" ? useWithPlayer : useWithNPC && isCharacter(thing);

    /// <summary>He sits in a vehicle, whose up is his until he gets out.</summary>
    internal bool isCarried(SceneObject thing) => thing.Get<playerController>()?.occupation.isInVehicle == true;

    internal void change(SceneObject thing, bool isEnter)
    {
        if (thing.Get<gravitySystem>() is not { } gravity || gravity.getCurrentSetGravityManager() == Owner
            || thing.Get<playerController>() is not { } character)
        {
            return;
        }

        bool isOnFeet = character.isFree(claims.flight) && !isCarried(thing);
        if (isOnFeet)
        {
            remember(gravity, isEnter);
        }

        if (setCircumnavigateSurfaceState && (isOnFeet || isCarried(thing)))
        {
            // Whoever gets out of a vehicle falls before the zone feels him.
            gravity.setCircumnavigateSurfaceState(circumnavigateSurfaceState);
        }

        if (setGravityMode && isOnFeet)
        {
            turn(thing, gravity, isEnter);
        }
    }

    /// <summary>
    /// He falls there already. Round a point that is elsewhere from each place: turned at its rim he may leave the zone by that and come in
    /// again, for ever. Who walks round it follows its ground by himself, and would lose it; who leaps over from another planet comes head
    /// first.
    /// </summary>
    private bool fallsThere(gravitySystem gravity, Vector3 direction) => !Owner.direction.useCenterPoint
        ? Maths.Approximately(-direction.Normalized(), gravity.currentNormal)
        : Vector3.Dot(-direction, gravity.currentNormal) > (gravity.isCurcumnavigating() ? RoundIt : NearlyThere);

    private void remember(gravitySystem gravity, bool isEnter)
    {
        if (storeSetGravityManager)
        {
            gravity.setCurrentSetGravityManager(isEnter ? Owner : null);
        }
    }

    private void turn(SceneObject thing, gravitySystem gravity, bool isEnter)
    {
        Vector3 direction = Owner.direction.getGravityDirection(thing.Transform.Position);
        if (Owner.setRegularGravity)
        {
            gravity.deactivateGravityPower();
        }
        else if (changeGravityDirectionActive)
        {
            if (!fallsThere(gravity, direction))
            {
                gravity.changeGravityDirectionDirectly(-direction, preservePlayerVelocity);
                remember(gravity, isEnter);
            }

            if (setTargetParent && Owner.targetParent.IsAlive())
            {
                gravity.addParent(Owner.targetParent);
            }
        }
        else
        {
            thing.Get<playerController>()?.hands.letGo();
            thing.Get<playerStatesManager>()?.neutral.settle();
            if (rotateToSurfaceSmoothly)
            {
                gravity.changeOnTrigger(direction, Owner.Transform.Right);
            }
            else
            {
                gravity.setNormal(direction);
            }
        }
    }
}
