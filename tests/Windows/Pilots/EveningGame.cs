namespace Zentor.Windows.Tests.Pilots;

/// <summary>A new player on real servers, who opens the houses of the base.</summary>
internal sealed class EveningGame : IDisposable
{
    public EveningGame() => Game.SignIn();

    public HeadlessGame Game { get; } = new();

    public void Dispose() => Game.Dispose();

    public void Await(Func<bool> condition) => Game.Run(() => Wait.Until(condition));

    /// <summary>Lets the game go on, with time for answers and for windows that are loaded.</summary>
    public void Linger(double seconds)
    {
        for (double left = seconds; left > 0; left -= 0.05)
        {
            Game.Step(3);
            Thread.Sleep(10);
        }
    }

    public void AwaitWindow(string name) => Await(() => Game.Windows.IsWindowOpened(name));
}
