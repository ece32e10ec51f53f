/*
 * Turns a key into the shown text: looked up in the current language, finished, then adapted to
 * the writing direction and the colour. A new key or literal ends in Refresh, which builds the
 * text anew and hands it to the renderer. Elements are registered with Language from OnEnable to
 * OnDisable.
 */
#include "QorCore/UI/LocalizedText.h"

#include "Engine/Interface/CanvasText.h"
#include "Engine/Text/WorldText.h"
#include "QorCore/Language/TextFinalizer.h"
#include "Support/Text.h"

namespace QorCore {

namespace {

constexpr std::string_view HighlightStyleTag = "<style=highlight>";
constexpr std::string_view BrightHighlightStyleTag = "<style=highlightBright>";

bool IsBright(const Engine::Color& color)
{
    // Weighted brightness: pure green gives 0.587 and is bright, pure red gives 0.299 and isn't.
    return 0.299f * color.R + 0.587f * color.G + 0.114f * color.B > 0.5f;
}

/// Left and right change places in languages that are written from right to left.
std::string SwapAlignment(std::string text, Engine::TextAlign align)
{
    if (align == Engine::TextAlign::Center)
        return text;
    return (align == Engine::TextAlign::Left ? "<align=\"right\">" : "<align=\"left\">") + text + "</align>";
}

} // namespace

template <typename Renderer> void LocalizedText<Renderer>::SetKey(TextKey key)
{
    // While the template's key is in use, even an equal key goes on, because the switch to a key
    // from code must be recorded.
    if (!_usesStaticKey && _key == key)
        return;
    _usesStaticKey = false;
    _key = std::move(key);
    Refresh();
}

template <typename Renderer> void LocalizedText<Renderer>::ChangeLiteral(std::string text)
{
    // Needs a key from SetKey: with the static key in use, Refresh would overwrite the new
    // literal.
    TextKey& literal = _key.SlotKey.empty() ? _key : _key.SlotKey.front();
    if (literal.Param == text)
        return;
    literal.Param = std::move(text);
    Refresh();
}

template <typename Renderer> void LocalizedText<Renderer>::Refresh()
{
    if (_usesStaticKey)
        _key = _staticTextKey;
    std::string text = _key.Id.empty() ? "" : TextFinalizer::FinalizeText(Language::GetText(_key));
    Renderer::SetRightToLeft(Language::RightToLeft());
    if (Language::RightToLeft())
        text = SwapAlignment(std::move(text), Renderer::Align());
    if (IsBright(Renderer::GetColor()))
        text = Support::ReplaceAll(std::move(text), HighlightStyleTag, BrightHighlightStyleTag);
    Renderer::SetText(std::move(text));
}

template <typename Renderer> void LocalizedText<Renderer>::SetText(std::string)
{
    throw Support::InvalidOperationException("Don't use SetText, use SetLiteralText.");
}

template <typename Renderer> void LocalizedText<Renderer>::OnEnable()
{
    Renderer::OnEnable();
    Language::RegisterTextElement(*this);
    // Without a key, the template's text becomes a literal key. SetKey refreshes, so the return
    // avoids a second pass.
    if (_usesStaticKey && _staticTextKey.empty() && !Renderer::Text().empty())
        return SetLiteralText(Renderer::Text());
    Refresh();
}

template <typename Renderer> void LocalizedText<Renderer>::OnDisable()
{
    Renderer::OnDisable();
    Language::UnregisterTextElement(*this);
}

// The method bodies are in this file, so another renderer needs its own line here.
template class LocalizedText<Engine::CanvasText>;
template class LocalizedText<Engine::WorldText>;

} // namespace QorCore
