/*
 * Gives the game's analytics events fixed names and parameters, so that callers don't repeat the
 * strings. The functions build a parameter list and end in LogEvent, which is where events are
 * dropped while the service isn't ready. They check no conditions of their own: whether an event
 * applies is the caller's decision.
 */
#pragma once

#include "Engine/Services/Analytics.h"

namespace Client {

/// The events of the analytics service. They are dropped while it isn't ready.
class FirebaseEvents {
public:
    /// The player of the following events.
    static void RegisterUser(const std::string& userId);

    /// For events without a function below.
    static void LogEvent(const std::string& name, const Support::List<Engine::AnalyticsParameter>& parameters);

    // The index counts from 0 but the name from 1, so index 0 is reported as
    // "main_level_completed_1". The number is part of the name, which makes each level an event of
    // its own.
    static void LogMainLevelCompletion(int index) { LogEvent("main_level_completed_" + std::to_string(index + 1), {}); }
    static void LogTutorialNameValidation(const std::string& result)
    {
        LogEvent("tutorial_name_validation", {{"result", result}});
    }
    // The first prompt gets its own event name instead of a parameter.
    static void LogFirstNotificationsPrompt(bool firstTime, const std::string& action)
    {
        LogEvent(firstTime ? "first_notifications_prompt" : "notifications_prompt", {{"action", action}});
    }
    static void LogErrorRestart(const std::string& errorCode) { LogEvent("error_restart", {{"code", errorCode}}); }
    static void LogBatteryUsage(double secondsPerBatteryPercent, double totalMinutes, double batteryUsagePercentage)
    {
        LogEvent("battery_usage",
            {{"seconds_per_percentage", secondsPerBatteryPercent}, {"total_minutes", totalMinutes},
                {"usage_percentage", batteryUsagePercentage}});
    }

    // Signing in on the platform.

    static void SocialLogin(int64_t totalTimeMs, bool success)
    {
        // The flag is sent as a number, 1 for success and 0 for failure.
        LogEvent("social_login", {{"time_ms", totalTimeMs}, {"success", int64_t(success)}});
    }
    static void TosSocialLoginWait(int64_t waitMilliseconds)
    {
        LogEvent("tos_social_login_wait", {{"ms", waitMilliseconds}});
    }
    static void TosSocialLoginTimeout() { LogEvent("tos_social_login_timeout", {}); }

    // Buying for real money. The ids are those of the store.

    static void LogPurchase(double price, const std::string& currencyCode, bool success, const std::string& itemName,
        const std::string& itemId)
    {
        // Failed purchases can be reported here too, with success 0, so the number of events is
        // not the number of sales.
        LogEvent("iap_purchase",
            {{"currency", currencyCode}, {"price", price}, {"success", int64_t(success)}, {"item_id", itemId},
                {"item_name", itemName}});
    }
    static void LogPurchaseFailure(
        const std::string& storeId, const std::string& errorId, const std::string& errorDetails)
    {
        LogEvent("purchase_failure", {{"product_id", storeId}, {"error_id", errorId}, {"error_details", errorDetails}});
    }
    // The amount is not checked here; the caller must apply the limit and pass whole dollars.
    static void LogPurchase10DollarsOrMore(const std::string& storeId, int64_t dollarValue)
    {
        LogEvent("purchase_10", {{"product_id", storeId}, {"dollar_value", dollarValue}});
    }
    static void LogStrongSpender() { LogEvent("strong_spender", {}); }
    static void LogEarlyRepeatBuyer() { LogEvent("early_repeat_buyer", {}); }
};

} // namespace Client
