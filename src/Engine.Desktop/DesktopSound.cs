using System.Collections.Concurrent;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>Plays what the mixer gives. Without a sound card the game is silent and otherwise whole.</summary>
public sealed unsafe partial class DesktopSound : IDisposable
{
    /// <summary>Some 46 ms: short enough for a shot to sound when it is seen. With less the music crackles on a busy machine.</summary>
    private const int Buffer = 2048;

    // Linux's numbers, with the mark that children don't inherit them: real time needs it, and it can't be taken off again.
    private const int RealTime = 0x40000002, Ordinary = 0x40000000;

    private static readonly float[] _samples = new float[Buffer * 2];
    private static readonly ConcurrentQueue<SDL_AudioDeviceID> _lost = new();
    private static readonly AutoResetEvent _change = new(false), _isPaused = new(false);
    private static readonly ManualResetEvent _hasEnded = new(false);
    private static volatile bool _isTaken;

    private readonly Thread _keeper;
    private volatile bool _isClosing;

    /// <summary>
    /// A thread of its own speaks to the sound server: one that has stopped answers nobody, and the game mustn't wait for it.
    /// </summary>
    public DesktopSound()
    {
        if (OperatingSystem.IsLinux())
        {
            KeepQuiet();
            // The library would speak to PipeWire directly. With version 1.0 it crashes there now and then at the start,
            // and with each it stays silent once a frozen server was ended.
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio,pipewire,alsa"u8);
        }

        _keeper = new Thread(Keep) { IsBackground = true };
        _keeper.Start();
    }

    public void Dispose()
    {
        _isClosing = true;
        _change.Set();
        _keeper.Join(TimeSpan.FromSeconds(1));
    }

    /// <summary>Headphones were pulled out, or the sound server has ended.</summary>
    internal static void TellLoss(SDL_AudioDeviceID device)
    {
        _lost.Enqueue(device);
        _change.Set();
    }

    /// <summary>
    /// Plays until the game closes. The library doesn't find a sound server again that was restarted, unless it begins anew.
    /// </summary>
    private void Keep()
    {
        string? server = null;
        while (!_isClosing)
        {
            SDL_AudioStream* stream = Open();
            if (stream != null)
            {
                // Never the card itself while the server restarts.
                SDL_SetHint(SDL_HINT_AUDIO_DRIVER, server = SDL_GetCurrentAudioDriver() ?? "");
                Mixer.Main.IsHeard = true;
                while (!_isClosing && PlaysOn()) { }

                Mixer.Main.IsHeard = false;
                SDL_DestroyAudioStream(stream);
            }

            Close();
            if (server == null)
                return; // there was never a card
            if (stream == null)
                _change.WaitOne(2000);
        }
    }

    private SDL_AudioStream* Open()
    {
        _lost.Clear();
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{Buffer}");
        if (!Begin())
            return null;
        var wanted = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = 44100 };
        SDL_AudioStream* stream;
        // Windows has no device at all as long as nothing is plugged in that could be heard.
        while ((stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Fill, 0)) == null
            && OperatingSystem.IsWindows() && !_isClosing)
        {
            _change.WaitOne(2000);
        }

        if (stream != null)
            SDL_ResumeAudioStreamDevice(stream);
        return stream;
    }

    /// <summary>
    /// The library's thread that looks out for headphones shares a lock with the sound.
    /// It would take the lowest priority, and on a busy machine the music would wait for it.
    /// So the library is made to ask for real time. Where that is refused, the thread keeps its ordinary priority;
    /// elsewhere it goes back to it at once.
    /// </summary>
    private static bool Begin()
    {
        if (!OperatingSystem.IsLinux())
            return SDL_Init(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHint(SDL_HINT_THREAD_PRIORITY_POLICY, "rr"u8);
        bool isReady = SDL_Init(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_ResetHint(SDL_HINT_THREAD_PRIORITY_POLICY);
        foreach (string folder in Directory.GetDirectories("/proc/self/task"))
        {
            int thread = int.Parse(Path.GetFileName(folder), CultureInfo.InvariantCulture);
            if (sched_getscheduler(thread) == RealTime)
                _ = sched_setscheduler(thread, Ordinary, 0);
        }

        return isReady;
    }

    /// <summary>Waits three seconds, or until a device is lost.</summary>
    /// <returns>False when the sound must begin anew, or the game closes.</returns>
    private bool PlaysOn()
    {
        _isTaken = false;
        if (!_change.WaitOne(3000))
            return _isTaken; // no event tells that the server has crashed: it only takes no more samples
        if (_isClosing)
            return false;
        // From headphones that are pulled out the library goes over to another device by itself, and then forgets them.
        // The device of a server that has ended it still knows.
        Thread.Sleep(500);
        return _lost.All(static device => SDL_GetAudioDeviceName(device) == null);
    }

    /// <summary>
    /// The library looks after lost devices on the main thread, and would crash or hang there if its sound ended meanwhile.
    /// </summary>
    private void Close()
    {
        _hasEnded.Reset();
        if (!_isClosing)
            SDL_RunOnMainThread(&Pause, 0, false);
        while (!_isClosing && !_isPaused.WaitOne(50)) { }

        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _hasEnded.Set();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Pause(nint nothing)
    {
        _isPaused.Set();
        _hasEnded.WaitOne(500); // a few milliseconds, unless the server has stopped
    }

    [LibraryImport("libc")]
    private static partial int sched_getscheduler(int thread);

    [LibraryImport("libc")]
    private static partial int sched_setscheduler(int thread, int policy, in int priority);

    /// <summary>Linux's sound library would fill the terminal with a page of complaints about a missing card.</summary>
    private static void KeepQuiet()
    {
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
    private static void Fill(nint data, SDL_AudioStream* stream, int wanted, int total)
    {
        _isTaken = true;
        for (int left = wanted / sizeof(float); left > 0;)
        {
            Span<float> samples = _samples.AsSpan(0, Math.Min(left, _samples.Length));
            try
            {
                Mixer.Main.Mix(samples);
            }
            catch (Exception)
            {
                samples.Clear();
            }

            fixed (float* first = samples)
                SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(float));
            left -= samples.Length;
        }
    }
}
