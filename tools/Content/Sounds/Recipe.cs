namespace Zentor.Content.Sounds;

/// <summary>Base of instruments and effects: layers that sound together, and the units that process them.</summary>
public sealed class Recipe
{
    public List<Layer> Layers { get; } = [];
    public List<Func<double, IUnit>> Units { get; } = []; // each is made for the loop's length in seconds, 0 for no loop

    /// <summary>Reads the line if it is part of a recipe.</summary>
    public bool Read(Line line)
    {
        if (line.Take("layer"))
            Layers.Add(Layer.Read(line));
        else if (line.Take("drive"))
            Add(line.Number(), (gain, _) => new Drive(gain));
        else if (line.Take("cut"))
            AddCut(line);
        else if (line.Take("chorus"))
            Add(line.Percent(), (mix, loop) => new Chorus(mix, loop));
        else if (line.Take("echo"))
            Add((line.Milliseconds(), line.Percent(), line.Percent()), (e, _) => new Echo(e.Item1, e.Item2, e.Item3));
        else if (line.Take("reverb"))
            Add((line.Number(), line.Percent()), (r, _) => new Reverb(r.Item1, r.Item2));
        else
            return false;
        return true;
    }

    public static Recipe ReadInstrument(string path)
    {
        var recipe = new Recipe();
        foreach (Line line in Line.Read(path))
            if (!recipe.Read(line))
                throw line.Error("an instrument has layers and units only");
        return recipe;
    }

    private void AddCut(Line line)
    {
        if (!Enum.TryParse(line.Word(), true, out Pass pass))
            throw line.Error("a cut is low, high or band");
        Add(line.Number(), (hertz, _) => new Cut(pass, hertz));
    }

    private void Add<T>(T settings, Func<T, double, IUnit> make) => Units.Add(loop => make(settings, loop));
}
