/*
 * Covers the life of a race's replay: samples are recorded, packed to text, read back, played and
 * used to rank racers. A sample is a frame, a key and a value; key 0 is the mileage and key 4 the
 * phase. A recorder takes its values through SetValue and stores them on NextFrame, whereas a
 * player gets them from the samples. The substitute derives its values from another racer's, so
 * that one has to be set first in each frame.
 */
using System.IO.Compression;

namespace Zentor.Battle.Tests;

public sealed class ReplayTests
{
    private static ZReplay Trace(params ReadOnlySpan<ZReplay.FrameData> samples)
    {
        var replay = new ZReplay { DataList = [] };
        foreach (ZReplay.FrameData sample in samples)
            replay.DataList.Add(sample);
        return replay;
    }

    /// <summary>
    /// Makes a text from raw instructions, including broken ones that the real writer would not
    /// produce.
    /// </summary>
    private static string Pack(ReadOnlySpan<byte> instructions)
    {
        using var bytes = new MemoryStream();
        // The stream must be closed before the bytes are taken, since the last block is written
        // only then. ToArray still works on the closed memory stream.
        using (var deflate = new DeflateStream(bytes, CompressionLevel.Fastest))
            deflate.Write(instructions);
        return Convert.ToBase64String(bytes.ToArray());
    }

