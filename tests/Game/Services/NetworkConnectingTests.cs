/*
 * Checks when NetworkConnecting keeps taps from a button below it during a request, and when it
 * shows its sign. Each test runs a HeadlessGame of its own, counts the taps that reach a button,
 * and calls Show and Hide through game.Do. What happens to a tap depends on what came before the
 * request, so the order and the waits between the calls matter.
 */
namespace Zentor.Game.Tests.Services;

public sealed class NetworkConnectingTests
{
    [Fact]
    public void A_request_that_begins_under_a_finger_lets_it_finish_its_tap_and_takes_no_other()
    {
        using var game = new HeadlessGame();
        int taps = 0;
        UIButton button = Button(game, () => taps++);
        game.Step(2);

        // The finger goes down before Show and up after it, which game.Tap can't do in one call.
        Input.Post(new InputEvent(InputKind.PointerDown, 0, Screen.Size / 2));
        game.Step(2);
        game.Do(NetworkConnecting.Instance!.Show);
        game.Step();
        Input.Post(new InputEvent(InputKind.PointerUp, 0, Screen.Size / 2));
        game.Step();
        // The tap that had already begun still counts; the next one is held back until Hide.
        Assert.Equal(1, taps);
        game.Tap(button);
        Assert.Equal(1, taps);
        game.Do(NetworkConnecting.Instance!.Hide);
        game.Tap(button);
        Assert.Equal(2, taps);
    }

    [Fact]
    public void A_request_that_nobody_has_caused_takes_no_tap_unless_it_lasts()
    {
        using var game = new HeadlessGame();
        int taps = 0;
        UIButton button = Button(game, () => taps++);
        game.Tap(button);
        game.Do(NetworkConnecting.Instance!.Show); // as an effect of the tap
        game.Tap(button);
        Assert.Equal(1, taps);
        game.Do(NetworkConnecting.Instance!.Hide);

        // After this wait the earlier tap no longer counts as the request's cause, so the next
        // request lets one tap through.
        game.Wait(3);
        game.Do(NetworkConnecting.Instance!.Show);
        game.Tap(button);
        Assert.Equal(2, taps);
        game.Tap(button); // ignored, since the first tap may still be at work
        Assert.Equal(2, taps);
        game.Do(NetworkConnecting.Instance!.Hide);

        game.Wait(3);
        game.Do(NetworkConnecting.Instance!.Show);
        // Nobody has tapped, but the request has lasted long enough to take taps by now.
        game.Wait(1);
        game.Tap(button);
        Assert.Equal(2, taps);
    }

    [Fact]
    public void Short_requests_in_a_row_show_the_sign_like_one_that_lasts()
    {
        using var game = new HeadlessGame();
        NetworkConnecting cover = NetworkConnecting.Instance!;
        game.Tap(Button(game, () => { }));
        // Spans the five requests, so that the gaps between them don't end the wait.
        NetworkConnecting.Waiting row = game.Start(() => new NetworkConnecting.Waiting());
        for (int i = 0; i < 5; i++)
        {
            game.Do(cover.Show);
            game.Wait(1);
            game.Do(cover.Hide);
        }

        // The last Hide has been called, yet the sign is fully visible until the row is disposed
        // of.
        Assert.Equal(1, cover.Object.GetBelow<CanvasGroup>()!.Alpha);
        game.Do(row.Dispose);
        Assert.False(cover.Object.ActiveSelf);
    }

    private static UIButton Button(HeadlessGame game, Action tapped)
    {
        UIButton button = game.Start(() =>
            new Template("Button", """<UIButton size="200 100"><NullGraphic fill="0"/></UIButton>""").Instantiate<UIButton>());
        button.Click.Add(tapped);
        return button;
    }
}
