/*
 * Shows the chat history as rows of a pooled scroll view. Show compares the rows with the given
 * messages, appends what is missing or rebuilds everything, and then either holds the reading
 * position or jumps to the end. Each row's height is measured once, when its ChatLine is made, and
 * ChatRow returns that stored value. OnFrame drives the scroll and refreshes the ages of the
 * messages once a minute.
 */
#include "ChatList.h"

#include "ChatHelper.h"
#include "Engine/Data/Describe.h"

#include <cmath>

namespace Client {

using Engine::Axis;
using Support::Ref;

DESCRIBE_CLASS(ChatRow)
{
    describe.Field("message", &ChatRow::_message).Field("notification", &ChatRow::_notification);
}

DESCRIBE_CLASS(ChatList)
{
    describe.Field("row", &ChatList::_row).Field("ruler", &ChatList::_ruler);
}

void ChatRow::UpdateConfiguration(const Ref<const ChatLine>& line)
{
    const bool isMessage = line->Message.MessageType == ChatMessageType::User;
    _message->Object().SetActive(isMessage);
    _notification->Object().SetActive(!isMessage);
    // The cast gives both branches the common base type, so one Init call serves either entry.
    ChatEntry& entry = isMessage ? static_cast<ChatEntry&>(*_message) : *_notification;
    entry.Init(line->Message, line->OnClick, line->IsOwnMessage);
}

void ChatRow::RefreshTimeStamp() const
{
    if (_message->Object().IsActiveSelf())
        _message->RefreshTimeStamp();
    else
        _notification->RefreshTimeStamp();
}

void ChatList::EnsureScroll()
{
    if (!_scroll)
        _scroll = std::make_unique<Scroll>(Scroll::Pairs(), *_row, Object().Require<Engine::ScrollView>());
}

void ChatList::OnFrame()
{
    constexpr double AgesInterval = 60;
    if (!_scroll)
        return;
    _scroll->OnFrame();
    const double now = Engine::World::Current().Clock().UnscaledTime();
    // OnEnable sets the time to 0, so the first frame after it refreshes the ages at once.
    if (now < _nextAgesTime)
        return;
    _nextAgesTime = now + AgesInterval;
    RefreshTimeStamps();
}

void ChatList::Show(const ChatHistory::MessageList& messages)
{
    constexpr float NearEnd = 40;
    EnsureScroll();
    // If rows A and B are shown and the messages are A, B and C, the rows stay and the loop below
    // adds just C. If B has changed or gone, the rows are cleared and the loop starts again from
    // the first message.
    const bool goesOn = IsShownAtBeginningOf(messages);
    if (!goesOn)
        _scroll->UpdateConfigurations({});
    int added = 0;
    for (int i = _scroll->Entries().Count(); i < messages.Count(); ++i) {
        const auto line = Support::New<ChatLine>();
        line->Message = messages[i];
        line->OnClick = GetAction(messages[i]);
        line->IsOwnMessage = IsOwnMessage(messages[i]);
        line->Height = HeightOf(messages[i]);
        added += _scroll->GetEntryHeight(_scroll->AddEntry(i, line).Configuration);
    }
    // Nothing new: the player's scroll position is left alone.
    if (goesOn && added == 0)
        return;
    const auto& view = Object().Require<Engine::ScrollView>();
    const float hidden = view.Content()->Size().Y - Engine::Rectangle::Of(Object())->Size().Y;
    // Position 0 is the end, so the product is the distance from it. With 800 hidden, a position
    // of 0.1 is 80 away and counts as reading older messages, while 0.04 is 32 away and the list
    // follows to the end.
    const bool isReadingOn = goesOn && view.NormalizedPosition(Axis::Vertical) * hidden > NearEnd;
    _scroll->OnFrame();
    if (isReadingOn)
        _scroll->AdjustVerticalPosition(float(-added));
    else
        ScrollToEnd();
}

bool ChatList::IsShownAtBeginningOf(const ChatHistory::MessageList& messages) const
{
    const auto& shown = _scroll->Entries();
    // The count is checked first because std::equal would otherwise read past the end of a shorter
    // message list.
    return shown.Count() <= messages.Count()
        && std::equal(shown.begin(), shown.end(), messages.begin(),
            [](const auto& entry, const ChatMessage& message) { return entry.Configuration->Message == message; });
}

int ChatList::HeightOf(const ChatMessage& message) const
{
    constexpr int NotificationHeight = 68;
    if (message.MessageType != ChatMessageType::User)
        return NotificationHeight;
    // The ruler must get the same converted text as the row shows, since escaped markup takes up
    // room. The height is rounded up, 51.2 to 52, so that the last line isn't cut.
    _ruler->SetLiteralText(ChatHelper::GetShownText(message.Text));
    return int(std::ceil(ChatMessageEntry::HeightAround(_ruler->PreferredHeight(ChatMessageEntry::LineWidth))));
}

void ChatList::ScrollToEnd()
{
    EnsureScroll();
    _scroll->SetNormalizedPosition(0);
}

void ChatList::RefreshTimeStamps() const
{
    for (const auto& entry : _scroll->Entries()) {
        // Entries without a row component at the moment are skipped.
        if (const ChatRow* const row = entry.Component())
            row->RefreshTimeStamp();
    }
}

} // namespace Client
