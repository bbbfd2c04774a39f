using System.IO.Compression;

namespace Lampwarden.Framework;

/// <summary>Packs and unpacks what travels. The same file always packs to the same bytes.</summary>
public static class GZipTool
{
    public static void Compress(Stream inStream, Stream outStream, bool isStreamOwner, int bufferSize, int level)
    {
        CheckStreams(inStream, outStream);
        if (bufferSize < 512) throw new ArgumentOutOfRangeException(nameof(bufferSize), "Deflate buffer size must be >= 512");
        CheckLevel(level);
        using (var packed = new GZipStream(outStream, new ZLibCompressionOptions { CompressionLevel = level }, !isStreamOwner))
            inStream.CopyTo(packed, bufferSize);
        if (isStreamOwner) inStream.Dispose();
    }

    public static void Decompress(Stream inStream, Stream outStream, bool isStreamOwner)
    {
        CheckStreams(inStream, outStream);
        using (var packed = new GZipStream(inStream, CompressionMode.Decompress, !isStreamOwner)) packed.CopyTo(outStream, 4096);
        if (isStreamOwner) outStream.Dispose();
    }

    public static void Compress(string inFile, string outFile, int bufferSize, int level)
    {
        using var packed = new GZipOutputStream2(File.Create(outFile));
        packed.SetLevel(level);
        using var plain = File.OpenRead(inFile);
        plain.CopyTo(packed, bufferSize);
    }

    /// <summary>Fails when the file to be written is there already.</summary>
    public static void Decompress(string inFile, string outFile, int bufferSize, int level)
    {
        using var packed = new GZipStream(File.OpenRead(inFile), CompressionMode.Decompress);
        using var plain = new FileStream(outFile, FileMode.CreateNew);
        packed.CopyTo(plain, bufferSize);
        plain.Flush(true);
    }

    internal static void CheckLevel(int level)
    {
        if (level is < 0 or > 9) throw new ArgumentOutOfRangeException(nameof(level), "Compression level must be 0-9");
    }

    static void CheckStreams(Stream inStream, Stream outStream)
    {
        if (inStream == null) throw new ArgumentException("Input stream is null", nameof(inStream));
        if (outStream == null) throw new ArgumentException("Output stream is null", nameof(outStream));
    }
}

/// <summary>Writes one gzip member whose header names no time and no system. Closing it closes the stream below.</summary>
public class GZipOutputStream2(Stream baseOutputStream) : Stream
{
    enum OutputState { Header, Footer, Finished, Closed }

    static readonly byte[] header = [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF];

    OutputState state_;
    DeflateStream body;
    uint crc, length;
    int level = 6;

    /// <summary>0 to 9, before the first byte is written.</summary>
    public void SetLevel(int level)
    {
        GZipTool.CheckLevel(level);
        this.level = level;
    }

    public int GetLevel() => level;

    public override void Write(byte[] buffer, int offset, int count)
    {
        WriteHeader();
        if (state_ != OutputState.Footer) throw new InvalidOperationException("Write not permitted in current state");
        crc = Crc32.Add(crc, buffer.AsSpan(offset, count));
        length += (uint)count;
        body.Write(buffer, offset, count);
    }

    public void Finish()
    {
        WriteHeader();
        if (state_ != OutputState.Footer) return;
        state_ = OutputState.Finished;
        body.Dispose();
        if (length == 0) baseOutputStream.Write([3, 0]);    // an empty body, which the library leaves out
        baseOutputStream.Write(BitConverter.GetBytes(crc));
        baseOutputStream.Write(BitConverter.GetBytes(length));
    }

    protected override void Dispose(bool disposing)
    {
        if (state_ == OutputState.Closed) return;
        try
        {
            Finish();
        }
        finally
        {
            state_ = OutputState.Closed;
            baseOutputStream.Dispose();
            base.Dispose(disposing);
        }
    }

    void WriteHeader()
    {
        if (state_ != OutputState.Header) return;
        state_ = OutputState.Footer;
        baseOutputStream.Write(header);
        body = new DeflateStream(baseOutputStream, new ZLibCompressionOptions { CompressionLevel = level }, leaveOpen: true);
    }

    public override void Flush() => body?.Flush();
    public override bool CanRead => false;
    public override bool CanSeek => false;
    public override bool CanWrite => state_ < OutputState.Finished;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }
    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();
}
