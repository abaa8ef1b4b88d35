namespace Zentor;

/// <summary>The constants that the whole game shares: names of windows and modules, keys, ids of texts and items.</summary>
public static partial class ZDefine
{
    // States of a window's animation: coming, going, unlocking, about to unlock.
    public const string UI_ENTER_ANIMATION_NAME = "Enter";
    public const string UI_LEAVE_ANIMATION_NAME = "Leave";
    public const string UI_UNLOCK_ANIMATION_NAME = "unlock";
    public const string UI_PRE_UNLOCK_ANIMATION_NAME = "preunlock";

    // Modules, by the name that the module manager loads.
    public const string MODULE_SPLASH_SCREEN = "SplashScreen";
    public const string MODULE_LOGIN = "Login";
    public const string MODULE_GAME = "Game";
    public const string MODULE_LOBBY = "Lobby";
    public const string MODULE_PULLCONTENT = "PullContent";

    // Assets.
    public const string PATH_POINTER = "ui/Pointer";
    public const string PATH_AIRCRAFT_WORLD_VIEWER = "ui/AircraftWorldViewer";
    public const string PATH_AIRCRAFT_PREVIEW = "ui/AircraftPreview";

    // Steps of the tutorial. A player below the intro step starts in the training flight.
    public const int GUIDE_FINISHED_STEP = 10000;
    public const int GUIDE_INTRO_LEVEL_STEP = 10;

    // Keys under which windows pass objects to each other.
    public const string WINDOW_DATA_KEY_ACTIVITY_MISSION_MENU_GAME_OBJECT = "missionPage";
    public const string WINDOW_DATA_KEY_CAMPAIGN_MISSION_MENU = "missionMenu";

    // Categories of core objects.
    public const string CORE_OBJECT_CATEGORY_WINGMAN = "Wingman";
    public const string CORE_OBJECT_CATEGORY_AIRPLANE = "Airplane";

    // Loading tips there are, numbered from 1.
    public const int MAX_LOADING_RANDOM_TIPS_COUNT = 10;

    // Which presentation of a system's unlocking has played, as flags; then the systems.
    public const int SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW = 1;
    public const int SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM = 2;
    public const int SYSTEM_UNLOCK_ID_BAR = 41000200;
    public const int SYSTEM_UNLOCK_ID_LEADER_TRAINING = 41000300;
    public const int SYSTEM_UNLOCK_ID_PILOT_TRAINING = 41000400;
    public const int SYSTEM_UNLOCK_ID_TECH = 41000500;
    public const int SYSTEM_UNLOCK_ID_DISPATCH = 41000600;
    public const int SYSTEM_UNLOCK_ID_PVP = 41000650;
    public const int SYSTEM_UNLOCK_ID_UNLIMITED = 41000700;
    public const int SYSTEM_UNLOCK_ID_ACTIVITY = 41000800;
    public const int SYSTEM_UNLOCK_ID_TRYOUT = 41001000;
    public const int SYSTEM_UNLOCK_ID_PROMOTION = 41001100;
    public const int SYSTEM_UNLOCK_ID_LEADERBOARD = 41001200;
    public const int SYSTEM_UNLOCK_ID_CUSTOMIZE = 41001300;
    public const int SYSTEM_UNLOCK_ID_HALL_OF_FAME = 41002500;
    public const int SYSTEM_UNLOCK_ID_CHAPTER_2 = 41010200;
    public const int SYSTEM_UNLOCK_ID_CHAPTER_3 = 41010300;
    public const int SYSTEM_UNLOCK_ID_CHAPTER_4 = 41010400;

    // Keys of the named locks.
    public const string LOCKER_KEY_FULL_SCREEN_EFFECT = "Locker.Full.Screen.Effect";
    public const string LOCKER_KEY_LOBBY_INIT = "Locker.Lobby.Init";
    public const string LOCKER_KEY_MALL_PURCHASE = "Locker.Mall.Purchase";
    public const string LOCKER_KEY_PLAY_GUIDE = "Locker.Play.Guide";
    public const string LOCKER_KEY_UI_INTERACTABLE = "Locker.UI.Interactable";

    /// <summary>The last day of 2037 in Unix time: a shop that refreshes then never refreshes.</summary>
    public const long UNLIMIT_TIME_STAMP = 2145830400;

    /// <summary>Seconds in a year. From here on a remaining time counts as unlimited and shows no countdown.</summary>
    public const long UNLIMIT_REMAIN_TIME = 31556952;

    // Filled in in an activity's web address: the language, the version of the application.
    public const string ACTIVITY_URL_TAG_CLIENT_LANGUAGE = "%CL%";
    public const string ACTIVITY_URL_TAG_CLIENT_VERSION = "%CV%";
}
