/*
 * Searches the current screen for graphics that swallow touches meant for a button. Each graphic
 * that is a pointer target but leads to no click handler is probed at its centre; if it is hit
 * first there and the next clickable element below is a QorButton enclosing it, its path and the
 * button's are reported. The search ends with the first find.
 */
#include "DeafSpots.h"

#include "CommonUI/Buttons/QorButton.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Pointer/Pointers.h"

namespace Client {

using Engine::Rect;
using Engine::Rectangle;
using Engine::SceneObject;
using Engine::World;

static SceneObject* ClickedAt(SceneObject& hit)
{
    return Engine::FindHandler<Engine::PointerClickHandler>(&hit);
}

// Both corners must lie within the button, so a graphic that sticks out is not taken for its
// ornament.
static bool IsOrnamentOf(const Rect& area, const SceneObject& button)
{
    const Rect whole = Rectangle::Of(button)->WorldArea();
    // The area beside a dialog is a button as large as the screen.
    return whole.Width() < World::Current().Part<Engine::Screen>().Size().X && whole.Contains(area.Min)
        && whole.Contains(area.Max());
}

std::string FindDeafSpot()
{
    for (const Engine::Graphic* graphic : World::Current().Scenes().FindAll<Engine::Graphic>()) {
        SceneObject& ornament = graphic->Object();
        if (!graphic->IsPointerTarget() || ClickedAt(ornament))
            continue;
        const Rect area = Rectangle::Of(ornament)->WorldArea();
        const auto hits = World::Current().Part<Engine::Pointers>().FindHits(area.Center());
        // Something else is on top at the centre, so this graphic takes no touches there.
        if (hits.IsEmpty() || hits[0] != &ornament)
            continue;
        for (SceneObject* const hit : hits) {
            const SceneObject* const clicked = ClickedAt(*hit);
            if (!clicked)
                continue;
            if (clicked->Get<QorButton>() && IsOrnamentOf(area, *clicked))
                return Engine::PathOf(ornament) + " lies over " + Engine::PathOf(*clicked) + " and takes its touches";
            // Elements further down are covered on purpose, as below a dialog.
            break;
        }
    }
    return "";
}

} // namespace Client
