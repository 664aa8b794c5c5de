using Orveline.Content.Pictures;

if (args.Length != 1)
{
    Console.Error.WriteLine("usage: orveline-content OUTPUT-FOLDER");
    return 1;
}

var output = args[0];
PicturesMaker.Make(output);
return 0;
