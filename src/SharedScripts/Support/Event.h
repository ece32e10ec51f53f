/*
 * Keeps callbacks in order of subscription and calls them with the same arguments. Each subscriber
 * is a shared record, so that the list and a running Fire see the same flag when it leaves.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace Support {

/// A list of callbacks. Firing walks a snapshot: a callback that is added meanwhile is called from the next time on, a
/// removed one no more.
template <typename... Arguments> class Event {
public:
    using Callback = std::function<void(Arguments...)>;
    using Token = int;

    Event() = default;
    // A copy would share the records, so leaving one event would silence the callback in the other
    // too.
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    Token Subscribe(Callback callback)
    {
        _subscribers.push_back(std::make_shared<Subscriber>(Subscriber {++_lastToken, std::move(callback)}));
        return _lastToken;
    }

    void Unsubscribe(Token token)
    {
        for (size_t i = 0; i < _subscribers.size(); ++i) {
            if (_subscribers[i]->Id != token)
                continue;
            // Erasing only shortens the list; the flag is what reaches a snapshot that is still
            // being walked.
            _subscribers[i]->HasLeft = true;
            _subscribers.erase(_subscribers.begin() + ptrdiff_t(i));
            return;
        }
    }

    void Clear()
    {
        for (const auto& subscriber : _subscribers)
            subscriber->HasLeft = true;
        _subscribers.clear();
    }

    bool HasSubscribers() const { return !_subscribers.empty(); }

    void Fire(Arguments... arguments) const
    {
        if (_subscribers.empty())
            return;
        // Copies the pointers, not the callbacks. This also keeps a callback alive that
        // unsubscribes itself while it runs.
        const auto snapshot = _subscribers;
        for (const auto& subscriber : snapshot) {
            // The arguments are not moved, since later callbacks need them as well.
            if (!subscriber->HasLeft)
                subscriber->Call(arguments...);
        }
    }

private:
    struct Subscriber {
        Token Id;
        Callback Call;
        bool HasLeft = false;
    };

    std::vector<std::shared_ptr<Subscriber>> _subscribers;
    Token _lastToken = 0;
};

} // namespace Support
