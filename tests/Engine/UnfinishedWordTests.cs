/*
 * Checks that an unfinished word claims keys only while it is open: after two additions it
 * survives a Backspace, and either Enter or `End` closes it.
 */
namespace Zentor.Engine.Tests;

public sealed class UnfinishedWordTests
{
    [Fact]
    public void Keys_for_a_word_in_the_input_method_mean_nothing_to_the_game()
    {
        var word = new UnfinishedWord();
        Assert.False(word.Takes(Key.Enter));
        word.Add();
        word.Add();
        Assert.True(word.Takes(Key.Backspace));
        Assert.True(word.Takes(Key.Enter));
        Assert.False(word.Takes(Key.Enter));
        word.Add();
        word.End();
        Assert.False(word.Takes(Key.Escape));
    }
}
