/*
 * Runs the server as a process of its own and looks at it from outside: through a Python client
 * that shares no code with it, and under a memory setting that it has to live with while many
 * players come and go. The process and the devices are disposed before the folder, which goes last
 * in Dispose. xUnit makes a new instance for each test, so no two tests share a folder.
 */
using System.Diagnostics;
using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class OutsideTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Program_in_another_language_plays_moves_to_a_second_device_and_finds_it_after_a_restart_elsewhere()
    {
        string moved;
        using (var server = new ServerProcess(_folder))
            moved = Run(server.Login, "play");
        // The first run prints what the second needs, separated by spaces; trimming takes the line
        // break off the last part. The folder is the same but the address is not, so the player
        // must be found by what was saved.
        using (var server = new ServerProcess(_folder, "--listen", "127.0.0.2"))
            Run([server.Login, "check", .. moved.Split(' ', StringSplitOptions.TrimEntries)]);
    }

    [Fact]
    public void Players_who_have_left_take_no_memory()
    {
        using var server = new ServerProcess(_folder, memory: "8000000", []);
        var accounts = new List<long>();
        // Each device is closed before the next one opens; only the account numbers are kept, to
        // look at all 1000 players afterwards.
        for (int i = 0; i < 1000; i++)
        {
            using var device = new Device(server.Login);
            Assert.Equal(RESULT.SUCCEED, device.Login().Result.ResponseCode);
            accounts.Add(device.AccountID);
        }

        using Device curious = new Device(server.Login).Enter();
        foreach (long account in accounts)
            Assert.Equal(RESULT.SUCCEED,
                curious.Ask<NetGetPlayerView, NetGetPlayerViewAck>(new(curious.Header, account)).Result.ResponseCode);
    }

    [Fact]
    public void Whoever_only_logs_in_takes_no_memory()
    {
        using var server = new ServerProcess(_folder, memory: "4000000", []);
        using Device device = new Device(server.Login).Enter();
        // Five fields of 1024 letters make 5120 for a login, and 4000 logins send over 20 million.
        foreach ((int length, int logins) in new[] { (12_800, 1), (1024, 4000) }) // the first are longer than any that are kept
        {
            string text = new('x', length);
            string[] fields = ["device", "osVersion", "bundleVersion", "ip", "countryCode"];
            string extra = $"{{{string.Join(',', fields.Select(field => $"\"{field}\":\"{text}\""))}}}";
            for (int i = 0; i < logins; i++)
                Assert.Equal(RESULT.SUCCEED, device.Ask<NetLogin, NetLoginAck>(
                    new(device.Header with { JsonData = extra }, device.Code, device.Uid, "", false)).Result.ResponseCode);
            Assert.Equal(RESULT.SUCCEED, device.Load());
        }
    }

    private static string Run(params string[] arguments)
    {
        using Process python = Process.Start(new ProcessStartInfo("python3",
            [Path.Combine(AppContext.BaseDirectory, "outside.py"), .. arguments])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // Both streams must be drained at once: if the errors were read only after the output, a
        // full pipe would stop Python while this side waits for it.
        Task<string> errors = python.StandardError.ReadToEndAsync();
        string output = python.StandardOutput.ReadToEnd();
        python.WaitForExit();
        Assert.True(python.ExitCode == 0, errors.GetAwaiter().GetResult());
        return output;
    }
}
