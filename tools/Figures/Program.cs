using Tarnwick.Figures;

// Figures build CONTENT          writes the models and clips into a content folder
// Figures look OUT [WHO...]      pictures of the figures, all around
// Figures pose OUT WHO CLIP@SECONDS...  moments of clips, all around
// Figures strip OUT [CLIP...]    each clip in eight phases from the left, the front and at an angle
switch (args)
{
    case ["build", var content]:
        Builder.Write(content);
        return 0;
    case ["look", var folder, .. var names]:
        Directory.CreateDirectory(folder);
        Func<Figure>[] wanted = [.. Builder.Figures().Where(make => names.Length == 0 || names.Contains(make.Method.Name))];
        Parallel.ForEach(wanted, new() { MaxDegreeOfParallelism = 4 }, make =>
        {
            Figure figure = make();
            var rest = new Pose();
            Pose stand = new Poser(figure.Skeleton).Apply(new Stance());
            File.WriteAllBytes(Path.Combine(folder, $"{figure.Name}-rest.png"), Strips.Around(figure, rest, 620, 0, 1.95f));
            File.WriteAllBytes(Path.Combine(folder, $"{figure.Name}-stand.png"), Strips.Around(figure, stand, 620, 0, 1.95f));
            File.WriteAllBytes(Path.Combine(folder, $"{figure.Name}-afar.png"), Strips.FromAfar(figure, stand));
            File.WriteAllBytes(Path.Combine(folder, $"{figure.Name}-head.png"),
                Strips.Around(figure, stand, 620, 1.35f, figure.Skeleton[Bone.Head].Y + 0.40f));
        });

        return 0;
    case ["pose", var folder, var who, .. var moments]:
        Directory.CreateDirectory(folder);
        Figure wearer = Builder.Figures().Single(make => make.Method.Name == who)();
        Clip[] clips = [.. Builder.Clips()];
        foreach (string[] moment in moments.Select(m => m.Split('@')))
        {
            Pose pose = clips.Single(c => c.Name == moment[0]).Frames[(int)(float.Parse(moment[1]) * Clip.Rate)];
            pose.Root = default;
            File.WriteAllBytes(Path.Combine(folder, $"{who}-{moment[0]}-{moment[1]}.png"), Strips.Around(wearer, pose, 400, -0.1f, 1.9f));
        }

        return 0;
    case ["strip", var folder, .. var names]:
        Directory.CreateDirectory(folder);
        Figure model = Builder.Figures().First()();
        foreach (Clip clip in Builder.Clips().Where(c => names.Length == 0 || names.Contains(c.Name)))
        {
            File.WriteAllBytes(Path.Combine(folder, $"{clip.Name}.png"), Strips.Of(model, clip));
        }

        return 0;
    default:
        Console.Error.WriteLine("Figures build CONTENT | look OUT | pose OUT WHO CLIP@SECONDS... | strip OUT [CLIP...]");
        return 2;
}
