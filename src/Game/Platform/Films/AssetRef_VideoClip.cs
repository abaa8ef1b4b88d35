/*
 * Gives the asset reference for VideoClip a name of its own.
 */
namespace Zentor.Game.Platform;

public sealed class AssetRef_VideoClip : AssetReferenceCOM<VideoClip>;
