/*
 * Asks a question in a panel and hands back the answer as a task. The Open methods set the text,
 * show the panel and store a completion source; a click on a button takes that source, hides the
 * panel and completes the task. One question at most is pending, since a new one cancels the last.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A simple question for scenes without the game's <see cref="MessageBox"/>.</summary>
public sealed class SampleMessageBox : Component
{
    public enum SampleMessageBoxResult
    {
        Accept,
        Reject,

        /// <summary>A new question has replaced this one.</summary>
        Cancelled,
    }

    [FromTemplate] private readonly TweenPanel m_MessageBoxPanel = null!;
    [FromTemplate] private readonly UIText m_MessageText = null!;
    [FromTemplate] private readonly UIButton m_AcceptButton = null!;
    [FromTemplate] private readonly UIButton m_RejectButton = null!;

    private TaskCompletionSource<SampleMessageBoxResult>? m_Source;

    public static SampleMessageBox? Instance { get; private set; }

    public Task<SampleMessageBoxResult> QueryAsync(string message)
    {
        m_MessageText.Text = message;
        // Whoever awaits the earlier question gets Cancelled. Once answered, m_Source is null and
        // there is nothing to cancel.
        m_Source?.TrySetResult(SampleMessageBoxResult.Cancelled);
        m_MessageBoxPanel.Show();
        m_Source = new TaskCompletionSource<SampleMessageBoxResult>();
        return m_Source.Task;
    }

    /// <summary>Asks with one button.</summary>
    public Task<SampleMessageBoxResult> OpenAsync(string message) => Open(message, rejectable: false);

    public Task<SampleMessageBoxResult> OpenRejectableAsync(string message) => Open(message, rejectable: true);

    public void OnAcceptClicked() => OnButtonClicked(SampleMessageBoxResult.Accept);

    public void OnRejectClicked() => OnButtonClicked(SampleMessageBoxResult.Reject);

    public void OnButtonClicked(SampleMessageBoxResult result)
    {
        TaskCompletionSource<SampleMessageBoxResult>? asked = m_Source;
        // Cleared before the result is set: code that awaits the task may run within TrySetResult
        // and ask the next question, whose source must not be lost.
        m_Source = null;
        m_MessageBoxPanel.Hide();
        asked?.TrySetResult(result);
    }

    protected override void OnCreated()
    {
        Instance = this;
        m_AcceptButton.Click.Add(OnAcceptClicked);
        m_RejectButton.Click.Add(OnRejectClicked);
    }

    protected override void OnDestroyed()
    {
        // A box created later may have taken the place, and must keep it.
        if (Instance == this)
            Instance = null;
    }

    private Task<SampleMessageBoxResult> Open(string message, bool rejectable)
    {
        Task<SampleMessageBoxResult> answer = QueryAsync(message);
        // Set for both kinds of question, as the last one may have left the button hidden.
        m_RejectButton.Object.SetActive(rejectable);
        return answer;
    }
}
