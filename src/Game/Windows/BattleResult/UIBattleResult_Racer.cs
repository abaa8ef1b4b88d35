/*
 * Fills one row of the standings in UIBattleResult_PVPReward, which hides the rows that it doesn't
 * need.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A racer's place and time.</summary>
public sealed class UIBattleResult_Racer : Component
{
    private const long ShotDown = 810005216, OnTheWay = 810005217;

    [FromTemplate] private readonly SceneObject _own = null!;
    [FromTemplate] private readonly UIText _place = null!;
    [FromTemplate] private readonly UIImage _helmet = null!;
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _time = null!;

    public void Show(int place, ZWorldBehaviour.Racer racer)
    {
        _own.SetActive(racer.IsPlayer);
        _place.Text = $"{place}";
        _name.Text = racer.Name;
        // A time of 83.47 seconds reads 01:23.4, because the format cuts off further digits.
        // Without a time the row says why there is none.
        _time.Text = racer.Time is { } time
            ? time.ToString(@"mm\:ss\.f", CultureInfo.InvariantCulture)
            : Texts.Get(racer.IsShotDown ? ShotDown : OnTheWay);
        // Helmet 0 leaves the picture as it is. Loading isn't awaited, so the texts can show
        // before it.
        if (racer.Helmet != 0)
            ZUtility.SetCachedSprite(_helmet, ZContentManager.Assets.GetHelmet(racer.Helmet).CardImageAddr, setNativeSize: false).Forget();
    }
}
