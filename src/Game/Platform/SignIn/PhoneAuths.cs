namespace Zentor.Game.Platform;

// Ways to sign in whose services exist on phones only. They stay in the list, as preferences and servers know their names.

public sealed class OrreryEditorTestAuth() : SocialAuth(AuthType.OrreryEditorTest, "");

public sealed class GooglePlayGamesAuth() : SocialAuth(AuthType.GooglePlayGames, "");

public sealed class GameCenterAuth() : SocialAuth(AuthType.GameCenter, "");

public sealed class AppleIDAuth() : SocialAuth(AuthType.AppleID, "AP");

public sealed class HuaweiIDAuth() : SocialAuth(AuthType.HuaweiID, "HW");
