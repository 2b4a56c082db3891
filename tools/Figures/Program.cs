using Tarnwick.Figures;

// Figures build CONTENT          writes the models and clips into a content folder
// Figures look OUT               pictures of the figures, all around
// Figures pose FILE FIGURE CLIP SECONDS a moment of a clip, all around
// Figures strip OUT [CLIP...]    each clip in eight phases from the left, the front and at an angle
switch (args)
{
    case ["build", var content]:
        Builder.Write(content);
        return 0;
    case ["look", var folder]:
        Directory.CreateDirectory(folder);
        foreach (Figure figure in Builder.Figures())
        {
            var rest = new Pose();
            Pose stand = new Poser(figure.Skeleton).Apply(new Stance());
            File.WriteAllBytes(Path.Combine(folder, $"{figure.Name}-rest.png"), Strips.Around(figure, rest, 620, 0, 1.95f));
            File.WriteAllBytes(Path.Combine(folder, $"{figure.Name}-stand.png"), Strips.Around(figure, stand, 620, 0, 1.95f));
            File.WriteAllBytes(Path.Combine(folder, $"{figure.Name}-head.png"),
                Strips.Around(figure, stand, 620, 1.35f, figure.Skeleton[Bone.Head].Y + 0.32f));
        }

        return 0;
    case ["pose", var file, var who, var name, var seconds]:
        Pose moment = Builder.Clips().Single(c => c.Name == name).Frames[(int)(float.Parse(seconds) * Clip.Rate)];
        moment.Root = default;
        File.WriteAllBytes(file, Strips.Around(Builder.Figures().Single(f => f.Name == who), moment));
        return 0;
    case ["strip", var folder, .. var names]:
        Directory.CreateDirectory(folder);
        Figure model = Builder.Figures().First();
        foreach (Clip clip in Builder.Clips().Where(c => names.Length == 0 || names.Contains(c.Name)))
        {
            File.WriteAllBytes(Path.Combine(folder, $"{clip.Name}.png"), Strips.Of(model, clip));
        }

        return 0;
    default:
        Console.Error.WriteLine("Figures build CONTENT | look OUT | pose FILE FIGURE CLIP SECONDS | strip OUT [CLIP...]");
        return 2;
}
