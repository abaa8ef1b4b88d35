/*
 * Checks how the lobby changes pages, follows shortcuts and blocks the pointer. The constructor
 * builds a small lobby from a template, with five buttons and five test pages whose hooks write
 * into the static list `_steps`; an event handler adds "changed" with the page's index. `Move`
 * runs a page change to its end, and `Expect` compares the list and empties it. Shortcuts return
 * no task to wait for, so tests that use them step the world a fixed number of frames instead.
 */
using Zentor.Game.Client;
using Zentor.Game.Windows;

namespace Zentor.Game.Tests;

public sealed class ZLobbyModuleTests : IDisposable
{
    private static readonly List<string> _steps = [];

    private readonly World _world = new();
    private readonly ZLobbyModule _lobby;
    private readonly SceneObject _root;

    public ZLobbyModuleTests()
    {
        // The template mixes the game's components with the test page, so the types of both
        // assemblies must be known before it is instantiated.
        ComponentTypes.Add(typeof(Program).Assembly);
        ComponentTypes.Add(typeof(ZLobbyModuleTests).Assembly);
        // This data is static and would carry shortcuts from one test into the next.
        GameData.Clear();
        ZClient.Account = null; // the lobby would otherwise open windows for another test's player
        _steps.Clear();
        _world.Services.Add<GameEventManager>();
        _world.Services.Add<TimerManager>();
        _world.Step(3);
        GameEventManager.RegisterEvent(EGameEvent.UI_LOBBY_PAGE_CHANGED,
            args => _steps.Add($"changed {((ZentorEventUILobbyPageChangedArgs)args).PageIndex}"));
        // `set` names the field that takes the element. Buttons and pages repeat theirs, so their
        // order here gives the index, and each page is named after its own. "Fade" and "Block"
        // have names because `IsSeen` looks them up.
        _root = new Template("Lobby", """
            <ZLobbyModule>
              <UIPageButtonBar>
                <With.UIToggleGroup/>
                <Toggle set="_pageButtons"/><Toggle set="_pageButtons"/><Toggle set="_pageButtons"/><Toggle set="_pageButtons"/><Toggle set="_pageButtons"/>
              </UIPageButtonBar>
              <UIPageController set="_lobbyPageController">
                <ZLobbyModuleTestPage name="0" set="_pageObjects"/><ZLobbyModuleTestPage name="1" set="_pageObjects"/>
                <ZLobbyModuleTestPage name="2" set="_pageObjects"/><ZLobbyModuleTestPage name="3" set="_pageObjects"/>
                <ZLobbyModuleTestPage name="4" set="_pageObjects"/>
              </UIPageController>
              <Panel name="Fade" set="_maskOuter" active="false"><Image set="_maskInner" colour="#0000"/></Panel>
              <Panel set="_goLoadingMask"><Text set="_textLoading"/></Panel>
              <Panel set="_goGachaOpeningRoot"/>
              <Panel set="_goGachaMask"><Image set="_imageGachaMask"/></Panel>
              <Panel set="_cgMainPanel"><With.CanvasGroup/></Panel>
              <Panel name="Block" set="_blockMask"/>
              <Panel set="_goFullScreen"/>
            </ZLobbyModule>
            """).Instantiate();
        _lobby = _root.Get<ZLobbyModule>()!;
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Tells whether the object itself is switched on, whatever its parents are. The name must
    /// exist in the template.
    /// </summary>
    private bool IsSeen(string name) => _root.Find(name)!.ActiveSelf;

    [Fact]
    public void A_move_loads_the_next_page_while_the_last_one_leaves()
    {
        Move(0, preload: false, fade: false);
        Expect("enter 0", "changed 0");
        Move(0, preload: true, fade: true);
        Expect(); // shown already
        Move(1, preload: true, fade: true);
        // Loading page 1 begins before page 0 is told to leave, so that the wait for both
        // overlaps.
        Expect("load 1", "leave 0", "enter 1", "changed 1");
        Assert.False(IsSeen("Fade"));

        // Lets a move to the page already shown go through. It is used up by one move: the second
        // one below does nothing again.
        _lobby.SetMoveToPageForcibly(this, true);
        Move(1, preload: true, fade: false);
        Expect("load 1", "enter 1", "changed 1"); // the page was loaded before and is kept
        Move(1, preload: true, fade: false);
        Expect();
    }

    [Fact]
    public void A_page_that_fails_leaves_nobody_in_the_dark()
    {
        Move(1, preload: false, fade: false);
        _steps.Clear();
        // Page 3 throws in its first hook. The move is only started here, so that the fade can be
        // seen after one frame, before the failure is collected from the task below.
        Task move = _world.Within(() => UIPageButtonBar.Instance!.GoPage(3, preload: true, showFadeEffect: true));
        _world.Step(1);
        Assert.True(IsSeen("Fade"));
        Assert.Throws<InvalidDataException>(() => _world.Run(move));
        // Page 3 leaves no step, as it throws before noting one. Page 1 had left already and is
        // loaded and entered again, without a "changed", since the player ends where they were.
        Expect("leave 1", "load 1", "enter 1"); // back to where the player came from
        Assert.Equal(["1"],
            _root.AllBelow<ZLobbyModuleTestPage>().FindAll(page => page.Object.ActiveSelf).ConvertAll(page => page.Object.Name));
        // The button has to go back as well: the toggle at index 1 is on, matching the page shown.
        Assert.Equal((false, true), (IsSeen("Fade"), _root.AllBelow<UIToggle>()[1].IsOn));
    }

    [Fact]
    public void A_shortcut_leads_into_the_page_that_is_shown_too()
    {
        Move((int)ZLobbyModule.LobbyPage.Shop, preload: false, fade: false);
        _steps.Clear();
        _world.Within(() =>
        {
            UIShortcut.GoMallGeneral();
            return true;
        });
        _world.Step(10);
        // The shop is page 4 and already open, yet it is loaded and entered anew, so that it can
        // act on the shortcut.
        Expect("load 4", "enter 4", "changed 4");
        Assert.False(_lobby.IsPageCovered);
    }

    [Fact]
    public void From_a_page_that_a_shortcut_opened_the_way_leads_back()
    {
        Move((int)ZLobbyModule.LobbyPage.Hangar, preload: false, fade: false);
        _world.Within(() =>
        {
            UIShortcut.GoMallGeneral();
            return true;
        });
        _world.Step(10);
        Assert.Equal((int)ZLobbyModule.LobbyPage.Shop, _lobby.CurrentPageIndex);
        _world.Within(() =>
        {
            // Goes back to the page from which the shortcut was taken, here the hangar, not to a
            // fixed first page.
            ZLobbyModule.LeavePage();
            return true;
        });
        _world.Step(10);
        Assert.Equal((int)ZLobbyModule.LobbyPage.Hangar, _lobby.CurrentPageIndex);
    }

    [Fact]
    public void The_pointer_is_held_until_the_last_mask_ends()
    {
        _lobby.ShowBlockMask(0.5f);
        _world.Step(4);
        // The second mask begins while the first still runs. The first runs out within the next
        // four frames, and its end must not release the pointer that the second still holds.
        _lobby.ShowBlockMask(0.5f);
        _world.Step(4);
        Assert.True(IsSeen("Block"));
        _world.Step(2);
        Assert.False(IsSeen("Block"));
    }

    [Theory]
    [InlineData(null, 0, "")]
    [InlineData(2, 2, "")]
    [InlineData(1, 1, "Shortcut.Base.Page")]
    public void Only_the_page_that_was_asked_for_finds_its_shortcut(int? asked, int entered, string kept)
    {
        // All three shortcuts are left over when the lobby opens. Asking for page 1 keeps only
        // "Shortcut.Base.Page"; asking for page 2, or for none, removes all three.
        string[] keys = ["Shortcut.Base.Page", "Shortcut.Mission.Page", "Shortcut.Mall.Page"];
        foreach (string key in keys)
            GameData.SetData(key, 1);
        // Without this entry the lobby opens page 0.
        if (asked != null)
            GameData.SetData("Shortcut.Page", asked);
        _lobby.OnLoaded();
        _world.Step(10);
        Expect($"enter {entered}", $"changed {entered}");
        Assert.Equal(kept, string.Concat(keys.Where(GameData.HasData)));
        // The request is used up and the lock of the lobby's opening released, so neither affects
        // a later page change.
        Assert.False(GameData.HasData("Shortcut.Page") || ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT));
    }

