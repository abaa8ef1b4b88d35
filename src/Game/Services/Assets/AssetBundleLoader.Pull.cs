using System.Security.Cryptography;
using Microsoft.Win32.SafeHandles;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Core;
using Zentor.Engine;
using HttpStatusCode = System.Net.HttpStatusCode;

namespace Zentor.Game.Services;

public static partial class AssetBundleLoader
{
    private const int DownloadBufferSize = 1 << 20;

    /// <summary>
    /// True for a content server that the player visits. Whoever has its build has all of its content, so nothing is taken from there:
    /// whatever came would be the game's own scenes, words and scripts, at home, too.
    /// </summary>
    public static bool IsVisiting { get; set; }

    /// <summary>Compares a content server's manifest with the local files.</summary>
    /// <param name="url">From <see cref="BundleManifestUtility.BuildURL"/>.</param>
    public static IAsyncOperation<RespositoryPullInfo> PullInfoFromURL(string url) =>
        SimulateLoader != null
            ? Async.FromResult(new RespositoryPullInfo(url, null, [], 0, false))
            : Async.ToAsync(GetPullInfo(url));

    /// <summary>
    /// Downloads the bundles of the list, one after another. The next pull continues a file that was interrupted. A file gets its real name
    /// only after its checksum was tested.
    /// </summary>
    public static IAsyncOperation Pull(RespositoryPullInfo info)
    {
        if (SimulateLoader != null || info.manifest == null)
            return Async.Completed;
        var operation = new AsyncOperationSource();
        Run().Forget();
        return operation;

        async Task Run()
        {
            Exception? failure = null;
            try
            {
                await new LoaderPullOperation(info, info.manifest, operation.Report).Start();
            }
            catch (Exception error)
            {
                failure = error;
            }

            if (failure == null)
                operation.TrySetResult();
            else
                operation.TrySetError(failure);
        }
    }

    /// <summary>Null while bundles come from a folder.</summary>
    public static ContentLengthOperation? GetContentLength(string url) => SimulateLoader != null ? null : new ContentLengthOperation(url);

    internal static void ThrowIfFailed(WebRequest request)
    {
        if (request.Result == WebResult.HttpError)
            throw new AssetBundleLoaderException($"Http error, responseCode: {request.StatusCode}", request.StatusCode);
        if (request.Result != WebResult.Success)
            throw new AssetBundleLoaderException("Networking error");
    }

    private static async Task<RespositoryPullInfo> GetPullInfo(string url)
    {
        Directory.CreateDirectory(CachePath);
        BundleManifest? manifest = await BundleManifestUtility.GetAsync(url);
        if (manifest!.BuildGUID != BundleManifestUtility.BuildGUID)
            throw new InvalidDataException(
                $"build GUID is not matched to package\nsource:{manifest.BuildGUID}\npackage:{BundleManifestUtility.BuildGUID}");

        List<PullInfo> missing =
        [
            .. from bundle in manifest.Bundles
               where Locate(bundle.Key, bundle.Value) == AssetBundleLocation.None
               select new PullInfo(bundle.Value.Hash, bundle.Value.CheckCode, bundle.Value.SizeBytes),
        ];
        if (IsVisiting)
            return missing.Count == 0
                ? new RespositoryPullInfo(url, null, missing, 0, false)
                : throw new AssetBundleLoaderException("The visited server has other content", (int)HttpStatusCode.Gone);
        foreach (PullInfo empty in missing.Where(bundle => bundle.SizeBytes == 0))
            File.Create(Path.Combine(CachePath, empty.Hash)).Dispose(); // no reason to ask the player for a download of 0 bytes
        missing.RemoveAll(bundle => bundle.SizeBytes == 0);
        long totalSize = missing.Sum(bundle => (long)bundle.SizeBytes);
        bool reloadRequired = totalSize == 0 && !(BundleManifestUtility.TryGetCache(out BundleManifest? cached) && manifest.Equals(cached));
        if (reloadRequired)
            BundleManifestUtility.SaveCache(manifest);
        return new RespositoryPullInfo(url, manifest, missing, totalSize, reloadRequired);
    }

