/*
 * Steps with which a tutorial script stages a conversation on the shared UIChat.Instance, which
 * has to exist before they run. The setup step adds the people under numbers from 1, and later
 * steps name a person by that number, so it has to come first. Steps that take time override
 * StartAsync and return a task, while those that only switch something do it in FirstDo. The two
 * abstract bases settle what is waited for and leave the call on UIChat to their subclasses.
 */
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>Adds the people of a conversation, numbered from 1 in their order.</summary>
public sealed class GuideExecutionChatSetup : GuideAsyncExecution
{
    public sealed class ChatCharacterInfo
    {
        /// <summary>
        /// Decides which fields Add reads: ID takes name and portrait from the pilot's content, the
        /// other two take the name from nameID and the picture from sprite or portraitObject.
        /// </summary>
        public enum Type
        {
            /// <summary>Number of a pilot; 0 for a narrator.</summary>
            ID,
            Sprite,
            PortraitObject,
        }

        [FromTemplate] internal readonly Type infoType = Type.ID;
        [FromTemplate] internal readonly CharacterType characterType = CharacterType.Left;
        [FromTemplate, Names(Named.Pilot)] internal readonly long ID = 0;
        /// <summary>
        /// Chooses the full instead of the half portrait. Only read for a pilot, that is for the
        /// type ID with a number above 0.
        /// </summary>
        [FromTemplate] internal readonly bool useFull = false;
        [FromTemplate] internal readonly Sprite? sprite = null;
        [FromTemplate] internal readonly Template? portraitObject = null;
        [FromTemplate, Names(Named.Text)] internal readonly long nameID = 0;
    }

    [FromTemplate] private readonly List<ChatCharacterInfo> characters = [];
    [FromTemplate] private readonly Texture? BagroundImage = null;
    [FromTemplate] private readonly Template? BackgroundObject = null;
    [FromTemplate] private readonly bool ShowMask = true;

    /// <summary>False hides the buttons for skipping and automatic play. A tap still shows the next text.</summary>
    [FromTemplate] private readonly bool ShowTools = true;

    public int CharacterCount => characters.Count;

    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        UIChat chat = UIChat.Instance!;
        await chat.SetBackground(BagroundImage, 0);
        chat.SetBackground(BackgroundObject);
        chat.ShowMask(ShowMask);
        chat.HasTools = ShowTools;
        // One after the other, since adding a pilot may have to wait for the portrait. The people
        // so arrive in the order of the list, after background and mask are set.
        for (int i = 0; i < characters.Count; i++)
            await AddCharacter(i);
    }

    /// <param name="index">Place in the list, from 0.</param>
    public Task AddCharacter(int index) => Add(UIChat.Instance!, index + 1, characters[index]);

    /// <summary>
    /// Here the index is the number in the conversation, from 1, not the place in the list:
    /// characters[0] arrives as 1.
    /// </summary>
    private static async Task Add(UIChat chat, int index, ChatCharacterInfo info)
    {
        if (info.infoType == ChatCharacterInfo.Type.PortraitObject)
        {
            await chat.AddCharacter(index, info.characterType, LocalizationManager.Get(info.nameID), info.portraitObject);
        }
        else if (info.infoType == ChatCharacterInfo.Type.Sprite)
        {
            await chat.AddCharacter(index, info.characterType, LocalizationManager.Get(info.nameID), info.sprite);
        }
        else if (info.ID <= 0)
        {
            // The cast picks the overload that takes a Sprite; a bare null would fit the one for a
            // Template, too.
            await chat.AddCharacter(index, info.characterType, "", (Sprite?)null);
        }
        else
        {
            // The name comes from the pilot's content, so nameID has no effect in this case.
            ZWingmanContent pilot = ZContentManager.Assets.GetWingman(info.ID);
            await chat.AddCharacter(index, info.characterType, pilot.Name,
                await ZUtility.GetCachedSprite(info.useFull ? pilot.FullPortraitImageAddr : pilot.HalfPortraitImageAddr));
        }
    }
}

/// <summary>Shows one line of a conversation, until the player has read it.</summary>
public sealed class GuideExecutionChatTalk : GuideAsyncExecution
{
    /// <summary>
    /// Number from the setup step, so 1 is the first person of its list.
    /// </summary>
    [FromTemplate, Names(Named.ChatCharacter)] private readonly int CharacterIndex = 1;
    [FromTemplate, Names(Named.Text)] private readonly long ChatStringID = 0;

