#include "Networking/Messages/ClientEvent.h"

#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

namespace Networking {

using namespace Support;

JsonInfo ClientEvent::GetJsonInfo()
{
    using T = ClientEvent;
    return Describe<T>("ClientEvent")
        .Member("c", &T::Category)
        .Member("t", &T::EventType)
        .Member("ts", &T::Timestamp)
        .Member("i", &T::SameFrameIndex, Optional)
        .Member("msg", &T::Message, Optional)
        .Member("dc", &T::DuplicateCount, Optional)
        .Member("lo", &T::Location, Optional)
        .Member("uo", &T::EngineObjectName, Optional)
        .Member("b", &T::Build, Optional)
        .Member("os", &T::Os, Optional)
        .Member("g", &T::Group, Optional)
        .Member("eh", &T::ExHash, Optional)
        .AfterRead<&T::ForceSizeLimits>();
}

ClientEvent::ClientEvent(std::string category, std::string eventType, int64_t timestamp, int sameFrameIndex,
    std::optional<std::string> message, std::optional<std::string> location,
    std::optional<std::string> engineObjectName, std::optional<std::string> group)
    : Category(std::move(category)),
      EventType(std::move(eventType)),
      Timestamp(timestamp),
      SameFrameIndex(sameFrameIndex),
      Message(std::move(message)),
      Location(std::move(location)),
      EngineObjectName(std::move(engineObjectName)),
      Build("76"),
      Os("android"),
      Group(std::move(group))
{
    ForceSizeLimits();
}

ClientEvent::ClientEvent(std::string category, std::string eventType, int64_t timestamp, std::string message)
    : Category(std::move(category)), EventType(std::move(eventType)), Timestamp(timestamp), Message(std::move(message))
{
}

static int LengthOf(const std::optional<std::string>& text)
{
    return text ? Utf16Length(*text) : 0;
}

void ClientEvent::ForceSizeLimits()
{
    /// For the numbers and the member names.
    constexpr int FixedSize = 76;
    constexpr std::string_view Ellipsis = "...";

    Size = Utf16Length(Category) + Utf16Length(EventType) + LengthOf(Group) + LengthOf(Os) + LengthOf(Build)
        + LengthOf(Location) + FixedSize;
    const int messageSize = 2 * LengthOf(Message);
    if (Size + messageSize <= MaxRecordSize) {
        Size += messageSize;
    } else if (const int room = (MaxRecordSize - Size) / 2 - int(Ellipsis.size()); room >= 0) {
        Message = CutToUtf16Length(*Message, room).append(Ellipsis);
        Size = MaxRecordSize;
    } else {
        // The other texts are too long already.
        Message.reset();
    }
    RemoveIfTooLarge(EngineObjectName, 1);
}

void ClientEvent::RemoveIfTooLarge(std::optional<std::string>& field, int sizeMultiplier)
{
    const int size = Size + LengthOf(field) * sizeMultiplier;
    if (size > MaxRecordSize)
        field.reset();
    else
        Size = size;
}

} // namespace Networking
