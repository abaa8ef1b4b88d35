/*
 * Stores a mesh's corners column by column and rebuilds them. Write and Read mirror each other and
 * both depend on the size and layout of MeshVertex, so after a change to that struct the meshes
 * must be packed anew. Reader gives a Mesh a function that yields its corners, not the corners
 * themselves.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>
/// The corners as they lie in memory, but turned: first the first byte of all, then the second. Neighbours are alike, so
/// this packs to half.
/// </summary>
public static class MeshFile
{
    private static int Stride => Unsafe.SizeOf<MeshVertex>();

    public static byte[] Write(ReadOnlySpan<MeshVertex> vertices)
    {
        ReadOnlySpan<byte> bytes = MemoryMarshal.AsBytes(vertices);
        byte[] file = new byte[bytes.Length];
        // Byte i % Stride of corner i / Stride. With a stride of 4 and 3 corners, byte 5 goes to 1
        // * 3 + 1 = 4.
        for (int i = 0; i < bytes.Length; i++)
            file[i % Stride * vertices.Length + i / Stride] = bytes[i];
        return file;
    }

    public static MeshVertex[] Read(ReadOnlySpan<byte> file)
    {
        // An empty file passes and gives no corners.
        if (file.Length % (3 * Stride) != 0)
            throw new InvalidDataException($"{file.Length} bytes are no whole number of triangles");
        var vertices = new MeshVertex[file.Length / Stride];
        Span<byte> bytes = MemoryMarshal.AsBytes(vertices.AsSpan());
        for (int part = 0; part < Stride; part++)
        {
            ReadOnlySpan<byte> column = file.Slice(part * vertices.Length, vertices.Length);
            for (int i = 0; i < column.Length; i++)
                bytes[i * Stride + part] = column[i];
        }

        return vertices;
    }

    internal sealed class Reader : IAssetReader
    {
        public string Kind => "mesh";

        public Type Type => typeof(Mesh);

        public object Read(AssetData data)
        {
            MeshVertex[]? corners = MeshFile.Read(data.ReadOnce()); // damage is told now
            // The first call takes the corners read above and lets go of them here; later calls
            // read the bundle again, and get an empty array if that fails.
            return new Mesh(data.Name,
                () => Interlocked.Exchange(ref corners, null) ?? data.Again(data => MeshFile.Read(data.ReadOnce())) ?? []);
        }
    }
}
