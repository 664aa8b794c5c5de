/*
 * Opens the client's message box through MessagePanel.instance, reads the labels below
 * game.MessageBox and clicks its buttons. One test follows an answer that opens the next message,
 * the other closes a message without an answer.
 */
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

public class MessagePanelTests
{
    [Fact]
    public void ACallbackMayOpenTheNextMessage()
    {
        using var game = new ClientGame();
        var answers = new List<object?>();
        MessagePanel.instance.open("first", "", "", _ =>
        {
            answers.Add("yes");
            // Opened while the first click is still being handled, so ending that click must not
            // close the box again.
            MessagePanel.instance.open("second", "Title", "Go", answers.Add, true, "", answers.Add);
        }, false, "", null);

        // Empty title and button texts are replaced by the default ones, and the false above hides
        // the "no" button.
        Assert.Equal("first, text tishi, text comfirm", Texts("content", "title", "yesText"));
        Assert.False(game.MessageBox.Child("no")!.IsActive);

        Click("yes");
        Assert.Equal("second, Title, Go, text quxiao", Texts("content", "title", "yesText", "noText"));

        Click("no");
        // The "no" callback of the second message is handed false; the first callback ignores its
        // argument and adds "yes" itself.
        Assert.Equal(["yes", false], answers);
        Assert.False(game.MessageBox.IsActive);

        string Texts(params string[] names) =>
            string.Join(", ", names.Select(name => game.MessageBox.Child(name)!.Get<Text>()!.Content));

        void Click(string button)
        {
            FakeInput.Click(game.MessageBox.Child(button)!);
            game.Play();
        }
    }

    [Fact]
    public void ClosingAnswersNothing()
    {
        using var game = new ClientGame();
        // Both callbacks fail the test, so closing may count neither as yes nor as no.
        MessagePanel.instance.open("lost", "", "", _ => Assert.Fail("called"), true, "", _ => Assert.Fail("called"));

        MessagePanel.instance.close();

        Assert.False(game.MessageBox.IsActive);
    }
}
