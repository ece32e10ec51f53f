/*
 * Turns a tree of scene objects into plain text that tests can compare. The recursive Read
 * collects the text and picture of an object, then the lines of its children, and joins them into
 * one line where they fit. ReadScreen ends each remaining line with a line break.
 */
#include "ReadScreen.h"

#include "Engine/Interface/CanvasGroup.h"
#include "Engine/Interface/Image.h"
#include "Engine/Text/Markup.h"
#include "QorCore/UI/QorTextUI.h"

#include <set>

namespace Client {

using Engine::SceneObject;

namespace {

struct Line {
    std::string Text;
    bool IsPicture = false;
    int Count = 1;

    std::string ToString() const
    {
        if (!IsPicture)
            return Text;
        return "[" + Text + "]" + (Count > 1 ? " x" + std::to_string(Count) : "");
    }
};
using Lines = std::vector<Line>;

bool IsRead(const Engine::Sprite& sprite)
{
    static const std::set<std::string> lights {
        "card-light", "dusk", "fade", "gleam", "ground-shadow", "halo", "rays", "speech-tip", "trail"};
    const std::string& name = sprite.Path();
    // These two kinds are let through first, because a border would rule them out below.
    if (name.starts_with("button-") || name.starts_with("rarity-"))
        return true;
    const bool isScenery = name.find('/') != std::string::npos;
    return !sprite.HasBorder() && !isScenery && !lights.contains(name);
}

/// Pictures within the text stand in their places.
std::string Read(const Engine::CanvasText& shown)
{
    constexpr std::string_view Begin = "<sprite name=\"", End = "\">";
    std::string text = shown.Text();
    // A sprite tag for gem, followed by 30, becomes [gem] 30. The end is replaced first, so the
    // position of the beginning stays valid.
    for (size_t at; (at = text.find(Begin)) != std::string::npos;) {
        text.replace(text.find(End, at), End.size(), "]");
        text.replace(at, Begin.size(), "[");
    }
    return Engine::VisibleText(text);
}

/// Includes the style that code has set, such as gray.
std::string NameOf(const Engine::Image& image)
{
    return (image.GetMaterial() ? image.GetMaterial()->Name() + " " : "") + image.GetSprite()->Path();
}

void Add(Lines& lines, const Line& line)
{
    // Only direct neighbours are counted: star, star, coin, star gives [star] x2, [coin], [star].
    if (line.IsPicture && !lines.empty() && lines.back().IsPicture && lines.back().Text == line.Text)
        ++lines.back().Count;
    else
        lines.push_back(line);
}

Lines Read(const SceneObject& object)
{
    constexpr size_t LongestLine = 110;
    const auto* const group = object.Get<Engine::CanvasGroup>();
    // Leaving here drops the children as well, whatever their own state is.
    if (!object.IsActiveSelf() || (group && group->Alpha() == 0))
        return {};
    Lines lines;
    if (const auto* const text = object.Get<QorCore::QorTextUI>(); text && !text->Text().empty())
        lines.push_back({Read(*text)});
    const auto* const image = object.Get<Engine::Image>();
    if (image && image->GetSprite() && image->GetColor().A > 0 && IsRead(*image->GetSprite()))
        lines.push_back({NameOf(*image), true});
    for (int i = 0; i < object.ChildCount(); ++i) {
        for (const Line& line : Read(object.Child(i)))
            Add(lines, line);
    }

    std::string together;
    for (const Line& line : lines)
        together += (together.empty() ? "" : "  ") + line.ToString();
    // A lone line is returned as it is, so a picture remains a picture and Add can count it among
    // its siblings. A joined line counts as text from here on, even if it is made of pictures
    // alone.
    if (lines.size() < 2 || together.size() > LongestLine)
        return lines;
    return {{together}};
}

} // namespace

std::string ReadScreen(const SceneObject& part)
{
    std::string text;
    for (const Line& line : Read(part))
        text += line.ToString() + "\n";
    return text;
}

} // namespace Client
