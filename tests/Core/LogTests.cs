/*
 * Checks that brief logging prints one clean line for an error, while listeners of Written still
 * get everything.
 */
namespace Zentor.Core.Tests;

public sealed class LogTests
{
    [Fact]
    public void A_players_terminal_gets_one_line_for_each_error()
    {
        string folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "zentor");
        // Console.Error and the log's settings belong to the whole process, so the finally block
        // restores them even if logging throws.
        TextWriter terminal = Console.Error;
        using var printed = new StringWriter();
        var heard = new List<string>();
        void Hear(LogLevel level, string text) => heard.Add(text);
        Console.SetError(printed);
        Log.Written += Hear;
        Log.IsBrief = true;
        try
        {
            Log.Warning("used 0.1 s");
            Log.Error(new IOException("the disk\e[31m is full", new IOException("4 bytes left")), $"Saving in {folder}");
        }
        finally
        {
            Log.IsBrief = false;
            Log.Written -= Hear;
            Console.SetError(terminal);
        }

        // The home folder is shortened to ~, the escape character becomes a question mark, and
        // neither the warning nor the inner exception is printed.
        Assert.Equal("Error: Saving in ~/zentor: System.IO.IOException: the disk?[31m is full", printed.ToString().TrimEnd());
        Assert.Equal(2, heard.Count);
        Assert.Contains("4 bytes left", heard[1]);
    }
}
