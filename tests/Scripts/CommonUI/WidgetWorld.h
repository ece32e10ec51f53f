/*
 * Builds the page for a widget test from tree text, with the content and English loaded first, and
 * runs a frame before a test looks up widgets with At.
 */
#pragma once

#include "Engine/Interface/Canvas.h"
#include "Engine/TestWorld.h"
#include "QorCore/Language/Language.h"

namespace Client {

using Engine::SceneObject;
using Engine::Vector2;

/// A canvas of 1080 × 1920 pixels and units, with what a test puts on it.
class WidgetWorld : public Engine::TestWorld {
public:
    explicit WidgetWorld(const std::string& widgets)
    {
        UseContent();
        QorCore::Language::Load(QorCore::LanguageType::English);
        // The widgets come indented by four spaces, which puts them below Page.
        AddFile("page.tree", "Page + Canvas + CanvasScaler reference=1080,1920 + PointerRaycaster\n" + widgets);
        Page = Copy(*Resources().Load<SceneObject>("page"));
        Frame();
    }

    template <typename T> T& At(std::string_view name) { return Page->FindChild(name)->Require<T>(); }

    void Wait(double seconds)
    {
        // Runs whole frames, so Wait(0.12) takes three of them, 0.15 seconds in all.
        for (; seconds > 0; seconds -= 0.05)
            Frame(0.05);
    }

    Engine::Handle<SceneObject> Page;
};

} // namespace Client
