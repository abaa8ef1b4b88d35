/*
 * Checks the content in this process: reflection turns each check class into a test case of its
 * own, and a faulty template in a temporary folder shows that faults are reported with file and
 * line.
 */
using Zentor.Workbench.Checks;

namespace Zentor.Journeys.Tests;

[Collection(nameof(InThisProcess))]
public sealed class ContentTests
{
    /// <summary>
    /// A new ICheck class in that assembly joins by itself, but Activator needs it concrete and
    /// with a parameterless constructor.
    /// </summary>
    public static TheoryData<Type> Checks() =>
        [.. typeof(ICheck).Assembly.GetTypes().Where(type => type is { IsClass: true } && type.IsAssignableTo(typeof(ICheck)))];

    /// <summary>Runs the checks of "workbench check".</summary>
    [Theory, MemberData(nameof(Checks))]
    public void The_content_is_sound(Type check) => Assert.Empty(((ICheck)Activator.CreateInstance(check)!).Faults());

    [Fact]
    public void A_broken_template_is_named_with_its_line()
    {
        string sources = Directory.CreateTempSubdirectory("zentor-check").FullName;
        Directory.CreateDirectory(Path.Combine(sources, "templates"));
        string file = Path.Combine(sources, "templates", "broken.xml");
        // The image stands on the second line, hence the "(2)" expected below.
        File.WriteAllText(file, "<Panel>\n  <Image sprite=\"kit/icon-nothing\"/>\n</Panel>");
        string fault = Assert.Single(new Templates(sources).Faults());
        Assert.EndsWith("broken.xml(2): sprite: there is no Sprite 'kit/icon-nothing'", fault);
        Directory.Delete(sources, recursive: true);
    }
}
