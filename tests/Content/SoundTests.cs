/*
 * Checks the game's sounds and the reading of sound sources. The music's sources go through
 * Teacher, which must have no remarks, while the built effects are examined sample by sample.
 * Another test plays a long clip through the main mixer and takes its bundle away in the middle,
 * and the last one feeds faulty sources to a scratch build.
 */
using Zentor.Content.Building;
using Zentor.Content.Sounds;
using Zentor.Engine;

namespace Zentor.Content.Tests;

/// <summary>Listens to the game's own sounds: a wrong one isn't seen in any source.</summary>
public sealed class SoundTests
{
    [Fact]
    public void Music_has_no_clashes_parallels_or_empty_bars()
    {
        var sources = new SourceTree(Path.GetFullPath(Path.Combine(ContentFolder.Find(), "..", "..", "content")));
        SourceFile[] pieces = [.. sources.In("sounds").Where(file => file.Path.StartsWith("sounds/music/"))];
        // Assert.All passes on an empty list, so a wrong folder would go unnoticed without this.
        Assert.NotEmpty(pieces);
        Assert.All(pieces, piece => Assert.Empty(new Teacher(SoundMaker.ReadPiece(piece)).Remarks()));
    }

    [Fact]
    public void Effects_neither_clip_nor_click()
    {
        using var assets = new FolderAssets(ContentFolder.Find());
        Bundle bundle = assets.Bundles.Single(bundle => bundle.Name == "sound");
        foreach (BundleEntry entry in bundle.Entries.Where(entry => entry.Kind == "sound"))
        {
            SoundClip clip = bundle.Find<SoundClip>(entry.Name)!;
            Assert.InRange(clip.Seconds, 0.04f, 300);
            if (clip.IsMusic)
                continue;
            // A WAV file with a header of 44 bytes: the number of channels stands at byte 22, and
            // samples of 16 bits follow the header.
            int channels = BitConverter.ToInt16(clip.File, 22);
            short[] samples = new short[(clip.File.Length - 44) / 2];
            // BlockCopy counts in bytes, hence twice the number of samples.
            Buffer.BlockCopy(clip.File, 44, samples, 0, samples.Length * 2);
            // Widened to int first, since Math.Abs throws for the smallest short, -32768. The
            // lower limit catches effects that are all but silent.
            Assert.InRange(samples.Max(sample => Math.Abs((int)sample)), 500, 32000);

            // The end must not click: an effect ends in silence, and the step
            // from a loop's end to its start is no steeper than other steps.
            int end = samples[^channels], step = Math.Abs(samples[0] - end);
            // Steps are taken between neighbours of one channel: with two channels, sample 0 is
            // compared with sample 2.
            int steepest = Enumerable.Range(0, samples.Length - channels).Max(i => Math.Abs(samples[i + channels] - samples[i]));
            Assert.True(clip.Loops ? step <= steepest : Math.Abs(end) < 300, $"{clip.Name} clicks at its end");
        }
    }

    [Fact]
    public void Music_is_read_from_the_disk_as_it_plays_and_ends_with_its_bundle()
    {
        using var loop = new GameLoop();
        var assets = new FolderAssets(ContentFolder.Find());
        Bundle bundle = assets.Bundles.Single(bundle => bundle.Name == "sound");
        AudioSource source = SceneObject.Create("music").Add<AudioSource>();
        // The longest clip stands for the music.
        source.Clip = bundle.Entries.Where(entry => entry.Kind == "sound")
            .Select(entry => bundle.Find<SoundClip>(entry.Name)!).MaxBy(clip => clip.Seconds);
        source.Loops = true;
        source.Play();
        // Four seconds at 44100 Hz for two channels.
        var heard = new float[4 * 44100 * 2];
        Engine.Mixer.Main.Mix(heard);
        // Sound was heard although File is empty: the clip isn't held in memory as a whole.
        Assert.Empty(source.Clip!.File);
        Assert.Contains(heard, sample => Math.Abs(sample) > 0.01f);

        // Disposed while the source still plays. The next Mix has to cope with the missing bundle
        // and stop the source, even though it loops.
        assets.Dispose();
        Engine.Mixer.Main.Mix(heard);
        Assert.False(source.IsPlaying);
    }

    /// <summary>
    /// The mistake stands in the second line in each case, hence the 2 in brackets below.
    /// </summary>
    [Theory]
    [InlineData("effects/tap.txt", "layer sine hit 1 20\nlevel loud")]
    [InlineData("effects/tap.txt", "layer sine hit 1 20\nnotes C4:long")]
    [InlineData("effects/tap.txt", "layer sine hit 1 20\ncut through 400")]
    [InlineData("names.txt", "Tap tap\nTop top")]
    [InlineData("music/march.txt", "title March\ntrack lead nobody level -10")]
    [InlineData("music/march.txt", "title March\nscale C D H")]
    [InlineData("music/march.txt", "pattern a\npattern a")]
    public void Mistake_is_reported_with_its_line(string file, string text)
    {
        using var content = new ScratchContent();
        // A correct effect is written first; the rows for effects/tap.txt then overwrite it.
        content.Write("sounds/effects/tap.txt", "layer sine hit 1 20");
        content.Write($"sounds/{file}", text);
        Assert.Contains($"{Path.GetFileName(file)}(2)", Assert.Single(content.Build()));
    }
}
