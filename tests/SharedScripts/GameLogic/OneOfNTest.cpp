/*
 * Checks that a generated one-of-N id holds exactly one case, also when nested, and that it
 * survives writing to JSON and reading back. The case is the only key written.
 */
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/Json/JsonHandler.h"

#include <gtest/gtest.h>

using namespace GameLogic;

TEST(OneOfN, HoldsExactlyOneCase)
{
    const EntityConfigId tower = CardConfigId(TowerConfigId("bow"));
    EXPECT_EQ(ToJsonText(JsonHandler::Write(tower)), R"({"cid":{"tid":"bow"}})");
    EXPECT_EQ(ToJsonText(JsonHandler::Write(EntityConfigId(CurrencyType::Gold))), R"({"cur":"Gold"})");
    EXPECT_EQ(JsonHandler::Read<EntityConfigId>(ParseJson(R"({"cid":{"tid":"bow"}})")), tower);
    EXPECT_EQ(JsonHandler::Read<EntityConfigId>(ParseJson(R"({"cid":{"tid":"bow","sid":""}})")), tower);
    EXPECT_FALSE(tower.AsCardConfigId().Is(SpellConfigId())) << "No spell is held";
    // The case takes part in the comparison, so equal texts of different kinds are different ids.
    EXPECT_NE(CardConfigId(TowerConfigId("x")), CardConfigId(MonsterConfigId("x")));
    EXPECT_EQ(EntityConfigId(EnergyType::PvpEnergy).ToString(), "PvpEnergy");
    EXPECT_EQ(tower.ToString(), "bow");

    // In order: no case at all, two cases at once, a case with the value None, and a nested id
    // without a case.
    for (const char* text : {"{}", R"({"cur":"Gold","iid":{"eid":"x"}})", R"({"cur":"None"})", R"({"cid":{}})"})
        EXPECT_THROW(JsonHandler::Read<EntityConfigId>(ParseJson(text)), Support::Exception) << text;
    EXPECT_THROW(EntityConfigId {CurrencyType::None}, GameLogicException);
}
