namespace Orveline.Testing;

/// <summary>A test that looks at a drawn picture. It needs a display, which ./test always has.</summary>
public sealed class DrawnFactAttribute : FactAttribute
{
    public DrawnFactAttribute()
    {
        if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))) Skip = "there is no display";
    }
}

/// <summary>The same with a table of cases.</summary>
public sealed class DrawnTheoryAttribute : TheoryAttribute
{
    public DrawnTheoryAttribute() => Skip = new DrawnFactAttribute().Skip;
}
