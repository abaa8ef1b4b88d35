using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>Plays what the mixer gives. Without a sound card the game is silent and otherwise whole.</summary>
public sealed unsafe partial class DesktopSound : IDisposable
{
    /// <summary>Some 23 ms: short enough for a shot to sound when it is seen.</summary>
    private const int Buffer = 1024;

    /// <summary>Makes up for the 3.25 dB that the library takes from sounds panned to the middle.</summary>
    private const float MiddleGain = 1.454f;

    private readonly AudioStream _stream;

    public DesktopSound()
    {
        KeepQuiet();
        Rl.InitAudioDevice();
        if (!Rl.IsAudioDeviceReady())
            return;
        Rl.SetAudioStreamBufferSizeDefault(Buffer);
        _stream = Rl.LoadAudioStream(44100, 32, 2);
        Rl.SetAudioStreamCallback(_stream, &Fill);
        Rl.SetAudioStreamVolume(_stream, MiddleGain);
        Mixer.Main.IsHeard = true;
        Rl.PlayAudioStream(_stream);
    }

    public void Dispose()
    {
        Mixer.Main.IsHeard = false;
        if (!Rl.IsAudioDeviceReady())
            return;
        // Once the sound server has gone, the library waits for it for ever: then the card is left to the end of the program.
        var closing = new Thread(Close) { IsBackground = true };
        closing.Start();
        closing.Join(TimeSpan.FromSeconds(1));
    }

    private void Close()
    {
        Rl.UnloadAudioStream(_stream);
        Rl.CloseAudioDevice();
    }

    /// <summary>Linux's sound library would fill the terminal with a page of complaints about a missing card.</summary>
    private static void KeepQuiet()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = snd_lib_error_set_handler(&Ignore);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another sound library, which prints no such complaints.
        }
    }

    [LibraryImport("libasound.so.2")]
    private static partial int snd_lib_error_set_handler(delegate* unmanaged[Cdecl]<void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    /// <summary>Runs on the sound card's thread. An error must not leave it: the process would end.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        var samples = new Span<float>(buffer, (int)frames * 2);
        try
        {
            Mixer.Main.Mix(samples);
        }
        catch (Exception)
        {
            samples.Clear();
        }
    }
}
