#pragma once

#include "Engine/Core/Handle.h"

namespace Client {

/// Event subscriptions that end together:
///
///     _heard.Add(_progress, &GameProgressManager::OnTick, [this] { Refresh(); });
class Subscriptions {
public:
    /// The event is a member of its owner, or returned by a function that takes the owner. The owner may be destroyed
    /// first.
    template <typename T, typename Event, typename Callback>
    void Add(const Engine::Handle<T>& owner, Event event, Callback callback)
    {
        const auto token = std::invoke(event, *owner).Subscribe(std::move(callback));
        _leave.push_back([owner, event, token] {
            if (owner)
                std::invoke(event, *owner).Unsubscribe(token);
        });
    }

    void Clear()
    {
        for (const auto& leave : std::exchange(_leave, {}))
            leave();
    }

private:
    std::vector<std::function<void()>> _leave;
};

} // namespace Client
