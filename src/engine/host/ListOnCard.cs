/*
 * Holds one draw list's vertex array with its two buffers, and copies triangles over only when
 * they changed. Before a draw, Use makes larger buffers if the list has outgrown them, binds the
 * array, and uploads if the list's version differs from the one held. Buffers given up go as an
 * action into the shared waste queue, which Painter empties on the drawing thread.
 */
using System.Collections.Concurrent;
using Raylib_cs;

namespace Vexa;

/// <summary>A draw list's triangles in the graphics card's memory.</summary>
internal sealed unsafe class ListOnCard(ConcurrentQueue<Action> waste)
{
    private uint array;
    private uint vertexBuffer;
    private uint indexBuffer;
    private int vertexRoom;
    private int indexRoom;
    private int version = -1;

    /// <summary>
    /// Runs on the garbage collector's thread, where no OpenGL context is current, so Free only
    /// queues the work.
    /// </summary>
    ~ListOnCard() => Free();

    /// <summary>Makes the next draw call take this list, as it is now.</summary>
    public void Use(DrawList list)
    {
        if (list.VertexCount > vertexRoom || list.IndexCount > indexRoom)
            MakeRoom(list);
        Rlgl.EnableVertexArray(array);
        if (version == list.Version)
            return;
        version = list.Version;
        fixed (DrawVertex* vertices = list.Vertices)
            Rlgl.UpdateVertexBuffer(vertexBuffer, vertices, list.VertexCount * sizeof(DrawVertex), 0);
        fixed (int* indices = list.Indices)
            Rlgl.UpdateVertexBufferElements(indexBuffer, indices, list.IndexCount * sizeof(int), 0);
    }

    private void MakeRoom(DrawList list)
    {
        Free();
        // Half as much again is reserved, so a slowly growing list doesn't need new buffers each
        // frame: 1000 vertices make room for 1500.
        vertexRoom = Math.Max(256, list.VertexCount * 3 / 2);
        indexRoom = Math.Max(384, list.IndexCount * 3 / 2);
        // The new buffers are empty, so even a list with an unchanged version must be uploaded
        // again.
        version = -1;
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, vertexRoom * sizeof(DrawVertex), true);
        indexBuffer = Rlgl.LoadVertexBufferElement(null, indexRoom * sizeof(int), true);
        // Three floats, then two floats from byte 12 (3 * 4), then four bytes from byte 20 (12 + 2
        // * 4), which the shader sees as 0 to 1.
        Attribute(0, 3, OpenGl.Float, false, 0);
        Attribute(1, 2, OpenGl.Float, false, 12);
        Attribute(2, 4, OpenGl.UnsignedByte, true, 20);
    }

    private static void Attribute(uint index, int components, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, components, type, normalized, sizeof(DrawVertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    private void Free()
    {
        if (array == 0)
            return;
        // Copied to locals because MakeRoom overwrites the fields before the queued action runs.
        var (oldArray, oldVertices, oldIndices) = (array, vertexBuffer, indexBuffer);
        waste.Enqueue(() =>
        {
            Rlgl.UnloadVertexArray(oldArray);
            Rlgl.UnloadVertexBuffer(oldVertices);
            Rlgl.UnloadVertexBuffer(oldIndices);
        });
    }
}
