#pragma once

#include "AllianceBannerItem.h"
#include "CommonUI/Buttons/QorButton.h"

namespace Client {

/// Lets the player pick a flag and a symbol, and shows both together.
class AllianceBannerCreator final : public Engine::Component {
    DESCRIBED_CLASS(AllianceBannerCreator, Engine::Component);

public:
    /// Without ids for a new alliance.
    void Initialize(const AllianceClientConfiguration& configuration, const std::optional<std::string>& currentSymbolId,
        const std::optional<std::string>& currentFlagId);

    const std::string& CurrentSymbolId() const { return _symbols.PickedId; }
    const std::string& CurrentFlagId() const { return _flags.PickedId; }

    // The arrows.

    void SymbolStep(bool decrease) { _symbols.Step(decrease); }
    void FlagStep(bool decrease) { _flags.Step(decrease); }

protected:
    void OnFrame() override;

private:
    using Images = AllianceClientConfiguration::Images;
    using ImageScroll = PooledScroll<std::string, BannerImageClientData, AllianceBannerItem>;

    /// A list of images with an empty entry at each end, so that every image can be centred.
    struct Picker {
        std::unique_ptr<ImageScroll> List;
        std::string PickedId;

        void Show(ImageScroll::Pairs entries, const AllianceBannerItem& itemTemplate, Engine::ScrollView& scroller);
        int Focus(const std::optional<std::string>& id);
        void Step(bool decrease);
        bool Pick(int index);
    };

    static ImageScroll::Pairs MakeEntries(const Images& images);
    void UpdatePreviewSymbol(int index);
    void UpdatePreviewFlag(int index);

    Engine::Handle<Engine::ScrollView> _symbolsScroll;
    Engine::Handle<Engine::ScrollView> _flagsScroll;
    Engine::Handle<AllianceBannerItem> _itemTemplate;
    Engine::Handle<Engine::Image> _symbolPreview;
    Engine::Handle<Engine::Image> _flagPreview;
    Engine::Handle<QorButton> _flagLeftButton;
    Engine::Handle<QorButton> _flagRightButton;
    Engine::Handle<QorButton> _symbolLeftButton;
    Engine::Handle<QorButton> _symbolRightButton;

    Engine::Handle<const AllianceClientConfiguration> _configuration;
    Picker _symbols;
    Picker _flags;
};

} // namespace Client
