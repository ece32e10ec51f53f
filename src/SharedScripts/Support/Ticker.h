#pragma once

#include <new>
#include <type_traits>

namespace Support {

/// Counts simulation ticks from 0 up to a total and then calls its completion: Ticker(lifetime, [this] { Die(); }).
///
/// A completion may answer whether the ticker is done. While it answers false it is called again on every later tick;
/// one that repeats resets the ticker and answers false. Battles count every tick of every entity, so the completion
/// lies in the ticker itself and captures nothing but its owner, which therefore must not move.
class Ticker {
public:
    /// A ticker that is done and never calls anything.
    Ticker() = default;

    /// A total of 0 completes on the first tick, as 1 does.
    template <typename Completion> Ticker(int totalTicks, Completion onDone) : _totalTicks(totalTicks), _isDone(false)
    {
        static_assert(sizeof(Completion) <= sizeof(_onDone) && std::is_trivially_copyable_v<Completion>,
            "A completion captures its owner and nothing else");
        new (_onDone) Completion(onDone);
        _call = [](void* completion) {
            auto& onDone = *static_cast<Completion*>(completion);
            if constexpr (std::is_void_v<decltype(onDone())>) {
                onDone();
                return true;
            } else {
                return onDone();
            }
        };
    }

    void Tick()
    {
        if (!_isDone && ++_ticks >= _totalTicks)
            _isDone = _call(_onDone);
    }

    void Reset()
    {
        _ticks = 0;
        _isDone = _call == nullptr;
    }

    int Ticks() const { return _ticks; }
    bool Done() const { return _isDone; }

private:
    alignas(void*) char _onDone[sizeof(void*)] = {};
    bool (*_call)(void* completion) = nullptr;
    int _totalTicks = 0;
    int _ticks = 0;
    bool _isDone = true;
};

} // namespace Support
