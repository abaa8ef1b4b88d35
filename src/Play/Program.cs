using Zentor.Engine.Raylib;
using Zentor.Play;

try
{
    using var session = new Session();
    session.Run();
    return 0;
}
catch (WindowException error)
{
    Console.Error.WriteLine($"Zentor cannot start: {error.Message}");
    return 1;
}
