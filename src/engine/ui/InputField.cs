/*
 * Edits one line of text, held as a list of letters with a caret and an anchor between which the
 * chosen part lies. Keys come in through OnKey and end in MoveCaret, Insert or Delete; the last
 * two note a change, which Tell then shows and reports. Show copies the letters to the label,
 * scrolls it and places the caret, in that order, because the later steps measure the new content.
 * While the field is selected, OnUpdateSelected refreshes only the caret and the selection, for
 * the blinking.
 */
using System.Numerics;
using System.Text;

namespace Orveline.Engine.UI;

/// <summary>
/// A line that the player types into. Keys reach it while it is selected; Enter submits, Tab goes on to the
/// next control.
/// </summary>
public sealed class InputField : Selectable, IPointerClickHandler, IPotentialDragHandler, IDragHandler, IUpdateSelectedHandler, ISubmitHandler, IKeyHandler
{
    private const float BlinkSeconds = 0.53f;
    private const float CaretWidth = 2;

    /// <summary>
    /// Runes rather than chars, so that a character made of two chars counts once for the caret and
    /// the limit, and is never cut in half.
    /// </summary>
    private readonly List<Rune> _letters = [];
    private Image? _caret;
    private Image? _selection;
    private int _limit;
    /// <summary>
    /// The caret stands before the letter of this index; at the number of letters it stands behind
    /// the last.
    /// </summary>
    private int _position;
    /// <summary>
    /// The fixed end of the choice, on either side of the caret. Equal to the caret when nothing is
    /// chosen.
    /// </summary>
    private int _anchor;
    private double _blinkStart;
    private bool _isPassword;
    /// <summary>
    /// Set by Insert and Delete and cleared before each key, so that one key reports at most once
    /// and mere caret moves don't report.
    /// </summary>
    private bool _wasChanged;

    /// <summary>Called with the text after each change.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Called with the text when Enter is pressed.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Called with the text when the player leaves the field.</summary>
    public Action<string>? Ended { get; set; }

    /// <summary>Shows what is typed. Its parent cuts off what doesn't fit, when it has a <see cref="RectMask"/>.</summary>
    public Text? Label { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public SceneObject? Placeholder { get; set; }

    public Colour CaretColour { get; set; } = new(0.23f, 0.47f, 0.86f);

    public Colour SelectionColour { get; set; } = new(0.23f, 0.47f, 0.86f, 0.3f);

    /// <summary>Most characters allowed; 0 is without limit.</summary>
    public int Limit
    {
        get => _limit;
        set
        {
            _limit = value;
            // Does nothing unless the text is now too long: with 8 letters and a new limit of 5,
            // the setter puts in the first 5 and reports the change.
            Value = Value;
        }
    }

    /// <summary>Whether dots stand for the characters.</summary>
    public bool IsPassword
    {
        get => _isPassword;
        set
        {
            _isPassword = value;
            Show();
        }
    }

    public string Value
    {
        get => string.Concat(_letters);
        set
        {
            if (value == Value && (_limit <= 0 || _letters.Count <= _limit)) return;
            _letters.Clear();
            // The caret and anchor may still point behind the emptied list here; DeleteChosen,
            // called first by Insert, brings them back to 0.
            Insert(value ?? "");
            Tell();
        }
    }

    public bool IsEditing => EventSystem.Selected == Object;

    /// <summary>
    /// The same two ends in ascending order; the letter at End is no longer part of the choice.
    /// </summary>
    private (int Start, int End) Chosen => (Math.Min(_position, _anchor), Math.Max(_position, _anchor));

    /// <summary>Begins to take the keys, with the whole text chosen.</summary>
    public void Edit() => EventSystem.Select(Object);

    /// <summary>Takes the keys again, with the caret behind what is there.</summary>
    public void GoOn()
    {
        Edit();
        // Must follow Edit, which leaves the whole text chosen: the next key would replace it.
        MoveCaret(_letters.Count, isChoosing: false);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        // Read before the base call, after which the field may be newly selected. Shift extends a
        // choice only when the field was being edited already.
        var wasEditing = IsEditing;
        base.OnPointerDown(pointer);
        if (!IsEditing) return;
        MoveCaret(LetterUnder(pointer), isChoosing: wasEditing && Input.IsShiftDown);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.ClickCount == 2) ChooseAll();
    }

    public void OnPotentialDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnDrag(PointerEvent pointer)
    {
        if (IsEditing) MoveCaret(LetterUnder(pointer), isChoosing: true);
    }

    public override void OnSelect() => ChooseAll();

