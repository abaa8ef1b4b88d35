using System.Runtime.CompilerServices;

namespace Zentor.Windows.Tests.Pilots;

/// <summary>A new player on real servers, with the buildings of the base open.</summary>
internal sealed class EveningGame : IDisposable
{
    public EveningGame() => Game.SignIn();

    public HeadlessGame Game { get; } = new();

    public void Dispose() => Game.Dispose();

    public void Await(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        Game.Run(() => Wait.Until(condition), what);

    public void AwaitWindow(string name) => Await(() => Game.Windows.IsWindowOpened(name));
}
