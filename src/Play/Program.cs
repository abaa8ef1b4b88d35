using Zentor.Engine;
using Zentor.Engine.Raylib;

try
{
    using var loop = new GameLoop();
    using var window = new RaylibWindow("Zentor");
    using var sound = new RaylibSound();
    window.Run(loop);
    return 0;
}
catch (WindowException error)
{
    Console.Error.WriteLine($"Zentor cannot start: {error.Message}");
    return 1;
}
