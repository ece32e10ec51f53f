#pragma once

#include "QorCore/Language/TextKey.h"

namespace GameLogic {

class LogicConfiguration;
class MonsterPropertyConfiguration;
enum class MonsterCategory;

} // namespace GameLogic

namespace Client {

/// Explains what is special about a monster.
class MonsterPropertyDescriptionHelper {
public:
    static QorCore::TextKey GetDescription(const GameLogic::MonsterPropertyConfiguration& property,
        GameLogic::MonsterCategory category, const GameLogic::LogicConfiguration& configuration);
};

} // namespace Client
