/*
 * Loads assets over several frames, with one thread that reads and the main thread that builds.
 * The thread works through each job's Searches as a stack, so that what an asset needs is handed
 * over in Parts before the asset itself. Advance takes the parts in that order, makes the assets,
 * warms them up and ends the operation. Parts, the counters and IsRead pass between the threads
 * under _lock.
 */
#include "LoadQueue.h"

#include "Log.h"
#include "Resources.h"

#include <cmath>

namespace Engine {

void LoadQueue::Add(Load load)
{
    auto job = std::make_shared<Job>();
    static_cast<Load&>(*job) = std::move(load);
    job->Loaders = _resources.Loaders();
    job->IsRead = !job->Read && job->Needs.empty();
    _jobs.push_back(job);
    if (job->IsRead)
        return;
    std::unique_lock guard(_lock);
    _toRead.push_back(std::move(job));
    // A running thread will take the new job, too. It clears _isReading under the same lock under
    // which it found the queue empty, so no job is left behind.
    if (std::exchange(_isReading, true))
        return;
    guard.unlock();
    _reader = std::jthread([this](const std::stop_token& stop) { ReadAll(stop); });
}

/// Ends when nothing is left to read: memory that a thread allocated is reused by others only after the thread's end.
void LoadQueue::ReadAll(const std::stop_token& stop)
{
    std::unique_lock guard(_lock);
    while (!_toRead.empty() && !stop.stop_requested()) {
        // The loads take turns, so that a small one needn't wait for a large one. The main thread sees the end of a
        // load only after this reference is gone, so that the load is destroyed there.
        const std::shared_ptr<Job> job = std::move(_toRead.front());
        _toRead.pop_front();
        guard.unlock();
        ReadNext(*job);
        guard.lock();
        job->UnreadPaths = job->Searches.size();
        job->IsRead = job->Searches.empty();
        if (!job->IsRead)
            _toRead.push_back(job);
        _hasReadMore.notify_one();
    }
    _isReading = false;
}

void LoadQueue::ReadNext(Job& job)
{
    std::vector<std::string> needs;
    if (job.Read || !job.Needs.empty()) {
        if (const auto read = std::exchange(job.Read, nullptr)) {
            Part last;
            try {
                last.Make = read(needs);
            } catch (...) {
                last.Make = [failure = std::current_exception()](auto&) -> bool { std::rethrow_exception(failure); };
            }
            // With NextLoader at the end no loader is tried for it. The needs are pushed on top,
            // so this part is handed over after them.
            job.Searches.push_back({.NextLoader = job.Loaders.size(), .Found = std::move(last), .HasFound = true});
        }
        std::ranges::move(std::exchange(job.Needs, {}), std::back_inserter(needs));
        return AddSearches(job, needs);
    }

    Search& search = job.Searches.back();
    // Marked only now: when two loads need the same file, the first one to get here reads it.
    if (search.NextLoader == 0 && !job.Seen.insert(search.Path).second) {
        job.Searches.pop_back();
        return;
    }
    if (!search.Found && search.NextLoader < job.Loaders.size()) {
        Part part {search.Path, job.Loaders[search.NextLoader++]};
        const bool isLoaded = _resources.FindLoaded(part.Path, *part.Loader);
        try {
            if (!isLoaded)
                part.Make = part.Loader->Read(part.Path, &needs);
        } catch (...) {
            // The main thread will log it.
        }
        if (!isLoaded && !part.Make)
            return;
        search.HasFound = true;
        if (job.OnlyLooks)
            search.NextLoader = job.Loaders.size();
        else
            search.Found = std::move(part);
        // The needs now lie above this search, which is resumed when they are done. Adding them
        // may move the searches in memory, so the reference must not be used afterwards.
        return AddSearches(job, job.OnlyLooks ? std::vector<std::string>() : needs);
    }

    const std::lock_guard guard(_lock);
    if (search.Found) {
        job.Parts.push_back(std::move(*search.Found));
        // The search stays on the stack, since the remaining loaders may also make something of
        // the path.
        search.Found.reset();
        return;
    }
    if (!search.HasFound)
        job.Missing += " " + search.Path;
    ++job.ReadPaths;
    job.Searches.pop_back();
}

void LoadQueue::AddSearches(Job& job, const std::vector<std::string>& paths)
{
    // Backwards, as the last search is worked on first: for the paths "a" and "b", "b" is pushed
    // before "a", and "a" is read first.
    for (auto path = paths.rbegin(); path != paths.rend(); ++path)
        job.Searches.push_back({*path});
}

void LoadQueue::Advance(double seconds)
{
    // Infinity can't be converted to clock ticks, so the latest time point stands for it, and
    // Build takes that as the order to wait.
    const auto end = std::isinf(seconds)
        ? Clock::time_point::max()
        : Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    bool isOrderBlocked = false;
    size_t first = 0;
    // Loads that are added meanwhile wait for the next frame.
    for (size_t count = _jobs.size(); count > 0; --count) {
        const std::shared_ptr<Job> job = _jobs[first];
        // If the first of three loads keeps the order and isn't over, a second that keeps it is
        // passed over, while a third that doesn't still gets its turn.
        if ((job->KeepsOrder && isOrderBlocked) || !Continue(*job, end)) {
            isOrderBlocked = isOrderBlocked || job->KeepsOrder;
            ++first;
        } else {
            _jobs.erase(_jobs.begin() + ptrdiff_t(first));
        }
    }
}

bool LoadQueue::Continue(Job& job, Clock::time_point end)
{
    // Stays true when Build or Finish throws, so a failed load leaves the queue.
    bool isOver = true;
    Guarded(nullptr, [&] {
        try {
            isOver = Build(job, end);
            if (isOver && job.Finish)
                job.Finish();
        } catch (...) {
            job.Operation->Fail(std::current_exception());
            throw;
        }
    });
    if (isOver && job.OnlyLooks && !job.Missing.empty())
        job.Operation->Fail(std::make_exception_ptr(Support::KeyNotFoundException("There is no asset" + job.Missing)));
    else if (isOver)
        job.Operation->Complete();
    return isOver;
}

bool LoadQueue::Build(Job& job, Clock::time_point end)
{
    const bool isPatient = end == Clock::time_point::max();
    const size_t builtBefore = job.BuiltParts;
    std::unique_lock guard(_lock);
    while (true) {
        if (isPatient)
            _hasReadMore.wait(guard, [&job] { return job.IsRead || !job.Parts.empty(); });
        if (job.Parts.empty())
            break;
        // The reference holds without the lock: the reading thread only appends to the deque,
        // which doesn't move its elements, and only this thread removes them.
        Part& part = job.Parts.front();
        guard.unlock();
        const bool isBuilt = Build(job, part, end);
        guard.lock();
        if (!isBuilt)
            break;
        job.Parts.pop_front();
        ++job.BuiltParts;
        if (Clock::now() >= end)
            break;
    }
    const float read = float(job.ReadPaths) / float(job.ReadPaths + job.UnreadPaths + 1);
    const float built = float(job.BuiltParts) / float(job.BuiltParts + job.Parts.size() + 1);
    // With 3 paths read, none unread, 2 parts built and 1 waiting, read is 3/4 and built is 2/4,
    // which gives 0.5625. The maximum keeps progress from falling when newly found needs raise
    // UnreadPaths.
    job.Operation->SetProgress(std::max(job.Operation->Progress(), read * (1 + built) / 2));
    // Finishing can take long, as when a scene wakes, so it gets a frame without building.
    return job.IsRead && job.Parts.empty() && (isPatient || job.BuiltParts == builtBefore);
}

bool LoadQueue::Build(Job& job, Part& part, Clock::time_point end)
{
    // A synchronous load may have made it meanwhile.
    EngineObject* asset = part.Loader ? _resources.FindLoaded(part.Path, *part.Loader) : nullptr;
    try {
        // Make runs at least once before the time is checked, so each call gets further even with
        // no time left. An unfinished object waits in InMaking.
        while (!asset && part.Make && !part.Make(job.InMaking)) {
            if (Clock::now() >= end)
                return false;
        }
    } catch (...) {
        job.InMaking = nullptr;
        // A failed need is skipped, but the failure of the load's own asset ends the load in
        // Continue.
        if (!part.Loader)
            throw;
    }
    if (!asset && job.InMaking)
        asset = &_resources.Adopt(part.Path, *part.Loader, std::move(job.InMaking));
    job.InMaking = nullptr;
    // The handle keeps the asset loaded while the job exists. A part whose WarmUp takes several
    // frames comes by here again and must not be added twice.
    if (asset && (job.Kept.empty() || job.Kept.back() != asset))
        job.Kept.emplace_back(asset);
    auto* const useful = dynamic_cast<Asset*>(asset);
    while (useful && useful->WarmUp()) {
        if (Clock::now() >= end)
            return false;
    }
    return true;
}

} // namespace Engine