    /// <summary>
    /// The tests compare unpacked bytes, because the packed form may differ between versions of the
    /// compression library while the content is the same.
    /// </summary>
    private static string Unpack(string text)
    {
        using var bytes = new MemoryStream();
        new DeflateStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress).CopyTo(bytes);
        return Convert.ToHexString(bytes.ToArray());
    }

    /// <summary>The format of recorded flights, which other players' clients read.</summary>
    [Fact]
    public void A_trace_is_written_as_everybody_reads_it()
    {
        (string Bytes, ZReplay.FrameData[] Samples)[] cases =
        [
            ("04", []),
            ("03F02E0803DC2E0B8080800123" + "0204", [new(0, 0, 3000), new(32, 0, 2990), new(32, 1, 1048576), new(32, 4, 1)]),
            ("F93E030104", [new(31, 0, -1)]),
            ("0841030204", [new(40, 0, 1)]),
            ("08030204", [new(32, 0, 1)]),
        ];
        // Both directions: the text must hold exactly these bytes, and reading it must give the
        // samples back.
        Assert.All(cases, c =>
        {
            string text = Trace(c.Samples).ToBase64String();
            Assert.Equal(c.Bytes, Unpack(text));
            Assert.Equal(c.Samples, ZReplay.FromBase64String(text).DataList);
        });
    }

    [Fact]
    public void What_other_players_send_is_read_with_care()
    {
        // An unknown channel.
        Assert.Equal([new ZReplay.FrameData(0, 0, 1)], ZReplay.FromBase64String(Pack([0x33, 0x02, 0x03, 0x02, 0x04])).DataList);
        (string What, string Text)[] cases =
        [
            ("no text of its kind", "?"),
            ("no packed data", "AAAA"),
            ("cut off", Pack([0x03, 0x02])),
            ("backwards", Pack([0xF9, 0x01, 0x04])),
            ("past the end of time", Pack([0xF8, 0xFE, 0xFF, 0xFF, 0xFF, 0x0F, 0x04])),
            ("in no phase of a race", Pack([0x23, 0x08, 0x04])),
            ("a flood of zeros", Pack(new byte[100_000_000])),
        ];
        // Bad input has to end in false and not in an exception. The hundred million zeros shrink
        // to a small fraction when packed, so the length of a text says little about what it
        // unpacks to.
        Assert.All(cases, c => Assert.False(ZReplay.TryFromBase64String(c.Text, out _), c.What));
    }

    /// <summary>
    /// Recording on demand starts the interval anew: after frame 40 the next regular sample would
    /// fall on 72, hence none at 64. Values that haven't changed are left out, so the phase first
    /// appears when it becomes 3. The last call still counts as frame 69.
    /// </summary>
    [Fact]
    public void A_recorder_samples_once_a_second_and_when_told()
    {
        using var recorder = new ZReplayRecorder(32);
        for (int frame = 0; frame < 70; frame++)
        {
            recorder.SetValue(ZReplay.ValueKeys.Mileage, 1000 - frame);
            if (frame == 40)
                recorder.RecordThisFrame();
            recorder.NextFrame();
        }

        recorder.SetValue(ZReplay.ValueKeys.Phase, 3);
        recorder.RecordLastFrameImmediate();
        Assert.Equal([new(0, 0, 1000), new(32, 0, 968), new(40, 0, 960), new(69, 0, 931), new(69, 4, 3)], recorder.Replay.DataList);
    }

    /// <summary>
    /// Halfway between 1000 and 900, at frame 16, the mileage is 950. The phase stays 0 until its
    /// sample at frame 32. After its last sample a value stays, so 900 holds to the end.
    /// </summary>
    [Fact]
    public void A_player_glides_between_samples()
    {
        using var player = new ZReplayPlayer(Trace(new(0, 0, 1000), new(32, 0, 900), new(32, 4, 1), new(64, 1, 500)));
        var seen = new List<(int Mileage, int Phase)>();
        for (int frame = 0; frame <= 70; frame++)
        {
            player.NextFrame();
            if (frame % 16 == 0)
                seen.Add((player.GetValue(0), player.GetValue(4)));
        }

        Assert.Equal([(1000, 0), (950, 0), (900, 1), (900, 1), (900, 1)], seen);
    }

    [Fact]
    public void A_substitute_follows_the_player_a_little_slower_and_finishes()
    {
        using var player = new ZReplayRecorder(32);
        using var rival = new ZReplayFake(player, new MinMax<float>(0.8f, 1f), 1000);
        for (int frame = 0; frame < 600; frame++)
        {
            // The way takes the first 100 frames, the boss the next 100, and from frame 200 on the
            // player has finished.
            int phase = frame < 100 ? 0 : frame < 200 ? 1 : 3;
            player.SetValue(ZReplay.ValueKeys.Phase, phase);
            player.SetValue(ZReplay.ValueKeys.Mileage, Math.Max(0, 1000 - 10 * frame) + 1);
            // The boss loses a hundredth in each frame.
            player.SetValue(ZReplay.ValueKeys.BossHP, ZReplay.PercentageToValue(phase == 0 ? 1 : (200 - frame) / 100.0));
            player.SetValue(ZReplay.ValueKeys.Complete, phase == 3 ? 200 : 0);
            // Comes after the player's values of this frame, which the substitute follows.
            rival.NextFrame();
            if (frame == 150)
                Assert.InRange(rival.GetValue(ZReplay.ValueKeys.BossHP), 0, ZReplay.PERCENTAGE_RESOLUTION); // never heals
        }

        Assert.Equal(3, rival.GetValue(ZReplay.ValueKeys.Phase));
        // It finishes later than the player's 200, but in no more than twice the time.
        Assert.InRange(rival.GetValue(ZReplay.ValueKeys.Complete), 201, 400);
        Assert.True(player.CompareTo(rival) < 0);
    }

    /// <summary>
    /// Those who have finished (3) lead, the smaller value first. Then come phases 1 and 0, also
    /// with the smaller value first, and phase 2 is last, where the larger value is ahead.
    /// Neighbours are compared, and a negative result means that the left one leads.
    /// </summary>
    [Fact]
    public void The_order_of_a_race()
    {
        // Phase, and the value that counts in it, from first to last.
        (int Phase, int Value)[] race = [(3, 900), (3, 950), (1, 10), (1, 20), (0, 100), (0, 200), (2, 800), (2, 700)];
        for (int i = 0; i + 1 < race.Length; i++)
            Assert.True(Racer(race[i]).CompareTo(Racer(race[i + 1])) < 0, $"place {i + 1}");

        static ZReplayRecorder Racer((int Phase, int Value) at)
        {
            var racer = new ZReplayRecorder(32);
            // The number of the phase is also the key of the value that decides in it. Phases go
            // up to 3 here, so this never collides with key 4.
            racer.SetValue(at.Phase, at.Value);
            racer.SetValue(ZReplay.ValueKeys.Phase, at.Phase);
            return racer;
        }
    }

    /// <summary>
    /// The whole is 1048576, so a half is 524288, and a share of 2 is cut to the whole. 0.000001
    /// gives 1.05, stored as 1, and is still shown as 1 percent.
    /// </summary>
    [Theory]
    [InlineData(0.5, 524288, 50)]
    [InlineData(2, 1048576, 100)]
    [InlineData(0.000001, 1, 1)] // any hit points left show as at least 1
    public void Shares(double share, int value, int percent)
    {
        Assert.Equal(value, ZReplay.PercentageToValue(share));
        Assert.Equal(percent, ZReplay.ValueToPercentage(value));
    }
}
