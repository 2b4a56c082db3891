namespace Tarnwick.Game;

/// <summary>A weapon once more, for eyes that don't see it where it is. Its slide and magazine move with those of the real one.</summary>
internal sealed class weaponLikeness
{
    private readonly List<(MeshRenderer Original, Transform Copy)> pieces = [];
    private readonly Transform mesh;

    /// <param name="weapon">It has a model.</param>
    /// <param name="name">Of the likeness.</param>
    /// <param name="parent">What it hangs on.</param>
    /// <param name="show">Says of each part who sees it.</param>
    internal weaponLikeness(IKWeaponSystem weapon, string name, Transform parent, Action<MeshRenderer> show)
    {
        (this.weapon, mesh) = (weapon, weapon.mesh!);
        Scene scene = weapon.Scene;
        Transform = scene.Create(name, parent).Transform;
        List<MeshRenderer> parts = [];
        mesh.Object.GetInChildren(parts);
        foreach (MeshRenderer part in parts)
        {
            SceneObject piece = scene.Create(part.Object.Name, Transform);
            piece.Transform.LocalScale = part.Transform.Scale;
            piece.Add<MeshRenderer>(seen =>
            {
                (seen.Mesh, seen.Materials, seen.Colour) = (part.Mesh, part.Materials, part.Colour);
                show(seen);
            });
            pieces.Add((part, piece.Transform));
        }

        follow();
    }

    internal IKWeaponSystem weapon { get; }

    internal Transform Transform { get; }

    /// <summary>Where a place on the real weapon is on this one.</summary>
    internal Vector3 placeOf(Vector3 place) => Transform.ToWorldPoint(mesh.ToLocalPoint(place));

    internal void follow()
    {
        foreach ((MeshRenderer original, Transform copy) in pieces)
        {
            if (original.IsAlive())
            {
                copy.LocalPosition = mesh.ToLocalPoint(original.Transform.Position);
                copy.LocalRotation = mesh.Rotation.Inverse() * original.Transform.Rotation;
            }
        }
    }

    internal void destroy() => Transform.OrNull()?.Object.Destroy();
}
