#pragma once

#include "CardOddsDialog.h"
#include "CommonUI/Buttons/Tabs.h"

namespace Client {

/// The odds of a pack. One that draws twice has a tab for each time.
class CardOddsCardPackDialog final : public CardOddsDialog {
    DESCRIBED_CLASS(CardOddsCardPackDialog, CardOddsDialog);

public:
    void PrepareDialog() override;

private:
    QorCore::TextKey GetTabText(const CardRollOdds& odds) const;

    Engine::Handle<Tabs> _tabs;
};

} // namespace Client
