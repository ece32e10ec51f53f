/*
 * Stores what a mark stands for: Configure replaces the entity and the types together, and Disable
 * does the same with an empty entity and no types. Neither touches the mark object, the text or
 * the manager.
 */
#include "HighlightIndicator.h"

#include "Engine/Data/Describe.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

DESCRIBE_CLASS(HighlightIndicator)
{
    describe.Field("types", &HighlightIndicator::_highlightTypes)
        .Field("entity", &HighlightIndicator::_associatedEntity)
        .Field("mark", &HighlightIndicator::_highlightObject)
        .Field("count", &HighlightIndicator::_countText)
        .Inject("highlightManager", &HighlightIndicator::_highlightManager);
}

void HighlightIndicator::Configure(const std::string& entity, std::vector<HighlightType> highlightTypes)
{
    _associatedEntity = entity;
    _highlightTypes = {highlightTypes.begin(), highlightTypes.end()};
}

void HighlightIndicator::Disable()
{
    Configure("", {});
}

} // namespace Client
