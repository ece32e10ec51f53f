#pragma once

#include "ChatHistory.h"
#include "CommonUI/Buttons/QorButton.h"

namespace Client {

/// A line of the chat as the player sees it.
class ChatEntry : public Engine::Component {
    DESCRIBED_CLASS(ChatEntry, Engine::Component);

public:
    /// Without an action it can't be pressed.
    virtual void Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage);
    /// How long ago it was. Somebody calls it again from time to time.
    virtual void RefreshTimeStamp();

protected:
    Engine::Handle<QorCore::QorTextUI> Timestamp;
    Engine::Handle<QorCore::QorTextUI> Message;

private:
    Engine::Handle<QorButton> _button;
    int64_t _messageTimeStamp = 0;
};

/// Something that happened, on a ground that says what it is about.
class ChatNotificationEntry final : public ChatEntry {
    DESCRIBED_CLASS(ChatNotificationEntry, ChatEntry);

public:
    void Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage) override;

private:
    Engine::Handle<Engine::Image> _background;
};

/// What a member wrote, in a bubble that speaks from the left; the player's own speaks from the right.
class ChatMessageEntry final : public ChatEntry {
    DESCRIBED_CLASS(ChatMessageEntry, ChatEntry);

public:
    void Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage) override;
    void RefreshTimeStamp() override;

    /// Of the longest lines, in units of the canvas.
    static constexpr float LineWidth = 716;
    /// Of the bubble around a text of that height.
    static float HeightAround(float textHeight) { return textHeight + SenderHeight + Above + Below; }

private:
    // The bubble's tail needs room at the side and below.
    static constexpr float SenderHeight = 42, Above = 17, Below = 32, TailSide = 50, OtherSide = 34;

    /// As wide as its words need.
    void FitBubble();

    Engine::Handle<Engine::Rectangle> _box;
    /// Below the words, so that it alone is mirrored.
    Engine::Handle<Engine::Rectangle> _bubble;
    Engine::Handle<Engine::Rectangle> _words;
    Engine::Handle<QorCore::QorTextUI> _sender;
    bool _isOwnMessage = false;
};

} // namespace Client
