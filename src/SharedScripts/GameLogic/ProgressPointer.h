#pragma once

namespace GameLogic {

class GameProgress;

/// A pointer from a part of the progress back to the whole. Through a const part the progress is const, too. It can't
/// be copied, since the copy would point to the same progress.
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
