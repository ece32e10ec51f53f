/*
 * Runs ValueWriter over a described value, with this writer as the target of its output.
 */
#include "Networking/Eva/Eva1DataWriter.h"

#include "Support/Json/ValueWriter.h"

namespace Networking {

void Eva1DataWriter::WriteRoot(const Support::ValueType& type, const void* data, bool skipObjectPrefix)
{
    Support::ValueWriter<Eva1DataWriter>(*this).WriteRoot(type, data, skipObjectPrefix);
}

} // namespace Networking
