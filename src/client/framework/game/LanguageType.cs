namespace Orveline.Client;

/// <summary>Numbers of the first languages; <see cref="Language"/> knows them all.</summary>
public enum LanguageType
{
    SIMLIFIEDCHINESE = 1,
    TRADITIONALCHINESE = 2,
    ENGLISH = 4,
}
