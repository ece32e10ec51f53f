#include "Support/Tracking/FirebaseEvents.h"

#include "Core/BuildInfo.h"
#include "Engine/Services/Services.h"
#include "Support/Tracking/FirebaseManager.h"

namespace Client {

void FirebaseEvents::RegisterUser(const std::string& userId)
{
    if (!FirebaseManager::Initialized())
        return;
    Engine::Services::Current().Analytics->SetUser(userId);
    Engine::Services::Current().Analytics->SetUserProperty("version", std::string(BuildInfo::Build));
}

void FirebaseEvents::LogEvent(const std::string& name, const Support::List<Engine::AnalyticsParameter>& parameters)
{
    if (FirebaseManager::Initialized())
        Engine::Services::Current().Analytics->LogEvent(name, parameters);
}

void FirebaseEvents::LogMainLevelCompletion(int index)
{
    LogEvent("main_level_completed_" + std::to_string(index + 1), {});
}

void FirebaseEvents::LogTutorialNameValidation(const std::string& result)
{
    LogEvent("tutorial_name_validation", {{"result", result}});
}

void FirebaseEvents::LogFirstNotificationsPrompt(bool firstTime, const std::string& action)
{
    LogEvent(firstTime ? "first_notifications_prompt" : "notifications_prompt", {{"action", action}});
}

void FirebaseEvents::LogErrorRestart(const std::string& errorCode)
{
    LogEvent("error_restart", {{"code", errorCode}});
}

void FirebaseEvents::LogBatteryUsage(
    double secondsPerBatteryPercent, double totalMinutes, double batteryUsagePercentage)
{
    LogEvent("battery_usage",
        {{"seconds_per_percentage", secondsPerBatteryPercent}, {"total_minutes", totalMinutes},
            {"usage_percentage", batteryUsagePercentage}});
}

void FirebaseEvents::SocialLogin(int64_t totalTimeMs, bool success)
{
    LogEvent("social_login", {{"time_ms", totalTimeMs}, {"success", int64_t(success)}});
}

void FirebaseEvents::TosSocialLoginWait(int64_t waitMilliseconds)
{
    LogEvent("tos_social_login_wait", {{"ms", waitMilliseconds}});
}

void FirebaseEvents::TosSocialLoginTimeout()
{
    LogEvent("tos_social_login_timeout", {});
}

void FirebaseEvents::LogPurchase(
    double price, const std::string& currencyCode, bool success, const std::string& itemName, const std::string& itemId)
{
    LogEvent("iap_purchase",
        {{"currency", currencyCode}, {"price", price}, {"success", int64_t(success)}, {"item_id", itemId},
            {"item_name", itemName}});
}

void FirebaseEvents::LogPurchaseFailure(
    const std::string& storeId, const std::string& errorId, const std::string& errorDetails)
{
    LogEvent("purchase_failure", {{"product_id", storeId}, {"error_id", errorId}, {"error_details", errorDetails}});
}

void FirebaseEvents::LogPurchase10DollarsOrMore(const std::string& storeId, int64_t dollarValue)
{
    LogEvent("purchase_10", {{"product_id", storeId}, {"dollar_value", dollarValue}});
}

void FirebaseEvents::LogStrongSpender()
{
    LogEvent("strong_spender", {});
}

void FirebaseEvents::LogEarlyRepeatBuyer()
{
    LogEvent("early_repeat_buyer", {});
}

} // namespace Client
