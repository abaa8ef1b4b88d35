using Zentor.Content.Building;

namespace Zentor.Content.Fonts;

public sealed class FontMaker : IMaker
{
    public IEnumerable<Job> Plan(SourceTree sources, Cache cache) =>
        from file in sources.In("fonts")
        where file.Extension == ".ttf"
        let place = file.Place()
        select new Job(place.Bundle, Keys.Of(typeof(FontMaker), [file]), () => [new Asset("font", place.Name, file.Bytes())]);
}
