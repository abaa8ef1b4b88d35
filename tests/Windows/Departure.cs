using Zentor.Game.App;

namespace Zentor.Windows.Tests;

/// <summary>Stands for a flight that begins.</summary>
public sealed class Departure : Module
{
    public static Departure? Last { get; private set; }

    protected override void OnCreated() => Last = this;
}
