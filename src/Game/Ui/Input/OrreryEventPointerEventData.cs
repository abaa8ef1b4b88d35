/*
 * Gives the template event with a pointer argument a non-generic type, which the gesture and
 * forwarder components declare.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class OrreryEventPointerEventData : TemplateEvent<PointerEvent>;
