/*
 * Works out which way the owner's gravity pulls when it has a centre: a single point, or the
 * nearest of a list. The owner's `pull` asks `findDirection` on each physics step while either
 * mode is on, so a moving thing or centre is followed. Saving turns the centres into numbered
 * scene paths, from which `read` sets up the modes again.
 */
namespace Tarnwick.Game;

/// <summary>Falling toward a point, the nearest of several, or away from it.</summary>
public sealed class fallToPoint : ComponentPart<artificialObjectGravity>
{
    public bool useCenterPointActive;
    public SceneObject? currentCenterPoint;

    /// <summary>The nearest of these is the point.</summary>
    public bool useCenterPointListForRigidbodies;
    public List<SceneObject> centerPointList = [];
    public bool useInverseDirectionToCenterPoint;

    internal bool isActive => useCenterPointActive || useCenterPointListForRigidbodies;

    public void setUseCenterPointActiveState(bool state, SceneObject? newCenterPoint)
    {
        currentCenterPoint = newCenterPoint;
        useCenterPointActive = state;
    }

    /// <summary>
    /// Holds the caller's own list, not a copy, so what is later added to or removed from it counts
    /// at the next search.
    /// </summary>
    public void setUseCenterPointListForRigidbodiesState(bool state, List<SceneObject> newCenterPointList)
    {
        centerPointList = newCenterPointList;
        useCenterPointListForRigidbodies = state;
    }

    public void setUseInverseDirectionToCenterPointState(bool state) => useInverseDirectionToCenterPoint = state;

    /// <summary>Wherever it is by now, it falls there and nowhere else.</summary>
    internal void write(savedValues kept, string name)
    {
        if (isActive)
        {
            kept.put($"{name} away", useInverseDirectionToCenterPoint);
            List<SceneObject> places = useCenterPointListForRigidbodies
                ? centerPointList : currentCenterPoint.IsAlive() ? [currentCenterPoint] : [];
            for (int i = 0; i < places.Count; i++)
            {
                // A place that is gone still uses up its number, because `read` counts up from 0
                // and stops at the first number that was not kept.
                kept.put($"{name} {i}", places[i].IsAlive() ? savedProgress.pathOf(places[i]) : "");
            }
        }
    }

    internal static void read(savedValues kept, string name, SceneObject thing)
    {
        List<SceneObject> places = [];
        for (int i = 0; kept.has($"{name} {i}"); i++)
        {
            if (thing.Scene.FindPath(kept.text($"{name} {i}")) is { } place)
            {
                places.Add(place);
            }
        }

        if (places.Count > 0)
        {
            fallToPoint point = thing.GetOrAdd<artificialObjectGravity>().point;
            point.setUseInverseDirectionToCenterPointState(kept.isTrue($"{name} away"));
            // One place found again becomes the single point, even if it came from a list; two or
            // more switch on the list instead, with the first as the point until a search replaces
            // it.
            point.setUseCenterPointActiveState(places.Count == 1, places[0]);
            point.setUseCenterPointListForRigidbodiesState(places.Count > 1, places.Count > 1 ? places : []);
        }
    }

    /// <summary>Where the thing falls now, 1 long. False if there is no point, or it is switched off.</summary>
    internal bool findDirection(out Vector3 direction)
    {
        if (useCenterPointListForRigidbodies)
        {
            // If no listed place is usable, the last point stays, and the check below still
            // rejects it when it is dead or inactive.
            currentCenterPoint = nearest(centerPointList, Transform.Position) ?? currentCenterPoint;
        }

        direction = default;
        if (!isActive || currentCenterPoint.OrNull() is not { IsActive: true } centre)
        {
            return false;
        }

        // From height 10 with the centre at height 4, the difference of -6 becomes -1, or +1 when
        // inverted.
        direction = (centre.Transform.Position - Transform.Position).Normalized() * (useInverseDirectionToCenterPoint ? -1f : 1f);
        return true;
    }

    internal static SceneObject? nearest(List<SceneObject> places, Vector3 position)
    {
        SceneObject? best = null;
        float shortest = float.PositiveInfinity;
        foreach (SceneObject place in places)
        {
            // Strictly shorter, so of two equally near places the earlier wins.
            if (place.IsAlive() && place.IsActive
                && Tarnwick_Utils.distance(place.Transform.Position, position) is var distance && distance < shortest)
            {
                (best, shortest) = (place, distance);
            }
        }

        return best;
    }
}
