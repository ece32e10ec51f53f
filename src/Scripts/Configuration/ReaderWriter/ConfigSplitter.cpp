/*
 * Runs a reader or writer callback for each part of a configuration and merges what is read. The
 * try block lies inside the loop, so one failing part is logged and the next still gets its turn.
 */
#include "Configuration/ReaderWriter/ConfigSplitter.h"

#include "Support/QorLog.h"

namespace Client {

using Support::QorLog;

static void LogFailure(const char* action, ConfigPartId part)
{
    // Has a value just while an exception is handled, so call this from a catch block.
    const std::exception_ptr failure = std::current_exception();
    QorLog::Exception(std::string("Failed to ") + action + " config part " + Support::ToText(part) + " : "
            + Support::FailureText(failure),
        failure);
}

ClientConfigAndId ConfigSplitter::Read(const ConfigPartReader& reader)
{
    ClientConfigAndId config;
    for (const ConfigPartId part : ClientConfigAndId::AllPartIds()) {
        try {
            config.Merge(reader(part));
        } catch (...) {
            LogFailure("read", part);
        }
    }
    return config;
}

void ConfigSplitter::Write(const ClientConfigAndId& config, const ConfigPartWriter& writer)
{
    for (const auto& [part, holder] : config.Explode()) {
        try {
            writer(holder, part);
        } catch (...) {
            LogFailure("write", part);
        }
    }
}

Support::Ref<ClientConfigAndId> ConfigSplitter::Merge(
    const Support::Ref<ClientConfigAndId>& prevConfig, const Support::Ref<ClientConfigAndId>& update)
{
    // The result is the update itself, not a copy.
    if (!prevConfig)
        return update;
    // Changes the former configuration in place, which everyone who holds it will see. The update
    // must not be null here.
    prevConfig->Merge(*update);
    return prevConfig;
}

} // namespace Client
