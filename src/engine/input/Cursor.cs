namespace Orveline.Engine;

/// <summary>What the mouse pointer looks like.</summary>
internal enum CursorShape
{
    Arrow,

    /// <summary>A hand: this can be pressed.</summary>
    Hand,

    /// <summary>A bar between letters.</summary>
    Bar,

    /// <summary>A closed hand: it holds something.</summary>
    Fist,
}

/// <summary>Gives the mouse pointer its shape. The desktop draws it, so it never lags.</summary>
internal static unsafe class Cursor
{
    // Black, white and clear. Desktops have no common name for this one.
    private const string Fist = """
                        
            ##  ##  ##      
           #oo##oo##oo###   
           #oo##oo##oo#oo#  
           #ooo#ooo#oo#oo#  
         ###oooooooooooooo# 
        #oo#oooooooooooooo# 
        #oo#oooooooooooooo# 
        #oooooooooooooooo#  
         #ooooooooooooooo#  
          #oooooooooooooo#  
          #ooooooooooooo#   
           #oooooooooooo#   
            #ooooooooooo#   
            #oooooooooo#    
            ############    
        """;

    private static readonly nint[] Made = new nint[Enum.GetValues<CursorShape>().Length];
    private static CursorShape s_shown;
    private static int s_session;

    internal static void Show(CursorShape shape)
    {
        if (!Window.IsOpen) return;
        if (s_session != GraphicsSession.Number) Forget();
        if (shape == s_shown) return;

        s_shown = shape;
        if (Made[(int)shape] == 0) Made[(int)shape] = Make(shape);
        WindowLibrary.SetCursor(Window.Handle, Made[(int)shape]);
    }

    /// <summary>The cursors went with the window that they were made for.</summary>
    private static void Forget()
    {
        s_session = GraphicsSession.Number;
        Array.Clear(Made);
        s_shown = CursorShape.Arrow;
    }

    private static nint Make(CursorShape shape) => shape switch
    {
        CursorShape.Bar => WindowLibrary.MakeCursor(0x36002),
        CursorShape.Hand => WindowLibrary.MakeCursor(0x36004),
        CursorShape.Fist => MakeFist(),
        _ => WindowLibrary.MakeCursor(0x36001),
    };

    private static nint MakeFist()
    {
        var rows = Fist.Split('\n');
        var width = rows.Max(static row => row.Length);
        var pixels = new byte[4 * width * rows.Length];
        for (var y = 0; y < rows.Length; y++)
        {
            for (var x = 0; x < rows[y].Length; x++)
            {
                if (rows[y][x] == ' ') continue;
                var at = 4 * (y * width + x);
                if (rows[y][x] == 'o') pixels.AsSpan(at, 3).Fill(byte.MaxValue);
                pixels[at + 3] = byte.MaxValue;
            }
        }

        fixed (byte* data = pixels)
        {
            var picture = new WindowLibrary.Picture { Width = width, Height = rows.Length, Pixels = data };
            return WindowLibrary.MakeCursor(&picture, width / 2, rows.Length / 2);
        }
    }
}
