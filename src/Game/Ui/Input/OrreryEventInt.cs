/*
 * Gives the template event with an int argument a non-generic type.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class OrreryEventInt : TemplateEvent<int>;
