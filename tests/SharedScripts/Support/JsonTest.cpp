/*
 * Checks that values survive both forms of JsonHandler, a JSON tree and a node stream, with the
 * same hash, and that malformed input is refused with the expected messages. MakeCart builds a
 * record with many kinds of members, and CartText is its exact text, so the two have to change
 * together. Trees pass through Write, ToJsonText, ParseJson and Read, while streams pass through a
 * ValueTape. ReadFailure joins the two: it parses a JSON text and replays it as a stream, so the
 * failure cases can be given as text.
 */
#include "Support/BoundedQueue.h"
#include "Support/Json/Hasher.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"
#include "ValueTape.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace Support;

namespace {

DEFINE_ENUM(Wheel, None, Round, Square);

DEFINE_ID(CartId, ConfigId);
DEFINE_ID(CrateId, InstanceId);

struct Crate {
    CrateId Id;
    int Amount = 0;

    static JsonInfo GetJsonInfo()
    {
        // The older name is read when "n" is absent. If a tree has both, "n" wins even when it
        // comes later.
        return Describe<Crate>("Crate").Member("id", &Crate::Id).Member("n", &Crate::Amount, OlderName("amount"));
    }
};

class Cart {
public:
    virtual ~Cart() = default;
    virtual Wheel GetWheel() const = 0;
    CartId Id;

    static JsonInfo GetJsonInfo();
};

class RoundCart final : public Cart {
public:
    Wheel GetWheel() const override { return Wheel::Round; }
    int Speed = 7;
    std::optional<List<int>> Spokes;
    std::optional<std::string> Motto;
    List<Wheel> Spares;
    IndexedDictionary<CrateId, Ref<Crate>> Crates;
    IndexedDictionary<std::string, Fix> Prices;
    IndexedDictionary<std::string, Wheel> Fits;
    IndexedSet<std::string> Stickers;
    BoundedQueue<int> Tolls;
    FixVector2 Place;
    Fix Load;
    int64_t Born = 0;
    bool IsReady = false;
    int Secret = 0;
    int Reads = 0;

    int GetTwiceSpeed() const { return Speed * 2; }
    // Reading "twice":14 stores 7 here, and the getter doubles it again, so the text survives a
    // round trip.
    void SetTwiceSpeed(int value) { Speed = value / 2; }
    void Count() { ++Reads; }

