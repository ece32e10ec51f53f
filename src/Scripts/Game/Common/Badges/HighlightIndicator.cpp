/*
 * Shows or hides a mark according to the highlights of its types, and writes their number if it
 * has a text. While enabled it listens to the manager and refreshes when an update concerns it.
 * Types that depend on time also make it ask for a new evaluation on each frame, whose result
 * comes back through the same event.
 */
#include "Game/Common/Badges/HighlightIndicator.h"

#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "Support/IntSharedUtils.h"

namespace Client {

DESCRIBE_CLASS(HighlightIndicator)
{
    describe.Field("types", &HighlightIndicator::_highlightTypes)
        .Field("entity", &HighlightIndicator::_associatedEntity)
        .Field("mark", &HighlightIndicator::_highlightObject)
        .Field("count", &HighlightIndicator::_countText)
        .Inject("configurationManager", &HighlightIndicator::_configurationManager)
        .Inject("highlightManager", &HighlightIndicator::_highlightManager);
}

void HighlightIndicator::OnEnable()
{
    Configure(_associatedEntity, _highlightTypes);
    _heard.Add(_highlightManager, &HighlightManager::OnHighlightUpdated,
        [this](HighlightType type, const std::string& entity) { HighlightUpdated(type, entity); });
}

void HighlightIndicator::OnDisable()
{
    _heard.Clear();
}

void HighlightIndicator::Configure(const std::string& entity, const HighlightTypes& highlightTypes)
{
    EnsureInjection();
    const auto& disabled = _configurationManager->LogicConfiguration()->DisabledHighlights;
    // A separate list is needed because OnEnable passes this object's own _highlightTypes, which
    // must not change while it is being read.
    HighlightTypes kept;
    for (const HighlightType type : highlightTypes) {
        // A type listed twice would be counted twice: 3 new towers would show as 6.
        if (!disabled.Contains(type) && !kept.Contains(type))
            kept.Add(type);
    }
    _highlightTypes = kept;
    _associatedEntity = entity;
    Refresh();
}

void HighlightIndicator::Disable()
{
    _highlightTypes.Clear();
    Refresh();
}

void HighlightIndicator::HighlightUpdated(HighlightType type, const std::string& entity)
{
    // An empty name on either side stands for everything. An indicator for "7" ignores an update
    // for "8" but reacts to one without an entity.
    const bool isConcerned = _associatedEntity.empty() || entity.empty() || entity == _associatedEntity;
    if (isConcerned && _highlightTypes.Contains(type))
        Refresh();
}

void HighlightIndicator::Refresh()
{
    int count = 0;
    _isTimeEvaluated = false;
    for (const HighlightType type : _highlightTypes) {
        // With an entity, only the amount held for that one is added, not the total of the type.
        count = Support::IntSharedUtils::Add(count,
            _associatedEntity.empty() ? _highlightManager->TotalCount(type)
                                      : _highlightManager->Contains(type, _associatedEntity));
        _isTimeEvaluated = _isTimeEvaluated || _highlightManager->IsTimeEvaluated(type);
    }
    _highlightObject->SetActive(count > 0);
    if (_countText)
        _countText->SetNumber(count);
}

void HighlightIndicator::OnFrame()
{
    // Calling this on every frame is cheap, because the manager skips types evaluated a short time
    // ago. Its event runs Refresh while it walks _highlightTypes, so Refresh must not change that
    // list.
    if (_isTimeEvaluated)
        _highlightManager->ReEvaluate(_highlightTypes);
}

} // namespace Client
