#pragma once

#include "ChatHistory.h"
#include "CommonUI/Buttons/QorButton.h"

namespace Client {

/// Shows a message of the chat.
class ChatEntry : public Engine::Component {
    DESCRIBED_CLASS(ChatEntry, Engine::Component);

public:
    /// Without an action the button is disabled.
    virtual void Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage);
    /// The age of the message. The list calls it once a minute.
    virtual void RefreshTimeStamp();

protected:
    Engine::Handle<QorCore::QorTextUI> Timestamp;
    Engine::Handle<QorCore::QorTextUI> Message;

private:
    Engine::Handle<QorButton> _button;
    int64_t _messageTimeStamp = 0;
};

/// An event. The colour of its background tells its kind.
class ChatNotificationEntry final : public ChatEntry {
    DESCRIBED_CLASS(ChatNotificationEntry, ChatEntry);

public:
    void Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage) override;

private:
    Engine::Handle<Engine::Image> _background;
};

/// A member's message in a speech bubble: the player's own on the right, all others on the left.
class ChatMessageEntry final : public ChatEntry {
    DESCRIBED_CLASS(ChatMessageEntry, ChatEntry);

public:
    void Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage) override;
    void RefreshTimeStamp() override;

    /// Of the widest text, in units of the canvas.
    static constexpr float LineWidth = 716;
    /// The height of the bubble around a text.
    static float HeightAround(float textHeight) { return textHeight + SenderHeight + Above + Below; }

private:
    // The bubble's tail needs room at the side and below.
    static constexpr float SenderHeight = 42, Above = 17, Below = 32, TailSide = 50, OtherSide = 34;

    /// Makes it as wide as its text needs.
    void FitBubble();

    Engine::Handle<Engine::Rectangle> _box;
    /// Lies beside the text in the tree, so that mirroring it leaves the text alone.
    Engine::Handle<Engine::Rectangle> _bubble;
    Engine::Handle<Engine::Rectangle> _words;
    Engine::Handle<QorCore::QorTextUI> _sender;
    bool _isOwnMessage = false;
};

} // namespace Client
