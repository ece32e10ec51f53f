#include "TextCheck.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"

#include <algorithm>
#include <fstream>
#include <set>

namespace Authoring {

using namespace GameLogic;

/// The keys of a language's texts. A text is a line, so a quote that is open at its end swallows the texts below.
static std::set<std::string> ReadKeys(const std::filesystem::path& path, std::vector<std::string>& faults)
{
    std::set<std::string> keys;
    std::ifstream file(path);
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        if (std::count(line.begin(), line.end(), '"') % 2 != 0)
            faults.push_back(path.filename().string() + " line " + std::to_string(number) + ": a quote is not closed");
        keys.insert(line.substr(0, line.find(',')));
    }
    return keys;
}

std::vector<std::string> FindTextFaults(const std::filesystem::path& languages, const LogicConfiguration& config)
{
    std::vector<std::string> faults;
    std::set<std::string> keys;
    for (const auto& entry : std::filesystem::directory_iterator(languages)) {
        if (entry.path().extension() != ".csv")
            continue;
        std::set<std::string> own = ReadKeys(entry.path(), faults);
        if (entry.path().stem() == "English")
            keys = std::move(own);
    }
    const auto need
        = [&](const std::string& place, const auto& records, std::initializer_list<const char*> beginnings) {
              for (const auto& id : records.Keys()) {
                  for (const char* beginning : beginnings) {
                      const std::string key = beginning + id.ToString();
                      if (!keys.contains(key))
                          faults.push_back(
                              "English.csv: there is no " + key + ", which " + place + "[" + id.ToString() + "] needs");
                  }
              }
          };
    need("battle.towers", config.Battle->Towers, {"card.name.", "card.description."});
    need("battle.monsters", config.Battle->Monsters, {"card.name.", "card.description."});
    need("battle.dangerAreas", config.Battle->DangerAreas, {"battle.message.new_danger."});
    need("battle.spells.cards", config.Battle->Spells->Cards, {"card.name.", "card.description."});
    need("inventory.emblems", config.Inventory->Emblems, {"items.name."});
    need("pvp.tiers", config.Pvp->Tiers, {"pvp.tiers."});
    need("quests.quests", config.Quests->Quests, {"quests.name."});
    need("shop.products", config.Shop->Products, {"shop.product.name."});
    return faults;
}

} // namespace Authoring
