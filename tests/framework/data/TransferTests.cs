using System.Security.Cryptography;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class TransferTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly SceneObject scene = new("scene");
    readonly LogWatch log = new();

    public void Dispose()
    {
        scene.Destroy();
        log.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData("web")]
    [InlineData("chunked")]
    [InlineData("thread")]
    public void Files_are_fetched_in_order_and_two_at_once(string kind)
    {
        for (var i = 0; i < 5; i++) folder.Write($"out/{i}", new string('x', 1000 * (i + 1)));
        using var server = new FileServer(folder.Path + "/out") { Quorum = 2 };
        ITavoHttpDownloader downloader = kind switch
        {
            "web" => scene.Add<TavoWebRequestDownloader>(),
            "chunked" => scene.Add<TavoChunkedDownloader>(),
            _ => new TavoThreadDownloader(),
        };
        Directory.CreateDirectory(folder.Path + "/in");
        downloader.Init(2);
        Assert.True(downloader.IsDone());
        for (var i = 0; i < 5; i++) downloader.AddTask(server.Address + i, $"{folder.Path}/in/{i}");
        Assert.False(downloader.IsDone());
        Wait();
        Assert.Equal(("", 15000L), (downloader.GetError(), downloader.DownloadedSize()));
        Assert.Equal(["0", "1", "2", "3", "4"], Directory.GetFiles(folder.Path + "/in").Select(Path.GetFileName).Order());
        Assert.Equal(2, server.MostAtOnce);

        downloader.AddTask(server.Address + "none", folder.Path + "/in/none");
        Wait();
        Assert.True(downloader.IsError());
        Assert.Contains("404", downloader.GetError());
        GameLoop.Step(0.01f);    // brings what other threads have logged
        Assert.Equal(kind == "thread", log.Lines.Exists(line => line.Contains($"Download Fail: {server.Address}none ")));
        downloader.Free();
        Assert.Equal((true, 0L), (downloader.IsDone(), downloader.DownloadedSize()));

        void Wait()
        {
            for (var tries = 0; !downloader.IsDone() && tries < 20_000; tries++)
            {
                GameLoop.Step(0.01f);
                Thread.Sleep(2);
            }
        }
    }

    [Fact]
    public void Packing_the_same_file_gives_the_same_bytes()
    {
        foreach (var text in new[] { "", "123456789", new string('z', 100000) })
        {
            var name = folder.Path + "/" + text.Length;
            File.WriteAllText(name, text);
            GZipTool.Compress(name, name + ".za", 4096, 9);
            GZipTool.Compress(name, name + ".zb", 512, 9);
            var packed = File.ReadAllBytes(name + ".za");
            Assert.Equal("1F8B08000000000000FF", Convert.ToHexString(packed[..10]));
            Assert.Equal(text.Length, BitConverter.ToInt32(packed.AsSpan(^4)));
            Assert.Equal(packed, File.ReadAllBytes(name + ".zb"));

            GZipTool.Decompress(name + ".za", name + ".out", 4096, 0);
            Assert.Equal(text, File.ReadAllText(name + ".out"));
            Assert.Throws<IOException>(() => GZipTool.Decompress(name + ".za", name + ".out", 4096, 0));
        }
        Assert.Equal(0xCBF43926, BitConverter.ToUInt32(File.ReadAllBytes(folder.Path + "/9.za").AsSpan(^8)));    // the checksum everybody knows

        var stream = new GZipOutputStream2(new MemoryStream());
        Assert.StartsWith("Compression level must be 0-9", Assert.Throws<ArgumentOutOfRangeException>(() => stream.SetLevel(10)).Message);
        stream.Finish();
        Assert.Equal("Write not permitted in current state", Assert.Throws<InvalidOperationException>(() => stream.Write([1], 0, 1)).Message);
        Assert.StartsWith("Deflate buffer size must be >= 512",
            Assert.Throws<ArgumentOutOfRangeException>(() => GZipTool.Compress(stream, stream, false, 511, 1)).Message);
    }

    [Fact]
    public void Only_the_owner_of_the_private_key_can_sign_and_open()
    {
        using var pair = RSA.Create(1024);
        var (secret, open) = (Convert.ToBase64String(pair.ExportRSAPrivateKey()), "\r\n" + Convert.ToBase64String(pair.ExportSubjectPublicKeyInfo()));
        var rsa = new TavoSecurityRSA(secret, open);
        Assert.Equal("Grüße", rsa.Decrypt(rsa.Encrypt("Grüße")));
        var bare = new TavoSecurityRSADotNetCore(secret, open);
        Assert.Equal("Grüße", bare.Decrypt(bare.Encrypt("Grüße")));

        folder.Write("index", "!!1");
        var sign = rsa.SignatureFile(folder.Path + "/index");
        Assert.True(rsa.Verify("!!1"u8.ToArray(), sign));
        Assert.False(rsa.Verify("!!2"u8.ToArray(), sign));
        Assert.False(rsa.Verify("!!1"u8.ToArray(), "no signature"));
        Assert.False(new TavoSecurityRSA(secret, "bm8ga2V5").Verify("!!1"u8.ToArray(), sign));

        var half = new TavoSecurityRSA("", open);
        Assert.Equal("_privateKeyRsaProvider is null", Assert.Throws<InvalidOperationException>(() => half.Decrypt(half.Encrypt("x"))).Message);
        Assert.Equal("Unexpected value read binr.ReadUInt16()", Assert.Throws<FormatException>(() => new TavoSecurityRSA("bm8ga2V5", "")).Message);
    }
}
