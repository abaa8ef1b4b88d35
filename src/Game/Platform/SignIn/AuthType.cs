namespace Zentor.Game.Platform;

/// <summary>Ways to sign in. The names are saved in the preferences, so they never change.</summary>
public enum AuthType
{
    None = 0,
    OrreryEditorTest = 1,
    GooglePlayGames = 2,
    GameCenter = 3,
    Facebook = 4,
    AppleID = 5,
    HuaweiID = 6,
}
