/*
 * Binds the monster records' fields to the keys of their data and gives out a monster's figure and
 * pictures. A record may lack either; the getters then ask BattleClientConfiguration or
 * IconsConfiguration for a replacement and pass a message with the record's name. A record that
 * StandIns makes is filled through UseStandIns instead.
 */
#include "Configuration/Battle/MonsterClientData.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(MonsterClientData)
{
    describe.Field("template", &MonsterClientData::Template)
        .Field("healthBarY", &MonsterClientData::HealthBarYPosition)
        .Field("preview", &MonsterClientData::_previewDefault)
        .Field("previewSmall", &MonsterClientData::_previewSmall)
        .Field("scale", &MonsterClientData::Scale)
        .Field("hittableHeight", &MonsterClientData::HittableHeight)
        .Field("hasShadow", &MonsterClientData::HasShadow)
        .Field("shadowScale", &MonsterClientData::ShadowScale)
        .Field("deathSound", &MonsterClientData::DeathSoundReference);
}

DESCRIBE_CLASS(PathingMonsterClientData)
{
    using T = PathingMonsterClientData;
    describe.Field("walksBySpeed", &T::AdjustWalkingAnimationToConfigSpeed)
        .Field("walksBySize", &T::AdjustWalkingAnimationToConfigSize)
        .Field("walkingSpeed", &T::WalkingAnimationSpeedMultiplier);
}

Engine::SceneObject& MonsterClientData::GetTemplate() const
{
    // The handle is tested before it is dereferenced, as a reference leaves no null to return.
    return Template ? *Template
                    : BattleClientConfiguration::GetMissingMonsterTemplate("No monster template set for " + Name());
}

Engine::Sprite* MonsterClientData::GetPreview(bool small) const
{
    // One size never replaces the other: with small true and only _previewDefault set, the result
    // is the missing icon.
    if (const auto preview = small ? _previewSmall : _previewDefault)
        return preview.Get();
    return IconsConfiguration::GetMissingGraphicsIcon(
        (small ? "No monster small preview set for " : "No monster preview set for ") + Name());
}

bool MonsterClientData::IsMiniPreviewTall(MonsterCategory category)
{
    return category != MonsterCategory::Regular && category != MonsterCategory::Minor;
}

void MonsterClientData::UseStandIns(const BattleClientConfiguration& configuration)
{
    // Only the looks are replaced. The numbers keep the defaults of the class, such as a Scale of
    // 1.
    Template = configuration.MissingMonsterTemplate;
    _previewDefault = _previewSmall = IconsConfiguration::GetIcon(IconType::MissingGraphics);
}

} // namespace Client
