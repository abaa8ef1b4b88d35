using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Mall;

public sealed class PopUpShopTests
{
}
