using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace LuaBinding;

/// <summary>Compiles, once per delegate type, the method that carries a C# call into a Lua function.</summary>
internal static class CallbackCompiler
{
    private static readonly ConditionalWeakTable<Type, DynamicMethod> methods = [];

    public static Delegate Bind(LuaFunction function, Type type) =>
        methods.GetValue(type, Compile).CreateDelegate(type, function);

    private static DynamicMethod Compile(Type type)
    {
        var invoke = type.GetMethod("Invoke")!;
        var parameters = invoke.GetParameters().Select(parameter => parameter.ParameterType).ToArray();
        var returns = invoke.ReturnType != typeof(void);
        if (!parameters.All(Value.CanCross) || (returns && !Value.CanCross(invoke.ReturnType)))
            throw new NotSupportedException($"a Lua function can't serve as {type.Name}");

        // Made before the code that uses them is compiled, the kinds count as constants there.
        foreach (var crossing in returns ? [invoke.ReturnType, .. parameters] : parameters)
            _ = Value.Of(crossing);

        var method = new DynamicMethod(type.Name, invoke.ReturnType, [typeof(LuaFunction), .. parameters], typeof(LuaFunction).Module, skipVisibility: true);
        var il = method.GetILGenerator();
        var result = returns ? il.DeclareLocal(invoke.ReturnType) : null;
        var end = il.DefineLabel();

        // if (!function.Begin()) return default;
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Call, Method(nameof(LuaFunction.Begin)));
        il.Emit(OpCodes.Brfalse, end);

        for (var i = 0; i < parameters.Length; i++)
        {
            LoadState();
            il.Emit(OpCodes.Ldarg, i + 1);
            il.Emit(OpCodes.Call, typeof(Value<>).MakeGenericType(parameters[i]).GetMethod(nameof(Value<int>.Put))!);
        }
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldc_I4, parameters.Length);
        il.Emit(OpCodes.Ldc_I4, returns ? 1 : 0);
        il.Emit(OpCodes.Call, Method(nameof(LuaFunction.Run)));
        if (result != null)
        {
            il.BeginExceptionBlock();
            LoadState();
            il.Emit(OpCodes.Ldc_I4, -1);
            il.Emit(OpCodes.Call, typeof(Value<>).MakeGenericType(result.LocalType).GetMethod(nameof(Value<int>.Get))!);
            il.Emit(OpCodes.Stloc, result);
            il.BeginFinallyBlock();
        }
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldc_I4, returns ? 1 : 0);
        il.Emit(OpCodes.Call, Method(nameof(LuaFunction.End)));
        if (returns)
            il.EndExceptionBlock();

        il.MarkLabel(end);
        if (result != null)
            il.Emit(OpCodes.Ldloc, result);
        il.Emit(OpCodes.Ret);
        return method;

        void LoadState()
        {
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Ldfld, typeof(LuaReference).GetField(nameof(LuaReference.Env), BindingFlags.NonPublic | BindingFlags.Instance)!);
            il.Emit(OpCodes.Dup);
            il.Emit(OpCodes.Ldfld, typeof(LuaEnv).GetField(nameof(LuaEnv.State), BindingFlags.NonPublic | BindingFlags.Instance)!);
        }
    }

    private static MethodInfo Method(string name) => typeof(LuaFunction).GetMethod(name, BindingFlags.NonPublic | BindingFlags.Instance)!;
}
