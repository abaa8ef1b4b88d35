/*
 * Closes the generic asset reference over Timeline, adding no members.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class AssetRef_PlayableAsset : AssetReferenceT<Timeline>;
