namespace Lampwarden.Framework;

/// <summary>Where a body goes, piece by piece, on the transfer's own thread.</summary>
interface IDownloadHandler
{
    /// <summary>From which byte on the body is asked for; null asks for all of it in the plain way.</summary>
    long? From { get; }
    void ReceiveContentLength(long contentLength, bool isWhole);

    /// <summary>Takes the next piece. False ends the transfer.</summary>
    bool ReceiveData(byte[] data, int dataLength);
    void CompleteContent();
    void DoDispose();
}

/// <summary>Writes a body straight into the file.</summary>
sealed class FileDownloadHandler(string saveFilePath) : IDownloadHandler
{
    FileStream file;

    public long? From => null;

    public void ReceiveContentLength(long contentLength, bool isWhole)
    {
        File.Delete(saveFilePath);    // a transfer that was just given up may still write to the old one
        file = File.Create(saveFilePath);
    }

    public bool ReceiveData(byte[] data, int dataLength)
    {
        file.Write(data, 0, dataLength);
        return true;
    }

    public void CompleteContent() => file.Flush(true);
    public void DoDispose() => file?.Dispose();
}

/// <summary>
/// Writes a body into a temporary file that gets its real name when all is there. It can go on where an earlier try was cut off.
/// </summary>
public sealed class TavoChunkedDownloadHandler : IDownloadHandler
{
    readonly FileStream fs;

    event Action<long> totalLength;
    event Action<float> progress;
    event Action<string> complete;

    public TavoChunkedDownloadHandler(string filePath, bool continueOnTempFile)
    {
        saveFilePath = filePath.Replace('\\', '/');
        fs = new FileStream(tempFilePath, continueOnTempFile ? FileMode.Append : FileMode.Create);
        downloadedSize = fs.Position;
    }

    public string saveFilePath { get; }
    public string tempFilePath => saveFilePath + ".temp";
    public long downloadedSize { get; private set; }
    public long contentLength { get; private set; }
    long? IDownloadHandler.From => downloadedSize;

    /// <param name="isWhole">The server sends all of it, whatever was asked for.</param>
    public void ReceiveContentLength(long contentLength, bool isWhole = false)
    {
        if (isWhole)
        {
            fs.SetLength(0);
            downloadedSize = 0;
        }
        this.contentLength = downloadedSize + contentLength;
        totalLength?.Invoke(this.contentLength);
    }

    public bool ReceiveData(byte[] data, int dataLength)
    {
        if (data is not { Length: > 0 }) return false;
        fs.Write(data, 0, dataLength);
        downloadedSize += dataLength;
        progress?.Invoke((float)downloadedSize / contentLength);
        TavoLog.Info("ReceiveData,l=" + dataLength);
        return true;
    }

    public void CompleteContent()
    {
        fs.Flush(true);
        fs.Dispose();
        File.Move(tempFilePath, saveFilePath, true);
        complete?.Invoke(saveFilePath);
    }

    public void DoDispose() => fs.Dispose();

    public void AddReceiveTotalLengthCallback(Action<long> callback) => totalLength += callback;
    public void AddProgressCallback(Action<float> callback) => progress += callback;
    public void AddCompleteCallback(Action<string> callback) => complete += callback;
}
