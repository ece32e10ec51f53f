#pragma once

#include "QorCore/Language/ILocalizableText.h"
#include "QorCore/Language/Language.h"

namespace QorCore {

/// The common part of the client's texts on a canvas and in the world: they show a key in the current language. Until
/// code gives them one, it is the key of their template, or the text that the template shows without a key.
template <typename Renderer> class LocalizedText : public Renderer, public ILocalizableText {
public:
    /// An equal key costs a comparison only.
    virtual void SetKey(TextKey key);
    void SetFormattedKey(std::string id, std::vector<TextArgument> arguments)
    {
        SetKey(TextKey::Format(std::move(id), std::move(arguments)));
    }
    /// What players write goes through Engine::PlainText first.
    void SetLiteralText(std::string text) { SetKey(Language::Literal(std::move(text))); }
    void SetNumber(int number) { SetKey(TextKey::Number(number)); }
    void SetFriendlyTime(int64_t totalSeconds, int maxUnits)
    {
        SetKey(Language::GetFriendlyTime(totalSeconds, maxUnits));
    }
    /// Goes back to the key of the template, from the next refresh on.
    void SetKeyFromStaticKey() { _usesStaticKey = true; }

    void Refresh() override;

    /// Always fails: the next refresh would replace such a text.
    void SetText(std::string text) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// Puts a text in the place of that of a literal key, or of the literal that stands for the key's "{0}". It shows
    /// the same as a new key, at half the cost.
    void ChangeLiteral(std::string text);

    std::string _staticTextKey;

private:
    TextKey _key;
    bool _usesStaticKey = true;
};

} // namespace QorCore
