#pragma once

#include "Engine/Pointer/Finger.h"
#include "Engine/TestWorld.h"
#include "QorCore/Language/Language.h"
#include "QorCore/UI/QorTextUI.h"
#include "Scripts/CommonUI/ReadScreen.h"

#include <gtest/gtest.h>

namespace Client {

/// A screen as the pages of the gallery open it, for somebody whose cards and levels are always the same. The component
/// that opens it is one of theirs.
class ShownScreen : public Engine::TestWorld {
public:
    ShownScreen(const std::string& player, const std::string& screen, const std::string& opener = "OpenedScreen")
    {
        UseContent();
        QorCore::Language::Load(QorCore::LanguageType::English);
        const std::string registry
            = "Registry + Registry components=[Player Screens :Configuration/ConfigurationManager]";
        const std::string canvas = "Canvas :overlay/main-canvas";
        AddFile("Scripts/Page.tree",
            registry + "\nPlayer :offline-player " + player + " + " + opener + " shows=" + screen + "\n" + canvas);
        Scenes().SetList({"Scripts/Page"});
        Scenes().Load(0);
        Rest(4);
    }

    void Rest(double seconds)
    {
        for (; seconds > 0; seconds -= 0.05)
            Frame(0.05);
    }
    std::string Read(const std::string& part)
    {
        const Engine::SceneObject* const shown = Scenes().FindObject(part);
        return shown ? ReadScreen(*shown) : "nothing\n";
    }
    void Tap(const std::string& text)
    {
        for (const QorCore::QorTextUI* shown : Scenes().FindAll<QorCore::QorTextUI>()) {
            if (shown->Text() == text)
                return Engine::Finger(*this).Tap(shown->GetRectangle().WorldArea().Center());
        }
        ADD_FAILURE() << "Nothing says " << text;
    }
};

} // namespace Client