    /// <summary>Seconds in which the speaker moves forward.</summary>
    [FromTemplate] private readonly float AnimateTime = 0;

    /// <summary>Chinese characters a second; three Latin letters count as one character.</summary>
    [FromTemplate] private readonly int Speed = 10;

    /// <summary>Mood of the speaker.</summary>
    [FromTemplate] private readonly UIChatCharacter.Mood Mood = UIChatCharacter.Mood.Calm;

    /// <summary>True when the conversation ends with this line.</summary>
    [FromTemplate] private readonly bool LastTalk = false;

    /// <summary>
    /// Sets the speaker and the hint before the text starts, then lasts until UIChat reports the
    /// text as finished. Only the last line hides the conversation; after others it stays open for
    /// the next step.
    /// </summary>
    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        UIChat chat = UIChat.Instance!;
        chat.SetTalkingCharacter(CharacterIndex, AnimateTime, Mood);
        chat.ShowNextHintWhenFinished = !LastTalk;
        // Not awaited, because the end of the step depends on IsChatFinished below and not on this
        // task. The mood Low halves the speed in whole numbers: 10 becomes 5, and 5 becomes 2.
        chat.Show(GameStringParser.Parse(LocalizationManager.Get(ChatStringID)),
            Mood == UIChatCharacter.Mood.Low ? Speed / 2 : Speed).Forget();
        await Wait.Until(() => chat.IsChatFinished, token);
        if (LastTalk)
            await chat.Hide();
    }
}

/// <summary>Base of steps that fade out a part of the conversation. Without further lines the rest fades, too.</summary>
public abstract class GuideExecutionChatHide : GuideAsyncExecution
{
    [FromTemplate] private readonly float fadeTime = 0.5f;
    [FromTemplate] private readonly bool hideWhenFinish = true;

    /// <summary>
    /// Sealed, so that a subclass only chooses what fades. Hide is called after FadeOut has ended,
    /// otherwise the rest would begin to go during the fade. Set hideWhenFinish to false if more
    /// lines follow.
    /// </summary>
    public sealed override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        await FadeOut(UIChat.Instance!, fadeTime);
        if (hideWhenFinish)
            await UIChat.Instance!.Hide();
    }

    protected abstract Task FadeOut(UIChat chat, float seconds);
}

public sealed class GuideExecutionChatHideTalk : GuideExecutionChatHide
{
    protected override Task FadeOut(UIChat chat, float seconds) => chat.FadeOutTalk(seconds);
}

public sealed class GuideExecutionChatHideScreenMessage : GuideExecutionChatHide
{
    protected override Task FadeOut(UIChat chat, float seconds) => chat.HideFullScreenText(seconds);
}

/// <summary>Shows a text alone on the screen.</summary>
public sealed class GuideExecutionChatScreenMessage : GuideAsyncExecution
{
    [FromTemplate, Names(Named.Text)] private readonly long messageID = 0;
    [FromTemplate] private readonly float fadeTime = 0.5f;

    /// <summary>Seconds that the text is shown; 0 to keep it.</summary>
    [FromTemplate] private readonly float showTime = 2;

    /// <summary>
    /// False lets the step go on without waiting for the text's task, which then runs on by itself.
    /// </summary>
    [FromTemplate] private readonly bool waitFinish = true;
    [FromTemplate] private readonly bool hideWhenFinish = true;

    public override async Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        // A number below 1 gives an empty text without asking LocalizationManager.
        Task shown = UIChat.Instance!.ShowFullScreenText(messageID < 1 ? "" : LocalizationManager.Get(messageID), fadeTime, showTime);
        if (waitFinish)
            await shown;
        else
            shown.Forget();
        if (hideWhenFinish)
            await UIChat.Instance!.Hide();
    }
}

/// <summary>Base of steps that move a person of the conversation.</summary>
public abstract class GuideExecutionChatMove : GuideAsyncExecution
{
    [FromTemplate, Names(Named.ChatCharacter)] protected readonly int CharacterIndex = 1;
    [FromTemplate] protected readonly float AnimateTime = 0;

    /// <summary>False to run the next steps meanwhile.</summary>
    [FromTemplate] private readonly bool WaitFinish = true;

    /// <summary>
    /// Starts the movement in either case; WaitFinish only decides whether the caller gets the
    /// movement's own task or one that is already complete.
    /// </summary>
    public sealed override Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        Task move = Move(UIChat.Instance!);
        if (WaitFinish)
            return move;
        move.Forget(GetType().Name);
        return Task.CompletedTask;
    }

    protected abstract Task Move(UIChat chat);
}

