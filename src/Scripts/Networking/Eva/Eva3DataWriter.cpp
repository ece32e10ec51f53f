/*
 * Sends strings and keys in full at first and by number when they come again. Find both looks a
 * text up and numbers a new one, so whatever it is asked about must then really be written.
 */
#include "Networking/Eva/Eva3DataWriter.h"

#include "Support/Json/ValueWriter.h"

namespace Networking {

void Eva3DataWriter::WriteString(std::string_view value)
{
    if (value.size() > LongestShortString)
        return WriteLongString(value);
    const int known = _sent.Strings.Find(value);
    if (known >= 0)
        WriteNumberAs(Eva3Constants::TypeKnownShortString, uint16_t(known));
    else
        WriteShortString(value);
}

void Eva3DataWriter::BeginObjectField(std::string_view name)
{
    // Both checks come before Find, which would otherwise number a key that is never sent.
    CheckKey(name);
    if (name.empty())
        throw Support::ProtocolException("The format has no empty key");
    const int known = _sent.Keys.Find(name);
    if (known >= 0) {
        // An index has up to 11 bits: seven go here, the upper four into the type byte that
        // follows. Index 300 gives 89 here and 32 in _keyBits, so an object's type byte 11 becomes
        // 43.
        WriteByte(uint8_t(known << 1 | Eva3Constants::KnownKeyFlag));
        _keyBits = uint8_t(known >> 7 << 4);
    } else {
        WriteByteAndText(uint8_t(name.size() << 1), name);
    }
}

void Eva3DataWriter::WriteRoot(const Support::ValueType& type, const void* data, bool skipObjectPrefix)
{
    Support::ValueWriter<Eva3DataWriter>(*this).WriteRoot(type, data, skipObjectPrefix);
}

} // namespace Networking
