using Orveline.Content.Build;

// Makes and packs the game's content, where something has changed: orveline-content CONTENT-FOLDER OUTPUT-FOLDER [RELEASE-FOLDER]
if (args.Length is not (2 or 3))
{
    Console.Error.WriteLine("usage: orveline-content CONTENT-FOLDER OUTPUT-FOLDER [RELEASE-FOLDER]");
    return 1;
}

AllContent.Build(args[0], args[1], args.ElementAtOrDefault(2));
return 0;
