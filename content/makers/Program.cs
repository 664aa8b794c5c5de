using Orveline.Content.Build;
using Orveline.Content.Models;
using Orveline.Content.Pictures;
using Orveline.Content.Sound;

// Makes and packs the game's content, where something has changed: orveline-content CONTENT-FOLDER OUTPUT-FOLDER
if (args.Length != 2)
{
    Console.Error.WriteLine("usage: orveline-content CONTENT-FOLDER OUTPUT-FOLDER");
    return 1;
}

// After each maker the folders of its code.
var build = new ContentBuild(args[0], args[1]);
build.Make("models", ModelsMaker.Make, "models", "pictures");
build.Make("pictures", PicturesMaker.Make, "pictures");
build.Make("sound", SoundMaker.Make, "sound");
build.Pack();
return 0;
