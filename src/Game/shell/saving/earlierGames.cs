namespace Tarnwick.Game;

/// <summary>
/// Games that earlier versions saved. They don't know all that the events of their level had called, see <see cref="lastingCalls"/>: so
/// whoever had raised one raises it again, and the list hears of it. What is saved now has the whole list, and needs nothing of this. When
/// nobody has such games any more, this file can go, and with it all that asks for it.
/// </summary>
internal static class earlierGames
{
    private const int MostPresses = 2;

    /// <summary>A damaged number must not fill the memory.</summary>
    private const int MostCalls = 1000;

    /// <summary>While one of them is told.</summary>
    internal static bool areTold(Scene scene) => scene.Find<gameManager>()?.deeds is { isTelling: true, knowsAllCalls: false };

    /// <summary>What the component says again when its turn comes. Asked before it reads how it stood.</summary>
    internal static Action? findNews(Component who, savedValues kept)
    {
        switch (who)
        {
            case eventTriggerSystem { triggerEventAtStart: false } trigger:
                for (int i = 1; i <= Math.Min(kept.whole("called"), MostCalls); i++)
                {
                    int count = i;
                    savedDeeds.tellInTurn(trigger, savedDeeds.numberOf($"call {i - 1}", kept), () => trigger.tellCalls(count));
                }

                return null;
            case objectiveEventSystem mission:
                foreach (string what in mission.earlier.all)
                {
                    savedDeeds.tellInTurn(mission, savedDeeds.numberOf(what, kept), () => mission.earlier.tell(what));
                }

                return null;
            case simpleEventSystem lever:
                bool first = lever.activated;
                return () =>
                {
                    if (lever.activated == first)
                    {
                        // The last use needn't have undone what the one before it did.
                        lever.tell(!lever.activated);
                    }

                    lever.tell(lever.activated);
                };
            case simpleSwitch button:
                int presses = kept.isTrue("on") ? 1 : Math.Clamp(kept.whole("presses"), 0, MostPresses);
                return () =>
                {
                    for (int press = 1; press <= presses; press++)
                    {
                        button.tell(isOn: press == 1);
                    }
                };
            case doorSystem door:
                return door.memory.tellAgain;
            case hologramDoor hologram:
                return hologram.eventOnOpen.Raise;
            case hackTerminal terminal:
                return terminal.correctHackedlyFunction.Raise;
            case pressurePlate plate:
                return plate.unlockFunctionCall.Raise;
            case interactionObjectMessage text:
                return text.eventOnInteraction.Raise + (Action)text.eventOnEndInteraction.Raise;
            case teleportationPlatform platform when kept.isTrue("told"):
                return platform.eventOnTeleport.Raise;
            case quickTravelStationSystem station when kept.isTrue("used"):
                return station.eventOnTeleport.Raise;
            case getInventoryObjectSystem giver when kept.isTrue("given"):
                return giver.eventIfObjectStored.Raise;
            case pressObjectsInOrderSystem riddle:
                return () => tellSolved(riddle);
            case objectDistributorSystem box when !kept.isTrue("lies there"):
                return () => (box.isEmpty ? box.eventOnEmptyUnits : null)?.Raise();
            case externalCameraShakeSystem ground:
                return () => tellShakes(ground, kept);
            case waypointPlayerPathSystem race when kept.isTrue("won"):
                return race.eventOnPathComplete.Raise;
            default:
                return null;
        }
    }

    /// <summary>Somebody had taken, broken or killed it, or taken a part of it.</summary>
    internal static void tellEnd(gameManager game, IUsedUp thing, int number)
    {
        if (game.deeds.knowsAllCalls)
        {
            return;
        }

        List<SceneEvent> endings = [];
        thing.tellEnd(endings);
        endings.ForEach(ending => savedDeeds.tellInTurn(game, number, ending.Raise));
    }

    private static void tellSolved(pressObjectsInOrderSystem riddle)
    {
        if (riddle.allPositionsPressed)
        {
            foreach (pressObjectsInOrderSystem.positionInfo position in riddle.positionInfoList.Where(static one => one.usePositionEvent))
            {
                position.positionEvent.Raise();
            }

            riddle.allPositionsPressedEvent.Raise();
        }
    }

    private static void tellShakes(externalCameraShakeSystem ground, savedValues kept)
    {
        for (int i = 0; kept.has($"told {i}"); i++)
        {
            (SceneEvent atStart, SceneEvent atEnd) = ground.eventsOf(kept.text($"told {i}"));
            atStart.Raise();
            atEnd.Raise();
        }
    }
}
