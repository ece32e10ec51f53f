#pragma once

#include "CardOddsDialog.h"
#include "CommonUI/Buttons/Tabs.h"

namespace Client {

/// The odds of a pack. A pack with two rolls has a tab for each.
class CardOddsCardPackDialog final : public CardOddsDialog {
    DESCRIBED_CLASS(CardOddsCardPackDialog, CardOddsDialog);

public:
    void PrepareDialog() override;

private:
    QorCore::TextKey GetTabText(const CardRollOdds& odds) const;

    Engine::Handle<Tabs> _tabs;
};

} // namespace Client
