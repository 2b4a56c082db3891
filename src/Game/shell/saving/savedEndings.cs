/*
 * Carries events that have begun but not ended across a save. While saving, write searches the
 * scene for components with such a pair under way and notes each as three numbered entries. After
 * loading, tellAgain finds the components by those entries and has the closing event raised,
 * directly or through the wait in endSoon. Both rely on endingsOf, which reads the pairs from
 * attributes and caches them by type.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tarnwick.Game;

/// <summary>
/// What was momentary when the game was saved has ended in the loaded one. Events that had begun something are followed by those that end
/// it, see <see cref="EndsAttribute"/>.
/// </summary>
public sealed class savedEndings : ComponentPart<gameManager>
{
    private const string Begun = "begun ";

    /// <summary>Seconds.</summary>
    private const float TimeToGoOn = 0.5f;

    private static readonly ConcurrentDictionary<Type, ending[]> Known = [];

    internal void write(savedValues kept)
    {
        List<Component> all = [];
        Scene.FindAll(all, includeInactive: true);
        int count = 0;
        foreach (Component who in all)
        {
            foreach (ending one in endingsOf(who))
            {
                if (one.isUnderWay(who) && Owner.names.nameOf(who.Object) is { } thing)
                {
                    // The number rises only when an entry is written, so there are no gaps:
                    // tellAgain stops at the first number it misses.
                    string name = $"{Begun}{count++}";
                    kept.put(name, thing);
                    kept.put($"{name} of", who.GetType().Name);
                    kept.put($"{name} ends", one.Name);
                }
            }
        }
    }

    /// <summary>Last of all. What has begun again by then goes on.</summary>
    internal void tellAgain(savedValues kept)
    {
        for (int i = 0; kept.has($"{Begun}{i}"); i++)
        {
            // Declared inside the loop so that each callback keeps its own name; a captured i
            // would be shared by them all.
            string name = $"{Begun}{i}";
            savedDeeds.endAfterLoading(Owner, () =>
            {
                Component? who = Owner.names.find(kept.text(name))?.Components
                    .FirstOrDefault(one => one.GetType().Name == kept.text($"{name} of"));
                if (!who.IsAlive() || Array.Find(endingsOf(who), one => one.Name == kept.text($"{name} ends")) is not { } told
                    || told.isUnderWay(who))
                {
                    return;
                }

                if (told.MayGoOn)
                {
                    StartRoutine(endSoon(who, told));
                }
                else
                {
                    Owner.deeds.letGo(() => told.tell(who));
                }
            });
        }
    }

    private IEnumerator<Wait> endSoon(Component who, ending told)
    {
        SceneEvent beginning = told.beginningOf(who);
        // Counts as under way during the wait. If the mark is cleared within that half second,
        // nothing is raised here.
        beginning.IsKnown = true;
        yield return Wait.Seconds(TimeToGoOn);
        if (who.IsAlive() && beginning.IsKnown)
        {
            beginning.IsKnown = false;
            Owner.deeds.letGo(() => told.tell(who));
        }
    }

    /// <summary>
    /// Sees public members only, inherited ones included. Single throws unless exactly one of them
    /// bears the name in the mark, so a beginning must be renamed together with its mark.
    /// </summary>
    private static ending[] endingsOf(Component who) => Known.GetOrAdd(who.GetType(), static type =>
    [
        .. type.GetMembers().Where(static member => member.IsDefined(typeof(EndsAttribute))).Select(member =>
        {
            EndsAttribute mark = member.GetCustomAttribute<EndsAttribute>()!;
            return new ending(member, type.GetMember(mark.Beginning).Single(), mark.IsSuccess, mark.MayGoOn);
        }),
    ]);

    private sealed record ending(MemberInfo Last, MemberInfo First, bool IsSuccess, bool MayGoOn)
    {
        public string Name => Last.Name;

        public SceneEvent beginningOf(Component who) => find(First, who);

        /// <summary>
        /// Unless the beginning is known, the later of the two decides: begun at 12 and ended at 9
        /// is under way, both at 12 is not.
        /// </summary>
        public bool isUnderWay(Component who) =>
            beginningOf(who) is var first && (first.IsKnown || first.LastRaised > find(Last, who).LastRaised);

        public void tell(Component who)
        {
            if (IsSuccess)
            {
                find(Last, who).RaiseFor(find(First, who));
            }
            else
            {
                find(Last, who).Raise();
            }
        }

        private static SceneEvent find(MemberInfo member, Component who) =>
            (SceneEvent)(member is FieldInfo field ? field.GetValue(who) : ((PropertyInfo)member).GetValue(who))!;
    }
}
