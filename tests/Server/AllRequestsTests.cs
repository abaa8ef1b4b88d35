using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class AllRequestsTests
{
    /// <summary>Finds all requests by their type, so a new one needs no test of its own for this.</summary>
    [Fact]
    public void Every_request_is_answered_whatever_it_holds()
    {
        using var play = new Play();
        var random = new Random(1);
        var failed = new SortedSet<string>();
        foreach (ServiceCall call in ServiceCall.All.Where(call =>
            call.Name is not ("GetRCode" or "MemberLogin" or "GetSocialInfo" or "CheckVersion" or "GetPlayerInfo")))
        {
            for (int round = 0; round < 40; round++)
            {
                // First an empty request, then ones full of small numbers. Some can't be read, which is answered, too.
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
