namespace Orveline.Client;

/// <summary>Numbers of the languages. The table of texts has a third column too, which no language uses.</summary>
public enum LanguageType
{
    SIMLIFIEDCHINESE = 1,
    TRADITIONALCHINESE = 2,
    ENGLISH = 4,
}
