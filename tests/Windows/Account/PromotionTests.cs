/*
 * Checks the promotion part of the player's profile: the button and its hint, the reputation
 * figures and the question that is asked before applying. The tests share the field _game only in
 * name, since xUnit creates the class anew for each test and disposes of it afterwards.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class PromotionTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Nobody_applies_before_promotions_are_open()
    {
        _game.SignIn();
        _game.Do(() => _game.Servers.Patron.Endow(ZClient.Account!.ID.ID));
        _game.Run(ZClient.Instance!.GetPlayerInfo);
        // The unlocks are copied before the loop, because the first pass replaces them with an
        // empty list and the second needs them back.
        CoreID[] open = [.. ZClient.Account!.SystemUnlocks!];
        foreach (bool isOpen in new[] { false, true })
        {
            ZClient.Account.SystemUnlocks = isOpen ? open : [];
            UIGenericWindow profile = _game.Open<UIPlayerInfoWithoutTitleBar>();
            _game.Run(() => Wait.Until(() => _game.Shows(isOpen ? "Apply" : "Not Yet")));
            Assert.Equal(isOpen, _game.Find("Promote").Get<UIButton>()!.Interactable);
            // Hint and button exclude each other: the hint shows just when the button cannot be
            // used.
            Assert.Equal(!isOpen, _game.Shows(ZUtility.GetSystemUnlockHint(ZDefine.SYSTEM_UNLOCK_ID_PROMOTION)));
            _game.Close(profile);
        }
    }

    [Fact]
    public void A_rank_that_asks_for_no_reputation_shows_no_figures()
    {
        _game.SignIn();
        Design.Commission rank = ZUtility.GetRank(ZClient.Account!.Commission);
        // The rank is a row of the game's design data that other code reads too, so its figure is
        // kept here and put back after the check.
        long asked = rank.NextLVReputation;
        rank.NextLVReputation = 0;
        _game.Open<UIPlayerInfoWithoutTitleBar>();
        _game.Wait(1);
        Assert.Empty(_game.Find("currentReputation").Get<UIText>()!.Text);
        rank.NextLVReputation = asked;
    }

    [Fact]
    public void A_question_about_it_zooms_in_and_out()
    {
        UIApplyPromotionConfirm question = Assets.Find<Template>("account/ApplyPromotionConfirm")!
            .Instantiate<UIApplyPromotionConfirm>(_game.Windows.Object);
        foreach (string button in new[] { "buttonCancel", "buttonConfirm" })
        {
            // In the second pass this also proves that buttonCancel has closed the question; the
            // check after the loop does the same for buttonConfirm. The waits of 0.2 seconds leave
            // time for the zoom.
            Assert.False(question.Object.ActiveSelf);
            _game.Do(() => question.Show("One more stripe?"));
            _game.Wait(0.2);
            Assert.True(_game.Shows("One more stripe?"));
            _game.Tap(button);
            _game.Wait(0.2);
        }

        Assert.False(question.Object.ActiveSelf);
    }
}
