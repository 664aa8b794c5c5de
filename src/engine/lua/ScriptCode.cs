/*
 * Turns reflected members into expression trees that work on a LuaStack. Get, Set, Call and Create
 * return a ScriptMember at once, with a function that builds and compiles the tree when the member
 * first runs. Arguments of static methods and constructors start at position 1, those of instance
 * methods at 2, after the object. Call and Create go through Choose, which checks the argument
 * count and, among several overloads, picks one by fit. Every compiled body ends by pushing one
 * value, nil where there is no result.
 */
using System.Linq.Expressions;
using System.Reflection;

namespace Orveline.Engine;

/// <summary>
/// Writes the code between a script's call and a member of a C# class: read the arguments, call, push the result.
/// It is compiled at the first call, which measured as fast as code generated at build time and needs no build step.
/// </summary>
internal static class ScriptCode
{
    /// <summary>
    /// Trees match parameters by reference, so all expressions and the lambda in Compile must use
    /// this one instance.
    /// </summary>
    private static readonly ParameterExpression Stack = Expression.Parameter(typeof(LuaStack), "stack");

    public static bool CanCall(MethodInfo method) =>
        !method.ContainsGenericParameters && CanPass(method.ReturnType) && TakesOnlyValues(method);

    public static ScriptMember Get(Type type, MemberInfo member, bool isStatic) =>
        new($"{type.Name}.{member.Name}", !isStatic, () =>
            Compile(Push(Expression.MakeMemberAccess(isStatic ? null : Self(type), member))));

    // A static setter is called with the class in the object's place, so that both read the value from the second.
    public static ScriptMember Set(Type type, MemberInfo member, Type value, bool isStatic) =>
        new($"{type.Name}.{member.Name}", true, () =>
            Compile(Expression.Assign(Expression.MakeMemberAccess(isStatic ? null : Self(type), member), Read(value, 2)), PushNil()));

    /// <summary>
    /// The first method speaks for all: the caller must pass either only static or only instance
    /// methods.
    /// </summary>
    public static ScriptMember Call(string name, Type type, MethodInfo[] methods) =>
        new($"{type.Name}.{name}", !methods[0].IsStatic, () =>
            Choose(methods, methods[0].IsStatic ? 1 : 2, method => Expression.Call(
                method.IsStatic ? null : Self(type), method, Arguments(method, method.IsStatic ? 1 : 2))));

    /// <summary>
    /// Null means that scripts can't create the type.
    /// </summary>
    public static ScriptMember? Create(Type type, ConstructorInfo[] constructors)
    {
        constructors = [.. constructors.Where(TakesOnlyValues)];
        // A struct can be made without any constructor; Expression.New(type) then gives its zero
        // value.
        if (constructors.Length == 0 && !type.IsValueType) return null;

        return new ScriptMember(type.Name, false, () => constructors.Length == 0
            ? Compile(Push(Expression.New(type)))
            : Choose(constructors, 1, constructor => Expression.New(constructor, Arguments(constructor, 1))));
    }

    /// <summary>One method is called directly; of several overloads the one that the arguments fit best.</summary>
    private static Action<LuaStack> Choose<TMethod>(TMethod[] methods, int first, Func<TMethod, Expression> call)
        where TMethod : MethodBase
    {
        if (methods.Length == 1)
        {
            // The count is checked before any argument is read, so a wrong number is reported as
            // such and not as a failed conversion.
            var (least, most) = CountOf(methods[0], first);
            return Compile(
                Expression.Call(typeof(ScriptCode), nameof(Expect), null, Stack, Expression.Constant(least), Expression.Constant(most)),
                Push(call(methods[0])));
        }

        // All overloads are compiled together, at the first call of any of them.
        var overloads = methods.Select(method => (
            Count: CountOf(method, first),
            Types: method.GetParameters().Select(parameter => parameter.ParameterType).ToArray(),
            Body: Compile(Push(call(method))))).ToArray();

        return stack =>
        {
            Action<LuaStack>? best = null;
            // A misfit is -1 and never wins, while a call without arguments scores 0 and does. On
            // a tie the earlier overload stays, which is the one from the nearer class.
            var bestFit = -1;
            foreach (var (count, types, body) in overloads)
            {
                if (stack.Count < count.Least || stack.Count > count.Most) continue;

                var fit = FitOf(stack, types, first);
                if (fit > bestFit)
                    (best, bestFit) = (body, fit);
            }

            // Index 0 stands for the call as a whole: Describe then gives the member's name and
            // ignores the message.
            if (best == null)
                throw new LuaArgumentException(0, "");
            best(stack);
        };
    }