    static JsonInfo GetJsonInfo()
    {
        // MappedBy writes the dictionary as an array of its values and takes each key from the
        // value's "id". Optional members are left out while absent, zero or false, so motto and
        // isReady are missing from CartText, but the present and empty spokes are written as [].
        // EnumAsInt writes Square as 2, whereas the type tag carries a name.
        return Describe<RoundCart, Cart>("RoundCart")
            .Member("spokes", &RoundCart::Spokes, Optional)
            .Member("motto", &RoundCart::Motto, Optional)
            .Member("spares", &RoundCart::Spares, EnumAsInt)
            .Member("crates", &RoundCart::Crates, MappedBy("id"))
            .Member("prices", &RoundCart::Prices)
            .Member("fits", &RoundCart::Fits, EnumAsInt)
            .Member("stickers", &RoundCart::Stickers)
            .Member("tolls", &RoundCart::Tolls)
            .Member("place", &RoundCart::Place)
            .Member("load", &RoundCart::Load, Optional)
            .Member("born", &RoundCart::Born)
            .Member("isReady", &RoundCart::IsReady, Optional)
            .Member("secret", &RoundCart::Secret, Optional | IgnoreInHash)
            .Accessor<&RoundCart::GetTwiceSpeed, &RoundCart::SetTwiceSpeed>("twice", Optional)
            .AfterRead<&RoundCart::Count>();
    }
};

class SquareCart final : public Cart {
public:
    Wheel GetWheel() const override { return Wheel::Square; }
    static JsonInfo GetJsonInfo() { return Describe<SquareCart, Cart>("SquareCart"); }
};

// Stands below both classes because the type tag takes them as template arguments. The tag's value
// picks the class on reading, so a new subclass has to be listed here.
JsonInfo Cart::GetJsonInfo()
{
    return Describe<Cart>("Cart").TypeTag<&Cart::GetWheel, RoundCart, SquareCart>("wheel").Member("id", &Cart::Id);
}

Ref<RoundCart> MakeCart()
{
    const Ref<RoundCart> cart = New<RoundCart>();
    cart->Id = CartId("hay");
    cart->Spokes = List<int>();
    cart->Spares = {Wheel::Square, Wheel::Round};
    // The ids are out of order, so CartText and the index check show that the dictionary keeps the
    // order of insertion.
    for (const int id : {40, 3, 17}) {
        const Ref<Crate> crate = New<Crate>();
        crate->Id = CrateId(id);
        crate->Amount = id * 2;
        cart->Crates.Add(crate->Id, crate);
    }
    cart->Prices.Add("häy", Fix::Half);
    cart->Fits.Add("mud", Wheel::Square);
    cart->Stickers = {"b", "a"};
    // With room for two, the third toll takes the slot of the first: 3 replaces 1 in slot 0 and
    // the oldest is then 2 in slot 1, hence oldestIndex 1 and items [3,2].
    cart->Tolls.UpdateLimit(2);
    for (const int toll : {1, 2, 3})
        cart->Tolls.Add(toll);
    // Fixed-point numbers are written raw, in units of 1/2^32: Fix::Half becomes 2147483648, 1
    // becomes 4294967296 and -2 becomes -8589934592.
    cart->Place = FixVector2::FromInt(1, -2);
    cart->Load = Fix::FromInt(3);
    cart->Born = int64_t(1) << 60;
    cart->Secret = 5;
    return cart;
}

// The type tag comes first, then the id of the base, then the members in the order of their
// description.
constexpr const char* CartText
    = R"({"wheel":"Round","id":"hay","spokes":[],"spares":[2,1],"crates":[{"id":40,"n":80},{"id":3,"n":6},)"
      R"({"id":17,"n":34}],"prices":{"häy":2147483648},"fits":{"mud":2},"stickers":["b","a"],)"
      R"("tolls":{"oldestIndex":1,"items":[3,2]},)"
      R"("place":[4294967296,-8589934592],"load":12884901888,"born":1152921504606846976,"secret":5,"twice":14})";

// Returns the message of the failure, followed by the inner failure if there is one, or an empty
// text if T could be read. Only exceptions derived from Exception are caught.
template <typename T> std::string ReadFailure(const char* text)
{
    ValueTape tape;
    const JsonDocument document = ParseJson(text);
    // A std::function, since the lambda calls itself for nested values. Members are replayed in
    // the order of the text, repeated names included, which the cases with duplicate and misplaced
    // keys rely on.
    const std::function<void(const JsonValue&)> write = [&](const JsonValue& node) {
        if (node.IsObject()) {
            tape.BeginObject();
            for (const auto& member : node.GetObject()) {
                tape.BeginObjectField(member.name.GetString());
                write(member.value);
            }
            tape.EndObject();
        } else if (node.IsArray()) {
            tape.BeginArray();
            for (const JsonValue& item : node.GetArray())
                write(item);
            tape.EndArray();
        } else if (node.IsString()) {
            tape.WriteString(node.GetString());
        } else if (node.IsInt64()) {
            tape.WriteNumber(node.GetInt64());
        } else {
            // Whatever is left becomes null, booleans and fractions included, so this helper
            // cannot replay those faithfully.
            tape.WriteNull();
        }
    };
    write(document);
    try {
        JsonHandler::ReadStream<T>(tape);
    } catch (const Exception& exception) {
        const std::string inner = FailureText(exception.Inner());
        return exception.Message() + (inner.empty() ? "" : " <- " + inner);
    }
    return "";
}

} // namespace

