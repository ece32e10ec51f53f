/*
 * Makes ids of 24 random hexadecimal digits and hands out shared constants by reference, so that
 * callers may keep the reference for the program's lifetime.
 */
#include "Support/BsonObjectId.h"

#include <random>

namespace Support {

BsonObjectId BsonObjectId::GenerateRandom()
{
    std::random_device random;
    std::string id;
    for (int i = 0; i < 24; ++i)
        id += "0123456789abcdef"[random() % 16];
    return BsonObjectId(std::move(id));
}

const BsonObjectId& BsonObjectId::Debug()
{
    static const BsonObjectId id("babababababababababababa");
    return id;
}

const std::string& BsonObjectId::ToString() const
{
    static const std::string none;
    return _id ? *_id : none;
}

} // namespace Support
