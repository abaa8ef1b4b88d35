using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.App;

/// <summary>Sends an event for each field of the signed-in account that changes.</summary>
public sealed class AccountChangedMonitor : IMonoSingleton<AccountChangedMonitor>
{
    private Account? _account;

    /// <summary>Listens to the current account instead of the previous one.</summary>
    public void Setup()
    {
        Finish();
        _account = ZClient.Account;
        if (_account != null)
            _account.FieldChanged += CheckChanged;
    }

    protected override void Init() => ZItemManager.Instance.Listen();

    protected override void Finish()
    {
        if (_account != null)
            _account.FieldChanged -= CheckChanged;
        _account = null;
    }

    private static void CheckChanged(CoreObject sender, string fieldName, CoreValue oldValue) =>
        new ZentorAccountChangedEventArgs(fieldName, oldValue).SendEvent();
}
