#pragma once

#include "Support/List.h"

#include <cstdint>
#include <string>

namespace Engine {

struct AnalyticsParameter;

} // namespace Engine

namespace Client {

/// The events of the analytics service. They are dropped while it isn't ready.
class FirebaseEvents {
public:
    /// The player of the following events.
    static void RegisterUser(const std::string& userId);

    /// For events without a function below.
    static void LogEvent(const std::string& name, const Support::List<Engine::AnalyticsParameter>& parameters);

    static void LogMainLevelCompletion(int index);
    static void LogTutorialNameValidation(const std::string& result);
    static void LogFirstNotificationsPrompt(bool firstTime, const std::string& action);
    static void LogErrorRestart(const std::string& errorCode);
    static void LogBatteryUsage(double secondsPerBatteryPercent, double totalMinutes, double batteryUsagePercentage);

    // Signing in on the platform.

    static void SocialLogin(int64_t totalTimeMs, bool success);
    static void TosSocialLoginWait(int64_t waitMilliseconds);
    static void TosSocialLoginTimeout();

    // Buying for real money. The ids are those of the store.

    static void LogPurchase(double price, const std::string& currencyCode, bool success, const std::string& itemName,
        const std::string& itemId);
    static void LogPurchaseFailure(
        const std::string& storeId, const std::string& errorId, const std::string& errorDetails);
    static void LogPurchase10DollarsOrMore(const std::string& storeId, int64_t dollarValue);
    static void LogStrongSpender();
    static void LogEarlyRepeatBuyer();
};

} // namespace Client
