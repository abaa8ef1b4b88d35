using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class AllRequestsTests
{
    /// <summary>Whoever adds a request need not remember this test.</summary>
    [Fact]
    public void Every_request_is_answered_whatever_it_holds()
    {
        using var play = new Play();
        var random = new Random(1);
        var failed = new SortedSet<string>();
        foreach (ServiceCall call in ServiceCall.All.Where(call => call.Name is not ("GetRCode" or "MemberLogin" or "GetSocialInfo" or "CheckVersion" or "GetPlayerInfo")))
        {
            for (int round = 0; round < 40; round++)
            {
                // Empty, then with numbers that mean something here and there; some can't be read, which is an answer too.
                byte[] content = new byte[WireCodec.Of(call.Request).LeastSize];
                for (int i = 8; round > 0 && i < content.Length; i++)
                    content[i] = random.Next(3) == 0 ? (byte)random.Next(256) : (byte)0;
                if (play.Player.AskRaw(call, content) == RESULT.ERROR_INTERNAL_SERVER)
                    failed.Add(call.Name);
            }
        }

        Assert.Empty(failed);
        Assert.Equal(RESULT.SUCCEED, play.Player.Load());
    }
}