    private void Move(int page, bool preload, bool fade) => _world.Run(_lobby.MoveToPage(page, preload, fade));

    /// <summary>
    /// Does not step the world, so whatever is to be noted must have run before. Without arguments
    /// it demands that nothing happened.
    /// </summary>
    private static void Expect(params string[] steps)
    {
        Assert.Equal(steps, _steps);
        _steps.Clear();
    }

    /// <summary>
    /// Throws before noting, so a failing hook of page 3 never shows in the list. For the others
    /// the step is noted first and then takes a frame.
    /// </summary>
    internal static async Task Note(Component page, string step)
    {
        if (page.Object.Name == "3")
            throw new InvalidDataException("broken on purpose");
        _steps.Add($"{step} {page.Object.Name}");
        await Wait.NextFrame();
    }
}

public sealed class ZLobbyModuleTestPage : IUILobbyPageBase
{
    protected override Task OnPreload() => ZLobbyModuleTests.Note(this, "load");

    protected override Task OnLoaded() => ZLobbyModuleTests.Note(this, "enter");

    /// <summary>
    /// A page that is not showing passes over this silently, so "leave" appears only for one that
    /// was really visible.
    /// </summary>
    protected override Task OnUnload() => Object.ActiveSelf ? ZLobbyModuleTests.Note(this, "leave") : Task.CompletedTask;
}
