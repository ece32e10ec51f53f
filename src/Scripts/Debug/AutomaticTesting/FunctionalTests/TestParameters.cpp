/*
 * Reads a donation's bag from JSON, and writes it as a source expression whose inner quotes are
 * escaped to fit a literal.
 */
#include "TestParameters.h"

#include "Support/Json/JsonHandler.h"
#include "Support/Text.h"

namespace Client {

using Support::JsonHandler;

Donation::Donation(const std::string& json) : Bag(JsonHandler::Read<GameLogic::Bag>(Support::ParseJson(json))) { }

std::string Donation::ToDeclaration() const
{
    return "new Donation(\"" + Support::ReplaceAll(Support::ToJsonText(JsonHandler::Write(Bag)), "\"", "\\\"") + "\")";
}

} // namespace Client
