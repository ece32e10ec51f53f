#pragma once

#include "Support/Ref.h"

#include <string>

namespace QorCore {

/// Marks tasks that are asked for, awaited or killed together. Copies are the same tag; two made with the same name are
/// not.
class TaskTag {
public:
    explicit TaskTag(std::string id) : _id(Support::New<std::string>(std::move(id))) { }

    const std::string& Id() const { return *_id; }
    const std::string& ToString() const { return *_id; }

    friend bool operator==(const TaskTag& a, const TaskTag& b) { return a._id == b._id; }

private:
    Support::Ref<std::string> _id;
};

} // namespace QorCore
