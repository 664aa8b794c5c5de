using System.Globalization;
using System.Numerics;

namespace Orveline.Client.Framework;

/// <summary>
/// A number that doesn't stand in memory as it is, so that a memory search can't find it. In
/// expressions it behaves like the plain number; the result is masked again.
/// </summary>
/// <typeparam name="TSelf">The masked type itself.</typeparam>
/// <typeparam name="TNumber">The number that it stands for.</typeparam>
public abstract class MaskedNumber<TSelf, TNumber>
    where TSelf : MaskedNumber<TSelf, TNumber>, new()
    where TNumber : struct, INumber<TNumber>
{
    /// <summary>The plain number. Each read may change how it is stored.</summary>
    protected abstract TNumber Value { get; set; }

    public static implicit operator TNumber(MaskedNumber<TSelf, TNumber> masked) => masked.Value;

    public static TSelf operator +(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => Mask(a.Value + b.Value);
    public static TSelf operator +(MaskedNumber<TSelf, TNumber> a, Operand b) => Mask(a.Value + b.Value);
    public static TSelf operator +(Operand a, MaskedNumber<TSelf, TNumber> b) => Mask(a.Value + b.Value);

    public static TSelf operator -(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => Mask(a.Value - b.Value);
    public static TSelf operator -(MaskedNumber<TSelf, TNumber> a, Operand b) => Mask(a.Value - b.Value);
    public static TSelf operator -(Operand a, MaskedNumber<TSelf, TNumber> b) => Mask(a.Value - b.Value);

    public static TSelf operator *(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => Mask(a.Value * b.Value);
    public static TSelf operator *(MaskedNumber<TSelf, TNumber> a, Operand b) => Mask(a.Value * b.Value);
    public static TSelf operator *(Operand a, MaskedNumber<TSelf, TNumber> b) => Mask(a.Value * b.Value);

    public static TSelf operator /(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => Mask(Divide(a.Value, b.Value));
    public static TSelf operator /(MaskedNumber<TSelf, TNumber> a, Operand b) => Mask(Divide(a.Value, b.Value));
    public static TSelf operator /(Operand a, MaskedNumber<TSelf, TNumber> b) => Mask(Divide(a.Value, b.Value));

    public static TSelf operator %(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => Mask(Remainder(a.Value, b.Value));
    public static TSelf operator %(MaskedNumber<TSelf, TNumber> a, Operand b) => Mask(Remainder(a.Value, b.Value));
    public static TSelf operator %(Operand a, MaskedNumber<TSelf, TNumber> b) => Mask(Remainder(a.Value, b.Value));

    public static bool operator ==(MaskedNumber<TSelf, TNumber>? a, MaskedNumber<TSelf, TNumber>? b) =>
        a is null || b is null ? ReferenceEquals(a, b) : a.Value == b.Value;
    public static bool operator ==(MaskedNumber<TSelf, TNumber> a, Operand b) => a.Value == b.Value;
    public static bool operator ==(Operand a, MaskedNumber<TSelf, TNumber> b) => a.Value == b.Value;

    public static bool operator !=(MaskedNumber<TSelf, TNumber>? a, MaskedNumber<TSelf, TNumber>? b) => !(a == b);
    public static bool operator !=(MaskedNumber<TSelf, TNumber> a, Operand b) => a.Value != b.Value;
    public static bool operator !=(Operand a, MaskedNumber<TSelf, TNumber> b) => a.Value != b.Value;

    public static bool operator >(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => a.Value > b.Value;
    public static bool operator >(MaskedNumber<TSelf, TNumber> a, Operand b) => a.Value > b.Value;
    public static bool operator >(Operand a, MaskedNumber<TSelf, TNumber> b) => a.Value > b.Value;

    public static bool operator <(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => a.Value < b.Value;
    public static bool operator <(MaskedNumber<TSelf, TNumber> a, Operand b) => a.Value < b.Value;
    public static bool operator <(Operand a, MaskedNumber<TSelf, TNumber> b) => a.Value < b.Value;

    public static bool operator >=(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => a.Value >= b.Value;
    public static bool operator >=(MaskedNumber<TSelf, TNumber> a, Operand b) => a.Value >= b.Value;
    public static bool operator >=(Operand a, MaskedNumber<TSelf, TNumber> b) => a.Value >= b.Value;

    public static bool operator <=(MaskedNumber<TSelf, TNumber> a, MaskedNumber<TSelf, TNumber> b) => a.Value <= b.Value;
    public static bool operator <=(MaskedNumber<TSelf, TNumber> a, Operand b) => a.Value <= b.Value;
    public static bool operator <=(Operand a, MaskedNumber<TSelf, TNumber> b) => a.Value <= b.Value;

    public override bool Equals(object? obj) => obj is TSelf other && Value == other.Value;

    /// <summary>The plain value's: the stored form changes with every read.</summary>
    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>Changes the operand itself, also where others hold it, and gives a new number of the same value.</summary>
    protected static TSelf Step(TSelf masked, TNumber change)
    {
        masked.Value += change;
        return Mask(masked.Value);
    }

    private static TSelf Mask(TNumber value) => new() { Value = value };

    // The special cases hold for whole numbers: these would throw, and a fight must not stop for them.
    private static TNumber Divide(TNumber a, TNumber b)
    {
        if (!IsWhole) return a / b;
        if (TNumber.IsZero(b)) return TNumber.Zero;
        return IsMinusOne(b) ? TNumber.Zero - a : a / b;
    }

    private static TNumber Remainder(TNumber a, TNumber b)
    {
        if (!IsWhole) return a % b;
        if (TNumber.IsZero(b)) return a;
        return IsMinusOne(b) ? TNumber.Zero : a % b;
    }

    private static bool IsWhole => typeof(TNumber) != typeof(float);

    private static bool IsMinusOne(TNumber value) => TNumber.IsNegative(value) && value + TNumber.One == TNumber.Zero;

    /// <summary>A plain number beside a masked one, converted to what the masked one holds.</summary>
    public readonly struct Operand
    {
        internal readonly TNumber Value;

        private Operand(TNumber value) => Value = value;

        public static implicit operator Operand(int value) => new(TNumber.CreateTruncating(value));

        public static implicit operator Operand(uint value) => new(TNumber.CreateTruncating(value));

        public static implicit operator Operand(long value) => new(TNumber.CreateTruncating(value));

        public static implicit operator Operand(float value)
        {
            // An unsigned number takes the bits of a negative one, as it does with an int beside it.
            var negativeBits = value < 0 && typeof(TNumber) == typeof(uint);
            return new Operand(negativeBits ? TNumber.CreateTruncating((long)value) : TNumber.CreateSaturating(value));
        }
    }
}

/// <summary>A masked whole number: the value combined with a random key that changes with every read.</summary>
public abstract class MaskedInteger<TSelf, TNumber> : MaskedNumber<TSelf, TNumber>
    where TSelf : MaskedInteger<TSelf, TNumber>, new()
    where TNumber : struct, IBinaryInteger<TNumber>
{
    public TNumber data { get; private set; }

    public TNumber key { get; private set; }

    protected override TNumber Value
    {
        get
        {
            var value = data ^ key;
            Value = value;
            return value;
        }
        set
        {
            data = value;
            code();
        }
    }

    /// <summary>Masks the plain value in <see cref="data"/>.</summary>
    public void code()
    {
        key = DrawKey();
        data ^= key;
    }

    /// <summary>Leaves the plain value in <see cref="data"/>, until <see cref="code"/> masks it again.</summary>
    public void decode()
    {
        data ^= key;
    }

    protected abstract TNumber DrawKey();
}

/// <summary>A masked int.</summary>
public sealed class Eint : MaskedInteger<Eint, int>
{
    public Eint() : this(0)
    {
    }

    public Eint(int value) => Value = value;

    public static implicit operator Eint(int value) => new(value);

    public static Eint operator ++(Eint masked) => Step(masked, 1);

    public static Eint operator --(Eint masked) => Step(masked, -1);

    protected override int DrawKey() => Random.Shared.Next(1, 1_000_000);
}

/// <summary>A masked uint.</summary>
public sealed class Euint : MaskedInteger<Euint, uint>
{
    public Euint() : this(0)
    {
    }

    public Euint(uint value) => Value = value;

    public static implicit operator Euint(uint value) => new(value);

    public static Euint operator ++(Euint masked) => Step(masked, 1);

    public static Euint operator --(Euint masked) => Step(masked, uint.MaxValue);

    protected override uint DrawKey() => (uint)(1 + Random.Shared.NextSingle() * uint.MaxValue);
}

/// <summary>A masked long.</summary>
public sealed class Elong : MaskedInteger<Elong, long>
{
    public Elong() : this(0)
    {
    }

    public Elong(long value) => Value = value;

    public static implicit operator Elong(long value) => new(value);

    public static Elong operator ++(Elong masked) => Step(masked, 1);

    public static Elong operator --(Elong masked) => Step(masked, -1);

    protected override long DrawKey() => (long)(1 + Random.Shared.NextSingle() * long.MaxValue);
}

/// <summary>A masked float: its bytes stand in a buffer behind a random number.</summary>
public sealed class Efloat : MaskedNumber<Efloat, float>
{
    private readonly ByteBuffer buffer = new();

    public Efloat() : this(0)
    {
    }

    public Efloat(float value)
    {
        data = value;
        code();
    }

    public float data
    {
        get
        {
            buffer.resetPosition();
            buffer.ReadInt();
            return buffer.ReadFloat();
        }
        set
        {
            buffer.resetPosition();
            buffer.WriteInt(DrawKey());
            buffer.WriteFloat(value);
        }
    }

    public int key { get; private set; }

    protected override float Value
    {
        get => data;
        set => data = value;
    }

    public static implicit operator Efloat(float value) => new(value);

    public static Efloat operator ++(Efloat masked) => Step(masked, 1);

    public static Efloat operator --(Efloat masked) => Step(masked, -1);

    public void code()
    {
        key = DrawKey();
    }

    public void decode()
    {
    }

    public void cover()
    {
    }

    private static int DrawKey() => Random.Shared.Next(1, 1_000_000);
}
