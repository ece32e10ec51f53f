#pragma once

#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Files/ShippedFiles.h"
#include "Engine/Host/Host.h"
#include "Engine/Math/Random.h"

#include <atomic>
#include <cmath>
#include <map>

namespace Engine {

/// Time that passes only when the test advances it, on all clocks alike.
class TestClock final : public ClockSource {
public:
    void Advance(double seconds) { _seconds = _seconds + seconds; }
    /// The device sleeps, which not all clocks count.
    void Sleep(double seconds) { _sleptSeconds = _sleptSeconds + seconds; }
    /// The user changes the date.
    void MoveDate(double seconds) { _movedSeconds = _movedSeconds + seconds; }

    int64_t MonotonicMilliseconds() override { return int64_t(_seconds * 1000); }
    int64_t BootMilliseconds() override { return int64_t((_seconds + _sleptSeconds) * 1000); }
    double Seconds() override { return _seconds; }
    int64_t UtcTicks() override
    {
        constexpr int64_t SomeDay = 638'396'640'000'000'000;
        return SomeDay + int64_t((_seconds + _sleptSeconds + _movedSeconds) * double(Clock::TicksPerSecond));
    }
    int64_t LocalOffsetTicks(int64_t) override { return 0; }

private:
    // Atomic, since connections read it on their own threads.
    std::atomic<double> _seconds = 1000;
    std::atomic<double> _sleptSeconds = 0;
    std::atomic<double> _movedSeconds = 0;
};

/// A world without display, sound or waiting. The test or benchmark provides its time and files.
class HeadlessWorld : public World {
public:
    /// Timers that never started count from 0, so time begins late.
    HeadlessWorld() : World(std::make_unique<TestClock>(), 20)
    {
        Random::Seed(1);
        Log::SetConsoleLevel(LogKind::Exception);
        _listener = Log::AddListener([this](const std::string& text, const std::string&, LogKind kind) {
            if (kind != LogKind::Log && kind != LogKind::Warning)
                _errors += text + "\n";
        });
        Resources().SetFileReader([files = _files](const std::string& name) {
            const auto file = files->Added.find(name);
            if (file != files->Added.end())
                return std::optional(FileBytes(file->second));
            return files->Content ? files->Content->Open(name) : std::nullopt;
        });
        // Tests expect English texts.
        Device device = Part<Host>().Device();
        device.Language = "en";
        Part<Host>().SetDevice(std::move(device));
        // Asynchronous loads finish in the next frame.
        Resources().SetLoadingTime(INFINITY);
        // So that the test's code runs between frames, not before the first.
        World::Frame();
    }
    ~HeadlessWorld() { Log::RemoveListener(_listener); }

    /// Advances the time and runs a frame.
    void Frame(double seconds = 1.0 / 60)
    {
        static_cast<TestClock&>(Clock().Source()).Advance(seconds);
        World::Frame();
    }

    void AddFile(const std::string& name, std::string text) { _files->Added[name] = std::move(text); }

    /// The built content, the authored content of this folder, and the pages beside the tests.
    static std::vector<std::filesystem::path> ContentFolders()
    {
        const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
        std::vector<std::filesystem::path> folders {program.parent_path() / "content", "content", "tests"};
        std::erase_if(folders, [](const auto& folder) { return !std::filesystem::exists(folder); });
        return folders;
    }

    /// Adds the content of these folders, with pictures and sounds.
    void UseContent()
    {
        _files->Content.emplace(ContentFolders());
        Part<Mixer>();
        Part<Painter>();
    }

    /// The errors and exceptions logged since the last call, a line each.
    std::string TakeErrors() { return std::exchange(_errors, ""); }

private:
    /// Files may still be read while the world is destroyed.
    struct Files {
        std::map<std::string, std::string> Added;
        std::optional<ShippedFiles> Content;
    };

    int _listener;
    const std::shared_ptr<Files> _files = std::make_shared<Files>();
    std::string _errors;
};

} // namespace Engine
