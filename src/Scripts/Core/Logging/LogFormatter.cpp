/*
 * Turns log entries into the texts and keys under which they are reported. FormatExHash falls back
 * on FormatLocation, which in turn falls back on LocationHash, so an entry has a key even without
 * its own hash or a source file.
 */
#include "Core/Logging/LogFormatter.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "QorCore/Tools/ExceptionExtension.h"
#include "Support/Digest.h"
#include "Support/Text.h"

namespace Client {

using Support::QorLogEntry;

std::string LogFormatter::LocationHash(const std::string& message, const std::string& stackTrace)
{
    const std::string& source = stackTrace.empty() ? message : stackTrace;
    // With neither text there is nothing to tell entries apart, so they share "unknown".
    return source.empty() ? "unknown" : Support::MD5Core::GetHashString(source);
}

std::string QorLogFormatter::FormatMessage(const QorLogEntry& entry)
{
    if (entry.Message.empty() && !entry.Exception)
        return "No message";
    // Shortens "\n  at Run" to "\nRun". Trim then removes the line break left over when the
    // message or the exception is empty.
    const std::string exception = Support::ReplaceAll(QorCore::ToFullString(entry.Exception), "\n  at ", "\n");
    return Support::Trim(entry.Message + "\n" + exception);
}

std::string QorLogFormatter::FormatLocation(const QorLogEntry& entry)
{
    return entry.SourceFile ? entry.Location() : LogFormatter::LocationHash(entry.Message, "");
}

std::optional<std::string> QorLogFormatter::FormatContext(const QorLogEntry& entry)
{
    // An id of 0 means no context and saves the search through the components.
    if (entry.ContextId == 0)
        return std::nullopt;
    for (const Engine::Component* component : Engine::World::Current().Scenes().FindAll<Engine::Component>(true)) {
        if (component->Id() == entry.ContextId)
            return component->Name();
    }
    return std::nullopt;
}

std::string QorLogFormatter::FormatExHash(const QorLogEntry& entry)
{
    return entry.ExHash ? *entry.ExHash : FormatLocation(entry);
}

} // namespace Client
