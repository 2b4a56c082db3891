/*
 * Stores up to four contact positions in the struct itself, so a queued notice carries them
 * without a separate array until CopyTo hands them over.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>Where two shapes touch, in up to four places.</summary>
internal struct ContactPoints
{
    private Places places;
    private int count;

    public ContactPoints(in ContactData data, Vector3 centre)
    {
        // The centre must be the first body's position, as Add offsets it by RelativePosition1.
        // Unused slots leave no hole: with only contacts 0 and 2 in use, places 0 and 1 are filled
        // and count is 2.
        Add(data.Contact0, ContactData.MaskContact0, data.UsageMask, centre);
        Add(data.Contact1, ContactData.MaskContact1, data.UsageMask, centre);
        Add(data.Contact2, ContactData.MaskContact2, data.UsageMask, centre);
        Add(data.Contact3, ContactData.MaskContact3, data.UsageMask, centre);
    }

    public ContactPoints(Vector3 place) => places[count++] = place;

    public readonly void CopyTo(List<Vector3> list)
    {
        list.Clear();
        for (int i = 0; i < count; i++)
        {
            list.Add(places[i]);
        }
    }

    private void Add(in ContactData.Contact contact, uint mask, uint used, Vector3 centre)
    {
        if ((used & mask) != 0)
        {
            places[count++] = centre + (Vector3)contact.RelativePosition1;
        }
    }

    [InlineArray(4)]
    private struct Places
    {
        private Vector3 first;
    }
}
