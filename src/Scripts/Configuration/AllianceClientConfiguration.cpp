/*
 * Finds the images of alliance symbols and flags by id. Both lookups share Find, which has two
 * fallbacks: an unknown id gives the table's first entry, and a known one without a sprite gives
 * the icon for missing graphics.
 */
#include "Configuration/AllianceClientConfiguration.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

using namespace Support;

DESCRIBE_RECORD(BannerImageClientData)
{
    // The id is not described here, since OnRestored takes it from the table's key.
    describe.Field("image", &BannerImageClientData::Image);
}

DESCRIBE_CLASS(AllianceClientConfiguration)
{
    describe.Field("symbols", &AllianceClientConfiguration::SymbolsClientData)
        .Field("flags", &AllianceClientConfiguration::FlagsClientData);
}

Engine::Sprite* BannerImageClientData::GetImage() const
{
    return Image ? Image.Get() : IconsConfiguration::GetMissingGraphicsIcon("No alliance symbol sprite set for " + Id);
}

void AllianceClientConfiguration::OnRestored()
{
    // Gives each record its own id, which GetImage needs to name the record that lacks a sprite.
    for (Images* const images : {&SymbolsClientData, &FlagsClientData}) {
        for (auto [id, data] : *images)
            data.Id = id;
    }
}

static Engine::Sprite* Find(const AllianceClientConfiguration::Images& images, const std::string& id, const char* kind)
{
    if (const BannerImageClientData* const found = images.TryGetValue(id))
        return found->GetImage();
    // The kind tells in the log which of the two tables was searched.
    QorLog::Warn("Alliance " + std::string(kind) + " not recognized: " + id);
    return images.Values()[0].GetImage();
}

Engine::Sprite* AllianceClientConfiguration::GetAllianceSymbol(const std::string& id) const
{
    return Find(SymbolsClientData, id, "symbol");
}

Engine::Sprite* AllianceClientConfiguration::GetAllianceFlag(const std::string& id) const
{
    return Find(FlagsClientData, id, "flag");
}

} // namespace Client
