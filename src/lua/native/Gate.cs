using System.Reflection;
using System.Runtime.InteropServices;

namespace LuaBinding;

/// <summary>
/// The way from Lua into C#. Lua raises an error by jumping out of whatever runs, and that must never leave a C#
/// frame behind. So a C# function only returns -1 with the message on the stack, and a few machine instructions
/// around it raise the error once it has returned:
/// <code>int gate(state) { int results = function(state); return results &lt; 0 ? lua_error(state) : results; }</code>
/// </summary>
internal static unsafe class Gate
{
    private static readonly nint raise = NativeLibrary.GetExport(
        NativeLibrary.Load("lua54", Assembly.GetExecutingAssembly(), null), "lua_error");

    /// <summary>The C function for Lua that leads to the C# one.</summary>
    public static void* To(delegate* unmanaged[Cdecl]<nint, int> function)
    {
        if (RuntimeInformation.ProcessArchitecture != Architecture.X64)
            throw new PlatformNotSupportedException("the way from Lua into C# is written for x64 processors");

        byte[] code =
        [
            0x53,                                           // push rbx
            0x48, 0x89, 0xFB,                               // mov  rbx, rdi
            0x48, 0xB8, .. BitConverter.GetBytes((nint)function), // mov rax, function
            0xFF, 0xD0,                                     // call rax
            0x85, 0xC0,                                     // test eax, eax
            0x78, 0x02,                                     // js   failed
            0x5B,                                           // pop  rbx
            0xC3,                                           // ret
            0x48, 0x89, 0xDF,                               // failed: mov rdi, rbx
            0x5B,                                           // pop  rbx
            0x48, 0xB8, .. BitConverter.GetBytes(raise),    // mov  rax, lua_error
            0xFF, 0xE0,                                     // jmp  rax
        ];

        const int read = 1, write = 2, execute = 4, isPrivate = 2, anonymous = 0x20;
        var page = mmap(0, (nuint)code.Length, read | write, isPrivate | anonymous, -1, 0);
        if (page == -1)
            throw new OutOfMemoryException("no memory for the way from Lua into C#");
        code.CopyTo(new Span<byte>((void*)page, code.Length));
        if (mprotect(page, (nuint)code.Length, read | execute) != 0)
            throw new InvalidOperationException("the system allows no executable memory");
        return (void*)page;
    }

    [DllImport("libc")] private static extern nint mmap(nint address, nuint length, int protection, int flags, int file, nint offset);
    [DllImport("libc")] private static extern int mprotect(nint address, nuint length, int protection);
}
