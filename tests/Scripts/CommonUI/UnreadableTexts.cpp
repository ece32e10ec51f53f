#include "UnreadableTexts.h"

#include "CommonUI/Buttons/QorButton.h"
#include "Core/AboveScreens/AnimationViewController.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/HeadlessWorld.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/CanvasGroup.h"
#include "Engine/Interface/CanvasText.h"
#include "Engine/Widgets/ScrollView.h"
#include "QorCore/Language/Language.h"

#include <unordered_map>

namespace Client {

using namespace Engine;

namespace {

/// In units of the canvas.
constexpr float SmallestSize = 20;
/// Smaller overlaps aren't visible, since letters don't fill their bounds.
constexpr float Tolerance = 4;

/// Something that was drawn on a canvas.
struct Seen {
    const Engine::Graphic* Graphic;
    /// Null for pictures.
    const CanvasText* Text;
    /// The bounds of the letters, or of the whole picture, in pixels.
    Rect Ink;
    /// The part of it within masks and the screen.
    Rect Visible;
};

float PixelsPerUnit(const Graphic& graphic)
{
    const Canvas* canvas = graphic.GetCanvas();
    while (canvas && !canvas->IsOutermost())
        canvas = canvas->Object().Parent()->GetInParents<Canvas>();
    return canvas ? canvas->ScaleFactor() : 1;
}

/// From the top of the capitals of the first line to the foot of the last one.
Rect InkOf(const CanvasText& text)
{
    const Rect& area = text.GetRectangle().Area();
    const TextLayout& layout = text.ShownLayout();
    const Vector2 size = layout.Size(), room = area.Size - size;
    const float left = text.Align() == TextAlign::Left ? 0 : text.Align() == TextAlign::Center ? 0.5f : 1;
    const float low = text.AlignVertical() == VerticalAlign::Top ? 1
        : text.AlignVertical() == VerticalAlign::Middle          ? 0.5f
                                                                 : 0;
    const float air = 0.25f * layout.FontSize();
    const Rect ink {area.Min + Vector2 {room.X * left, room.Y * low + air}, size - Vector2 {0, 2 * air}};
    const Rect whole = text.GetRectangle().WorldArea();
    const Vector2 scale = whole.Size / area.Size;
    return {whole.Min + (ink.Min - area.Min) * scale, ink.Size * scale};
}

class Reader {
public:
    explicit Reader(World& world) : _world(world)
    {
        std::unordered_map<int, Graphic*> graphics;
        for (Graphic* graphic : world.Scenes().FindAll<Graphic>())
            graphics[graphic->Id()] = graphic;
        for (const DrawnItem& item : world.Part<Painter>().Items()) {
            const auto found = graphics.find(item.SourceId);
            if (found == graphics.end() || item.Tint.A < 0.5f || item.Area.Width() <= 0 || item.Area.Height() <= 0)
                continue;
            const auto* const text = dynamic_cast<const CanvasText*>(found->second);
            const Rect ink = text && text->GetRectangle().Area().Width() > 0 && text->GetRectangle().Area().Height() > 0
                ? InkOf(*text)
                : found->second->GetRectangle().WorldArea();
            _seen.push_back({found->second, text, ink, item.Area});
        }
    }

    std::vector<std::string> Read()
    {
        for (size_t i = 0; i < _seen.size(); ++i) {
            if (_seen[i].Text && !IsCovered(i, _seen.size(), _seen[i].Ink))
                ReadText(i);
        }
        return std::move(_faults);
    }

private:
    World& _world;
    std::vector<Seen> _seen;
    std::vector<std::string> _faults;

    void Complain(const Seen& text, const std::string& what)
    {
        _faults.push_back("\"" + VisibleText(text.Text->Text()) + "\" " + what + " [" + PathOf(*text.Text) + "]");
    }

    /// Whether something that was drawn later hides all of the area: a dialog's sheet, or the dimmer below a dialog.
    bool IsCovered(size_t first, size_t end, const Rect& area) const
    {
        const Rect screen {{}, _world.Part<Screen>().Size()};
        for (size_t i = first + 1; i < end; ++i) {
            const Sprite* const sprite = _seen[i].Graphic->GetSprite();
            const bool isSurface
                = !_seen[i].Text && (!sprite || sprite->HasBorder() || Covers(_seen[i].Visible, screen, 1));
            if (isSurface && Covers(_seen[i].Visible, area, 0))
                return true;
        }
        return false;
    }

    static bool Covers(const Rect& outer, const Rect& inner, float tolerance)
    {
        return inner.Min.X >= outer.Min.X - tolerance && inner.Min.Y >= outer.Min.Y - tolerance
            && inner.Max().X <= outer.Max().X + tolerance && inner.Max().Y <= outer.Max().Y + tolerance;
    }

