#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// A symbol or flag that an alliance can put on its banner.
class BannerImageClientData {
    DESCRIBED_RECORD(BannerImageClientData);

    std::string Id;
    Engine::Handle<Engine::Sprite> Image;

    Engine::Sprite* GetImage() const;
};

/// The symbols and flags of banners, from "Configuration/AllianceClientConfiguration".
class AllianceClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(AllianceClientConfiguration, Engine::DataAsset);

public:
    using Images = Support::IndexedDictionary<std::string, BannerImageClientData>;

    /// For banners without a symbol. Its image is transparent.
    static constexpr const char* NoSymbol = "symbol0";

    Images SymbolsClientData;
    Images FlagsClientData;

    // For an unknown id the first one of the table, with a warning.

    Engine::Sprite* GetAllianceSymbol(const std::string& id) const;
    Engine::Sprite* GetAllianceFlag(const std::string& id) const;

protected:
    void OnRestored() override;
};

} // namespace Client
