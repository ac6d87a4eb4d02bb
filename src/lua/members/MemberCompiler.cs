using System.Reflection;
using System.Reflection.Emit;

namespace LuaBinding;

/// <summary>
/// What a script's call runs: it takes its arguments from the Lua stack, pushes its results and returns their
/// number. It may throw; <see cref="LuaEnv"/> turns that into a Lua error.
/// </summary>
internal delegate int Invoker(LuaEnv env, nint state);

/// <summary>Compiles one invoker per member, once, so that no call goes through reflection.</summary>
internal static class MemberCompiler
{
    private static readonly Type[] signature = [typeof(object?[]), typeof(LuaEnv), typeof(nint)];

    /// <param name="method">A method or constructor.</param>
    /// <param name="self">The type whose member it is; for a struct that inherits the method not the declaring one.</param>
    /// <param name="first">The stack place of the first argument after the object.</param>
    public static Invoker Call(MethodBase method, Type self, int first)
    {
        var code = new Body($"{self.Name}.{method.Name}");
        if (method is MethodInfo { IsStatic: false })
            code.LoadSelf(self, method.DeclaringType!);

        var outputs = new List<LocalBuilder>();
        foreach (var parameter in method.GetParameters())
        {
            var type = parameter.ParameterType;
            if (!type.IsByRef)
            {
                code.LoadArgument(parameter, type, first++);
                continue;
            }
            var place = code.IL.DeclareLocal(type.GetElementType()!);
            if (!parameter.IsOut)
            {
                code.LoadArgument(parameter, place.LocalType, first++);
                code.IL.Emit(OpCodes.Stloc, place);
            }
            code.IL.Emit(OpCodes.Ldloca, place);
            if (!parameter.IsIn)
                outputs.Add(place);
        }

        var result = typeof(void);
        if (method is ConstructorInfo constructor)
        {
            code.IL.Emit(OpCodes.Newobj, constructor);
            result = constructor.DeclaringType!;
        }
        else if (method is MethodInfo function)
        {
            // A struct is at hand by its address, and what it inherits wants an object.
            var isConstrained = self.IsValueType && !function.IsStatic && (function.IsVirtual || function.DeclaringType != self);
            if (isConstrained)
                code.IL.Emit(OpCodes.Constrained, self);
            code.IL.Emit(isConstrained || function.IsVirtual ? OpCodes.Callvirt : OpCodes.Call, function);
            result = function.ReturnType;
        }

        if (result != typeof(void))
            code.PushResult(result);
        foreach (var output in outputs)
        {
            code.IL.Emit(OpCodes.Ldloc, output);
            code.PushResult(output.LocalType);
        }
        return code.Finish(outputs.Count + (result == typeof(void) ? 0 : 1));
    }

    public static Invoker GetField(FieldInfo field, Type self)
    {
        var code = new Body($"{self.Name}.{field.Name}");
        if (field.IsStatic)
        {
            code.IL.Emit(OpCodes.Ldsfld, field);
        }
        else
        {
            code.LoadSelf(self, field.DeclaringType!);
            code.IL.Emit(OpCodes.Ldfld, field);
        }
        code.PushResult(field.FieldType);
        return code.Finish(1);
    }

    public static Invoker SetField(FieldInfo field, Type self, int value)
    {
        var code = new Body($"{self.Name}.{field.Name}");
        if (!field.IsStatic)
            code.LoadSelf(self, field.DeclaringType!);
        code.LoadValue(field.FieldType, value);
        code.IL.Emit(field.IsStatic ? OpCodes.Stsfld : OpCodes.Stfld, field);
        return code.Finish(0);
    }

    /// <summary>Whether the method's arguments and results can all cross the border.</summary>
    public static bool CanCompile(MethodBase method) =>
        !method.ContainsGenericParameters
        && method.GetParameters().All(parameter => Value.CanCross(parameter.ParameterType.IsByRef
            ? parameter.ParameterType.GetElementType()!
            : parameter.ParameterType))
        && (method is not MethodInfo function || function.ReturnType == typeof(void) || Value.CanCross(function.ReturnType));

    public static bool IsOpen(ParameterInfo parameter) => parameter.IsDefined(typeof(ParamArrayAttribute));

    private sealed class Body(string name)
    {
        // The constants are the defaults of left-out arguments.
        private readonly List<object?> constants = [];

        private readonly DynamicMethod method = new(name, typeof(int), signature, typeof(MemberCompiler).Module, skipVisibility: true);

        public ILGenerator IL => method.GetILGenerator();

        public void LoadSelf(Type self, Type declaring)
        {
            LoadState();
            if (self.IsValueType)
            {
                var kind = Value.HoldsReferences(self) ? typeof(BoxedValue<>) : typeof(StructValue<>);
                IL.Emit(OpCodes.Call, kind.MakeGenericType(self).GetMethod(nameof(BoxedValue<int>.Self))!);
            }
            else
            {
                IL.Emit(OpCodes.Call, typeof(LuaEnv).GetMethod(nameof(LuaEnv.Self), BindingFlags.NonPublic | BindingFlags.Static)!);
                IL.Emit(OpCodes.Castclass, declaring);
            }
        }

        public void LoadArgument(ParameterInfo parameter, Type type, int index)
        {
            if (IsOpen(parameter))
            {
                LoadValue(type.GetElementType()!, index, nameof(Value<int>.GetRest));
            }
            else if (parameter.HasDefaultValue)
            {
                LoadState();
                IL.Emit(OpCodes.Ldc_I4, index);
                IL.Emit(OpCodes.Ldarg_0);
                IL.Emit(OpCodes.Ldc_I4, constants.Count);
                IL.Emit(OpCodes.Ldelem_Ref);
                IL.Emit(OpCodes.Unbox_Any, type);
                IL.Emit(OpCodes.Call, Conversion(type, nameof(Value<int>.GetOptional)));
                constants.Add(parameter.DefaultValue ?? (type.IsValueType ? Activator.CreateInstance(type) : null));
            }
            else
            {
                LoadValue(type, index);
            }
        }

        public void LoadValue(Type type, int index, string how = nameof(Value<int>.Get))
        {
            LoadState();
            IL.Emit(OpCodes.Ldc_I4, index);
            IL.Emit(OpCodes.Call, Conversion(type, how));
        }

        public void PushResult(Type type)
        {
            var result = IL.DeclareLocal(type);
            IL.Emit(OpCodes.Stloc, result);
            LoadState();
            IL.Emit(OpCodes.Ldloc, result);
            IL.Emit(OpCodes.Call, Conversion(type, nameof(Value<int>.Put)));
        }

        public Invoker Finish(int results)
        {
            IL.Emit(OpCodes.Ldc_I4, results);
            IL.Emit(OpCodes.Ret);
            return method.CreateDelegate<Invoker>(constants.ToArray());
        }

        private static MethodInfo Conversion(Type type, string how)
        {
            // Made before the code that uses it is compiled, the kind counts as a constant there.
            _ = Value.Of(type);
            return typeof(Value<>).MakeGenericType(type).GetMethod(how)!;
        }

        private void LoadState()
        {
            IL.Emit(OpCodes.Ldarg_1);
            IL.Emit(OpCodes.Ldarg_2);
        }
    }
}
