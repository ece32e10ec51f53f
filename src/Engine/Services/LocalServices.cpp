/*
 * Plays the services of a platform inside the game. Each class here writes its calls as lines of
 * text through LocalServices::Record and passes its requests to AnswerLater, which stores them
 * with the outcome that is set at that moment. In the Arrivals phase AnswerThoseDue runs the
 * stored answers, which complete operations and change the state of the service. The services keep
 * a reference to LocalServices, and some answers keep a pointer to their service, so both must
 * live until nothing is pending.
 */
#include "LocalServices.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Host.h"
#include "LocalStore.h"
#include "Support/Text.h"

#include <algorithm>
#include <limits>

namespace Engine {

namespace {

using Outcome = LocalServices::Outcome;

/// Makes an operation that the local services complete.
template <typename T> Support::Ref<AsyncResult<T>> Later(LocalServices& local, std::function<T(Outcome)> answer)
{
    // The stored function holds a reference to the operation, which keeps it alive even if the
    // caller drops its own.
    auto operation = Support::New<AsyncResult<T>>();
    local.AnswerLater([=](Outcome outcome) { operation->Complete(answer(outcome)); });
    return operation;
}

std::string TextOf(const std::variant<std::string, int64_t, double>& value)
{
    if (const auto* text = std::get_if<std::string>(&value))
        return *text;
    if (const auto* number = std::get_if<int64_t>(&value))
        return std::to_string(*number);
    // Numbers with a fraction get two decimals, so 2.5 becomes "2.50".
    return Support::FormatFixed(std::get<double>(value), 2);
}

class LocalCrashReports final : public CrashReports {
public:
    explicit LocalCrashReports(LocalServices& local) : _local(local) { }

    void SetHook(Hook hook) override { _hook = std::move(hook); }
    void Report(std::exception_ptr failure, Hook change) override
    {
        CrashReport report {.Failure = std::move(failure)};
        // The general hook runs first, and if it drops the report, the one passed with the call
        // isn't asked. A missing hook counts as consent. The text is built afterwards, so it
        // contains what the hooks changed.
        if ((!_hook || _hook(report)) && (!change || change(report)))
            _local.Record("crash.report", {Support::FailureText(report.Failure), report.Context, report.GroupingHash});
    }
    void LeaveBreadcrumb(const std::string& text) override { _local.Record("crash.breadcrumb", {text}); }
    void SetMetadata(
        const std::string& section, const Support::IndexedDictionary<std::string, std::string>& values) override
    {
        // Writes one line per entry, so an empty section leaves no trace.
        for (const auto& [key, value] : values)
            _local.Record("crash.metadata", {section, key, value});
    }
    void SetUser(const std::string& id) override { _local.Record("crash.user", {id}); }

private:
    LocalServices& _local;
    Hook _hook;
};

class LocalAnalytics final : public Analytics {
public:
    explicit LocalAnalytics(LocalServices& local) : _local(local) { }

    Support::Ref<AsyncResult<AnalyticsStatus>> Start() override
    {
        _local.Record("analytics.start");
        // Cancel stands for a missing dependency here, which lets both kinds of failure be tried
        // out.
        return Later<AnalyticsStatus>(_local, [](Outcome outcome) {
            return outcome == Outcome::Succeed ? AnalyticsStatus::Ready
                : outcome == Outcome::Cancel   ? AnalyticsStatus::MissingDependency
                                               : AnalyticsStatus::Failed;
        });
    }
    void LogEvent(const std::string& name, const Support::List<AnalyticsParameter>& parameters) override
    {
        // An event "level_end" with the integer score 12 and the fraction time 2.5 becomes
        // "level_end score=12 time=2.50".
        std::string text = name;
        for (const AnalyticsParameter& parameter : parameters)
            text += " " + parameter.Name + "=" + TextOf(parameter.Value);
        _local.Record("analytics.event", {text});
    }
    void SetUser(const std::string& id) override { _local.Record("analytics.user", {id}); }
    void SetUserProperty(const std::string& name, const std::string& value) override
    {
        _local.Record("analytics.property", {name, value});
    }
    void SetConsent(bool isGranted) override { _local.Record("analytics.consent", {isGranted ? "yes" : "no"}); }
    void SetCollecting(bool isOn) override { _local.Record("analytics.collect", {isOn ? "yes" : "no"}); }

private:
    LocalServices& _local;
};

class LocalAttribution final : public Attribution {
public:
    explicit LocalAttribution(LocalServices& local) : _local(local) { }

