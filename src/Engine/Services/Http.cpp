/*
 * Downloads text over https with libcurl, using one thread for each request. Get starts the thread
 * and returns an operation at once; Fetch does the blocking transfer there, and the body or the
 * failure travels back through World::RunOnMain. The list of requests owns the threads and is
 * cleared of finished ones at the next Get. It has no lock, so Get must be called from one thread
 * only.
 */
#include "Http.h"

#include "Engine/Core/World.h"
#include "Engine/Host/Settings.h"

#include <curl/curl.h>

namespace Engine {

namespace {

/// The data received by a transfer.
struct Reply {
    std::string Body;
    size_t Limit;
    std::stop_token Stop;
};

// Returning fewer bytes than were offered makes libcurl abort the transfer. A body of exactly
// Limit bytes still passes.
size_t TakeBytes(char* bytes, size_t, size_t count, void* self)
{
    Reply& reply = *static_cast<Reply*>(self);
    if (reply.Body.size() + count > reply.Limit)
        return 0;
    reply.Body.append(bytes, count);
    return count;
}

// Any result but zero aborts the transfer. libcurl also calls this while no data arrives, so a
// stalled request can be stopped too.
int AskToStop(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    return static_cast<Reply*>(self)->Stop.stop_requested();
}

std::string Fetch(
    const std::string& address, const HttpLimits& limits, const std::string& authorities, std::stop_token stop)
{
    const std::unique_ptr<CURL, void (*)(CURL*)> owner(curl_easy_init(), curl_easy_cleanup);
    CURL* transfer = owner.get();
    Reply reply {"", limits.Bytes, std::move(stop)};
    char reason[CURL_ERROR_SIZE] = "";
    curl_easy_setopt(transfer, CURLOPT_URL, address.c_str());
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, "https");
    curl_easy_setopt(transfer, CURLOPT_FOLLOWLOCATION, 1L);
    // Redirects have their own list of protocols; this one keeps them from leading away from
    // https.
    curl_easy_setopt(transfer, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(transfer, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(transfer, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(transfer, CURLOPT_TIMEOUT, long(limits.Seconds));
    // Keeps libcurl from using signals for timeouts, which doesn't work well with several threads.
    curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(transfer, CURLOPT_ERRORBUFFER, reason);
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, TakeBytes);
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, &reply);
    // Progress calls are off by default, and AskToStop would not run without this.
    curl_easy_setopt(transfer, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(transfer, CURLOPT_XFERINFOFUNCTION, AskToStop);
    curl_easy_setopt(transfer, CURLOPT_XFERINFODATA, &reply);
    if (!authorities.empty())
        curl_easy_setopt(transfer, CURLOPT_CAINFO, authorities.c_str());

    const CURLcode status = curl_easy_perform(transfer);
    if (status != CURLE_OK)
        throw HttpException(std::string(curl_easy_strerror(status)) + ": " + reason);
    return std::move(reply.Body);
}

} // namespace

Http::Http(World& world) : _authorities(world.Part<Settings>().AuthoritiesFile)
{
    // The static runs the global setup once per process and keeps its result, so each later Http
    // fails in the same way.
    static const CURLcode isReady = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (isReady != CURLE_OK)
        throw HttpException(curl_easy_strerror(isReady));
}

Support::Ref<AsyncResult<std::string>> Http::Get(std::string address, HttpLimits limits)
{
    _requests.remove_if([](const Request& request) { return request.IsOver.load(); });

    auto operation = Support::New<AsyncResult<std::string>>();
    // The thread keeps a reference to this element, which a list doesn't move when others are
    // added or removed.
    Request& request = _requests.emplace_back();
    // The operation is only used on the main thread; the other thread passes it back.
    request.Thread = std::jthread([&request, operation, address = std::move(address), limits,
                                      authorities = _authorities](std::stop_token stop) mutable {
        try {
            std::string body = Fetch(address, limits, authorities, std::move(stop));
            World::RunOnMain([operation = std::move(operation), body = std::move(body)] { operation->Complete(body); });
        } catch (...) {
            World::RunOnMain(
                [operation = std::move(operation), failure = std::current_exception()] { operation->Fail(failure); });
        }
        // Comes last, so that removing a finished request hardly has to wait for its thread.
        request.IsOver = true;
    });
    return operation;
}

} // namespace Engine
