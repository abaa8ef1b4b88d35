using System.Runtime.CompilerServices;

namespace Zentor.Windows.Tests;

/// <summary>Every window that there is, found by its class. New ones are tested by being there.</summary>
public sealed class AllWindowsTests
{
    public static TheoryData<string> Classes() =>
        [.. typeof(UIGenericWindow).Assembly.GetTypes().Where(type => type is { IsAbstract: false } && type.IsAssignableTo(typeof(UIGenericWindow))).Select(type => type.Name).Order()];

    [Theory, MemberData(nameof(Classes))]
    public void A_window_opens_closes_and_leaves_nothing_behind(string type)
    {
        using var game = new HeadlessGame();
        game.SignIn();
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20000101L); // the campaign's choice, which the fleet is put together for
        AudioManager.StopMusic(); // its source stays from now on
        string[] names = [.. AssetBundleLoader.LoadAssetBundle("window")!.Instance!.Entries.Select(entry => entry.Name)
            .Where(name => Assets.Find<Template>($"window/{name}")!.RootType?.Name == type)];
        Assert.True(names.Length > 0, $"no template has a {type}");
        foreach (string name in names)
        {
            int objects = game.LiveObjects;
            WeakReference window = OpenAndClose(game, name);
            game.Wait(1.5); // its sound ends
            Assert.Equal(objects, game.LiveObjects);
            Assert.False(game.IsBlocked || ZMonitor.Exist(name));
            Assert.Empty(game.Errors);
            for (int i = 0; i < 50 && window.IsAlive; i++) // answers and pictures that were on their way arrive in real time
            {
                Thread.Sleep(20);
                game.Step(2);
                GC.Collect();
                GC.WaitForPendingFinalizers();
                GC.Collect();
            }

            Assert.False(window.IsAlive, $"{name} is still held: an event, a list or a task knows it");
        }
    }

    /// <summary>Apart, so that no variable of the test holds the window.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference OpenAndClose(HeadlessGame game, string name)
    {
        UIGenericWindow window = game.Open<UIGenericWindow>(name);
        Assert.Equal(name, window.WindowName);
        Assert.True(game.Windows.IsWindowOpened(name));
        game.Close(window);
        Assert.False(window.Object.ActiveSelf || game.Windows.HasWindowOpened);
        window.Object.Destroy();
        game.Step();
        game.Windows.FindWindow(name); // forgets what is destroyed
        return new WeakReference(window);
    }
}
