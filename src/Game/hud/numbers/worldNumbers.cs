namespace Tarnwick.Game;

/// <summary>Numbers that stand in the world beside whoever is hurt.</summary>
public sealed class worldNumbers : ComponentPart<damageInScreen>
{
    private const float Drop = 3f;

    private readonly List<healthNumber> numbersList = [];

    /// <summary>Carries a <see cref="TextLabel"/>, itself or below.</summary>
    public SceneObject? damageNumberPrefab;

    /// <summary>Where they begin; left out, that is the <see cref="damageInScreen.targetTransform"/>.</summary>
    [BeginsAnew("numbers fade", Reach = AnewReach.All)] public Transform? numbersParent;
    public Colour damageColor = new(1f, 0f, 0f);
    public Colour healColor = new(0f, 1f, 0f);

    /// <summary>Each number in a colour of its own, with a sign.</summary>
    public bool useRandomColor;
    public float randomColorAlpha = 1f;

    /// <summary>Alpha a second.</summary>
    public float fadeSpeed = 0.5f;
    public float maxRadiusToInstantiate;

    /// <summary>Height of a line in metres; 0 leaves it to the template.</summary>
    public float textSize;
    public bool followCameraRotation = true;
    public bool useProjectileDirection;
    public bool useRandomDirection;

    /// <summary>A number goes when it has faded; else when it has arrived.</summary>
    public bool removeWhenFade;
    public float movementSpeed = 1f;

    internal void add(float amount, bool damage, Vector3 direction)
    {
        if (!damageNumberPrefab.IsAlive())
        {
            return;
        }

        numbersParent = numbersParent.OrNull() ?? Scene.Create("Numbers Parent", Owner.targetTransform.OrNull() ?? Transform).Transform;
        SceneObject made = Scene.Copy(damageNumberPrefab, numbersParent.Position, Quaternion.Identity, numbersParent);
        made.SetActive(true);
        if (made.GetInChildren<TextLabel>() is not { } label)
        {
            Scene.Log.Error($"{Object.Path}: the template of its damage numbers has no TextLabel");
            made.DestroyNow();
            return;
        }

        if (!useRandomDirection)
        {
            made.Transform.Position += Scene.Random.InSphere(maxRadiusToInstantiate);
        }

        label.FacesViewer = followCameraRotation;
        label.Colour = useRandomColor ? amountText.RandomColour(Scene.Random, randomColorAlpha) : damage ? damageColor : healColor;
        label.Value = amountText.Of(amount, damage, useRandomColor);
        label.Size = textSize > 0f ? textSize : label.Size;

        // They go along with whoever is hurt, but don't turn with him.
        Vector3 up = numbersParent.ToLocalDirection(Transform.Up);
        Vector3 way = useRandomDirection ? new Vector3(Scene.Random.Range(-1f, 1f), Scene.Random.Range(-1f, 1f), 0f) : up;
        way += damage && useProjectileDirection ? numbersParent.ToLocalDirection(direction) : Vector3.Zero;
        numbersList.Add(new healthNumber(label, made.Transform, way, up));
    }

    internal void move()
    {
        for (int i = numbersList.Count - 1; i >= 0; i--)
        {
            healthNumber number = numbersList[i];
            if (!number.meshNumber.IsAlive() || !number.place.IsAlive())
            {
                numbersList.RemoveAt(i);
                continue;
            }

            number.meshNumber.Colour = number.meshNumber.Colour.WithAlpha(number.meshNumber.Colour.A - (fadeSpeed * Time.Delta));
            bool hasArrived =
                !number.advance(Time.Delta * movementSpeed, isDriftingOn: removeWhenFade && useRandomDirection, falls: !useRandomDirection);
            if (removeWhenFade ? number.meshNumber.Colour.A <= 0f : hasArrived)
            {
                number.place.Object.Destroy();
                numbersList.RemoveAt(i);
            }
        }
    }

    private sealed class healthNumber(TextLabel label, Transform place, Vector3 way, Vector3 up)
    {
        private const float Near = 0.1f;

        private Vector3 target = place.LocalPosition + way;
        private bool isFalling;

        public TextLabel meshNumber { get; } = label;

        public Transform place { get; } = place;

        /// <summary>Up at an even pace, then down. False once it has nowhere to go.</summary>
        public bool advance(float step, bool isDriftingOn, bool falls)
        {
            if (isDriftingOn)
            {
                place.LocalPosition += way * step;
                return true;
            }

            place.LocalPosition = isFalling ? Maths.Lerp(place.LocalPosition, target, step)
                : Maths.MoveTowards(place.LocalPosition, target, step);
            if (Vector3.Distance(place.LocalPosition, target) > Near)
            {
                return true;
            }

            if (isFalling || !falls)
            {
                return false;
            }

            isFalling = true;
            target = place.LocalPosition - (up * Drop);
            return true;
        }
    }
}
