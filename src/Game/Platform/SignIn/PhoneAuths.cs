namespace Zentor.Game.Platform;

// Ways to sign in that exist only on phones. They are kept because preferences and servers contain their names.

public sealed class OrreryEditorTestAuth() : SocialAuth(AuthType.OrreryEditorTest, "");

public sealed class GooglePlayGamesAuth() : SocialAuth(AuthType.GooglePlayGames, "");

public sealed class GameCenterAuth() : SocialAuth(AuthType.GameCenter, "");

public sealed class AppleIDAuth() : SocialAuth(AuthType.AppleID, "AP");

public sealed class HuaweiIDAuth() : SocialAuth(AuthType.HuaweiID, "HW");
