#pragma once

#include "Engine/Interface/Rectangle.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class QorButton;

/// The main screens. Quests have no button in the bar.
enum class MainMenuLayout { Collection, Home, Fuse, Shop, Alliance, QuestList, Quest };
ENUM_NAMES(MainMenuLayout, Collection, Home, Fuse, Shop, Alliance, QuestList, Quest)

/// The bar at the foot of the main screens, and the counters at home.
class OverlayMainMenu final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OverlayMainMenu, QorCore::QorBehaviour);

public:
    void Init();
    /// Each main screen says that it is the one.
    void SetLayout(MainMenuLayout layout);
    /// Throws for a screen that has none.
    QorButton& GetButton(MainMenuLayout layout) const;

private:
    MainMenuLayout _currentLayout {};
};

} // namespace Client
