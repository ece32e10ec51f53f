#pragma once

#include "Support/Exception.h"
#include "Support/Ref.h"

#include <algorithm>
#include <functional>
#include <typeindex>
#include <unordered_map>

namespace Networking {

/// Passes each message to the one callback for its exact class. Callbacks may register others while they run.
template <typename T> class MessageHandler {
public:
    /// Calls back for every message of the class, until another callback takes over.
    template <typename TM> MessageHandler& SetHandler(std::function<void(const TM&)> callback)
    {
        return Set(false, std::move(callback));
    }

    /// Calls back for the next message of the class only.
    template <typename TM> MessageHandler& SetResponseHandler(std::function<void(const TM&)> callback)
    {
        return Set(true, std::move(callback));
    }

    void Handle(const T& message)
    {
        const auto found = _records.find(typeid(message));
        if (found == _records.end())
            throw Support::Exception("Unsupported message type Networking.Main." + std::string(message.Frame()));
        // The callback may replace itself.
        const Record record = found->second;
        if (record.OneTime)
            _records.erase(found);
        record.Handler(message);
    }

    bool HasHandlerFor(const T& message) const { return _records.contains(typeid(message)); }
    /// Whether a response handler still waits for its message.
    bool HasResponseHandlers() const
    {
        return std::ranges::any_of(_records, [](const auto& entry) { return entry.second.OneTime; });
    }

    void ClearResponseHandlers()
    {
        std::erase_if(_records, [](const auto& entry) { return entry.second.OneTime; });
    }

private:
    struct Record {
        bool OneTime;
        std::function<void(const T&)> Handler;
    };

    template <typename TM> MessageHandler& Set(bool oneTime, std::function<void(const TM&)> callback)
    {
        _records[typeid(TM)] = {
            oneTime, [callback = std::move(callback)](const T& message) { callback(static_cast<const TM&>(message)); }};
        return *this;
    }

    std::unordered_map<std::type_index, Record> _records;
};

} // namespace Networking
