/*
 * Pins down how StringFilter masks listed words: one placeholder for each character, with upper
 * and lower case kept apart.
 */
namespace Orveline.Client.Tests.UI;

public class StringFilterTests
{
    [Theory]
    [InlineData("ab abc", "abcx", "***x")] // the longest word counts
    [InlineData("abc bcd", "abcd", "***d")] // what is masked isn't looked at again
    [InlineData("ab", "cabd ab AB a", "c**d ** AB a")]
    [InlineData("坏 a", "很坏 banana", "很* b*n*n*")]
    [InlineData("", "abc", "abc")]
    [InlineData("ab", "", "")]
    public void WordsAreMasked(string words, string text, string expected)
    {
        var filter = new StringFilter();
        filter.initStrings(words);
        Assert.Equal(expected, filter.filter(text));
    }

    [Fact]
    public void ListsAddUpWhateverSeparatesTheirWords()
    {
        var filter = new StringFilter { PlaceHolder = '#' };
        // The blank inside "t wo" is dropped, so the word is "two". The next call adds to this
        // list and doesn't replace it.
        filter.initStrings("one, t wo", ',');
        filter.initStrings("three");
        Assert.Equal("### ### ##### four", filter.filter("one two three four"));
    }
}
