#pragma once

#include "ChatEntry.h"
#include "CommonUI/Lists/PooledScroll.h"

namespace Client {

/// A line with what the list needs to show it.
struct ChatLine {
    ChatMessage Message;
    std::function<void()> OnClick;
    bool IsOwnMessage = false;
    int Height = 0;
};

/// A place in the list, which can show each kind of line.
class ChatRow final : public Engine::Component, public IScrollListEntry<Support::Ref<const ChatLine>> {
    DESCRIBED_CLASS(ChatRow, Engine::Component);

public:
    int Spacing() const override { return 20; }
    int Height(const Support::Ref<const ChatLine>& line) override { return line->Height; }
    void UpdateConfiguration(const Support::Ref<const ChatLine>& line) override;
    void RefreshTimeStamp() const;

private:
    Engine::Handle<ChatMessageEntry> _message;
    Engine::Handle<ChatNotificationEntry> _notification;
};

/// The chat, as long as one likes. It begins at its end and stays there while new lines come; whoever reads further up
/// is left in peace. It fills the scroll view on its object.
class ChatList final : public Engine::Component {
    DESCRIBED_CLASS(ChatList, Engine::Component);

public:
    /// What a touch of the line does; none for one that does nothing.
    std::function<std::function<void()>(const ChatMessage&)> GetAction;
    std::function<bool(const ChatMessage&)> IsOwnMessage;

    /// Adds what is new. When what it shows is not their beginning, it begins anew.
    void Show(const ChatHistory::MessageList& messages);
    void ScrollToEnd();

protected:
    void OnFrame() override;

private:
    using Scroll = PooledScroll<int, Support::Ref<const ChatLine>, ChatRow>;

    void EnsureScroll();
    void RefreshTimeStamps() const;
    bool IsShownAtBeginningOf(const ChatHistory::MessageList& messages) const;
    int HeightOf(const ChatMessage& message) const;

    Engine::Handle<ChatRow> _row;
    /// A text as wide as those in bubbles, which nobody sees.
    Engine::Handle<QorCore::QorTextUI> _ruler;
    std::unique_ptr<Scroll> _scroll;
    /// When the ages of the lines are told anew.
    double _nextAgesTime = 0;
};

} // namespace Client