TEST(Json, ARichRecordKeepsItsHashThroughBothForms)
{
    const Ref<Cart> cart = MakeCart();
    const uint32_t hash = JsonHandler::Hash(cart);

    const JsonDocument tree = JsonHandler::Write(cart);
    EXPECT_EQ(ToJsonText(tree), CartText);
    const auto fromTree = JsonHandler::Read<Ref<Cart>>(ParseJson(CartText));
    EXPECT_EQ(JsonHandler::Hash(fromTree), hash);

    ValueTape tape;
    JsonHandler::Write(tape, cart);
    const auto fromStream = JsonHandler::ReadStream<Ref<Cart>>(tape).As<RoundCart>();
    EXPECT_EQ(ToJsonText(JsonHandler::Write(fromStream)), CartText);
    EXPECT_EQ(JsonHandler::Hash(fromStream), hash);
    EXPECT_EQ(fromStream->Reads, 1);
    EXPECT_FALSE(fromStream->Motto);
    ASSERT_TRUE(fromStream->Spokes);
    EXPECT_EQ(fromStream->Crates.GetIndex(CrateId(17)), 2);
}

TEST(Json, OptionalMembersThatAreLeftOutKeepTheConstructorsValue)
{
    const Ref<RoundCart> cart = MakeCart();
    // With Speed 0 the accessor yields 0 and is left out. The setter is then not called on
    // reading, and the new cart keeps the 7 of its initializer.
    cart->Speed = 0;
    const std::string text = ToJsonText(JsonHandler::Write(cart));
    EXPECT_EQ(text.find("twice"), std::string::npos);
    EXPECT_EQ(JsonHandler::Read<Ref<RoundCart>>(ParseJson(text))->Speed, 7);

    const uint32_t hash = JsonHandler::Hash(cart);
    cart->Secret = 6;
    EXPECT_EQ(JsonHandler::Hash(cart), hash);
    cart->Spokes.reset();
    EXPECT_NE(JsonHandler::Hash(cart), hash) << "An absent list is not an empty one";
}

TEST(Json, RefusesMembersThatCannotBeToldApart)
{
    struct Sack {
        std::string Label;
        std::string Owner;
    };
    using Table = Describe<Sack>;
    EXPECT_THROW(Table("Sack").Member("label", &Sack::Label, Optional), InvalidOperationException)
        << "An absent text is not an empty one";
    EXPECT_THROW(Table("Sack").Member("label", &Sack::Label).Member("label", &Sack::Owner), InvalidOperationException);
    EXPECT_THROW(Table("Sack").Member("label", &Sack::Label).Member("owner", &Sack::Label), InvalidOperationException);
}

TEST(Json, MessageRootsHaveNoOpening)
{
    ValueTape whole;
    ValueTape message;
    const Ref<Cart> cart = MakeCart();
    JsonHandler::Write(whole, cart);
    JsonHandler::Write(message, cart, true);
    // The flag leaves out the Object node of the root, which is one byte on the tape. The reader
    // needs the same flag, or it would take the first key for the root's type.
    EXPECT_EQ(message.Bytes, whole.Bytes.substr(1));
    EXPECT_EQ(JsonHandler::Hash(JsonHandler::ReadStream<Ref<Cart>>(message, true)), JsonHandler::Hash(cart));
}

TEST(Json, OlderTreesAndOddOrdersAreRead)
{
    const auto crate = JsonHandler::Read<Ref<Crate>>(ParseJson(R"({"junk":[{}],"amount":4,"id":9})"));
    EXPECT_EQ(crate->Amount, 4);
    EXPECT_EQ(JsonHandler::Read<Ref<Crate>>(ParseJson(R"({"amount":4,"id":9,"n":5})"))->Amount, 5);
    EXPECT_TRUE(JsonHandler::Read<Ref<Cart>>(ParseJson(R"({"id":"x","wheel":"Square"})")).As<SquareCart>());
    // In a stream the reader has to walk through unknown values node by node and stop exactly
    // where the next key begins.
    EXPECT_EQ(ReadFailure<Ref<Crate>>(R"({"junk":[{"a":[1,[2]]}],"n":1,"more":{"b":{}},"id":1})"), "");
}

