/*
 * Turns alliance events into chat lines and prepares members' own words for display. An event's
 * type is looked up in one table, which gives the text id and the arguments to fill in; a type
 * without a row yields no line. Members' words are gone through byte by byte, and only the start
 * of a known formatting tag bypasses PlainText.
 */
#include "ChatHelper.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Engine/Text/Markup.h"
#include "GameLogic/Alliance/AllianceEvent.h"

#include <algorithm>
#include <charconv>

namespace Client {

using namespace GameLogic;
using Engine::PlainText;
using Type = AllianceEventType;

namespace {

/// The arguments of an event's text.
enum class Naming { Nobody, Source, Target, TargetAndSource, RemainingTime };

struct EventLine {
    std::string_view Type;
    const char* TextId;
    Naming Arguments;
};

// A new event needs a row here to appear in the chat. One about the horde must also be named in
// GetAllianceEventChatMessageType, or it counts as an ordinary alliance event.
constexpr EventLine EventLines[] = {
    {Type::JoinedAlliance, "joined", Naming::Source},
    {Type::LeftAlliance, "left", Naming::Source},
    {Type::PromotedMember, "promoted", Naming::TargetAndSource},
    {Type::DemotedMember, "demoted", Naming::TargetAndSource},
    {Type::KickedFromAlliance, "kicked", Naming::TargetAndSource},
    {Type::ChangedAllianceName, "alliance_name_changed", Naming::Source},
    {Type::ChangedAllianceDescription, "alliance_description_changed", Naming::Source},
    {Type::ChangedAllianceRequiredTrophiesToJoin, "alliance_trophy_requirement_changed", Naming::Source},
    {Type::ChangedAllianceLanguage, "alliance_language_changed", Naming::Source},
    {Type::InactiveLeaderElection, "inactive_leader_election", Naming::Target},
    {Type::InactiveLeaderFirstNotification, "inactive_leader_first_notification", Naming::RemainingTime},
    {Type::InactiveLeaderFinalNotification, "inactive_leader_final_notification", Naming::RemainingTime},
    {Type::HordeAppeared, "horde_appeared", Naming::Nobody},
    {Type::HordeKilled, "horde_defeated", Naming::Nobody},
    {Type::HordeEscaped, "horde_escaped", Naming::Nobody},
};

// An event without this player gets the empty text, so the number of arguments stays what the row
// promises.
QorCore::TextKey NameOf(const Ref<PlayerData>& player)
{
    return player ? ProfileClientConfiguration::GetShownName(player->Name) : Language::Empty;
}

/// The event's parameter is the end, in seconds of server time.
QorCore::TextKey RemainingTime(const AllianceEvent& event)
{
    // Stays 0 if the parameter is missing, does not begin with a number or does not fit an int,
    // since from_chars then leaves it untouched.
    int end = 0;
    if (event.Params && !event.Params->IsEmpty()) {
        const std::string& text = (*event.Params)[0];
        std::from_chars(text.data(), text.data() + text.size(), end);
    }
    // Counted from the event's own time and not from now, so the line keeps its wording as it
    // ages. An end of 5000 and a timestamp of 1400 give 3600 seconds; an end before the timestamp
    // gives 0.
    return Language::GetFriendlyTime(std::max<int64_t>(0, end - event.Timestamp), 2);
}

std::vector<QorCore::TextArgument> ArgumentsOf(const AllianceEvent& event, Naming naming)
{
    switch (naming) {
    case Naming::Nobody:
        return {};
    case Naming::Source:
        return {NameOf(event.SourcePlayer)};
    case Naming::Target:
        return {NameOf(event.TargetPlayer)};
    case Naming::TargetAndSource:
        // The order matters, as arguments are handed over by position: first the member concerned,
        // then the one who acted.
        return {NameOf(event.TargetPlayer), NameOf(event.SourcePlayer)};
    case Naming::RemainingTime:
        return {RemainingTime(event)};
    }
    return {};
}

/// Whether the text begins with a tag that the chat shows as markup.
bool IsWelcomeTag(std::string_view text)
{
    // The opening colour tag is listed without its closing bracket, because the colour itself
    // follows the equals sign.
    constexpr std::string_view WelcomeTags[] = {"<b>", "</b>", "<i>", "</i>", "<color=", "</color>"};
    return std::ranges::any_of(WelcomeTags, [&](std::string_view tag) { return text.starts_with(tag); });
}

} // namespace

ChatHistory::MessageList ChatHelper::AllianceEventsToChatMessages(const List<Ref<AllianceEvent>>& events)
{
    ChatHistory::MessageList lines;
    for (const Ref<AllianceEvent>& event : events) {
        // Events without a text are left out, so the result can be shorter than the input, but the
        // order stays.
        if (const auto text = GetAllianceEventText(*event))
            lines.Add(ChatMessage(GetAllianceEventChatMessageType(*event), event->Timestamp, *text));
    }
    return lines;
}

std::optional<QorCore::TextKey> ChatHelper::GetAllianceEventText(const AllianceEvent& event)
{
    const auto* const line = std::ranges::find(EventLines, event.Type, &EventLine::Type);
    if (line == std::end(EventLines))
        return std::nullopt;
    return QorCore::TextKey::Format(
        std::string("chat.alliance_events.") + line->TextId, ArgumentsOf(event, line->Arguments));
}

ChatMessageType ChatHelper::GetAllianceEventChatMessageType(const AllianceEvent& event)
{
    // The kind chosen here later decides the background colour in ChatNotificationEntry.
    const bool isOfHorde
        = event.Type == Type::HordeAppeared || event.Type == Type::HordeKilled || event.Type == Type::HordeEscaped;
    return isOfHorde ? ChatMessageType::Horde : ChatMessageType::Alliance;
}

std::string ChatHelper::GetShownText(std::string_view written)
{
    std::string shown;
    for (size_t i = 0; i < written.size(); ++i) {
        // The test looks at the rest of the text from this position, so it holds only at the "<"
        // of a tag. In "<b>a" that "<" is copied as it is, while "b", ">" and "a" each go through
        // PlainText.
        if (IsWelcomeTag(written.substr(i)))
            shown += written[i];
        else
            shown += PlainText(written.substr(i, 1));
    }
    return shown;
}

} // namespace Client
