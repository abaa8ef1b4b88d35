using Zentor.Content.Building;

// Content ROOT: packs ROOT/content into ROOT/artifacts/content. The build calls it each time; see Content.csproj.
if (args is not [var root])
{
    Console.Error.WriteLine("usage: Content ROOT");
    return 2;
}

try
{
    return await Packer.Pack(root, Console.Out);
}
catch (Exception error)
{
    // In this form the build recognises an error that has no file and line.
    Console.Error.WriteLine($"Content : error : Packing broke off: {SourceFault.Describe(error)}");
    return 1;
}
