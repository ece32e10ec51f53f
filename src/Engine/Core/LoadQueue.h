#pragma once

#include "AssetLoader.h"
#include "AsyncOperation.h"
#include "Handle.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <set>
#include <thread>

namespace Engine {

class Resources;

/// Loads that take several frames. A thread reads and decodes everything that a load needs; the main thread builds it
/// in slices. Damaged files are skipped here: the main thread logs them when it asks for them.
class LoadQueue {
public:
    struct Load {
        Support::Ref<AsyncOperation> Operation;
        /// The paths of what it needs.
        std::vector<std::string> Needs;
        /// Reads the asset that the load is for, and lists what it needs. Called on the reading thread.
        std::function<AssetMaker(std::vector<std::string>& needs)> Read;
        /// Ends the load on the main thread.
        std::function<void()> Finish;
        /// Whether it waits for earlier loads that also keep the order.
        bool KeepsOrder = false;
        /// Whether it only checks that everything exists, and makes nothing.
        bool OnlyLooks = false;
    };

    explicit LoadQueue(Resources& resources) : _resources(resources) { }

    void Add(Load load);
    /// Works for so many seconds. Without a limit it finishes all loads and waits for their files.
    void Advance(double seconds);

private:
    using Clock = std::chrono::steady_clock;

    /// What one loader has read for a path. Without a loader it is the load's own asset.
    struct Part {
        std::string Path;
        AssetLoader* Loader = nullptr;
        AssetMaker Make;
    };
    /// A path whose loaders are tried in turn. A part waits for the files that it needs.
    struct Search {
        std::string Path;
        size_t NextLoader = 0;
        std::optional<Part> Found;
        bool HasFound = false;
    };
    struct Job : Load {
        // The reading thread's.
        std::vector<AssetLoader*> Loaders;
        std::vector<Search> Searches;
        std::set<std::string> Seen;

        // Both threads', under the lock.
        std::deque<Part> Parts;
        size_t ReadPaths = 0;
        size_t UnreadPaths = 0;
        std::string Missing;
        bool IsRead = false;

        // The main thread's.
        size_t BuiltParts = 0;
        std::unique_ptr<EngineObject> InMaking;
        std::vector<Handle<EngineObject>> Kept;
    };

    void ReadAll(const std::stop_token& stop);
    void ReadNext(Job& job);
    static void AddSearches(Job& job, const std::vector<std::string>& paths);

    /// True when the load is over.
    bool Continue(Job& job, Clock::time_point end);
    /// False when time has run out or files are still missing.
    bool Build(Job& job, Clock::time_point end);
    bool Build(Job& job, Part& part, Clock::time_point end);

    Resources& _resources;
    std::deque<std::shared_ptr<Job>> _jobs;

    std::mutex _lock;
    std::deque<std::shared_ptr<Job>> _toRead;
    bool _isReading = false;
    std::condition_variable _hasReadMore;
    /// The last member, so that the thread ends before the others are destroyed.
    std::jthread _reader;
};

} // namespace Engine
