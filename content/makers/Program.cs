using Orveline.Content.Build;

// Makes and packs the game's content, where something has changed: orveline-content CONTENT-FOLDER OUTPUT-FOLDER
if (args.Length != 2)
{
    Console.Error.WriteLine("usage: orveline-content CONTENT-FOLDER OUTPUT-FOLDER");
    return 1;
}

AllContent.Build(args[0], args[1]);
return 0;
