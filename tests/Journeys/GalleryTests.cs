/*
 * Runs the "drive" command in this process instead of through DrivenGame, on the gallery template,
 * and expects exit code 0. The display has to be in use before the command starts.
 */
using Zentor.Workbench.Commands;

namespace Zentor.Journeys.Tests;

[Collection(nameof(InThisProcess))]
public sealed class GalleryTests
{
    [Fact]
    public void Hands_reach_every_kind_of_widget()
    {
        using TestDisplay display = new TestDisplay().Use();
        string shots = Directory.CreateTempSubdirectory("zentor-drive").FullName;
        string script = Path.Combine(AppContext.BaseDirectory, "Scripts", "gallery.txt");
        string[] arguments = [script, "--template", "gallery", "--shots", shots, "--size", "450x800"];
        Assert.Equal(0, new DriveCommand().Parse(arguments).Invoke());
        Directory.Delete(shots, recursive: true);
    }
}
