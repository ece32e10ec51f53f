#include "HashBuilder.h"

#include "Support/Text.h"

#include <bit>

namespace QorCore {

namespace {

constexpr uint32_t StringSeed = 0xF7CA7FD2;
constexpr uint32_t SymmetricSeed = 0xB592F7AE;
constexpr uint32_t TraversableSeed = 0xE73A8B15;

// The steps of MurmurHash3.

uint32_t MixLast(uint32_t hash, uint32_t value)
{
    return hash ^ (std::rotl(value * 0xCC9E2D51, 15) * 0x1B873593);
}

uint32_t Mix(uint32_t hash, uint32_t value)
{
    return std::rotl(MixLast(hash, value), 13) * 5 + 0xE6546B64;
}

uint32_t FinalizeHash(uint32_t hash, uint32_t count)
{
    hash ^= count;
    hash = (hash ^ (hash >> 16)) * 0x85EBCA6B;
    hash = (hash ^ (hash >> 13)) * 0xC2B2AE35;
    return hash ^ (hash >> 16);
}

uint32_t HashOf(const std::string& text)
{
    const std::u16string units = Support::ToUtf16(text);
    uint32_t hash = StringSeed;
    for (size_t i = 0; i + 1 < units.size(); i += 2)
        hash = Mix(hash, (uint32_t(units[i]) << 16) + units[i + 1]);
    if (units.size() % 2 == 1)
        hash = MixLast(hash, units.back());
    return FinalizeHash(hash, uint32_t(units.size()));
}

uint32_t HashOf(bool value)
{
    return value ? 1231 : 1237;
}

uint32_t HashOf(int value)
{
    return uint32_t(value);
}

uint32_t HashOf(int64_t value)
{
    return uint32_t(value);
}

uint32_t HashOf(float value)
{
    return std::bit_cast<uint32_t>(value);
}

uint32_t HashOf(const HashBuilder* value)
{
    return value->GetHash();
}

uint32_t HashOfValue(const HashBuilder::Value& value)
{
    return std::visit([](const auto& held) { return HashOf(held); }, value);
}

} // namespace

HashBuilder::HashBuilder(HashType type, bool buildJson) : _type(type), _hash(SymmetricSeed)
{
    constexpr rapidjson::Type JsonTypes[] = {rapidjson::kNullType, rapidjson::kArrayType, rapidjson::kObjectType};
    if (buildJson)
        _json.emplace(JsonTypes[int(type)]);
}

HashBuilder HashBuilder::Instance(const std::vector<std::string>& strings, bool buildJson)
{
    HashBuilder builder(HashType::Array, buildJson);
    for (const std::string& text : strings)
        builder.Append(text);
    return builder;
}

void HashBuilder::Append(const Value& value)
{
    _type = HashType::Array;
    _hash = Mix(_hash, HashOfValue(value));
    ++_count;
    if (_json)
        _json->PushBack(ToJson(value), _json->GetAllocator());
}

void HashBuilder::AddField(const std::string& name, const Value& value)
{
    _type = HashType::Object;
    const uint32_t hash = HashOfValue(value) ^ HashOf(name);
    _sum += hash;
    _bits ^= hash;
    _product *= hash ? hash : 1;
    ++_count;
    if (_json)
        _json->AddMember(ToJson(name), ToJson(value), _json->GetAllocator());
}

Support::JsonValue HashBuilder::ToJson(const Value& value)
{
    auto& allocator = _json->GetAllocator();
    if (const auto* nested = std::get_if<const HashBuilder*>(&value)) {
        const Support::JsonDocument* tree = (*nested)->GetJson();
        return tree ? Support::JsonValue(*tree, allocator) : Support::JsonValue();
    }
    if (const auto* text = std::get_if<std::string>(&value))
        return Support::JsonValue(*text, allocator);
    return std::visit(
        [](const auto& held) {
            if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(held)>>)
                return Support::JsonValue(held);
            else
                return Support::JsonValue();
        },
        value);
}

uint32_t HashBuilder::GetHash() const
{
    switch (_type) {
    case HashType::Null:
        return UINT32_MAX;
    case HashType::Array:
        return FinalizeHash(_hash, _count);
    case HashType::Object:
        return FinalizeHash(MixLast(Mix(Mix(TraversableSeed, _sum), _bits), _product), _count);
    }
    return 0;
}

} // namespace QorCore
