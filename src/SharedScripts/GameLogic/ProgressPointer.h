#pragma once

namespace GameLogic {

class GameProgress;

/// The way from a part of the progress back to the whole. A part that may only be read leads to a progress that may
/// only be read, and can't be copied, for its copy would lead to the same progress.
class ProgressPointer {
public:
    ProgressPointer() = default;
    ProgressPointer(const ProgressPointer&) = delete;
    ProgressPointer& operator=(const ProgressPointer&) = delete;
    ProgressPointer& operator=(GameProgress& progress)
    {
        _progress = &progress;
        return *this;
    }

    GameProgress* operator->() { return _progress; }
    const GameProgress* operator->() const { return _progress; }
    GameProgress& operator*() { return *_progress; }
    const GameProgress& operator*() const { return *_progress; }

private:
    GameProgress* _progress = nullptr;
};

} // namespace GameLogic