    void ReadText(size_t index)
    {
        const Seen& text = _seen[index];
        const float unit = PixelsPerUnit(*text.Graphic);
        const TextLayout& layout = text.Text->ShownLayout();
        if (layout.BreaksWords() && !QorCore::Language::NoSpacing())
            Complain(text, "breaks inside a word");
        const float size = layout.FontSize() * text.Graphic->GetRectangle().WorldArea().Height()
            / text.Graphic->GetRectangle().Area().Height() / unit;
        if (size < SmallestSize)
            Complain(text, "is too small: " + std::to_string(int(size)));
        if (IsCut(text, Tolerance * unit))
            Complain(text, "is cut");
        if (const Seen* const surface = SurfaceOf(index)) {
            const bool isLabel = text.Text->Align() == TextAlign::Center && surface->Graphic->Object().Get<QorButton>();
            const float air = isLabel ? -2 * Tolerance : Tolerance;
            if (!Covers(surface->Ink, text.Ink, air * unit))
                Complain(text, "runs out of " + surface->Graphic->Object().Name());
        }
        for (size_t i = index + 1; i < _seen.size(); ++i) {
            const Rect common
                = text.Ink.Intersection(text.Visible).Intersection(_seen[i].Ink.Intersection(_seen[i].Visible));
            if (common.Width() < Tolerance * unit || common.Height() < Tolerance * unit || IsCovered(index, i, common))
                continue;
            // A list scrolls below the header and the footer of its screen.
            if (ListOf(text) && ListOf(text) != ListOf(_seen[i]))
                continue;
            if (IsPassing(_seen[i]) && !IsPassing(text))
                continue;
            if (_seen[i].Text)
                Complain(text, "lies below \"" + VisibleText(_seen[i].Text->Text()) + "\"");
            else if (IsSolid(_seen[i], unit) && common.Width() > 3 * Tolerance * unit
                && common.Height() > 3 * Tolerance * unit)
                Complain(text, "lies below " + PathOf(*_seen[i].Graphic));
        }
    }

    /// Small pictures and surfaces hide a text. Large ones without a border, and lights, are scenery, on which texts
    /// may lie.
    static bool IsSolid(const Seen& picture, float unit)
    {
        constexpr float LargestIcon = 130;
        const Sprite* const sprite = picture.Graphic->GetSprite();
        const bool isSurface = sprite && sprite->HasBorder() && !sprite->Path().ends_with("-light");
        return isSurface || std::max(picture.Ink.Width(), picture.Ink.Height()) < LargestIcon * unit;
    }

    /// Notices and flying rewards are visible for a moment only.
    static bool IsPassing(const Seen& seen) { return seen.Graphic->Object().GetInParents<AnimationViewController>(); }

    static const ScrollView* ListOf(const Seen& seen) { return seen.Graphic->Object().GetInParents<ScrollView>(); }

    /// Whether a mask or the edge of the screen cuts it. The ends of a scrolling list may do so in its direction.
    bool IsCut(const Seen& text, float tolerance) const
    {
        Rect ink = text.Ink;
        for (const SceneObject* above = &text.Graphic->Object(); above; above = above->Parent()) {
            const auto* const list = above->Get<ScrollView>();
            if (list && list->IsVertical())
                ink = {{ink.Min.X, text.Visible.Center().Y}, {ink.Width(), 0}};
            if (list && list->IsHorizontal())
                ink = {{text.Visible.Center().X, ink.Min.Y}, {0, ink.Height()}};
            if (above->Get<Mask>() && !Covers(Rectangle::Of(*above)->WorldArea(), ink, tolerance))
                return true;
        }
        return !Covers({{}, _world.Part<Screen>().Size()}, ink, tolerance);
    }

    /// The picture that the text belongs on: the nearest one above it in the tree that contains its middle. Single
    /// lines that stand on an edge, like the names of lanterns, don't belong on that picture.
    const Seen* SurfaceOf(size_t index) const
    {
        const Seen& text = _seen[index];
        const Vector2 middle = text.Text->GetRectangle().WorldArea().Center();
        const bool isLine = text.Text->ShownLayout().LineCount() == 1;
        for (const SceneObject* above = text.Graphic->Object().Parent(); above; above = above->Parent()) {
            for (size_t i = index; i-- > 0;) {
                const Rect& area = _seen[i].Ink;
                const bool isOnEdge = isLine && (area.Min.Y > text.Ink.Min.Y || area.Max().Y < text.Ink.Max().Y);
                if (&_seen[i].Graphic->Object() == above && !_seen[i].Text && Contains(area, middle) && !isOnEdge)
                    return &_seen[i];
            }
            // A list's content scrolls, so the pictures around the list don't count.
            if (above->Get<ScrollView>())
                break;
        }
        return nullptr;
    }

    static bool Contains(const Rect& area, Vector2 point) { return Covers(area, {point, {}}, 0); }
};

} // namespace

std::vector<std::string> FindUnreadableTexts(World& world)
{
    auto& painter = world.Part<Painter>();
    const bool isResting = painter.IsResting();
    painter.Rest(false);
    painter.KeepItems(true);
    static_cast<HeadlessWorld&>(world).Frame(0);
    painter.Rest(isResting);
    painter.KeepItems(false);
    return Reader(world).Read();
}

} // namespace Client