    /// <summary>
    /// Adds up the fit of the arguments given; one that doesn't fit rules the overload out.
    /// Optional parameters left off add nothing.
    /// </summary>
    private static int FitOf(LuaStack stack, Type[] types, int first)
    {
        var sum = 0;
        for (var i = 0; i < types.Length && first + i <= stack.Count; i++)
        {
            var fit = LuaConversion.Fit(stack, first + i, types[i]);
            if (fit == 0) return -1;
            sum += fit;
        }

        return sum;
    }

    /// <summary>
    /// Compiled code finds this method by name and argument types, so both must agree with the call
    /// in Choose.
    /// </summary>
    private static void Expect(LuaStack stack, int least, int most)
    {
        var count = stack.Count;
        if (count < least || count > most)
            throw new LuaArgumentException(0, "");
    }

    /// <summary>
    /// Counts include the object. For an instance method (int a, int b = 0), first is 2 and one
    /// parameter is required, which gives 2 to 3; as a static method it gives 1 to 2.
    /// </summary>
    private static (int Least, int Most) CountOf(MethodBase method, int first)
    {
        var parameters = method.GetParameters();
        var required = parameters.Count(parameter => !parameter.IsOptional);
        // Lua hands the operand of a unary operator over twice.
        var most = method.Name == "op_UnaryNegation" ? 2 : parameters.Length;
        return (first - 1 + required, first - 1 + most);
    }

    private static IEnumerable<Expression> Arguments(MethodBase method, int first) =>
        method.GetParameters().Select((parameter, i) =>
        {
            var read = Read(parameter.ParameterType, first + i);
            if (!parameter.IsOptional) return read;

            // Whether an optional argument was given is known only at the call, so the test is
            // part of the compiled code.
            var isGiven = Expression.GreaterThanOrEqual(Expression.Property(Stack, nameof(LuaStack.Count)), Expression.Constant(first + i));
            return Expression.Condition(isGiven, read, Default(parameter));
        });

    /// <summary>
    /// A struct parameter with "= default" reports null, which can't be converted to it. The
    /// conversion in the other case serves types like int?, whose default is a plain int.
    /// </summary>
    private static Expression Default(ParameterInfo parameter) => parameter.DefaultValue is null or DBNull
        ? Expression.Default(parameter.ParameterType)
        : Expression.Convert(Expression.Constant(parameter.DefaultValue), parameter.ParameterType);

    private static Expression Read(Type type, int index) =>
        Expression.Call(Stack, nameof(LuaStack.Read), [type], Expression.Constant(index));

    private static Expression Self(Type type)
    {
        var expected = Expression.Constant(type);
        // A value type is changed where it lies, inside its box.
        if (type.IsValueType)
            return Expression.Unbox(Expression.Call(Stack, nameof(LuaStack.ReadBox), null, expected), type);

        // TypeAs gives null for an object of another class, and only then does RefuseSelf run. The
        // Convert merely gives both sides the same type.
        return Expression.Coalesce(
            Expression.TypeAs(Expression.Call(Stack, nameof(LuaStack.ReadSelf), null), type),
            Expression.Convert(Expression.Call(Stack, nameof(LuaStack.RefuseSelf), null, expected), type));
    }

    /// <summary>
    /// The static type of the expression, not that of the object at run time, picks the Push.
    /// </summary>
    private static Expression Push(Expression value) => value.Type == typeof(void)
        ? Expression.Block(value, PushNil())
        : Expression.Call(Stack, nameof(LuaStack.Push), [value.Type], value);

    private static Expression PushNil() => Expression.Call(Stack, nameof(LuaStack.PushNil), null);

    /// <summary>
    /// The void block drops the value of the last step, so that any list of steps fits an Action.
    /// </summary>
    private static Action<LuaStack> Compile(params Expression[] steps) =>
        Expression.Lambda<Action<LuaStack>>(Expression.Block(typeof(void), steps), Stack).Compile();

    private static bool TakesOnlyValues(MethodBase method) =>
        method.GetParameters().All(parameter => CanPass(parameter.ParameterType));

    /// <summary>
    /// Refs, pointers and ref structs such as Span can't be type arguments of Read and Push.
    /// </summary>
    private static bool CanPass(Type type) => type is { IsByRef: false, IsPointer: false, IsByRefLike: false };
}
