namespace Zentor.Game.Windows;

/// <summary>The components of one part, common, rare and epic.</summary>
public sealed class UIPartDetailItem : UIDetailItem;
