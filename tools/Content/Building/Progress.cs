namespace Zentor.Content.Building;

/// <summary>Tells how far the work is, in a line for each percent. Short work ends before anybody would ask.</summary>
public sealed class Progress(TextWriter? told, double cost)
{
    /// <summary>Seconds of one core from which on it is told.</summary>
    private const double LongWork = 20;

    private readonly Lock _adding = new();
    private double _done;
    private int _percent = -1;

    public void Add(double done)
    {
        if (told == null || cost < LongWork)
            return;
        lock (_adding)
        {
            _done += done;
            if ((int)(_done / cost * 100) is var percent && percent > _percent)
                told.WriteLine($"Making pictures, models and sounds: {_percent = percent} %");
        }
    }
}
