namespace Tarnwick.Engine;

/// <summary>Which colliders are together, to be asked from either side.</summary>
internal sealed class Pairing
{
    private readonly Dictionary<Collider, List<Collider>> partners = [];
    private readonly Stack<List<Collider>> spareLists = new();

    public bool IsEmpty => partners.Count == 0;

    public ReadOnlySpan<Collider> PartnersOf(Collider collider) =>
        partners.TryGetValue(collider, out List<Collider>? list) ? System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list) : [];

    public bool Contains(Collider one, Collider other) =>
        partners.TryGetValue(one, out List<Collider>? ofOne) && partners.TryGetValue(other, out List<Collider>? ofOther)
        && (ofOne.Count <= ofOther.Count ? ofOne.Contains(other) : ofOther.Contains(one));

    /// <summary>False if they were together already.</summary>
    public bool Add(Collider one, Collider other)
    {
        if (Contains(one, other))
        {
            return false;
        }

        Join(one, other);
        return true;
    }

    /// <summary>
    /// As <see cref="Add"/>, for two of whom it is known that they were apart: in a crowd, asking costs more than all else.
    /// </summary>
    public void Join(Collider one, Collider other)
    {
        ListOf(one).Add(other);
        ListOf(other).Add(one);
    }

    /// <summary>False if they were not together.</summary>
    public bool Remove(Collider one, Collider other)
    {
        if (!Contains(one, other))
        {
            return false;
        }

        RemoveFrom(one, other);
        RemoveFrom(other, one);
        return true;
    }

    public void Forget(Collider collider)
    {
        foreach (Collider partner in PartnersOf(collider))
        {
            RemoveFrom(partner, collider);
        }

        if (partners.Remove(collider, out List<Collider>? list))
        {
            list.Clear();
            spareLists.Push(list);
        }
    }

    private List<Collider> ListOf(Collider collider)
    {
        if (!partners.TryGetValue(collider, out List<Collider>? list))
        {
            partners[collider] = list = spareLists.TryPop(out List<Collider>? spare) ? spare : [];
        }

        return list;
    }

    private void RemoveFrom(Collider owner, Collider partner)
    {
        List<Collider> list = partners[owner];
        list.Remove(partner);
        if (list.Count == 0)
        {
            partners.Remove(owner);
            spareLists.Push(list);
        }
    }
}
