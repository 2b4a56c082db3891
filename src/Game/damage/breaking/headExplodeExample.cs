namespace Tarnwick.Game;

/// <summary>Makes a head or another body part vanish, in slow motion if you like. For events.</summary>
public sealed class headExplodeExample : Component
{
    public bool useTimeBullet = true;

    /// <summary>Seconds.</summary>
    public float timeBulletDuration = 3f;
    public float timeScale = 0.2f;
    public Transform? headTransform;

    public void explode()
    {
        if (useTimeBullet)
        {
            Scene.Find<timeBullet>()?.activateTimeBulletXSeconds(timeBulletDuration, timeScale);
        }

        explodeBodyPart(headTransform);
    }

    public void explodeBodyPart(Transform? objectToExplode) => objectToExplode.OrNull()?.LocalScale = Vector3.Zero;
}
