using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a stage is shown.</summary>
public sealed class ZStageContent : IZContent<ZStageContent>;
