/*
 * Fills the entries of the chat with words, click action and age, and adds a coloured background
 * for events or a fitted speech bubble for members' messages. The base Init ends with the virtual
 * RefreshTimeStamp, so a bubble is measured once its message and time are set. Each later refresh
 * measures it again, as the new time text may have another width.
 */
#include "ChatEntry.h"

#include "ChatHelper.h"
#include "CommonUI/Styles/UiStyles.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

using Engine::Axis;
using Engine::Edge;

DESCRIBE_CLASS(ChatEntry)
{
    describe.Field("time", &ChatEntry::Timestamp)
        .Field("message", &ChatEntry::Message)
        .Field("button", &ChatEntry::_button);
}

DESCRIBE_CLASS(ChatNotificationEntry)
{
    describe.Field("background", &ChatNotificationEntry::_background);
}

DESCRIBE_CLASS(ChatMessageEntry)
{
    describe.Field("box", &ChatMessageEntry::_box)
        .Field("bubble", &ChatMessageEntry::_bubble)
        .Field("words", &ChatMessageEntry::_words)
        .Field("sender", &ChatMessageEntry::_sender);
}

void ChatEntry::Init(const ChatMessage& message, std::function<void()> onClick, bool)
{
    // Only members' words are literal text; other messages carry a text key.
    if (message.MessageType == ChatMessageType::User)
        Message->SetLiteralText(ChatHelper::GetShownText(message.Text));
    else
        Message->SetKey(message.Notice);
    // Must be read before the move below, which leaves onClick unspecified.
    _button->SetEnabled(bool(onClick));
    _button->OnClick = std::move(onClick);
    _messageTimeStamp = message.TimeStamp;
    RefreshTimeStamp();
}

void ChatEntry::RefreshTimeStamp()
{
    Timestamp->SetKey(Language::GetFriendlyTimeAgo(_messageTimeStamp));
}

void ChatNotificationEntry::Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage)
{
    ChatEntry::Init(message, std::move(onClick), isOwnMessage);
    _background->SetColor(UiStyles::Instance().GetChatNotificationColor(message.MessageType));
}

void ChatMessageEntry::Init(const ChatMessage& message, std::function<void()> onClick, bool isOwnMessage)
{
    // Side and sender have to be set before the base Init, because that call already reaches
    // FitBubble, which reads both.
    _isOwnMessage = isOwnMessage;
    _sender->SetKey(ProfileClientConfiguration::GetShownName(message.PlayerName));
    ChatEntry::Init(message, std::move(onClick), isOwnMessage);
    _bubble->Object().SetLocalScale({isOwnMessage ? -1.0f : 1.0f, 1, 1});
}

void ChatMessageEntry::RefreshTimeStamp()
{
    ChatEntry::RefreshTimeStamp();
    FitBubble();
}

void ChatMessageEntry::FitBubble()
{
    constexpr float BetweenNameAndTime = 40;
    // A long name counts only as far as its rectangle reaches.
    const float name = std::min(_sender->PreferredSize().X, _sender->GetRectangle().Size().X);
    const float head = name + BetweenNameAndTime + Timestamp->PreferredSize().X;
    // A name of 200 and a time of 100 make a head of 340. With a message of 500 the width is 500
    // and the box 584; a message of 900 is held at 716, and the box is 800.
    const float width = std::min(std::max(head, Message->PreferredSize().X), LineWidth);
    const Edge side = _isOwnMessage ? Edge::Right : Edge::Left;
    _box->SetInset(side, 0, width + TailSide + OtherSide);
    _words->SetInset(side, TailSide, width);
}

} // namespace Client
