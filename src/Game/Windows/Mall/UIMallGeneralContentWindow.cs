using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The shop of one currency, opened wherever that currency runs short.</summary>
public abstract class UIMallGeneralContentWindow : UIGenericWindow
{
    public enum CurrencyType
    {
        Stone,
        Coin,
        Ticket,
    }

    public enum OpenReason
    {
        Normal,
        CurrencyNotEnough,
    }

    public abstract Task Assign(CurrencyType cType, OpenReason oReason);
}
