/*
 * Runs two independent displays: a floating line placed from the finger's position, and a window
 * with icon, texts and stars. Both ways to show the window go through Open, which starts the
 * "show" timeline, and then fill in the texts and stars; SetUnlock is a separate call after that.
 * HideWindowTooltip plays "hide" and switches the window off only if no other was opened
 * meanwhile, which _shown and _isHiding keep track of.
 */
using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>Shows explanations of items: a line beside the finger during a long press, and a small window after a tap.</summary>
public sealed class TooltipManager : IMonoSingleton<TooltipManager>
{
    /// <summary>
    /// Size of a star as a share of this object's own size: 1000 by 500 gives stars of 200 by 100.
    /// </summary>
    private const float StarShare = 0.2f;

    [FromTemplate] private readonly RectTransform _controlRect = null!;
    [FromTemplate] private readonly UIText _tooltip = null!;

    /// <summary>Seconds in which the line follows the finger.</summary>
    [FromTemplate] private readonly float _smoothTime = 0.3f;

    [FromTemplate] private readonly RectTransform _windowRect = null!;
    [FromTemplate] private readonly TimelineController _effectController = null!;
    [FromTemplate] private readonly UIImage _icon = null!;
    [FromTemplate] private readonly UIImage _frame = null!;

    /// <summary>Frames from common to legendary.</summary>
    [FromTemplate] private readonly Sprite[] _frames = null!;

    [FromTemplate] private readonly UIText _iconName = null!;
    [FromTemplate] private readonly UIText _iconDesc = null!;
    [FromTemplate] private readonly RectTransform _unlockRect = null!;
    [FromTemplate] private readonly UIText _unlockDesc = null!;
    [FromTemplate] private readonly SceneObject[] _stars = null!;

    /// <summary>Distance between finger and line.</summary>
    [FromTemplate] private readonly Vector2 _OffsetPos = new(30, 50);

    /// <summary>Distance to the screen's upper edge below which the line is shown under the finger.</summary>
    [FromTemplate] private readonly float _NewCenterPosY = 156;

    /// <summary>Distance to keep free at the sides of the screen.</summary>
    [FromTemplate] private readonly float _ToolTipsSpacing = 10;

    private RectTransform _rectTransform = null!;
    /// <summary>
    /// Half the root canvas's size, read once in Init. Only X is used, to choose the side of the
    /// line.
    /// </summary>
    private Vector2 _centerPos;
    private Tween? _repositionTweener;
    private int _shown; // counts the windows, so that the end of an older one doesn't hide the newer
    /// <summary>
    /// True from the start of a hide until it completes or the next window opens.
    /// </summary>
    private bool _isHiding;

    public bool IsWindowShown => _windowRect.Object.ActiveSelf;

    public void ShowWindowTooltip(long designID)
    {
        if (designID <= 0)
            return;
        Open(designID);
        ZContentCollection content = ZContentManager.Assets;
        Design.AllDataSheet sheets = ZentorDocument.Instance!;
        int stars = 0;
        switch (ZUtility.GetDesignType(designID))
        {
            // The guarded cases must stay above the plain ones, as cases are tested in order. They
            // keep unknown numbers away from the lookups below.
            case ZUtility.DesignType.AirplaneSkin when !sheets.AirplaneSkins.ContainsKey(designID):
            case ZUtility.DesignType.Airplane when !sheets.Airplanes.ContainsKey(designID):
                Log.Error($"[RewardItem] Invalid Airplane ID {designID}");
                return;
            case ZUtility.DesignType.AirplaneSkin:
                Say(content.GetAircraftSkin(designID).Name, content.GetAircraftSkin(designID).Description);
                break;
            case ZUtility.DesignType.Airplane:
                stars = (int)sheets.Airplanes[designID].Star;
                Say(content.GetAircraft(designID).Name, content.GetAircraft(designID).Description);
                break;
            case ZUtility.DesignType.Upgrade:
                Say(content.GetUpgrade(designID).Name, content.GetUpgrade(designID).Description);
                break;
            case ZUtility.DesignType.Wingman:
                Say(content.GetWingman(designID).Name, "");
                break;
            case ZUtility.DesignType.Item:
                Say(content.GetItem(designID).Name, ZUtility.DescribeItem(designID));
                break;
        }

        // Kinds without stars pass 0, which also removes the stars of the previous item.
        SetStars(stars);
    }

    /// <summary>Explains an item with the caller's own texts.</summary>
    public void ShowWindowTooltip(long designID, string message, string description)
    {
        if (designID <= 0)
            return;
        Open(designID);
        SetStars(0);
        Say(message, description);
    }

