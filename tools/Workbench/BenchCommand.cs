using System.CommandLine;
using System.Globalization;

namespace Zentor.Workbench;

/// <summary>One command of the bench. Every class that derives from it is found by itself: add one by adding a file.</summary>
public abstract class BenchCommand : Command
{
    protected BenchCommand(string name, string purpose) : base(name, purpose) => SetAction(Run);

    /// <summary>Returns the exit code. Throw <see cref="CommandException"/> for a failure that one line explains.</summary>
    protected abstract int Run(ParseResult given);

    protected static Option<T> Number<T>(string name, T otherwise, string help) where T : struct, IParsable<T>
    {
        var option = new Option<T>(name) { Description = help, DefaultValueFactory = _ => otherwise };
        option.Validators.Add(given =>
        {
            if (given.Tokens is [{ Value: { Length: > 0 } value }] && !T.TryParse(value, CultureInfo.InvariantCulture, out _))
                given.AddError($"{value} is no number that {name} takes"); // PORT, for example, in a copied command
        });
        return option;
    }

    protected void Add(params Symbol[] taken)
    {
        foreach (Symbol one in taken)
        {
            if (one is Argument argument)
            {
                Arguments.Add(argument);
                continue;
            }

            var option = (Option)one;
            Options.Add(option);
            option.Validators.Add(given =>
            {
                if (given.Tokens.Any(token => token.Value.Length == 0)) // a variable of the shell that isn't set
                    given.AddError($"{option.Name} has no value");
            });
        }
    }
}
