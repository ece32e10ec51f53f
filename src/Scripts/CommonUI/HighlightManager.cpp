/*
 * Answers without any record: Add, Remove and Clear change nothing and raise no event, and both
 * queries return 0 for whatever they are asked.
 */
#include "HighlightManager.h"

#include "Engine/Data/Describe.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

DESCRIBE_CLASS(HighlightManager) { }

void HighlightManager::Add(HighlightType, const std::string&, int) { }
void HighlightManager::Remove(HighlightType, const std::string&, int) { }
void HighlightManager::Clear(HighlightType, const Filter&) { }

int HighlightManager::Contains(HighlightType, const std::string&)
{
    return 0;
}

int HighlightManager::TotalCount(HighlightType)
{
    return 0;
}

} // namespace Client
