using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// The animation for items of draws other than aircraft. They appear one by one, the rarest last, and then move into a row above. The rarer
/// an item is, the larger is its light and the longer it is shown.
/// </summary>
public sealed class UIUnpackingWindow : ParcelShow
{
    private const float RattleGap = 0.22f, JumpSeconds = 0.26f, LeaveSeconds = 0.22f, LastLook = 0.8f, SoleLook = 1.2f, JumpSize = 0.3f;
    private const int Rattles = 2;

    [FromTemplate] private readonly UIRewardItem _thing = null!;

    /// <summary>Position at which an item is shown, and the first position in the row.</summary>
    [FromTemplate] private readonly RectTransform _stage = null!;
    [FromTemplate] private readonly RectTransform _firstPlace = null!;

    [FromTemplate] private readonly Vector2 _placeGap = new(164, 236);
    [FromTemplate] private readonly int _placesInRow = 5;
    [FromTemplate] private readonly UIImage[] _lights = null!;

    /// <summary>Name of the item that is shown. In the row the name is below the item.</summary>
    [FromTemplate] private readonly SceneObject _tag = null!;
    [FromTemplate] private readonly UIText _name = null!;

    // Colours by rarity, from common to legendary.
    [FromTemplate] private readonly Colour[] _colours = [];
    [FromTemplate] private readonly float[] _lookSeconds = [];
    [FromTemplate] private readonly float[] _sizes = [];

    private readonly List<UIRewardItem> _things = [];

    /// <summary>Plays the animation. Its window stays open afterwards.</summary>
    /// <param name="gacha">Number of the draw.</param>
    public static Task<ParcelShow?> Show(long gacha, IReadOnlyList<UIRewardWindow.RewardData> things) =>
        Run<UIUnpackingWindow>(nameof(UIUnpackingWindow), window => window.Assign(gacha, things));

    public Task Assign(long gacha, IReadOnlyList<UIRewardWindow.RewardData> things)
    {
        foreach (UIRewardItem old in _things)
            old.Object.Destroy();
        _things.Clear();
        _tag.SetActive(false);
        Shine(0, 0);
        UIRewardWindow.RewardData[] bestLast = [.. things.OrderBy(thing => RarityOf(thing.ID))];
        foreach (UIRewardWindow.RewardData thing in things)
            ZUtility.GetImage(thing.ID).Forget(); // so that none jumps out as an empty card
        return Begin(gacha, () => Play(bestLast));
    }

    protected override void OnClosed()
    {
        foreach (UIRewardItem thing in _things)
            thing.Object.Destroy();
        _things.Clear();
    }

    private static int RarityOf(long designID) => Math.Max((int)ZUtility.GetRarity(designID) - 1, 0);

    private async Task Play(UIRewardWindow.RewardData[] things)
    {
        for (int i = 0; i < Rattles; i++)
        {
            Parcel.Press(1 + i);
            AudioManager.PlaySound("stamp");
            await Wait.RealSeconds(RattleGap, Skipped);
        }

        Parcel.Open();
        AudioManager.PlaySound("unlock");
        for (int i = 0; i < things.Length; i++)
        {
            int rarity = RarityOf(things[i].ID);
            UIRewardItem thing = JumpOut(things[i], Of(_sizes, rarity));
            Shine(rarity, Of(_sizes, rarity));
            _name.Text = ShopGoods.Tell(things[i].ID, things[i].amount);
            _tag.SetActive(true);
            await Wait.RealSeconds(JumpSeconds + (things.Length == 1 ? SoleLook : Of(_lookSeconds, rarity)), Skipped);
            if (things.Length == 1)
                return;
            thing.ShowName(true);
            thing.Rect.MoveTo(_firstPlace.AnchoredPosition + _placeGap * new Vector2(i % _placesInRow, -(i / _placesInRow)), LeaveSeconds)
                .Unscaled();
            thing.Transform.ScaleTo(1, LeaveSeconds).Unscaled();
        }

        _tag.SetActive(false);
        await Wait.RealSeconds(LastLook, Skipped);
    }

    private UIRewardItem JumpOut(UIRewardWindow.RewardData reward, float size)
    {
        SceneObject copy = _thing.Object.Copy();
        copy.SetActive(true);
        UIRewardItem thing = copy.Get<UIRewardItem>()!;
        _things.Add(thing);
        thing.SetReward(reward);
        thing.ShowName(false);
        thing.Rect.AnchoredPosition = Parcel.Mouth;
        thing.Rect.MoveTo(_stage.AnchoredPosition, JumpSeconds).Ease(Ease.OutBack).Unscaled();
        thing.Transform.LocalScale = new Vector3(JumpSize);
        thing.Transform.ScaleTo(size, JumpSeconds).Ease(Ease.OutBack).Unscaled();
        AudioManager.PlaySound(RarityOf(reward.ID) > 1 ? "strike" : "BattleUI_pop");
        return thing;
    }

    private void Shine(int rarity, float size)
    {
        foreach (UIImage light in _lights)
        {
            light.Colour = Of(_colours, rarity);
            light.Transform.LocalScale = new Vector3(size / 3);
        }
    }

    private static T Of<T>(T[] values, int rarity) => values[Math.Min(rarity, values.Length - 1)];
}
