/*
 * Signs in with a test account in place of the outside service and checks linking, unlinking and
 * signing out in the account window. The constructor signs the player in, adds the two service
 * components and waits until QVFacebook is initialized, so every test begins with a service that
 * is ready. Link and Answer carry the tests through the message windows, and IsBound reads from
 * the screen whether an account is linked.
 */
using Zentor.Game.Client;
using Zentor.Game.Platform;

namespace Zentor.Windows.Tests;

public sealed class SignInTests : IDisposable
{
    private readonly HeadlessGame _game;

    public SignInTests()
    {
        // The service is static and has to be in place before the component that uses it is added
        // below. Dispose clears it again for tests that run later.
        QVFacebook.Service = new TestAccount();
        _game = new HeadlessGame();
        _game.SignIn();
        _game.Do(() =>
        {
            SceneObject services = SceneObject.Create("SDK");
            services.Add<QVFacebook>();
            services.Add<QvSocialAuth>();
        });
        _game.Run(() => Wait.Until(() => QVFacebook.Status == QVFacebook.InitStatus.Initialized));
        _game.Wait(1);
    }

    public void Dispose()
    {
        QVFacebook.Service = null;
        _game.Dispose();
    }

    [Fact]
    public void An_outside_account_is_linked_and_unlinked_and_signed_out_with_the_player()
    {
        _game.Open<UIOptionAccountWindow>();
        _game.Wait(0.5);
        Assert.False(IsBound);
        // Declining the question must leave no outside sign-in behind.
        _game.Tap("loginFacebookBtn");
        Answer("btnCancel");
        Assert.False(QvSocialAuth.Authenticated);

        Link();
        _game.Tap("Unlink");
        // The account loses its SocialID first and the window's text follows, so the two are
        // waited for separately.
        _game.Run(() => Wait.Until(() => ZClient.Account!.SocialID.Length == 0));
        _game.Run(() => Wait.Until(() => !IsBound));
        // Linked once more, so that the sign-out has an outside account to leave.
        Link();

        _game.Tap("SignOut");
        Answer("btnConfirm");
        // The removal of this key shows that the sign-out has gone through; before that the two
        // checks below could still see the old state.
        _game.Run(() => Wait.Until(() => !SaveManager.HasKey(ZDefine.KEY_NETWORK_RCODE)));
        Assert.False(QvSocialAuth.Authenticated);
        Assert.False(QvSocialAuth.HasChosenSocialAuth());
    }

    [Fact]
    public void Signing_out_of_an_account_that_nothing_leads_back_to_is_asked_about_twice()
    {
        Assert.True(_game.Run(() => QvSocialAuth.AuthenticateWaitable(AuthType.Facebook)!.Task)); // signed in there, but never linked
        _game.Open<UIOptionAccountWindow>();
        _game.Wait(0.5);
        _game.Tap("SignOut");
        _game.Wait(1);
        // The rectangle is taken once and tapped again and again, so the taps land on the same
        // spot even when a second question has come up there. Twelve taps with 0.3 seconds between
        // them last about 3.6 seconds, like somebody clicking impatiently.
        RectTransform first = _game.Find("Row/btnConfirm").Rect;
        for (int i = 0; i < 12; i++)
        {
            _game.Tap(first); // without a look at what has come up there
            _game.Wait(0.3);
        }

        _game.Wait(2);
        // The second question must still be open after those taps. Cancelling it keeps the player
        // signed in, which the remaining key proves.
        Answer("btnCancel");
        _game.Wait(1);
        Assert.True(SaveManager.HasKey(ZDefine.KEY_NETWORK_RCODE));
    }

    [Fact]
    public void Who_signs_out_leaves_the_code_in_no_file()
    {
        // The code is read before the store is replaced and written into the new one afterwards,
        // so the files really contain it before the sign-out.
        string code = DeviceCode.Value;
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        try
        {
            SaveManager.Store = new Preferences(Path.Combine(folder.FullName, "preferences"));
            DeviceCode.Value = code;
            SaveManager.Flush();
            _game.Open<UIOptionAccountWindow>();
            _game.Wait(0.5);
            Link();
            _game.Tap("SignOut");
            Answer("btnConfirm");
            _game.Run(() => Wait.Until(() => !SaveManager.HasKey(ZDefine.KEY_NETWORK_RCODE)));
            // Both files are searched because the copy is made from an earlier save: one that
            // dates from before the sign-out would still hold the code.
            SaveManager.Flush();
            Assert.Equal(2, folder.GetFiles().Length); // the last one stays as a copy
            Assert.All(folder.GetFiles(), file =>
            {
                string saved = File.ReadAllText(file.FullName);
                Assert.DoesNotContain(code, saved);
                Assert.DoesNotContain(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, saved); // the next player is asked how to sign in
            });
        }
        finally
        {
            // The store is taken off the folder before the folder is deleted, so that no later
            // save goes to a path that is gone.
            SaveManager.Store = new Preferences();
            folder.Delete(recursive: true);
        }
    }

    private static bool IsBound => HeadlessGame.FindText("Linked to") != null;

    private void Link()
    {
        _game.Tap("loginFacebookBtn");
        Answer("btnConfirm");
        _game.Run(() => Wait.Until(() => ZClient.Account!.SocialID.Length > 0));
        _game.Run(() => Wait.Until(() => IsBound));
    }

    /// <summary>
    /// Waits until a message window is on top and has finished its movement, taps the named button
    /// in its row and waits until the window is gone. The caller must already have done what brings
    /// the question up, and the last half second lets the window below settle.
    /// </summary>
    private void Answer(string button)
    {
        _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIMessageWindow { Performing: false }));
        _game.Tap($"Row/{button}");
        _game.Run(() => Wait.Until(() => !_game.Windows.IsWindowOpened(nameof(UIMessageWindow))));
        _game.Wait(0.5);
    }
}
