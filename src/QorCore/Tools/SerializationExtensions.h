#pragma once

#include "Support/Json/JsonTree.h"
#include "Support/List.h"
#include "Support/QorLog.h"
#include "Support/TypeName.h"

namespace QorCore {

/// Lists as JSON arrays, by a function for the elements.
class SerializationExtensions {
public:
    /// The function gets an element and the tree's allocator, and gives a node.
    template <typename Items, typename Function>
    static Support::JsonDocument Serialize(const Items& source, Function serializeElem)
    {
        Support::JsonDocument array(rapidjson::kArrayType);
        for (const auto& item : source)
            array.PushBack(serializeElem(item, array.GetAllocator()), array.GetAllocator());
        return array;
    }

    /// Replaces what the target holds. An element that the function finds wrong, with an ArgumentException, is logged
    /// and left out.
    template <typename T, typename Function>
    static void Deserialize(const Support::JsonValue& source, Support::List<T>& target, Function getElem)
    {
        target.Clear();
        if (source.IsNull())
            return;
        for (const Support::JsonValue& element : source.GetArray()) {
            try {
                target.Add(getElem(element));
            } catch (const Support::ArgumentException&) {
                Support::QorLog::Exception(
                    "Failed to deserialize " + Support::ToJsonText(element) + " to " + Support::TypeName<T>(),
                    std::current_exception());
            }
        }
    }
};

} // namespace QorCore