    // Neither argument is recorded, so the developer key doesn't show up in the calls.
    void Initialize(const std::string&, const std::string&) override { _local.Record("attribution.initialize"); }
    void SetConsent(const AttributionConsent& consent) override
    {
        // Only the first flag is recorded; the other two leave no trace.
        _local.Record("attribution.consent", {consent.IsUnderGdpr ? "gdpr" : "free"});
    }
    void Start() override { _local.Record("attribution.start"); }
    void Stop() override { _local.Record("attribution.stop"); }
    std::string InstallId() override { return "local-install"; }
    void SetUser(const std::string& id) override { _local.Record("attribution.user", {id}); }
    void SendEvent(const std::string& name, const std::optional<Parameters>& parameters) override
    {
        std::string text = name;
        // Missing parameters and an empty dictionary give the same record.
        if (parameters) {
            for (const auto& [key, value] : *parameters)
                text += " " + key + "=" + value;
        }
        _local.Record("attribution.event", {text});
    }
    void SetUninstallToken(const std::string& token) override { _local.Record("attribution.token", {token}); }

private:
    LocalServices& _local;
};

class LocalTrackingPermission final : public TrackingPermission {
public:
    explicit LocalTrackingPermission(LocalServices& local) : _local(local) { }

    int Current() override { return _status; }
    Support::Ref<AsyncResult<int>> Request() override
    {
        _local.Record("tracking.request");
        // The assignment both stores the status and returns it, so Current already gives the new
        // value when the operation completes. Cancel counts as a denial, like Fail.
        return Later<int>(
            _local, [this](Outcome outcome) { return _status = outcome == Outcome::Succeed ? Authorized : Denied; });
    }

private:
    LocalServices& _local;
    Status _status = NotDetermined;
};

class LocalNotifications final : public Notifications {
public:
    explicit LocalNotifications(LocalServices& local) : _local(local) { }

    void RegisterChannel(const NotificationChannel& channel) override
    {
        _local.Record("notifications.channel", {channel.Id});
    }
    NotificationPermission Permission() override { return _permission; }
    // Returns nothing to wait for: Permission keeps its old value until the answer arrives, so
    // callers have to ask it again.
    void RequestPermission() override
    {
        _local.Record("notifications.request");
        _local.AnswerLater([this](Outcome outcome) {
            _permission
                = outcome == Outcome::Succeed ? NotificationPermission::Allowed : NotificationPermission::Denied;
        });
    }
    int Schedule(const LocalNotification& notification) override
    {
        _local.Record(
            "notifications.schedule", {std::to_string(notification.LocalTicks), notification.Title, notification.Text});
        // Ids start at 1 and go up; cancelling a notification doesn't free its id.
        return ++_lastId;
    }
    void Cancel(int id) override { _local.Record("notifications.cancel", {std::to_string(id)}); }
    void CancelAll() override { _local.Record("notifications.cancelAll"); }

private:
    LocalServices& _local;
    NotificationPermission _permission = NotificationPermission::NotRequested;
    int _lastId = 0;
};

class LocalPushMessages final : public PushMessages {
public:
    explicit LocalPushMessages(LocalServices& local) : _local(local) { }

    Support::Ref<AsyncResult<std::string>> RequestToken() override
    {
        _local.Record("push.token");
        // Doesn't use Later, which can only complete an operation, while this one has to fail for
        // any outcome but Succeed.
        auto operation = Support::New<AsyncResult<std::string>>();
        _local.AnswerLater([operation](Outcome outcome) {
            if (outcome == Outcome::Succeed)
                operation->Complete("local-token");
            else
                operation->Fail(std::make_exception_ptr(Support::Exception("No push messages")));
        });
        return operation;
    }

private:
    LocalServices& _local;
};

/// Opens the game's page in the store. Players who have answered are never asked again, others after some days.
class LocalRatingPrompt final : public RatingPrompt {
public:
    explicit LocalRatingPrompt(LocalServices& local) : _local(local) { }

