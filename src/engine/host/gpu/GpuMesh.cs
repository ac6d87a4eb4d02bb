/*
 * Keeps a DrawList's vertices and indices in two buffers tied together by a vertex array. Bind
 * selects the vertex array and uploads only if the list's version has moved on; the buffers grow
 * when needed and do not shrink. The finalizer queues the deletion for the thread that owns the
 * context.
 */
using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Vexa;

/// <summary>A draw list's vertex and index buffers.</summary>
internal sealed unsafe class GpuMesh
{
    private readonly GL gl;
    private readonly ConcurrentQueue<Action> deletions;
    private readonly uint vertexArray;
    private readonly uint vertexBuffer;
    private readonly uint indexBuffer;
    /// <summary>
    /// Counted in items, not bytes.
    /// </summary>
    private int vertexRoom;
    private int indexRoom;
    /// <summary>
    /// Differs from a list's version as long as that is not negative, so the first Bind uploads.
    /// </summary>
    private int version = -1;

    public GpuMesh(GL gl, ConcurrentQueue<Action> deletions)
    {
        (this.gl, this.deletions) = (gl, deletions);
        (vertexArray, vertexBuffer, indexBuffer) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        // The vertex array remembers this binding, so Bind need not repeat it before uploading
        // indices.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        // The numbers match the locations in the vertex stage. Three floats take 12 bytes and two
        // more end at 20, where four colour bytes follow, scaled from 0..255 to 0..1.
        Attribute(0, 3, VertexAttribPointerType.Float, false, 0);
        Attribute(1, 2, VertexAttribPointerType.Float, false, 12);
        Attribute(2, 4, VertexAttribPointerType.UnsignedByte, true, 20);
    }

    ~GpuMesh() => deletions.Enqueue(Delete);

    /// <summary>Makes the next draw call take this list, as it is now.</summary>
    public void Bind(DrawList list)
    {
        gl.BindVertexArray(vertexArray);
        if (version == list.Version)
            return;
        version = list.Version;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        Upload(BufferTargetARB.ArrayBuffer, list.Vertices, ref vertexRoom);
        Upload(BufferTargetARB.ElementArrayBuffer, list.Indices, ref indexRoom);
    }

    private void Upload<T>(BufferTargetARB buffer, ReadOnlySpan<T> items, ref int room) where T : unmanaged
    {
        if (items.Length > room)
        {
            // Half as much again spares a new buffer for each small growth: 100 items make room
            // for 150.
            room = items.Length * 3 / 2;
            gl.BufferData(buffer, (nuint)(room * sizeof(T)), null, BufferUsageARB.DynamicDraw);
        }
        gl.BufferSubData(buffer, 0, items);
    }

    private void Attribute(uint index, int components, VertexAttribPointerType type, bool normalized, int offset)
    {
        gl.VertexAttribPointer(index, components, type, normalized, (uint)sizeof(DrawVertex), (void*)offset);
        gl.EnableVertexAttribArray(index);
    }

    private void Delete()
    {
        gl.DeleteVertexArray(vertexArray);
        gl.DeleteBuffer(vertexBuffer);
        gl.DeleteBuffer(indexBuffer);
    }
}
