/*
 * Lets a Colour take another alpha through SetAlpha, which returns what WithAlpha gives.
 */
using Zentor.Engine;

namespace Zentor.Game.Services;

public static class ZOrreryExtensions
{
    public static Colour SetAlpha(this Colour colour, float alpha) => colour.WithAlpha(alpha);
}