TEST(Json, ANullInAStreamEmptiesWhatCanBeEmpty)
{
    struct Letter {
        StringPIIWrapper From {"Ada"};
        CartId With {"hay"};
        BoundedQueue<int> Stamps;
        static JsonInfo GetJsonInfo()
        {
            return Describe<Letter>("Letter")
                .Member("from", &Letter::From)
                .Member("with", &Letter::With)
                .Member("stamps", &Letter::Stamps);
        }
    };
    ValueTape tape;
    tape.BeginObject();
    for (const char* name : {"from", "with", "stamps"}) {
        tape.BeginObjectField(name);
        tape.WriteNull();
    }
    tape.EndObject();
    const auto letter = JsonHandler::ReadStream<Letter>(tape);
    EXPECT_TRUE(letter.From.IsEmpty());
    EXPECT_TRUE(letter.With.IsNone());
    EXPECT_EQ(letter.Stamps.StoredItems().Count(), 0);
}

TEST(Json, RefusesMalformedStreams)
{
    struct Case {
        std::string Failure;
        const char* Text;
    };
    const std::string forKey = "Unexpected exception reading value for key ";
    // A repeated key counts once, hence 1/2 for two n's. A missing id is listed under Missing, a
    // missing n under Default. The id -1 is a readable integer that CrateId refuses, so its
    // message arrives as the inner failure.
    for (const Case& c : std::initializer_list<Case> {
             {"Missing mandatory fields (received 1/2). Missing: id. Default: N/A.", R"({"n":1,"n":2})"},
             {"Missing mandatory fields (received 1/2). Missing: N/A. Default: n.", R"({"id":1})"},
             {"Received string when expecting Crate", R"("x")"},
             {"Received integer when expecting Crate", "1"},
             {"Received array when expecting Crate (key field name: '')", "[]"},
             {forKey + "n <- ProtocolException: Received string when expecting Int32", R"({"id":1,"n":"x"})"},
             {forKey + "id <- GameLogicException: The id of an owned thing must be above 0: -1", R"({"id":-1,"n":1})"},
         })
        EXPECT_EQ(ReadFailure<Ref<Crate>>(c.Text), c.Failure);

    // The class has to be known before its members are read, so the first key of a stream must be
    // the tag; a tree may hold it later. None is a valid Wheel, but no listed class returns it.
    EXPECT_EQ(ReadFailure<Ref<Cart>>("{}"), "Expected type tag key but got nothing");
    EXPECT_EQ(
        ReadFailure<Ref<Cart>>(R"({"id":"x","wheel":"Square"})"), "Expected type tag field wheel but got id instead");
    EXPECT_EQ(ReadFailure<Ref<Cart>>(R"({"wheel":"None"})"), forKey + "wheel <- Exception: Unknown type tag None");
    EXPECT_EQ(ReadFailure<List<Crate>>("[null]"), "Received null when expecting Crate");
    EXPECT_EQ(ReadFailure<FixVector2>("[1,2,3]"), "Wrong array length for FixVector2");
    EXPECT_EQ(ReadFailure<FixVector2>("[1]"), "Unknown node type EndOfData");
}

TEST(Json, RefusesAnotherClassThanTheDeclaredOne)
{
    const char* const text = R"({"wheel":"Square","id":"x"})";
    EXPECT_EQ(ReadFailure<Ref<RoundCart>>(text), "Received SquareCart when expecting RoundCart");
    EXPECT_THROW(JsonHandler::Read<Ref<RoundCart>>(ParseJson(text)), InvalidCastException);
    EXPECT_THROW(JsonHandler::Read<RoundCart>(ParseJson(text)), InvalidCastException);
}

