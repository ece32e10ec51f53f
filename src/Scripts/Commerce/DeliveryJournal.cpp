/*
 * Keeps a list of payment records that is read from the device's preferences at construction and
 * written back as JSON by Save. Payments are found by the digest of their transaction id, so the
 * id itself isn't stored. Get changes the list in memory only, while Confirm also saves; after
 * other changes the caller must call Save.
 */
#include "DeliveryJournal.h"

#include "Engine/Core/World.h"
#include "Engine/Files/PreferenceStore.h"
#include "Support/Digest.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"
#include "Support/QorLog.h"

#include <algorithm>

namespace Client {

using Support::Optional;

static constexpr const char* JournalPref = "StoreDeliveries";

Support::JsonInfo DeliveryRecord::GetJsonInfo()
{
    using T = DeliveryRecord;
    // The names are the stored format. Optional ones may be absent from a stored journal.
    return Support::Describe<T>("DeliveryRecord")
        .Member("transaction", &T::Transaction)
        .Member("product", &T::Product)
        .Member("state", &T::State)
        .Member("deliveryTime", &T::DeliveryTime, Optional)
        .Member("refusals", &T::Refusals, Optional)
        .Member("lastTry", &T::LastTry, Optional)
        .Member("isDelayTold", &T::IsDelayTold, Optional)
        .Member("isConfirmed", &T::IsConfirmed, Optional);
}

static Engine::PreferenceStore& DevicePreferences()
{
    return Engine::World::Current().Part<Engine::PreferenceStore>();
}

static std::string DigestOf(const InAppPurchaseData& purchase)
{
    const std::string& id = purchase.TransactionId.Unwrap();
    return Support::ToHex(Support::Sha256::Hash({reinterpret_cast<const uint8_t*>(id.data()), id.size()}));
}

DeliveryJournal::DeliveryJournal()
{
    const std::string text = DevicePreferences().GetString(JournalPref);
    try {
        if (!text.empty())
            Records = Support::JsonHandler::Read<Support::List<DeliveryRecord>>(Support::ParseJson(text));
    } catch (...) {
        // The journal then starts empty, and the next Save replaces the unreadable text.
        Support::QorLog::Exception("The journal of deliveries can't be read", std::current_exception());
    }
}

DeliveryRecord& DeliveryJournal::Get(const InAppPurchaseData& purchase)
{
    const std::string digest = DigestOf(purchase);
    for (DeliveryRecord& record : Records) {
        if (record.Transaction == digest)
            return record;
    }
    DeliveryRecord record;
    record.Transaction = digest;
    record.Product = purchase.ConfigId;
    Records.Add(record);
    // The reference points into Records, so adding or removing records can end it.
    return Records.Last();
}

void DeliveryJournal::Confirm(DeliveryRecord record)
{
    constexpr int MostConfirmed = 200;
    // The parameter is a copy, so it survives this even if it came from Get. Adding it at the end
    // keeps the order of confirmation.
    std::erase_if(Records, [&](const DeliveryRecord& it) { return it.Transaction == record.Transaction; });
    const auto isConfirmed = [](const DeliveryRecord& it) { return it.IsConfirmed; };
    // The first confirmed one is the oldest. With 200 there, one goes and one comes; unconfirmed
    // records don't count.
    if (std::ranges::count_if(Records, isConfirmed) >= MostConfirmed)
        Records.RemoveAt(int(std::ranges::find_if(Records, isConfirmed) - Records.begin()));
    record.IsConfirmed = true;
    Records.Add(std::move(record));
    Save();
}

bool DeliveryJournal::Save() const
{
    DevicePreferences().SetString(JournalPref, Support::ToJsonText(Support::JsonHandler::Write(Records)));
    return DevicePreferences().Save();
}

} // namespace Client
