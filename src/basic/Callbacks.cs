/*
 * Declares delegate families by return type, each with overloads for zero to four arguments, so
 * that signatures across the library can name one common set of callbacks.
 */
namespace Brenn.Basic;

// The callback types shared by the whole library and its callers.

public delegate void _D_Void();

/// <summary>
/// The "in" makes an argument contravariant: for reference types, a callback that takes object also
/// fits where one that takes string is wanted.
/// </summary>
public delegate void _D_InnerT<in T>(T arg);
public delegate void _D_InnerT<in T1, in T2>(T1 arg1, T2 arg2);
public delegate void _D_InnerT<in T1, in T2, in T3>(T1 arg1, T2 arg2, T3 arg3);
public delegate void _D_InnerT<in T1, in T2, in T3, in T4>(T1 arg1, T2 arg2, T3 arg3, T4 arg4);

/// <summary>
/// When several callbacks are combined into one of these delegates, the call returns the result of
/// the last and drops the others.
/// </summary>
public delegate int _D_OuterInt();
public delegate int _D_OuterInt<in T>(T arg);
public delegate int _D_OuterInt<in T1, in T2>(T1 arg1, T2 arg2);
public delegate int _D_OuterInt<in T1, in T2, in T3>(T1 arg1, T2 arg2, T3 arg3);
public delegate int _D_OuterInt<in T1, in T2, in T3, in T4>(T1 arg1, T2 arg2, T3 arg3, T4 arg4);

/// <summary>
/// A lambda converts to this directly, but a variable of type Func or Predicate does not, as
/// delegate types with equal signatures stay distinct.
/// </summary>
public delegate bool _D_OuterBool();
public delegate bool _D_OuterBool<in T>(T arg);
public delegate bool _D_OuterBool<in T1, in T2>(T1 arg1, T2 arg2);
public delegate bool _D_OuterBool<in T1, in T2, in T3>(T1 arg1, T2 arg2, T3 arg3);
public delegate bool _D_OuterBool<in T1, in T2, in T3, in T4>(T1 arg1, T2 arg2, T3 arg3, T4 arg4);

public delegate float _D_OuterFloat();
public delegate float _D_OuterFloat<in T>(T arg);
public delegate float _D_OuterFloat<in T1, in T2>(T1 arg1, T2 arg2);
public delegate float _D_OuterFloat<in T1, in T2, in T3>(T1 arg1, T2 arg2, T3 arg3);
public delegate float _D_OuterFloat<in T1, in T2, in T3, in T4>(T1 arg1, T2 arg2, T3 arg3, T4 arg4);

public delegate string _D_OuterString();
public delegate string _D_OuterString<in T>(T arg);
public delegate string _D_OuterString<in T1, in T2>(T1 arg1, T2 arg2);
public delegate string _D_OuterString<in T1, in T2, in T3>(T1 arg1, T2 arg2, T3 arg3);
public delegate string _D_OuterString<in T1, in T2, in T3, in T4>(T1 arg1, T2 arg2, T3 arg3, T4 arg4);
