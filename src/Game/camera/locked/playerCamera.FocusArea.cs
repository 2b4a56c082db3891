/*
 * Lets a player move inside a box without shifting it. The constructor sizes the box from his
 * bounds, and each Update takes his new bounds and shifts each axis on its own, just far enough to
 * hold them.
 */
namespace Tarnwick.Game;

public sealed partial class playerCamera
{
    /// <summary>A box in the world that only moves when somebody pushes against its sides from within.</summary>
    public struct FocusArea
    {
        public Vector3 centre;

        /// <summary>The last shift.</summary>
        public Vector3 velocity;
        public float left;
        public float right;
        public float top;
        public float bottom;
        public float front;
        public float backward;

        public FocusArea(
            Bounds player, float heightBoundTop, float widthBoundRight,
            float widthBoundLeft, float depthBoundFront, float depthBoundBackward)
        {
            left = player.Centre.X - widthBoundLeft;
            right = player.Centre.X + widthBoundRight;
            // The height counts from the lower edge of the bounds, the other margins from their
            // centre.
            bottom = player.Min.Y;
            top = player.Min.Y + heightBoundTop;
            front = player.Centre.Z + depthBoundFront;
            backward = player.Centre.Z - depthBoundBackward;
            findCentre();
        }

        public void Update(Bounds player)
        {
            velocity = new Vector3(
                push(ref left, ref right, player.Min.X, player.Max.X), push(ref bottom, ref top, player.Min.Y, player.Max.Y),
                push(ref backward, ref front, player.Min.Z, player.Max.Z));
            findCentre();
        }

        private static float push(ref float low, ref float high, float min, float max)
        {
            // Both sides take the same shift, so the size stays: 0 to 4 with a body from 3.5 to
            // 4.5 becomes 0.5 to 4.5.
            float shift = min < low ? min - low : max > high ? max - high : 0f;
            low += shift;
            high += shift;
            return shift;
        }

        private void findCentre() => centre = new Vector3(left + right, top + bottom, front + backward) * 0.5f;
    }
}
