/*
 * Shows either a number or a picture on a package, depending on its type, and hides itself for the
 * other types.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>The seal on a package for a new level or rank. Hidden for other packages.</summary>
public sealed class UIMallPackageEffect : Component
{
    [FromTemplate] private readonly UIText _textLevel = null!;
    [FromTemplate] private readonly UIImage _imageCommission = null!;

    public void Assign(ZShopSettingContent package)
    {
        Object.SetActive(package.PackageType is UIPackageType.Level or UIPackageType.Commission);
        // Emptied for a commission, so that a level from an earlier Assign doesn't remain beside
        // the picture.
        _textLevel.Text = package.PackageType == UIPackageType.Level
            ? package.PackageLevelValue.ToString(CultureInfo.InvariantCulture) : "";
        _imageCommission.Object.SetActive(package.PackageType == UIPackageType.Commission);
        // The picture is loaded only for the type that shows it.
        if (package.PackageType == UIPackageType.Commission)
            ZUtility.SetCachedSprite(_imageCommission, package.PackageCommissionImageAddr, false).Forget();
    }
}
