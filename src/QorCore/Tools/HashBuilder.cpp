/*
 * Reduces values to one 32-bit hash as they arrive and can build a JSON tree of them alongside.
 * Array items are mixed into a running hash, so their order counts; fields go into a sum, an xor
 * and a product, which come out the same in any order. GetHash finishes these without changing
 * them, so more can be added afterwards. A nested builder counts as it is when added; later
 * changes to it don't reach the outer one.
 */
#include "QorCore/Tools/HashBuilder.h"

#include "Support/Json/Hasher.h"

namespace QorCore {

using Support::Hasher;

static uint32_t HashOf(const HashBuilder::Value& value)
{
    if (const auto* text = std::get_if<std::string>(&value))
        return Hasher::StringHash(*text);
    if (const auto* flag = std::get_if<bool>(&value))
        return Hasher::BoolHash(*flag);
    if (const auto* fraction = std::get_if<float>(&value))
        return Hasher::FloatHash(*fraction);
    if (const auto* nested = std::get_if<const HashBuilder*>(&value))
        return (*nested)->GetHash();
    const auto* number = std::get_if<int>(&value);
    // Of an int64_t only the low 32 bits count: 4294967301 gives 5.
    return uint32_t(number ? *number : std::get<int64_t>(value));
}

HashBuilder::HashBuilder(HashType type, bool buildJson) : _type(type), _hash(Hasher::SymmetricSeed)
{
    // Indexed by HashType, so both must keep the same order.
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
    _hash = Hasher::Mix(_hash, HashOf(value));
    ++_count;
    if (_json)
        _json->PushBack(ToJson(value), _json->GetAllocator());
}

void HashBuilder::AddField(const std::string& name, const Value& value)
{
    _type = HashType::Object;
    // Ties the value to its name.
    const uint32_t hash = HashOf(value) ^ Hasher::StringHash(name);
    _sum += hash;
    _bits ^= hash;
    // A factor of 0 would wipe out what all the other fields contributed. Overflow just wraps, as
    // the type is unsigned.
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
        // Copied with this tree's own allocator, so the nested builder need not outlive the call.
        // One without a tree becomes null.
        return tree ? Support::JsonValue(*tree, allocator) : Support::JsonValue();
    }
    if (const auto* text = std::get_if<std::string>(&value))
        return Support::JsonValue(*text, allocator);
    return std::visit(
        [](const auto& held) {
            // The lambda must compile for each alternative, but text and nested builders have
            // returned above.
            if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(held)>>)
                return Support::JsonValue(held);
            else
                return Support::JsonValue();
        },
        value);
}

uint32_t HashBuilder::GetHash() const
{
    if (_type == HashType::Null)
        return Hasher::NullHash;
    if (_type == HashType::Array)
        return Hasher::FinalizeHash(_hash, _count);
    const uint32_t mixed = Hasher::Mix(Hasher::Mix(Hasher::TraversableSeed, _sum), _bits);
    return Hasher::FinalizeHash(Hasher::MixLast(mixed, _product), _count);
}

} // namespace QorCore
