/*
 * Shows one monster with its shadow and health bar, and writes what is typed or dragged back into
 * the monster's client data. UpdateConfiguration drops the old display and subscriptions, looks up
 * the data, creates the objects, fills the widgets through Refresh and only then listens. Each
 * valid change is rounded, stored in _clientData and followed by another Refresh, so that the data
 * stays the one source for both objects and widgets. Text that isn't a complete number changes
 * nothing.
 */
#include "MonsterConfigToolEntry.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Sorted.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/Text.h"

#include <charconv>
#include <cmath>

namespace Client {

using Engine::InputField;
using Engine::SceneObject;
using GameLogic::MonsterCategory;

DESCRIBE_CLASS(MonsterConfigToolEntry)
{
    describe.Field("image", &MonsterConfigToolEntry::_image)
        .Field("shadow", &MonsterConfigToolEntry::_shadowTemplate)
        .Field("healthBar", &MonsterConfigToolEntry::_healthBarTemplate)
        .Field("name", &MonsterConfigToolEntry::_nameText)
        .Field("id", &MonsterConfigToolEntry::_idText)
        .Field("scaleInput", &MonsterConfigToolEntry::_scaleInput)
        .Field("scaleSlider", &MonsterConfigToolEntry::_scaleSlider)
        .Field("shadowX", &MonsterConfigToolEntry::_shadowScaleXInput)
        .Field("shadowY", &MonsterConfigToolEntry::_shadowScaleYInput)
        .Field("healthBarInput", &MonsterConfigToolEntry::_healthBarInput)
        .Field("healthBarGroup", &MonsterConfigToolEntry::_healthBarGroup)
        .Inject("configurationManager", &MonsterConfigToolEntry::_configurationManager);
}

// The whole text must be one finite number. "1.5" passes, while an empty text, "1.5x", " 1" and
// "inf" give none. The decimal sign is a point in every locale.
static std::optional<float> ParseNumber(const std::string& text)
{
    float number = 0;
    const char* const end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && rest == end && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

// For 1.23456 and 3 decimals, 1234.56 becomes 1235 and the result is about 1.235.
static float RoundToDecimals(float value, int decimals)
{
    const float factor = std::pow(10.0f, float(decimals));
    return std::nearbyint(value * factor) / factor;
}

/// Doesn't touch a field that is being edited.
static void ShowNumber(InputField& field, float number)
{
    // Refresh runs after each keystroke that gives a number, so rewriting the field here would
    // turn "1." into "1" before the next digit is typed.
    if (!field.IsEdited())
        field.SetTextQuietly(Support::FormatShortest(number));
}

// ---- Display -------------------------------------------------------------------------------------------------------

void MonsterConfigToolEntry::UpdateConfiguration(const MonsterConfigToolEntryConfig& config)
{
    // Entries are reused for other monsters, so the old subscriptions must go before _clientData
    // changes; otherwise an edit could reach the wrong monster.
    Clear();
    EnsureInjection();
    _clientData = _configurationManager->BattleConfig().GetMonsterData(config.MonsterConfigId);
    const auto& details = config.MonsterConfig->PveDetails;
    // Monsters without PvE details count as regular, and so get no health bar.
    const MonsterCategory category = details ? details->Category : MonsterCategory::Regular;
    _category = _configurationManager->LogicConfiguration()->Battle->MonsterCategoryConfigurations[category];
    _nameText->SetKey(Language::GetCardNameKey(config.MonsterConfigId));
    _idText->SetKey(Language::Literal(config.MonsterConfigId.ToString()));

    if (_clientData->Template)
        _monster = AddThing(*_clientData->Template, "AboveGround0");
    _shadow = AddThing(*_shadowTemplate, "OnGround0");
    const bool hasHealthBar = category != MonsterCategory::Regular;
    _healthBarGroup->SetActive(hasHealthBar);
    if (hasHealthBar)
        _healthBar = _image->InstantiateToImage(*_healthBarTemplate);
    Refresh();
    // Comes last because Listen looks at _healthBar to decide whether its field matters.
    Listen();
}

SceneObject& MonsterConfigToolEntry::AddThing(const SceneObject& thing, const char* sortingLayer) const
{
    SceneObject& instance = _image->InstantiateToImage(thing);
    instance.Add<Engine::SortingGroup>().SetSortingLayer(sortingLayer);
    return instance;
}

void MonsterConfigToolEntry::Refresh() const
{
    constexpr float HealthBarDistance = 0.3f, BossBarScale = 1.25f, BarScale = 0.55f;
    // The category's size multiplies the monster's own scale for display only. With a size of 2
    // and a scale of 1.5 the object is scaled by 3, but the field shows 1.5.
    const float size = _category->Size.Float();
    const MonsterClientData& data = *_clientData;
    if (_monster)
        _monster->SetLocalScale({size * data.Scale, size * data.Scale, 1});
    // The quiet setter matters: a Changed event from here would lead through OnScaleChanged back
    // into Refresh.
    _scaleSlider->SetValueQuietly(data.Scale);
    ShowNumber(*_scaleInput, data.Scale);

    _shadow->SetLocalScale({size * data.ShadowScale.X, size * data.ShadowScale.Y, 0});
    // OnShadowScaleChanged reads both fields together, so while one is being edited the other
    // isn't rewritten either.
    if (!_shadowScaleXInput->IsEdited() && !_shadowScaleYInput->IsEdited()) {
        ShowNumber(*_shadowScaleXInput, data.ShadowScale.X);
        ShowNumber(*_shadowScaleYInput, data.ShadowScale.Y);
    }
    if (!_healthBar)
        return;
    const float barScale = _category->Category == MonsterCategory::Boss ? BossBarScale : BarScale;
    _healthBar->SetLocalScale({barScale, barScale, 0});
    // The bar is drawn 0.3 above the stored position, and the field shows the stored one: 1.2 is
    // drawn at 1.5.
    _healthBar->SetLocalPosition({0, data.HealthBarYPosition + HealthBarDistance, 0});
    ShowNumber(*_healthBarInput, data.HealthBarYPosition);
}

void MonsterConfigToolEntry::Clear()
{
    StopListening();
    _image->ClearInstances();
}

// ---- Changes -------------------------------------------------------------------------------------------------------

void MonsterConfigToolEntry::Listen()
{
    const auto listen = [this](auto& widget, auto onChanged) {
        // Each entry of the list undoes one subscription. The event is held by reference and lives
        // inside the widget, so the handle has to be tested before the event is touched, in case
        // the widget was destroyed first.
        _stopListening.push_back(
            [&event = widget.Changed, handle = Engine::Handle(widget), token = widget.Changed.Subscribe(onChanged)] {
                if (handle)
                    event.Unsubscribe(token);
            });
    };
    listen(*_scaleSlider, [this](float value) { OnScaleChanged(value); });
    listen(*_scaleInput, [this](const std::string& text) {
        if (const auto value = ParseNumber(text))
            OnScaleChanged(*value);
    });
    listen(*_shadowScaleXInput, [this](const std::string&) { OnShadowScaleChanged(); });
    listen(*_shadowScaleYInput, [this](const std::string&) { OnShadowScaleChanged(); });
    if (_healthBar)
        listen(*_healthBarInput, [this](const std::string& text) { OnHealthBarYPositionChanged(text); });
}

void MonsterConfigToolEntry::StopListening()
{
    // The list is emptied before the calls, so stopping again, as on a return to the pool followed
    // by destruction, does nothing.
    for (const auto& stop : std::exchange(_stopListening, {}))
        stop();
}

void MonsterConfigToolEntry::OnScaleChanged(float value) const
{
    // Slider and text field both end here, so the data never holds more decimals than the field
    // can show after rounding.
    _clientData->Scale = RoundToDecimals(value, 3);
    Refresh();
}

void MonsterConfigToolEntry::OnShadowScaleChanged() const
{
    const auto x = ParseNumber(_shadowScaleXInput->Text()), y = ParseNumber(_shadowScaleYInput->Text());
    // Both numbers are stored or neither, so a half-typed X also holds back a change of Y.
    if (!x || !y)
        return;
    _clientData->ShadowScale = {RoundToDecimals(*x, 2), RoundToDecimals(*y, 2)};
    Refresh();
}

void MonsterConfigToolEntry::OnHealthBarYPositionChanged(const std::string& text) const
{
    const auto value = ParseNumber(text);
    if (!value)
        return;
    _clientData->HealthBarYPosition = RoundToDecimals(*value, 3);
    Refresh();
}

} // namespace Client
