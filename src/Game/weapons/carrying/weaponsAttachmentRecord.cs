using static Tarnwick.Game.weaponAttachmentSystem;

namespace Tarnwick.Game;

/// <summary>What a saved game keeps of the attachments: which the player has found for each weapon, and which of them are mounted.</summary>
public sealed class weaponsAttachmentRecord : ComponentPart<playerWeaponsManager>
{
    internal void write(savedValues kept)
    {
        // Guards have what the level gives them.
        if (Owner.usedByAI)
        {
            return;
        }

        foreach ((string name, attachmentInfo info, _) in list())
        {
            if (info.attachmentEnabled)
            {
                kept.put(name, info.attachmentActive);
            }
        }
    }

    /// <summary>Before the first frame, in which the weapons mount what is there.</summary>
    internal void read(savedValues kept)
    {
        foreach ((string name, attachmentInfo info, attachmentPlace place) in list())
        {
            info.attachmentEnabled = kept.text(name).Length > 0;
            info.attachmentActive = kept.isTrue(name);
            place.attachmentPlaceEnabled |= info.attachmentEnabled;
        }
    }

    private IEnumerable<(string Name, attachmentInfo Info, attachmentPlace Place)> list() =>
        from weapon in Owner.rack.weaponsList
        from place in weapon.OrNull()?.getWeaponSystemManager()?.Get<weaponAttachmentSystem>()?.attachmentInfoList ?? []
        from info in place.attachmentPlaceInfoList
        select ($"{weapon.getWeaponSystemName()}/{place.Name}/{info.Name}", info, place);
}