/// <summary>Moves a person to a position relative to the first one.</summary>
public sealed class GuideExecutionChatSetCharacterPosition : GuideExecutionChatMove
{
    [FromTemplate] private readonly Vector2 Position = default;
    /// <summary>
    /// Passed on even if the script only wants a movement. With the default of 1, a person who was
    /// made fainter before returns to full alpha.
    /// </summary>
    [FromTemplate] private readonly float Alpha = 1;

    protected override Task Move(UIChat chat)
    {
        // Alpha and position change over the same AnimateTime. Only the movement's task is
        // returned, so WaitFinish doesn't cover the change of alpha.
        chat.SetCharacterAlpha(CharacterIndex, Alpha, AnimateTime).Forget();
        return chat.SetCharacterPosition(CharacterIndex, Position, AnimateTime);
    }
}

/// <summary>Moves a person by a distance.</summary>
public sealed class GuideExecutionChatAddCharacterPosition : GuideExecutionChatMove
{
    /// <summary>
    /// A distance, so repeated steps add up: (50, 0) twice moves the person by 100, whereas the
    /// step that sets a position would give the same place both times.
    /// </summary>
    [FromTemplate] private readonly Vector2 Position = default;
    [FromTemplate] private readonly float Alpha = 1;

    protected override Task Move(UIChat chat)
    {
        chat.SetCharacterAlpha(CharacterIndex, Alpha, AnimateTime).Forget();
        return chat.AddCharacterPosition(CharacterIndex, Position, AnimateTime);
    }
}

public sealed class GuideExecutionChatFlipCharacter : GuideExecutionChatMove
{
    protected override Task Move(UIChat chat) => chat.FlipCharacter(CharacterIndex, AnimateTime);
}

public sealed class GuideExecutionChatChangeBackgroud : GuideAsyncExecution
{
    [FromTemplate] private readonly Texture? BagroundImage = null;
    [FromTemplate] private readonly float AnimateTime = 0;
    /// <summary>
    /// Unlike in the steps that move a person, the default is not to wait: the next step may start
    /// while the background is still changing.
    /// </summary>
    [FromTemplate] private readonly bool waitFinish = false;

    public override Task StartAsync(GuideMachine runner, CancellationToken token)
    {
        Task change = UIChat.Instance!.SetBackground(BagroundImage, AnimateTime);
        if (waitFinish)
            return change;
        change.Forget();
        return Task.CompletedTask;
    }
}

public sealed class GuideExecutionChatSetCharacterActive : GuideExecution
{
    [FromTemplate, Names(Named.ChatCharacter)] private readonly int CharacterIndex = 1;
    [FromTemplate] private readonly bool IsActive = true;

    /// <summary>
    /// Returns false because nothing is left to do in later updates; a group then ends this step
    /// and starts the next one in the same call.
    /// </summary>
    public override bool FirstDo(GuideMachine runner)
    {
        UIChat.Instance!.SetCharacterActive(CharacterIndex, IsActive);
        return false;
    }
}

/// <summary>Shows a separate picture, such as a letter that a person holds up.</summary>
public sealed class GuideExecutionChatCreateImage : GuideExecution
{
    [FromTemplate] private readonly int _index = 0;
    [FromTemplate] private readonly Sprite? _sprite = null;
    [FromTemplate] private readonly Vector2 _Offset = default;
    [FromTemplate] private readonly Vector2 _Size = default;

    public override bool FirstDo(GuideMachine runner)
    {
        UIChat chat = UIChat.Instance!;
        // Added before the other two calls, as they address the picture by the same _index.
        chat.AddImage(_index, _sprite);
        chat.SetImagePosition(_index, _Offset);
        chat.SetImageSize(_index, _Size);
        return false;
    }
}

public sealed class GuideExecutionChatRemoveImage : GuideExecution
{
    /// <summary>
    /// The number under which the picture was added; it is separate from the numbers of the people.
    /// </summary>
    [FromTemplate] private readonly int _index = 0;

    public override bool FirstDo(GuideMachine runner)
    {
        UIChat.Instance!.RemoveImage(_index);
        return false;
    }
}

public sealed class GuideExecutionChatClearImage : GuideExecution
{
    public override bool FirstDo(GuideMachine runner)
    {
        UIChat.Instance!.ClearImage();
        return false;
    }
}
