/*
 * Checks what makes identifiers equal, ordered or readable as text. Some rules are tested at run
 * time, others by asking the compiler whether a comparison exists at all.
 */
#include "Support/BsonObjectId.h"
#include "Support/PIIWrapper.h"
#include "Support/Suid.h"

#include <gtest/gtest.h>

using namespace Support;

namespace {

// This class and the next differ only in type, which is what must keep their values from being
// compared.
class NickName : public StringPIIWrapper {
public:
    using StringPIIWrapper::StringPIIWrapper;
};

class SignInId : public StringPIIWrapper {
public:
    using StringPIIWrapper::StringPIIWrapper;
};

template <typename A, typename B>
concept Comparable = requires(A a, B b)
{
    a == b;
};

} // namespace

TEST(BsonObjectId, TellsNoneFromAnEmptyText)
{
    EXPECT_EQ(BsonObjectId(), BsonObjectId());
    EXPECT_NE(BsonObjectId(), BsonObjectId(""));
    EXPECT_NE(BsonObjectId("ab"), BsonObjectId("AB"));
    const BsonObjectId random = BsonObjectId::GenerateRandom();
    EXPECT_EQ(random.ToString().size(), 24u);
    // Finding no other character proves that all 24 are lowercase hexadecimal digits.
    EXPECT_EQ(random.ToString().find_first_not_of("0123456789abcdef"), std::string::npos);
    EXPECT_NE(random, BsonObjectId::GenerateRandom());
}

TEST(PIIWrapper, ComparesWithinAClassAndHidesItsValue)
{
    EXPECT_EQ(NickName("Ada"), NickName("Ada"));
    EXPECT_NE(NickName("Ada"), NickName("ada"));
    static_assert(!Comparable<NickName, SignInId>);
    EXPECT_EQ(NickName("Ada").ToString(), "PII<String>");
}

TEST(Suid, IsOrderedBySignedNumber)
{
    // An unsigned comparison would put -1 last, and a comparison as text would put 10 before 2.
    EXPECT_LT(Suid(-1), Suid(0));
    EXPECT_LT(Suid(2), Suid(10));
}
