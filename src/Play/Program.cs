using Zentor.Engine;
using Zentor.Engine.Raylib;
using Zentor.Play;

try
{
    using var loop = new GameLoop();
    using var window = new RaylibWindow("Zentor");
    using var sound = new RaylibSound();
    using var content = new LocalContent();
    Assets.Find<Template>("templates/gallery")?.Instantiate();
    window.Run(loop);
    return 0;
}
catch (WindowException error)
{
    Console.Error.WriteLine($"Zentor cannot start: {error.Message}");
    return 1;
}