    /// <summary>Adds a hint how to get the item; below 1 for none.</summary>
    public void SetUnlock(long unlockId)
    {
        if (unlockId < 1)
        {
            _unlockRect.Object.SetActive(false);
            return;
        }

        string hint = ZUtility.GetUnlockHint(unlockId);
        if (hint.Length == 0)
            return;
        _unlockDesc.Text = hint;
        _unlockRect.Object.SetActive(true);
    }

    [BoundInTemplate]
    public async Task HideWindowTooltip()
    {
        // Remembers which window is being hidden. If it is number 3 and a tap opens number 4
        // during the timeline, the numbers differ and the new window stays.
        int shown = _shown;
        _isHiding = true;
        await _effectController.Play("hide");
        if (shown != _shown)
            return;
        _isHiding = false;
        _windowRect.Object.SetActive(false);
        _unlockRect.Object.SetActive(false);
    }

    public void SetStars(int num)
    {
        // Goes through the whole array, so that stars from an earlier, higher number are switched
        // off; a number above the array's length shows them all.
        for (int i = 0; i < _stars.Length; i++)
        {
            _stars[i].SetActive(i < num);
            if (i < num)
                _stars[i].Rect.Size = _rectTransform.Size * StarShare;
        }
    }

    public void SetDesc(string msg)
    {
        _iconDesc.Object.SetActive(msg.Length > 0);
        _iconDesc.Text = msg;
    }

    /// <param name="pos">Position of the finger on the screen.</param>
    public void ShowFloatingTooltip(string msg, Vector2 pos)
    {
        _controlRect.Object.SetActive(true);
        // A tween left from the last drag would pull the line away from its new place.
        _repositionTweener?.Kill();
        _repositionTweener = null;
        if (msg.Length == 0)
            return;
        _tooltip.Text = msg;
        // The placement reads the line's size, which must already fit the new text.
        UILayout.Rebuild(_controlRect.Object);
        SetFloatingPosition(pos, false);
    }

    /// <summary>Places the line beside the finger, on the side with more room.</summary>
    public void SetFloatingPosition(Vector2 position, bool smooth)
    {
        if (!_controlRect.Object.ActiveSelf)
            return;
        Vector2 size = _controlRect.Size;
        // Minus means left of or below the finger, plus right of or above it. The halves serve
        // twice: doubled they give the direction of the offset, and as they are they move the line
        // by half its size.
        var side = new Vector2(position.X > _centerPos.X ? -0.5f : 0.5f, position.Y > Screen.Height - _NewCenterPosY ? -0.5f : 0.5f);
        Vector2 corner = position + side * 2 * _OffsetPos;
        // The corner is the line's end near the finger, from which the line extends to the chosen
        // side. On a screen 1000 wide, a line of 600 with its corner at 480 would reach 1080, so
        // the corner moves to 1000 - 600 - 10 = 390. The left side mirrors this.
        if (side.X > 0 && corner.X + size.X > Screen.Width)
            corner.X = Screen.Width - size.X - _ToolTipsSpacing;
        else if (side.X < 0 && corner.X - size.X < 0)
            corner.X = size.X + _ToolTipsSpacing;

        Vector2 target = _rectTransform.ScreenToLocal(corner) + size * side;
        if (!smooth || _smoothTime <= 0)
        {
            _controlRect.AnchoredPosition = target;
            return;
        }

        // Each drag event replaces the running tween with one that starts from where the line is
        // now.
        _repositionTweener?.Kill();
        _repositionTweener = _controlRect.MoveTo(target, _smoothTime).Unscaled();
    }

    public void HideFloatingTooltip() => _controlRect.Object.SetActive(false);

    protected override void Init()
    {
        _rectTransform = Rect;
        _centerPos = Canvas.RootOf(this).Size / 2;
        HideAll();
        this.Listen(EGameEvent.GAME_RESTART, HideAll); // or it would lie over the title
    }

    private void HideAll()
    {
        _controlRect.Object.SetActive(false);
        _windowRect.Object.SetActive(false);
        _unlockRect.Object.SetActive(false);
    }

    /// <summary>
    /// Raises _shown so that a hide still in progress leaves this window alone. The timeline and
    /// the icon aren't awaited, so the caller can fill in the texts at once.
    /// </summary>
    private void Open(long designID)
    {
        _shown++;
        if (_isHiding)
            _unlockRect.Object.SetActive(false); // removes the hint of the previous item
        _isHiding = false;
        _windowRect.Object.SetActive(true);
        _effectController.Play("show").Forget("show");
        _frame.Sprite = ZUtility.FrameOf(designID, _frames);
        ZUtility.SetImageAsync(_icon, designID).Forget();
    }

    private void Say(string name, string description)
    {
        _iconName.Text = name;
        SetDesc(description);
    }
}
