/*
 * Builds a world from a scene written as text, lets it settle, and then lets a test read, tap and
 * wait. Time moves through Rest, which runs short frames and after each one looks for graphics it
 * hasn't met before. Their sizes must already be final, so layout that lags a frame fails any test
 * that shows the screen, whatever else the test is about.
 */
#pragma once

#include "Engine/Interface/Graphic.h"
#include "Engine/Pointer/Finger.h"
#include "Engine/TestWorld.h"
#include "QorCore/Language/Language.h"
#include "QorCore/UI/QorTextUI.h"
#include "Scripts/CommonUI/ReadScreen.h"

#include <gtest/gtest.h>
#include <set>

namespace Client {

/// Shows a screen with one of the gallery's components, for a player whose cards and levels are always the same.
class ShownScreen : public Engine::TestWorld {
public:
    ShownScreen(const std::string& player, const std::string& screen, const std::string& opener = "OpenedScreen")
    {
        UseContent();
        QorCore::Language::Load(QorCore::LanguageType::English);
        const std::string registry
            = "Registry + Registry components=[Player Screens :Configuration/ConfigurationManager]";
        const std::string canvas = "Canvas :overlay/main-canvas";
        // A player "A" and a screen "B" give "Player :offline-player A + OpenedScreen shows=B" as
        // the middle line, so the player argument may bring further components and attributes of
        // its own.
        AddFile("Scripts/Page.tree",
            registry + "\nPlayer :offline-player " + player + " + " + opener + " shows=" + screen + "\n" + canvas);
        Scenes().SetList({"Scripts/Page"});
        Scenes().Load(0);
        Rest(4);
    }

    // Whole frames only, rounded up: 0.12 seconds take three frames, as 0.12, 0.07 and 0.02 are
    // left before each of them.
    void Rest(double seconds)
    {
        for (; seconds > 0; seconds -= 0.05) {
            Frame(0.05);
            CheckFirstFrame();
        }
    }
    std::string Read(const std::string& part)
    {
        // A part that isn't there reads as "nothing", so a test can compare its absence like any
        // other text.
        const Engine::SceneObject* const shown = Scenes().FindObject(part);
        return shown ? ReadScreen(*shown) : "nothing\n";
    }
    void Tap(const std::string& text)
    {
        // The whole text has to match, and the first match is tapped at its centre. Without a
        // match the test fails but goes on.
        for (const QorCore::QorTextUI* shown : Scenes().FindAll<QorCore::QorTextUI>()) {
            if (shown->Text() == text)
                return Engine::Finger(*this).Tap(shown->GetRectangle().WorldArea().Center());
        }
        ADD_FAILURE() << "Nothing says " << text;
    }

private:
    /// A new element has its size at once: another frame, in which no time passes, doesn't change it. Texts may have
    /// changed meanwhile.
    void CheckFirstFrame()
    {
        // Handles instead of pointers, because the extra frame may destroy a graphic; those are
        // skipped below.
        std::vector<std::pair<Engine::Handle<Engine::Graphic>, Engine::Vector2>> sizes;
        for (Engine::Graphic* graphic : Scenes().FindAll<Engine::Graphic>()) {
            const bool isText = dynamic_cast<const QorCore::QorTextUI*>(graphic);
            if (_known.insert(graphic->Id()).second && !isText)
                sizes.emplace_back(graphic, graphic->GetRectangle().Size());
        }
        if (sizes.empty())
            return;
        // Calling Rest here would lead back into this check.
        Frame(0);
        for (const auto& [graphic, size] : sizes) {
            if (graphic && Engine::Vector2::Distance(graphic->GetRectangle().Size(), size) > 1)
                ADD_FAILURE() << "It gets its size a frame late: " << PathOf(*graphic);
        }
    }

    std::set<int> _known;
};

} // namespace Client
