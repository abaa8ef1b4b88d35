using System.Runtime.InteropServices;
using Zentor.Core;
using Zentor.Engine.Desktop;
using Zentor.Game.Services;
using Zentor.Play;

if (SessionSettings.Parse(args) is not { } settings)
{
    Console.Error.WriteLine("Zentor takes: --data DIR, --login tcp://HOST:PORT, --content http://HOST:PORT (PORT is a number)");
    return 2;
}

Log.IsBrief = !Console.IsErrorRedirected; // a player's terminal: the whole log is for developers, who redirect it

// Ctrl+C, the end of the terminal, a logout and a shutdown close the game as its window does.
bool isClosing = false;
void Close(PosixSignalContext signal)
{
    // A second Ctrl+C ends the program at once. The other signals never do, as two of them may come together.
    signal.Cancel = !isClosing || signal.Signal != PosixSignal.SIGINT;
    isClosing = true;
}

PosixSignalRegistration[] signals =
[
    PosixSignalRegistration.Create(PosixSignal.SIGINT, Close),
    PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close),
    PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close),
];

try
{
    using var session = new Session(settings with { DayBegins = SessionSettings.Night });
    session.Run(() => isClosing);
    return 0; // the signals are heard until the very end: the second one may come late
}
catch (Exception error) when (error is WindowException or IOException
    or UnauthorizedAccessException or InvalidDataException or AssetBundleLoaderException)
{
    foreach (PosixSignalRegistration signal in signals)
        signal.Dispose(); // from here on each ends the program, also while the notice waits for an answer
    string cause = Log.WithoutHome(error.Message);
    Console.Error.WriteLine($"Zentor cannot start: {cause}");
    PlainNotice.Show(
        "Zentor cannot start",
        error is WindowException
            ? "It can't open its window on this display."
            : "The game's files are damaged or incomplete. Install them again.",
        $"({cause})");
    return 1;
}
