using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A cell for a skin: the aircraft in front of a colour from its paint.</summary>
public sealed class UIAircraftSkinTesselItem : ZTesselItem<ZAircraftSkinGridItemData>
{
    /// <summary>Index of the accent colour in a model's palette.</summary>
    private const int AccentPaint = 3;

    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate] private readonly UIImage _imagePaint = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textPrestige = null!;
    [FromTemplate] private readonly SceneObject _goPrestige = null!;

    /// <summary>The aircraft's stars, on its first skin only.</summary>
    [FromTemplate] private readonly UIRarity _uiRarity = null!;

    [FromTemplate] private readonly SceneObject _goSelected = null!;
    [FromTemplate] private readonly SceneObject _goUsing = null!;
    [FromTemplate] private readonly SceneObject _goLock = null!;
    [FromTemplate] private readonly UIHighlight _uiHighlightNew = null!;

    protected override void Show(ZAircraftSkinGridItemData item)
    {
        ZAircraftSkinContent content = ZContentManager.Assets.GetAircraftSkin(item.SkinID);
        ZUtility.SetCachedSprite(_imageIcon, content.CardImageAddr, false).Forget();
        _imagePaint.Colour = PaintOf(item.SkinDesign?.Prefab ?? "");
        _textName.Text = content.Name;
        _goPrestige.SetActive(item.IsNotDefaultSkin && item.SkinDesign is { ReputationBonus: > 0 });
        _textPrestige.Text = Bonus(item.SkinDesign?.ReputationBonus ?? 0);
        _uiRarity.Rarity = item.IsNotDefaultSkin ? 0 : (int)item.Data!.Design.Star;
        _textPrestige.Alpha = item.ShowNotOwned ? 0.6f : 1;
        _goSelected.SetActive(item.IsSelected);
        _goUsing.SetActive(item.IsUsing);
        _goLock.SetActive(item.ShowLock);
        _uiHighlightNew.Assign(item.HighlightNodeName);
    }

    /// <summary>Text for the score bonus of a skin.</summary>
    internal static string Bonus(double share) => $"+ {share * 100:N0}%";

    /// <param name="prefab">Name of the model, with the skin's name if there is one: "corvid", "corvid-aurora".</param>
    private static Colour PaintOf(string prefab)
    {
        string[] words = prefab.Split('-', 2);
        if (Assets.Find<Model>("aircraft/" + words[0]) is not { } model)
            return Colour.White;
        Vector4 paint = model.Skin(words.ElementAtOrDefault(1)).Palette[AccentPaint];
        return new Colour(paint.X, paint.Y, paint.Z);
    }
}