    void SetApplicationName(const std::string& name) override { _local.Record("rating.application", {name}); }
    // Compares day numbers, so the prompt becomes possible on the stored day itself.
    bool ShouldPrompt() override { return Today() >= World::Current().Part<PreferenceStore>().GetInt(FirstDay); }
    void Prompt() override
    {
        _local.Record("rating.prompt");
        // Prompted fires only on success; after another outcome listeners hear nothing.
        _local.AnswerLater([this](Outcome outcome) {
            if (outcome == Outcome::Succeed)
                Prompted.Fire();
        });
    }
    void Rate() override
    {
        // This is the member function below, which hides the function template of the same name in
        // Engine. The choice is stored before the store page opens.
        Answer("rating.rate", Never);
        World::Current().Part<Host>().OpenStorePage();
    }
    void Decline() override { Answer("rating.decline", Never); }
    void RemindLater() override
    {
        // An answer on day 20000 stores 20007, so the player isn't asked on days 20000 to 20006.
        constexpr int DaysOfPeace = 7;
        Answer("rating.later", Today() + DaysOfPeace);
    }

private:
    /// The preference with the first day on which the player may be asked.
    static constexpr const char* FirstDay = "rating_prompt_first_day";
    // The day number can't reach the largest int in practice, so ShouldPrompt stays false without
    // a separate flag.
    static constexpr int Never = std::numeric_limits<int>::max();

    // The division drops the fraction, so the number goes up by one every 86,400 seconds of UTC,
    // whatever the player's time zone.
    static int Today() { return int(World::Current().Clock().UtcTicks() / (24 * 3600 * Clock::TicksPerSecond)); }

    // Records the call and stores the day that ShouldPrompt compares with. Being a preference, it
    // isn't tied to this object.
    void Answer(const char* call, int nextDay)
    {
        _local.Record(call);
        World::Current().Part<PreferenceStore>().SetInt(FirstDay, nextDay);
    }

    LocalServices& _local;
};

class LocalGamesService final : public GamesService {
public:
    explicit LocalGamesService(LocalServices& local) : _local(local) { }

    Support::Ref<AsyncOperation> Start(const std::string& stage) override
    {
        _local.Record("games.start", {stage});
        // This operation has no value, only success or failure, so it is completed by hand instead
        // of through Later.
        auto operation = Support::New<AsyncOperation>();
        _local.AnswerLater([operation](Outcome outcome) {
            if (outcome == Outcome::Succeed)
                operation->Complete();
            else
                operation->Fail(std::make_exception_ptr(Support::Exception("No games service")));
        });
        return operation;
    }
    Support::Ref<AsyncResult<SignInStatus>> SignIn() override
    {
        _local.Record("games.signIn");
        // An error leaves the sign-in state as it was, while a cancelled attempt signs the player
        // out. Success needs an account with an id; without one the result is Cancelled.
        return Later<SignInStatus>(_local, [this](Outcome outcome) {
            if (outcome == Outcome::Fail)
                return SignInStatus::Error;
            _isSignedIn = outcome == Outcome::Succeed && !_local.Account.Id.empty();
            return _isSignedIn ? SignInStatus::Ok : SignInStatus::Cancelled;
        });
    }
    bool IsSignedIn() override { return _isSignedIn; }
    // Read from the account at each call, so a change to it shows at once while the player is
    // signed in.
    std::string PlayerId() override { return _isSignedIn ? _local.Account.Id : ""; }
    std::string PlayerName() override { return _isSignedIn ? _local.Account.Name : ""; }
    Support::Ref<AsyncResult<std::string>> RequestAccessCode() override
    {
        _local.Record("games.accessCode");
        // Depends on the outcome alone, not on whether the player is signed in.
        return Later<std::string>(
            _local, [](Outcome outcome) { return outcome == Outcome::Succeed ? "local-code" : ""; });
    }