    /// <summary>
    /// The caret goes back to the start before Show, so that a long text is scrolled to its
    /// beginning again.
    /// </summary>
    public override void OnDeselect()
    {
        (_anchor, _position) = (0, 0);
        Show();
        Ended?.Invoke(Value);
    }

    public void OnSubmit() => Submitted?.Invoke(Value);

    public void OnUpdateSelected() => ShowCaret();

    bool IKeyHandler.Uses(Key key) =>
        key is Key.Left or Key.Right or Key.Home or Key.End or Key.Backspace or Key.Delete || key is >= Key.A and <= Key.Z;

    void IKeyHandler.OnKey(InputEvent input)
    {
        if (!IsInteractable) return;
        // Needed because setting Value from elsewhere leaves the flag set.
        _wasChanged = false;
        if (input.Kind == InputKind.Character) Insert(new Rune(input.Character).ToString());
        else Press(input.Key);
        if (_wasChanged) Tell();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    private void Press(Key key)
    {
        var isChoosing = Input.IsShiftDown;
        switch (key)
        {
            case Key.Left:
                // With a choice, an arrow without Shift only goes to its edge: with letters 2 to 5
                // chosen, Left puts the caret at 2 and Right at 5.
                MoveCaret(_position != _anchor && !isChoosing ? Chosen.Start : Step(-1), isChoosing);
                break;
            case Key.Right:
                MoveCaret(_position != _anchor && !isChoosing ? Chosen.End : Step(1), isChoosing);
                break;
            case Key.Home:
                MoveCaret(0, isChoosing);
                break;
            case Key.End:
                MoveCaret(_letters.Count, isChoosing);
                break;
            case Key.Backspace:
                Delete(-1);
                break;
            case Key.Delete:
                Delete(1);
                break;
            default:
                // Letters without Control do nothing here, since typed text comes as input of the
                // Character kind.
                if (Input.IsControlDown) PressCommand(key);
                break;
        }
    }

    private void PressCommand(Key key)
    {
        switch (key)
        {
            case Key.A:
                ChooseAll();
                break;
            // A password can be pasted into but neither copied nor cut.
            case Key.C when !_isPassword:
                Copy();
                break;
            case Key.X when !_isPassword:
                Copy();
                Delete(0);
                break;
            case Key.V:
                Insert(Device.Current.Clipboard);
                break;
        }
    }

    private void Copy()
    {
        var (start, end) = Chosen;
        // Without a choice the clipboard keeps what it had.
        if (end > start) Device.Current.Clipboard = string.Concat(_letters[start..end]);
    }

    private void ChooseAll()
    {
        (_anchor, _position) = (0, _letters.Count);
        Show();
    }

    /// <summary>One letter on, or with Control one word.</summary>
    private int Step(int direction)
    {
        var at = _position + direction;
        // A word begins where a space stands before a letter that is none. In "ab cd", Left with
        // Control from the end passes 4 and stops at 3; Right from the start stops there too.
        while (Input.IsControlDown && at > 0 && at < _letters.Count && !(Rune.IsWhiteSpace(_letters[at - 1]) && !Rune.IsWhiteSpace(_letters[at])))
            at += direction;
        // At either end of the text the step leads to -1 or one past the count, and is brought
        // back.
        return Math.Clamp(at, 0, _letters.Count);
    }

    private void MoveCaret(int to, bool isChoosing)
    {
        _position = Math.Clamp(to, 0, _letters.Count);
        // While choosing, the anchor stays behind and the choice stretches from it to the caret.
        if (!isChoosing) _anchor = _position;
        Show();
    }

    /// <summary>Puts text in place of what is chosen, as much as the limit allows.</summary>
    private void Insert(string text)
    {
        // Comes before the limit is checked, so that the chosen letters make room: with "hello", a
        // limit of 5 and 2 letters chosen, pasting "abc" puts in "ab".
        DeleteChosen();
        foreach (var character in text.EnumerateRunes())
        {
            if (_limit > 0 && _letters.Count >= _limit) break;
            // Keeps the text on one line: pasted line breaks and tabs drop out.
            if (Rune.IsControl(character)) continue;
            _letters.Insert(_position++, character);
        }

        _anchor = _position;
        _wasChanged = true;
    }

    private void Delete(int direction)
    {
        // With nothing chosen, the letter or word beside the caret becomes the choice and is
        // removed like any other. Control and Backspace behind "ab cd" take away "cd".
        if (_position == _anchor) _anchor = Step(direction);
        DeleteChosen();
        _wasChanged = true;
    }

    private void DeleteChosen()
    {
        // The text may have been replaced under the caret.
        var (start, end) = (Math.Min(Chosen.Start, _letters.Count), Math.Min(Chosen.End, _letters.Count));
        _letters.RemoveRange(start, end - start);
        _position = _anchor = start;
    }

    private void Tell()
    {
        // Shown first, so that whoever is told finds the label up to date.
        Show();
        Changed?.Invoke(Value);
    }

    /// <summary>
    /// Gives 0, the start of the text, when there is no label or no canvas to measure with.
    /// </summary>
    private int LetterUnder(PointerEvent pointer) =>
        Label?.Canvas is { } canvas ? Label.LayOut().NearestLetter(canvas.ScreenToLocal(Label.Rect, pointer.Position)) : 0;

    private void Show()
    {
        if (Placeholder.Exists()) Placeholder.SetActive(_letters.Count == 0);
        if (!Label.Exists()) return;

        // What players write is no markup.
        (Label.HasTags, Label.Wraps) = (false, false);
        // One dot for each letter, so that caret places measured on the label still match the
        // list.
        Label.Content = _isPassword ? new string('•', _letters.Count) : Value;
        // Starts the blinking anew, so that the caret is visible right after each key or move.
        _blinkStart = Time.Unscaled;
        KeepCaretVisible(Label);
        ShowCaret();
    }

    /// <summary>Moves a label that is longer than the field, so that the caret is seen.</summary>
    private void KeepCaretVisible(Text label)
    {
        if (label.Rect.Parent is not RectTransform window) return;
        var layout = label.LayOut();
        var caret = layout.CaretAt(_position).Top.X - label.Rect.LocalMin.X;
        var length = layout.CaretAt(_letters.Count).Top.X - label.Rect.LocalMin.X;
        var room = window.Width - 2 * CaretWidth;
        var shift = -label.Rect.AnchoredPosition.X;
        // Shift is how far the label lies to the left, and changes only as much as the caret
        // needs. With room for 100, a caret at 130 moves it from 0 to 30; going back to 20 then
        // moves it to 20.
        shift = Math.Clamp(shift, caret - room, Math.Max(0, caret));
        // Leaves no empty space at the right after deleting: a length of 110 in a room of 100
        // allows a shift of 10 at most.
        shift = Math.Clamp(shift, 0, Math.Max(0, length - room));
        label.Rect.AnchoredPosition = label.Rect.AnchoredPosition with { X = -shift };
    }

    private void ShowCaret()
    {
        if (!Label.Exists() || !IsActiveAndEnabled) return;
        // The bars are only hidden, and used again at the next editing.
        if (!IsEditing)
        {
            _caret?.Object.SetActive(false);
            _selection?.Object.SetActive(false);
            return;
        }

        _selection ??= AddBar("selection");
        _caret ??= AddBar("caret");
        (_selection.Colour, _caret.Colour) = (SelectionColour, CaretColour);

        var layout = Label.LayOut();
        var (top, height) = layout.CaretAt(_position);
        PlaceBar(_caret, top, CaretWidth, height);
        // Visible for the first half of each 1.06 seconds: shown at 0.3, hidden at 0.8, shown
        // again at 1.2.
        var isBlinkedOut = (Time.Unscaled - _blinkStart) % (2 * BlinkSeconds) > BlinkSeconds;
        _caret.Object.SetActive(!isBlinkedOut);

        var (start, end) = (layout.CaretAt(Chosen.Start).Top, layout.CaretAt(Chosen.End).Top);
        // The label doesn't wrap, so both ends lie on one line and a single bar covers the choice.
        PlaceBar(_selection, start, end.X - start.X, height);
        _selection.Object.SetActive(end.X > start.X);
    }

    private Image AddBar(string name)
    {
        // A child of the label, so that the bar moves along when the label is scrolled.
        var bar = new SceneObject(name, Label!.Object, isRect: true);
        // Places are counted from the label's pivot.
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax) = (Label.Rect.Pivot, Label.Rect.Pivot);
        // Top left, so that the bar reaches right and down from the point that CaretAt gives.
        bar.Rect.Pivot = new Vector2(0, 1);
        return bar.Add(new Image { IsRaycastTarget = false });
    }

    /// <summary>
    /// Both anchors of a bar are one point, so SizeDelta is its whole size.
    /// </summary>
    private static void PlaceBar(Image bar, Vector2 top, float width, float height)
    {
        bar.Rect.AnchoredPosition = top;
        bar.Rect.SizeDelta = new Vector2(width, height);
    }
}