    private sealed class LoaderPullOperation(RespositoryPullInfo info, BundleManifest manifest, Action<float> report)
    {
        private readonly byte[] _buffer = new byte[DownloadBufferSize];
        private long _totalPullBytes;

        public async Task Start()
        {
            Directory.CreateDirectory(CachePath);
            AssetBundleLoaderException? broken = null;
            foreach (PullInfo bundle in info.pullList)
            {
                string cachePath = Path.Combine(CachePath, bundle.Hash);
                try
                {
                    await Download(bundle, cachePath + ".tmp");
                }
                catch (AssetBundleLoaderException error)
                {
                    broken = error;
                    break;
                }

                await Check(bundle, cachePath);
                _totalPullBytes += bundle.SizeBytes;
            }

            // Saved after an interrupted download, too, so that <see cref="ClearUnusedCache"/> keeps the files that are complete.
            BundleManifestUtility.SaveCache(manifest);
            if (broken != null)
                throw broken;
            report(1);
        }

        /// <summary>Throws when the server or the network fails. A file that can't be written is found by the later check.</summary>
        private async Task Download(PullInfo bundle, string file)
        {
            long there = File.Exists(file) ? new FileInfo(file).Length : 0;
            if (there == bundle.SizeBytes)
                return;
            if (there > 0 && there < bundle.SizeBytes && await CanResume(bundle, file, there))
            {
                if (await Fetch(bundle, file, there))
                    return;
                Log.Error("failed to download file in partial mode, try to download fully ...");
            }

            await Fetch(bundle, file, 0);
        }

        private async Task<bool> CanResume(PullInfo bundle, string file, long there)
        {
            using WebRequest probe = WebRequest.Head(info.url + bundle.Hash);
            probe.SetHeader("Range", $"bytes={there}-");
            await probe.Send();
            if (probe.StatusCode != 416) // 416: the server's file is shorter than the local one, so the download starts again
                ThrowIfFailed(probe);
            if (probe.StatusCode == 206)
                return true;
            try
            {
                File.Delete(file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                throw new AssetBundleLoaderException($"failed to delete {Path.GetFileName(file)}");
            }

            return false;
        }

        /// <summary>False when the rest of a file didn't arrive. It is downloaded from the start then.</summary>
        private async Task<bool> Fetch(PullInfo bundle, string file, long start)
        {
            FileStream stream;
            try
            {
                stream = new FileStream(file, FileMode.OpenOrCreate, FileAccess.Write);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error(
                    $"failed to {(start > 0 ? "open file in append mode" : "create file")} ({Path.GetFileName(file)}): {error.Message}");
                return false;
            }

            await using (stream)
            {
                var handler = new DownloadHandlerStream(_buffer, stream, start, bundle.SizeBytes,
                    written => report((float)((double)(_totalPullBytes + written) / info.totalSize)));
                using WebRequest request = WebRequest.Get(info.url + bundle.Hash, handler);
                if (start > 0)
                    request.SetHeader("Range", $"bytes={start}-");
                await request.Send();
                if (start > 0)
                    return request is { Result: WebResult.Success, StatusCode: 206 };
                if (request.Result != WebResult.Stopped)
                    ThrowIfFailed(request);
                return true;
            }
        }

        private static async Task Check(PullInfo bundle, string cachePath)
        {
            var file = new FileInfo(cachePath + ".tmp");
            if (!file.Exists || file.Length != bundle.SizeBytes)
                throw new AssetBundleLoaderException($"Downloaded file size not matched to manifest ({file.Name})");
            if (!await Task.Run(() => IsWhole(file, bundle.CheckCode)))
            {
                file.Delete();
                throw new AssetBundleLoaderException($"Bundle check failure ({file.Name})");
            }

            using (SafeFileHandle written = File.OpenHandle(file.FullName, FileMode.Open, FileAccess.ReadWrite))
                RandomAccess.FlushToDisk(written); // before the rename, or a power cut could leave an empty file under the name
            File.Move(file.FullName, cachePath, overwrite: true);
        }
    }

    private static bool IsWhole(FileInfo file, string checkCode)
    {
        using FileStream stream = file.OpenRead();
        return Convert.ToBase64String(SHA256.HashData(stream)) == checkCode;
    }
}
