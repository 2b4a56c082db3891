namespace Tarnwick.Game;

public sealed partial class handsOnSurfaceIKSystem
{
    /// <summary>One hand and how it finds its wall.</summary>
    public sealed class handsToSurfaceInfo
    {
        private const float ElbowDrop = 0.1f;

        /// <summary>
        /// How much of a wall's normal may point up. Before a hillside, which leans away, arms would stretch out like a scarecrow's.
        /// </summary>
        private const float MostLean = 0.25f;

        public string Name = "";

        /// <summary>Near the shoulder: the elbow stays between it and the wall.</summary>
        public Transform? raycastTransform;
        public List<multipleRayInfo> raycastTransformList = [];
        public IkGoal IKGoal;
        public IkHint IKHint;

        /// <summary>Metres that the wrist stays before the wall are given as less than 0.</summary>
        public float handSurfaceOffset;
        public float movementSpeed;
        public float walkingMovementSpeed;

        /// <summary>0 keeps the hand's rotation as it is.</summary>
        public float rotationSpeed;
        public bool useMinDistance;
        public float minDistance;

        /// <summary>Where hand and elbow wait.</summary>
        public Transform? noSurfaceHandPosition;
        public Transform? noSurfaceElbowPosition;

        private float handWeight;
        private Vector3 handPosition;
        private Quaternion handRotation = Quaternion.Identity;
        private Vector3 elbowPosition;

        public bool surfaceFound { get; private set; }

        public float currentHandWeight { get; private set; }

        public Vector3 currentHandPosition { get; private set; }

        public Quaternion currentHandRotation { get; private set; } = Quaternion.Identity;

        public Vector3 currentElbowPosition { get; private set; }

        /// <summary>The wall is the middle of what all rays hit.</summary>
        internal void search(Transform body, PhysicsWorld physics, LayerMask layers, bool isFree)
        {
            Vector3 points = default, normals = default, directions = default;
            int hits = 0;
            foreach (multipleRayInfo ray in raycastTransformList)
            {
                if (isFree && ray.raycastEnabled && ray.raycastTransform.IsAlive()
                    && physics.Look(
                        ray.raycastTransform.Position, ray.raycastTransform.Forward, out RayHit hit, ray.rayCastDistance, layers)
                    && Vector3.Dot(hit.Normal, body.Up) < MostLean && !isDevice(hit))
                {
                    hits++;
                    points += hit.Point;
                    normals += hit.Normal;
                    directions += ray.raycastTransform.Forward;
                }
            }

            surfaceFound = hits > 0 && lay(body, points / hits, normals / hits, directions / hits);
            if (!surfaceFound)
            {
                wait(body);
            }
        }

        /// <summary>Wall and body are on a ferry, and so is the hand on its way between them.</summary>
        internal void goAlong(in Ground ground, float seconds)
        {
            currentHandPosition += ground.VelocityAt(currentHandPosition) * seconds;
            currentElbowPosition += ground.VelocityAt(currentElbowPosition) * seconds;
        }

        internal void move(float way, float turn, float weight)
        {
            currentHandPosition = Maths.Lerp(currentHandPosition, handPosition, way);
            currentElbowPosition = Maths.Lerp(currentElbowPosition, elbowPosition, way);
            currentHandWeight = Maths.Lerp(currentHandWeight, handWeight, weight);
            if (turn > 0f)
            {
                currentHandRotation = Rotation.Lerp(currentHandRotation, handRotation, turn);
            }
        }

        internal void letGo(Transform body)
        {
            currentHandWeight = 0f;
            surfaceFound = false;
            rest(body);
        }

        internal void rest(Transform body)
        {
            wait(body);
            (currentHandPosition, currentHandRotation, currentElbowPosition) = (handPosition, handRotation, elbowPosition);
        }

        /// <summary>A hand on its keys would seem to use it still.</summary>
        private static bool isDevice(in RayHit hit) => hit.Object.GetInParents<electronicDevice>() != null;

        private bool lay(Transform body, Vector3 point, Vector3 normal, Vector3 direction)
        {
            Vector3 shoulder = raycastTransform.OrNull()?.Position ?? body.Position;
            handPosition = point + (direction * handSurfaceOffset);
            handRotation = Rotation.FromTo(body.Up, normal) * Rotation.Look(direction, body.Up);
            elbowPosition = ((point + shoulder) / 2f) - (body.Up * ElbowDrop);
            handWeight = 1f;
            return !useMinDistance || Vector3.Distance(shoulder, handPosition) >= minDistance;
        }

        private void wait(Transform body)
        {
            handPosition = noSurfaceHandPosition.OrNull()?.Position ?? body.Position;
            handRotation = body.Rotation;
            elbowPosition = noSurfaceElbowPosition.OrNull()?.Position ?? body.Position;
            handWeight = 0f;
        }
    }

    public sealed class multipleRayInfo
    {
        /// <summary>Looks along its forward.</summary>
        public Transform? raycastTransform;
        public float rayCastDistance;
        public bool raycastEnabled = true;
    }
}
