/*
 * Checks SGen, which lends out text builders by id and takes them back. A handle is got from New
 * or Start, filled by indexers or Append, and given back by End, which also returns the text, by
 * Dispose or by the finalizer. CountInUse shows whether everything came back.
 */
using System.Runtime.CompilerServices;
using Brenn.Basic.Helper;
using Xunit;

namespace Tests;

public class SGenTests
{
    [Fact]
    public void Builds_a_text_from_any_values()
    {
        var before = SGen.CountInUse;
        Assert.Equal("1.2.50.1True", SGen.New[1]['.'][2.5f][0.1][true].End);
        Assert.Equal("a-b", SGen.Start("{0}-{1}", "a", "b").End);
        // Without arguments the text is not treated as a format, so its braces stay.
        Assert.Equal("{0}", SGen.Start("{0}").End);
        Assert.Equal("0.5xyz", SGen.New["xyz"][(object?)null].Insert(0, 0.5f).End);
        Assert.Equal(before, SGen.CountInUse);
    }

    [Fact]
    public void Returned_handle_does_nothing()
    {
        var handle = SGen.New["old"];
        Assert.Equal("old", handle.Clear());
        Assert.Equal("new", handle["new"].End);
        var next = SGen.New;
        // "next" may have been lent the very builder that "handle" gave back, so a stray write
        // must not reach it.
        Assert.Equal(0, handle["stray"].Length);
        Assert.Null(handle.ToString());
        Assert.Equal(-1, handle.EnsureCapacity(5));
        Assert.Equal("", next.End);
    }

    [Fact]
    public void Lowest_free_id_is_lent()
    {
        SGen.Builder first = SGen.New, second = SGen.New, third = SGen.New;
        int firstId = first.id, thirdId = third.id;
        // The third goes back before the first, so the ids expected below follow from their size
        // and not from the order of return.
        third.Dispose();
        first.Dispose();
        using SGen.Builder again = SGen.New, andAgain = SGen.New;
        Assert.Equal((firstId, thirdId), (again.id, andAgain.id));
        second.Dispose();
    }

    [Fact]
    public void Dropped_handle_gives_its_builder_back()
    {
        var before = SGen.CountInUse;
        Drop();
        for (var i = 0; i < 20 && SGen.CountInUse > before; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.Equal(before, SGen.CountInUse);

        // Without inlining, the handle lives only in Drop's own frame, so nothing in the test
        // keeps it from being collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Drop() => SGen.New.Append("lost");
    }
}