TEST(Json, RefusesMalformedTrees)
{
    const auto failure = [](auto type, const std::string& text) -> std::string {
        try {
            JsonHandler::Read<decltype(type)>(ParseJson(text));
        } catch (const Exception& exception) {
            return exception.Message();
        }
        return "";
    };
    EXPECT_EQ(failure(Ref<Crate>(), R"({"id":1})"), "No value for mandatory field n in class Crate");
    EXPECT_EQ(failure(Ref<Cart>(), R"({"id":"x"})"), " not value for type tag field wheel");
    EXPECT_EQ(failure(Ref<Crate>(), std::string(201, '[')), "JSON text is nested too deeply");
    EXPECT_NE(failure(Ref<Crate>(), R"({"id":"x","n":1})"), "");
    EXPECT_NE(failure(Ref<Crate>(), "5"), "");
    EXPECT_EQ(failure(List<Crate>(), "[null]"), "Received null when expecting Crate");

    EXPECT_THROW(ToJsonText(JsonHandler::Write(List<float> {NAN})), ArgumentException) << "Half a text is none";

    // Its id was never set and is treated as null, which a mandatory member cannot be. FAIL ends
    // the test if Write accepts it.
    const Ref<Crate> nameless = New<Crate>();
    try {
        JsonHandler::Write(nameless);
        FAIL();
    } catch (const Exception& exception) {
        EXPECT_EQ(exception.Message(), "Cannot write null for mandatory field id");
    }
}

TEST(Json, ZerosStayZeroWithAnyExponent)
{
    // Zeros lose their exponent but keep their sign, 10.0e30 becomes 1e31, and the quoted 0e9
    // stays as it is.
    EXPECT_EQ(ToJsonText(ParseJson(R"([0e71,-0.0E+99,0.00e-25,10.0e30,"0e9"])")), R"([0.0,-0.0,0.0,1e31,"0e9"])");
}

TEST(Json, HashesAreTheAgreedOnes)
{
    struct Plain {
        int N = 5;
        static JsonInfo GetJsonInfo() { return Describe<Plain>("Plain").Member("n", &Plain::N); }
    };
    EXPECT_EQ(Hasher::StringHash(""), 0x1686B738u);
    EXPECT_EQ(Hasher::StringHash("abc"), 0xF94E7F12u);
    // An integer hashes to the bits of its nearest float: 1 gives those of 1.0f, and 16777217,
    // which is 2^24 + 1, rounds to 2^24 and gives those of 16777216.0f.
    EXPECT_EQ(JsonHandler::Hash(int64_t(1)), 0x3F800000u);
    EXPECT_EQ(JsonHandler::Hash(int64_t(16777217)), 0x4B800000u);
    EXPECT_EQ(JsonHandler::Hash(List<int64_t> {1, 2}), 0xCF6F949Fu);
    EXPECT_EQ(JsonHandler::Hash(IndexedSet<int64_t> {2, 1}), 0x999FFFA4u);
    EXPECT_EQ(JsonHandler::Hash(List<int>()), 0x03F5D279u);
    EXPECT_EQ(JsonHandler::Hash(IndexedSet<int>()), 0xFEA2381Eu);
    EXPECT_EQ(JsonHandler::Hash(Plain()), 0x1C1CF149u);
    // Text is hashed by UTF-16 units and not by bytes: these four UTF-8 bytes are the character
    // U+1F3AA, whose surrogates D83C and DFAA are mixed as one word, and the final length is 2.
    EXPECT_EQ(
        Hasher::StringHash("\xF0\x9F\x8E\xAA"), Hasher::FinalizeHash(Hasher::Mix(Hasher::StringSeed, 0xD83CDFAA), 2));
}
