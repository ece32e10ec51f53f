#pragma once

#include "ChatEntry.h"
#include "CommonUI/Lists/PooledScroll.h"

namespace Client {

/// A message with its action and its height in the list.
struct ChatLine {
    ChatMessage Message;
    std::function<void()> OnClick;
    bool IsOwnMessage = false;
    int Height = 0;
};

/// A row of the list. It can show any kind of message.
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

/// The chat in the scroll view on its object. It stays at its end while new messages come, unless the player has
/// scrolled up to read older ones.
class ChatList final : public Engine::Component {
    DESCRIBED_CLASS(ChatList, Engine::Component);

public:
    /// What a touch of the message does, or none.
    std::function<std::function<void()>(const ChatMessage&)> GetAction;
    std::function<bool(const ChatMessage&)> IsOwnMessage;

    /// Appends the new ones. Redraws all when older ones have changed.
    void Show(const ChatHistory::MessageList& messages);
    void ScrollToEnd();

protected:
    /// The device may have slept since the ages were refreshed.
    void OnEnable() override { _nextAgesTime = 0; }
    void OnFrame() override;

private:
    using Scroll = PooledScroll<int, Support::Ref<const ChatLine>, ChatRow>;

    void EnsureScroll();
    void RefreshTimeStamps() const;
    bool IsShownAtBeginningOf(const ChatHistory::MessageList& messages) const;
    int HeightOf(const ChatMessage& message) const;

    Engine::Handle<ChatRow> _row;
    /// An invisible text that measures the height of messages.
    Engine::Handle<QorCore::QorTextUI> _ruler;
    std::unique_ptr<Scroll> _scroll;
    /// When the ages of the messages are refreshed.
    double _nextAgesTime = 0;
};

} // namespace Client