    void Unlock(const std::string& achievement) override
    {
        _local.Record("games.unlock", {achievement});
        // The "|=" keeps achievements that were completed before. An unknown id changes nothing,
        // though the call is still recorded.
        for (Achievement& known : _local.Achievements)
            known.IsCompleted |= known.Id == achievement;
    }
    void Increment(const std::string& achievement, int amount) override
    {
        // Only recorded: no progress is counted, and the achievement isn't completed by it.
        _local.Record("games.increment", {achievement, std::to_string(amount)});
    }
    Support::Ref<AsyncResult<Support::List<Achievement>>> LoadAchievements() override
    {
        // Ignores the outcome, so this request doesn't fail. The list is copied when the answer is
        // due and includes what was unlocked during the wait.
        return Later<Support::List<Achievement>>(_local, [this](Outcome) { return _local.Achievements; });
    }
    void ShowAchievements() override { _local.Record("games.achievements"); }

private:
    LocalServices& _local;
    bool _isSignedIn = false;
};

} // namespace

LocalServices::LocalServices(World& world)
    : Describe([](const std::string& id) {
          // Makes a product for whatever id it is given. The price appears as text and as a
          // number, which must be kept the same.
          return StoreProduct {id, true, id, "", "$0.99", 0.99, "USD"};
      }),
      _world(world)
{
    // Replaces the whole set of services at once. The members of this object are already
    // constructed here, so the services can take a reference to it.
    world.Part<Services>() = {
        .CrashReports = std::make_shared<LocalCrashReports>(*this),
        .Analytics = std::make_shared<LocalAnalytics>(*this),
        .Attribution = std::make_shared<LocalAttribution>(*this),
        .TrackingPermission = std::make_shared<LocalTrackingPermission>(*this),
        .Notifications = std::make_shared<LocalNotifications>(*this),
        .PushMessages = std::make_shared<LocalPushMessages>(*this),
        .RatingPrompt = std::make_shared<LocalRatingPrompt>(*this),
        .GamesService = std::make_shared<LocalGamesService>(*this),
        .Store = std::make_shared<LocalStore>(*this),
    };
    world.OnPhase(FramePhase::Arrivals, [this] { AnswerThoseDue(); });
}

// Joins the call and its arguments with spaces: "games.increment" with "first_win" and "3" becomes
// "games.increment first_win 3".
void LocalServices::Record(std::string call, std::initializer_list<std::string> arguments)
{
    for (const std::string& argument : arguments)
        call += " " + argument;
    // At the limit the oldest call makes room for the new one. The test for equality is enough as
    // long as calls are added one at a time, as here.
    constexpr int Kept = 1000;
    if (Calls.Count() == Kept)
        Calls.RemoveAt(0);
    Calls.Add(std::move(call));
}

// Delay and Answers are read now, so changing them later affects only new requests. With a delay
// of 0.5, a request at time 10 is due from 10.5.
void LocalServices::AnswerLater(std::function<void(Outcome)> answer)
{
    const auto& clock = _world.Clock();
    _pending.push_back({clock.UnscaledTime() + double(Delay), clock.FrameCount(), Answers, std::move(answer)});
}

void LocalServices::AnswerThoseDue()
{
    const auto& clock = _world.Clock();
    // The stable partition moves the answers that are due to the front and keeps the order of the
    // requests in both halves. Answers due in the same frame thus run in the order they were asked
    // for, even if their delays differ.
    const auto waiting = std::stable_partition(_pending.begin(), _pending.end(), [&](const Pending& pending) {
        // The test of the frame matters for a delay of zero: a request made in frame 100 is
        // answered in frame 101 at the earliest, as with real services.
        return pending.Time <= clock.UnscaledTime() && pending.Frame < clock.FrameCount();
    });
    // The due answers are taken out of the list before they run. An answer may make a new request,
    // which adds to _pending and would invalidate iterators into it.
    const std::vector<Pending> due(std::make_move_iterator(_pending.begin()), std::make_move_iterator(waiting));
    _pending.erase(_pending.begin(), waiting);
    // Each answer is guarded on its own, so a failing one doesn't keep the rest from running; they
    // have already left the list and would be lost.
    for (const Pending& pending : due)
        Guarded(nullptr, [&] { pending.Answer(pending.Result); });
}

} // namespace Engine
