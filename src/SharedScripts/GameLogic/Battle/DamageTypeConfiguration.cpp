#include "GameLogic/Battle/DamageTypeConfiguration.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& DamageTypeRelation::GetJsonInfo()
{
    using Relation = DamageTypeRelation;
    static const JsonInfo info = Describe<Relation>("DamageTypeRelation")
                                     .Member("source", &Relation::Source)
                                     .Member("target", &Relation::Target)
                                     .Member("damageModifier", &Relation::DamageModifier)
                                     .Member("pushbackModifier", &Relation::PushbackModifier, Optional);
    return info;
}

const JsonInfo& DamageTypeConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<DamageTypeConfiguration>("DamageTypeConfiguration")
                                     .Member("damageTypeRelations", &DamageTypeConfiguration::DamageTypeRelations);
    return info;
}

} // namespace GameLogic
