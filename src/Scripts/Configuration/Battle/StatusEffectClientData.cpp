/*
 * Binds a status effect record's single field and gives out its figure, with a replacement from
 * BattleClientConfiguration when none is set.
 */
#include "Configuration/Battle/StatusEffectClientData.h"

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(StatusEffectClientData)
{
    describe.Field("template", &StatusEffectClientData::_template);
}

Engine::SceneObject& StatusEffectClientData::GetTemplate() const
{
    return _template
        ? *_template
        : BattleClientConfiguration::GetMissingBattleEffectTemplate("No status effect template set for " + Name());
}

void StatusEffectClientData::UseStandIns(const BattleClientConfiguration& configuration)
{
    // Fills the handle in advance, so that GetTemplate needn't report this record by name.
    _template = configuration.MissingBattleEffectTemplate;
}

} // namespace Client
