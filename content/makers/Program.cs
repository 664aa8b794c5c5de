using Orveline.Content.Models;
using Orveline.Content.Pictures;
using Orveline.Content.Sound;

// Makes the game's content by code: orveline-content OUTPUT-FOLDER
if (args.Length != 1)
{
    Console.Error.WriteLine("usage: orveline-content OUTPUT-FOLDER");
    return 1;
}

var output = args[0];
ModelsMaker.Make(output);
PicturesMaker.Make(output);
SoundMaker.Make(output);
return 0;
