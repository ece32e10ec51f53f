#pragma once

namespace Support {

class JsonInfo;

/// A class with a member table.
template <typename T>
concept Record = requires
{
    T::GetJsonInfo;
};

/// Builds a table that lasts as long as the program.
const JsonInfo& KeepJsonInfo(JsonInfo (*build)());

/// The member table of a class, built when it is first needed.
template <typename T> const JsonInfo& JsonInfoOf()
{
    static const JsonInfo& info = KeepJsonInfo(T::GetJsonInfo);
    return info;
}

} // namespace Support
