/*
 * Gathers from a scene what decides where one can stand, and makes a grid of floors of it. The
 * constructor does the reading: colliders that stay in place become pieces, gates and links are
 * noted, and their places pass through one common rotation. FindFloors then works from the
 * gathered pieces: it measures how far they reach, lets a Rasterizer fill a SolidGrid with them
 * and reads a FloorGrid off that. KnownGrounds makes its key from the rules, pieces and gates held
 * here.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What the mesh is made from, taken down on the game's thread so that the work can be done on another.</summary>
internal sealed class LevelSurvey
{
    private readonly ShapeMeshes shapes;
    private readonly RigidPose turn;

    public LevelSurvey(Scene scene)
        : this(scene, Quaternion.Identity)
    {
    }

    /// <param name="turn">Lays the ground that is asked for flat.</param>
    public LevelSurvey(Scene scene, Quaternion turn)
    {
        // Set before anything is gathered, since PoseOf and the links below read it. It has no
        // offset, so the level turns about the world's origin.
        this.turn = new RigidPose(Vector3.Zero, turn);
        shapes = scene.Single<ShapeMeshes>();
        Rules = scene.Find<NavigationRules>() ?? new NavigationRules();
        List<Collider> colliders = [];
        scene.FindAll(colliders);
        foreach (Collider collider in colliders)
        {
            if (collider is { IsRunning: true, IsTrigger: false } && !Moves(collider.Object))
            {
                Add(collider);
            }
        }

        List<NavigationGate> gates = [];
        scene.FindAll(gates);
        foreach (NavigationGate gate in gates)
        {
            Gates.Add(new GatePlace(gate, PoseOf(gate.Transform), gate.Size));
        }

        List<NavigationLink> links = [];
        scene.FindAll(links);
        foreach (NavigationLink link in links)
        {
            if (link.IsRunning && link.End.IsAlive())
            {
                // A link needs no pose, just its two ends, so these are turned directly into the
                // space of the pieces.
                Passages.Add(new LinkPassage(link, this.turn.ToWorld(link.Transform.Position), this.turn.ToWorld(link.End.Position)));
            }
        }
    }

    public NavigationRules Rules { get; }

    /// <summary>Cancelled when nobody needs the ground any more.</summary>
    public CancellationToken Ending { get; init; }

    public List<GatePlace> Gates { get; } = [];

    /// <summary>
    /// KnownGrounds mixes these into its key one after another, so the same pieces in another order
    /// count as another level.
    /// </summary>
    public List<SolidPiece> Pieces { get; } = [];

    /// <summary>
    /// Not part of the key in KnownGrounds: levels that differ in nothing but links share one
    /// ground.
    /// </summary>
    public List<LinkPassage> Passages { get; } = [];

    /// <summary>The ground on which somebody can stand by these rules.</summary>
    public FloorGrid FindFloors(NavigationRules rules)
    {
        (Vector2 min, Vector2 max) = MeasureExtent();
        // A cell of zero would make the Rasterizer divide by zero, and a tiny one would ask for an
        // immense grid. So 0.02 becomes 0.05, while 0.2 stays.
        var solids = new SolidGrid(min, max, MathF.Max(rules.Cell, 0.05f));
        var rasterizer = new Rasterizer(solids, rules.Slope);
        foreach (SolidPiece piece in Pieces)
        {
            // Gives up between two pieces once cancelled. KnownGrounds catches the exception and
            // forgets the unfinished ground.
            Ending.ThrowIfCancellationRequested();
            rasterizer.Add(piece);
        }

        Ending.ThrowIfCancellationRequested();
        return new FloorGrid(solids, rules);
    }

    /// <summary>From where to where the level reaches: x and z.</summary>
    private (Vector2 Min, Vector2 Max) MeasureExtent()
    {
        Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (SolidPiece piece in Pieces)
        {
            Bounds bounds = piece.Mesh.Bounds;
            for (int i = 0; i < 8; i++)
            {
                // The three bits of i choose the least or greatest value on x, y and z: 5 is
                // binary 101, so greatest x, least y, greatest z. All eight are needed, since any
                // corner of a turned box may reach farthest.
                Vector3 corner = piece.ToWorld(bounds.Min + (bounds.Size * new Vector3(i & 1, (i >> 1) & 1, i >> 2)));
                min = Vector3.Min(min, corner);
                max = Vector3.Max(max, corner);
            }
        }

        // Without pieces min and max are still infinite, and no grid could be sized by them.
        return Pieces.Count == 0 ? (Vector2.Zero, Vector2.One) : (new Vector2(min.X, min.Z), new Vector2(max.X, max.Z));
    }

    /// <summary>No mesh knows it: it is elsewhere soon.</summary>
    internal static bool Moves(SceneObject solid) =>
        solid.GetInParents<Rigidbody>() != null || solid.GetInParents<Shuttle>() != null;

    /// <summary>
    /// Boxes and spheres use a form of size one and carry their measures in size. A capsule's form
    /// is made to measure, because stretching would spoil its round ends.
    /// </summary>
    private void Add(Collider collider)
    {
        NavigationArea? area = collider.Object.GetInParents<NavigationArea>();
        if (area is { IsLeftOut: true })
        {
            return;
        }

        (Mesh? mesh, Vector3 size, Vector3 centre) = collider switch
        {
            BoxCollider box => (Form(Shape.Box, Vector3.One), box.Size, box.Centre),
            SphereCollider sphere => (Form(Shape.Sphere, Vector3.One), new Vector3(sphere.Radius * 2f), sphere.Centre),
            CapsuleCollider capsule => (
                Form(Shape.Capsule, new Vector3(capsule.Radius * 2f, capsule.Height, capsule.Radius * 2f)), Vector3.One, capsule.Centre),
            MeshCollider solid => (solid.Shape, Vector3.One, Vector3.Zero),
            _ => (null, Vector3.One, Vector3.Zero),
        };
        // Colliders of other kinds and meshes without triangles leave no piece.
        if (mesh is { Triangles.Length: > 0 })
        {
            RigidPose pose = PoseOf(collider.Transform);
            Vector3 scale = collider.Transform.Scale;
            if (collider.LocalRotation is { IsIdentity: false } lying)
            {
                // The pose holds no scale, so the centre is scaled before it moves in there. The
                // object's scale must then be told along the collider's own axes: after a quarter
                // turn about z, (1, 2, 3) becomes (2, 1, 3), without the signs that the turn may
                // flip.
                pose *= new RigidPose(centre * scale, lying);
                (centre, scale) = (Vector3.Zero, Vector3.Abs(lying.Inverse().Rotate(scale)));
            }

            // Forbidden wins over any number. Otherwise 40 becomes 31, and a collider without an
            // area gets 0.
            sbyte mark = area is { IsForbidden: true } ? SolidPiece.Forbidden : (sbyte)Math.Clamp(area?.Area ?? 0, 0, 31);
            Pieces.Add(new SolidPiece(mesh, size, centre, pose, scale, mark));
            collider.Survey();
        }
    }

    private RigidPose PoseOf(Transform transform) => turn * RigidPose.Of(transform);

    private Mesh? Form(Shape shape, Vector3 size) => shapes.Get(new ShapeForm(shape, size) { IsCoarse = true });
}
