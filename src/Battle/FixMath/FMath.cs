namespace Zentor.Battle;

/// <summary>Geometry that belongs to no single type.</summary>
public static class FMath
{
    /// <summary>Exact at 180 degrees, where the product with <see cref="Fixed.Deg2Rad"/> is not.</summary>
    public static Fixed Deg2Rad(Fixed deg) => deg * Fixed.PI / (Fixed)180;

    /// <summary>Squared distance from a point to the segment s1-s2.</summary>
    public static Fixed DistanceSqr(FVector2 s1, FVector2 s2, FVector2 p)
    {
        Fixed length = (s1 - s2).sqrMagnitude;
        FVector2 way = p - s1;
        if (length != Fixed.Zero)
        {
            FVector2 along = s2 - s1;
            way = p - (s1 + along * Fixed.Clamp01(FVector2.Dot(way, along) / length));
        }

        return way.sqrMagnitude;
    }

    /// <summary>Squared distance between two segments.</summary>
    public static Fixed DistanceSqr(FVector2 S1P0, FVector2 S1P1, FVector2 S2P0, FVector2 S2P1)
    {
        FVector2 u = S1P1 - S1P0, v = S2P1 - S2P0, w = S1P0 - S2P0;
        Fixed a = FVector2.Dot(u, u), b = FVector2.Dot(u, v), c = FVector2.Dot(v, v);
        Fixed d = FVector2.Dot(u, w), e = FVector2.Dot(v, w);
        Fixed det = a * c - b * b;
        Fixed sN, sD = det, tN, tD = c; // each parameter as a fraction N / D

        if (det == Fixed.Zero)
        {
            sN = Fixed.Zero;
            sD = Fixed.One;
            tN = e;
        }
        else
        {
            sN = b * e - c * d;
            if (sN < Fixed.Zero)
            {
                sN = Fixed.Zero;
                tN = e;
            }
            else if (sN > det)
            {
                sN = det;
                tN = e + b;
            }
            else
            {
                tN = a * e - b * d;
                tD = det;
            }
        }

        if (tN < Fixed.Zero)
        {
            tN = Fixed.Zero;
            Nearest(-d);
        }
        else if (tN > tD)
        {
            tN = tD;
            Nearest(-d + b);
        }

        return (w + u * (sN / sD) - v * (tN / tD)).sqrMagnitude;

        void Nearest(Fixed m)
        {
            if (m < Fixed.Zero)
            {
                sN = Fixed.Zero;
            }
            else if (m > a)
            {
                sN = sD;
            }
            else
            {
                sN = m;
                sD = a;
            }
        }
    }

    /// <summary>Degrees, from a cosine that rounding may have pushed out of its range.</summary>
    internal static Fixed AngleFromCosine(Fixed cosine)
    {
        if (cosine.RawValue < -65535)
            cosine = -Fixed.One;
        return Fixed.Acos(Fixed.Min(cosine, Fixed.One)) * Fixed.Rad2Deg;
    }
}
