namespace Zentor.Battle;

/// <summary>A wait before the first use and between uses. The first question starts it.</summary>
public struct CoolDown
{
    public Fixed InitDuration;
    public Fixed CoolDownDuration;

    /// <summary>After how many waits it expires; 0 for never.</summary>
    public int LimitTimes;

    /// <summary>At the limit start over instead.</summary>
    public bool ResetOnExpired;

    public int CoolDownTimes;

    /// <summary>When the current wait began.</summary>
    public Fixed Timestamp;

    public CoolDownState Timing;

    public bool IsTimesUp(Fixed now)
    {
        switch (Timing)
        {
            case CoolDownState.Construct:
                Timestamp = now;
                Timing = CoolDownState.Initial;
                return InitDuration == Fixed.Zero;
            case CoolDownState.Initial:
                return now - Timestamp >= InitDuration;
            case CoolDownState.CoolDown:
                return now - Timestamp >= CoolDownDuration;
            default:
                return false;
        }
    }

    /// <param name="state">
    /// CoolDown after a use: it then counts the wait that is over, and expires at the limit. With another one the count begins anew.
    /// </param>
    public readonly CoolDown Reset(Fixed now, CoolDownState state)
    {
        CoolDown next = this;
        next.Timestamp = now;
        next.CoolDownTimes = 0;
        next.Timing = state == CoolDownState.Construct ? CoolDownState.Initial : state;
        if (state != CoolDownState.CoolDown)
            return next;

        next.CoolDownTimes = Timing switch
        {
            CoolDownState.Initial => 0,
            CoolDownState.CoolDown => CoolDownTimes + 1,
            _ => CoolDownTimes,
        };
        if (LimitTimes >= 1 && next.CoolDownTimes >= LimitTimes)
        {
            next.Timing = ResetOnExpired ? CoolDownState.Initial : CoolDownState.Expired;
            if (ResetOnExpired)
                next.CoolDownTimes = 0;
        }

        return next;
    }

    public readonly CoolDown SetDuration(Fixed duration) => this with { CoolDownDuration = duration };
}
