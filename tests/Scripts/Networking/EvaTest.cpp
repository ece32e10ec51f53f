/*
 * Checks two binary formats byte by byte: what the writers emit, how the readers treat whole, cut
 * off and wrong input, and whether large objects survive the trip. Eva1 spells out its keys each
 * time. Eva3 numbers keys for the length of a connection and short strings for that of a message,
 * so its reader has state that outlives a message and needs PostDecode between two of them.
 * Failures are compared by the text that FailureOf catches.
 */
#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Eva/JsonBridges.h"
#include "Networking/Eva/ObjectToEva.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/Json/JsonHandler.h"

#include <functional>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Networking;
using namespace GameLogic;

namespace {

using Bytes = std::vector<uint8_t>;

// The bytes are copied out, since the writer ends with this function.
Bytes Written(const std::function<void(Eva1DataWriter&)>& write)
{
    Eva1DataWriter writer;
    write(writer);
    return {writer.Written().begin(), writer.Written().end()};
}

TEST(Eva1DataWriterTest, TakesTheSmallestForm)
{
    // The first byte written is the type: 3, 4, 5 and 6 stand for integers of one, two, four and
    // eight bytes.
    const auto tag = [](int64_t number) { return Written([&](auto& writer) { writer.WriteNumber(number); })[0]; };
    // The numbers lie on both sides of each signed limit: 127 still fits into one byte, 128 needs
    // two.
    for (const auto& [number, type] : std::vector<std::pair<int64_t, int>> {{0, 3}, {127, 3}, {128, 4}, {-128, 3},
             {-129, 4}, {32767, 4}, {32768, 5}, {-32769, 5}, {2147483647, 5}, {2147483648, 6}, {-2147483649, 6}})
        EXPECT_EQ(tag(number), type) << number;
    EXPECT_EQ(Written([](auto& writer) { writer.WriteNumber(-2); }), Bytes({3, 0xFE}));
    // Integers have their lowest byte first, whereas the double below has its highest byte first.
    EXPECT_EQ(Written([](auto& writer) { writer.WriteNumber(0x1234); }), Bytes({4, 0x34, 0x12}));
    EXPECT_EQ(Written([](auto& writer) { writer.WriteDouble(1); }), Bytes({7, 0x3F, 0xF0, 0, 0, 0, 0, 0, 0}));
    // The length counts UTF-8 bytes, not letters: two letters make 4.
    EXPECT_EQ(Written([](auto& writer) { writer.WriteString("äß"); }), Bytes({8, 4, 0xC3, 0xA4, 0xC3, 0x9F}));

    // Cuts off the text itself, which leaves the type and the length.
    const auto header = [](size_t size) {
        const Bytes bytes = Written([&](auto& writer) { writer.WriteString(std::string(size, 'x')); });
        return Bytes(bytes.begin(), bytes.end() - ptrdiff_t(size));
    };
    EXPECT_EQ(header(254), Bytes({8, 254}));
    // 255 would fit into a single byte, but the short form ends at 254. From here on the type is 9
    // and the length takes two bytes, which ends at 65535.
    EXPECT_EQ(header(255), Bytes({9, 0xFF, 0}));
    EXPECT_EQ(header(65535), Bytes({9, 0xFF, 0xFF}));
}

/// The message of the ProtocolException that the action throws.
std::string FailureOf(const std::function<void()>& action)
{
    try {
        action();
    } catch (const ProtocolException& exception) {
        return exception.Message();
    }
    return "no failure";
}

TEST(Eva1DataWriterTest, RefusesWhatTheFormatCannotHold)
{
    EXPECT_EQ(FailureOf([] { Written([](auto& writer) { writer.WriteString(std::string(65536, 'x')); }); }),
        "Encoded string is too long (65536) bytes");
    // The longest key that is allowed. An exception here would escape and fail the test.
    Written([](auto& writer) { writer.BeginObjectField(std::string(127, 'x')); });
    EXPECT_EQ(FailureOf([] { Written([](auto& writer) { writer.BeginObjectField(std::string(128, 'x')); }); }),
        "Too long key (128 bytes)");

    // Five bytes fit into a frame of five.
    const List<std::string> texts {"x"};
    Bytes frame(5);
    // The five are the start of the array, the string's type, its length, the letter and the end
    // mark.
    EXPECT_EQ(ObjectToEva1<List<std::string>>().Encode(frame, texts), 5);
    EXPECT_EQ(FailureOf([&] { ObjectToEva1<List<std::string>>().Encode(std::span(frame).first(4), texts); }),
        "Data exceeds max frame size (4 bytes)");
}

template <typename Reader> std::string FailureOf(const Bytes& bytes, const std::function<void(Reader&)>& read)
{
    // The reader is made inside the action, so no case inherits state from another.
    return FailureOf([&] {
        Reader reader;
        reader.SetInput(bytes);
        read(reader);
    });
}

TEST(EvaReadersTest, SayWhatIsWrong)
{
    // Read takes the interface that both readers share, so one case can run against either format.
    struct Case {
        Bytes Input;
        std::function<void(IEvaDataStreamReader&)> Read;
        std::string Failure;
    };
    const auto type = [](auto& reader) { reader.ReadType(); };
    const auto key = [](auto& reader) { reader.CurrentKey(); };
    // No key comes before these values, so the type is read by hand. After CurrentKey, the tests
    // below read the value directly.
    const auto text = [](auto& reader) { reader.ReadType(), reader.ReadString(); };
    const auto number = [](auto& reader) { reader.ReadType(), reader.ReadInt(); };
    const auto skip = [](auto& reader) { reader.ReadType(), reader.SkipCurrentValue(); };
    // These bytes mean the same in both formats. In {4, 1}, for example, the type promises two
    // bytes and only one follows; {10, 3, 1} is an array that stops before its end mark.
    const Case cases[] {
        {{}, type, "Cannot read byte from Eva buffer!"},
        {{13}, type, "Unknown Eva type 0x0D"},
        {{254}, type, "Unknown Eva type 0xFE"},
        {{1}, number, "Expected integer, but got Eva type 0x01"},
        {{4, 1}, number, "Cannot read short from Eva buffer!"},
        {{5, 1}, number, "Cannot read int from Eva buffer!"},
        {{6, 1}, number, "Cannot read long from Eva buffer!"},
        {{3, 1}, text, "Expected string, but got Eva type 0x03"},
        {{8, 2, 'x'}, text, "Cannot read string(2) from Eva buffer!"},
        {{9, 2}, text, "Cannot read ushort from Eva buffer!"},
        {{0}, [](auto& reader) { reader.ReadType(), reader.ReadArrayStart(); },
            "Expected array, but got Eva type 0x00"},
        {{10}, [](auto& reader) { reader.ReadType(), reader.ReadObjectStart(); },
            "Expected object, but got Eva type 0x0A"},
        {{10, 3, 1}, skip, "Cannot read byte from Eva buffer!"},
    };
    for (const Case& test : cases) {
        EXPECT_EQ(FailureOf<Eva1DataStreamReader>(test.Input, test.Read), test.Failure);
        EXPECT_EQ(FailureOf<Eva3DataStreamReader>(test.Input, test.Read), test.Failure);
    }

    // From here on the formats differ. Type 12 is unknown to Eva1 but refers to an earlier string
    // in Eva3, and an array ends with 255 in Eva1 but with 15 in Eva3.
    EXPECT_EQ(FailureOf<Eva1DataStreamReader>({128}, key), "Unknown field type 0x80");
    EXPECT_EQ(FailureOf<Eva1DataStreamReader>({12}, type), "Unknown Eva type 0x0C");
    EXPECT_EQ(FailureOf<Eva1DataStreamReader>({255}, skip), "Unknown node type EndOfData");
    EXPECT_EQ(FailureOf<Eva3DataStreamReader>({255}, type), "Unknown Eva type 0xFF");
    EXPECT_EQ(FailureOf<Eva3DataStreamReader>({15}, skip), "Unknown node type EndOfData");
    EXPECT_EQ(FailureOf<Eva3DataStreamReader>({11, 2, 'x', 15, 0}, skip), "Unknown node type EndOfData");
    // An odd first byte refers to a known key. Its upper seven bits give 127 and the upper half of
    // the next byte gives 15, so the index is 15 * 128 + 127 = 2047. The lower half, 8, is the
    // type of the value.
    EXPECT_EQ(FailureOf<Eva3DataStreamReader>({0xFF, 0xF8}, key), "No key for index 2047");
    EXPECT_EQ(FailureOf<Eva3DataStreamReader>({12, 1, 0}, text), "No string for index 1");
}

TEST(EvaReadersTest, RefuseDeepNesting)
{
    // Arrays within arrays, opened and then all closed: a depth of 2 with the end 255 gives 10,
    // 10, 255, 255.
    const auto nested = [](int depth, uint8_t end) {
        Bytes bytes(size_t(depth), 10);
        bytes.resize(size_t(2 * depth), end);
        return bytes;
    };
    const auto skip = [](auto& reader) { reader.ReadType(), reader.SkipCurrentValue(); };
    // 200 levels are the most that is accepted, in both formats.
    EXPECT_EQ(FailureOf<Eva1DataStreamReader>(nested(200, 255), skip), "no failure");
    EXPECT_EQ(FailureOf<Eva1DataStreamReader>(nested(201, 255), skip), "The data is nested too deeply");
    EXPECT_EQ(FailureOf<Eva3DataStreamReader>(nested(200, 15), skip), "no failure");
    EXPECT_EQ(FailureOf<Eva3DataStreamReader>(nested(201, 15), skip), "The data is nested too deeply");
}

TEST(Eva1DataStreamReaderTest, FindsTheEndOfWhatItSkips)
{
    // {"a": [{"b": "x"}, []], "": null, "c": 7}
    const Bytes input {1, 'a', 10, 11, 1, 'b', 8, 1, 'x', 255, 10, 255, 255, 0, 0, 1, 'c', 3, 7, 255};
    Eva1DataStreamReader reader;
    reader.SetInput(input);
    EXPECT_EQ(reader.CurrentKey(), "a");
    // Asking again doesn't move on; the key stays until its value is read or skipped.
    EXPECT_EQ(reader.CurrentKey(), "a");
    // Has to pass the end marks of the inner object and the inner array, and stop after the one
    // that closes "a".
    reader.SkipCurrentValue();
    // An empty key is a key like others. The end of the object gives no value at all, so callers
    // must not treat the two alike.
    EXPECT_EQ(reader.CurrentKey(), "");
    reader.ReadNull();
    EXPECT_EQ(reader.CurrentKey(), "c");
    EXPECT_EQ(reader.ReadInt(), 7);
    EXPECT_EQ(reader.CurrentKey(), std::nullopt);
}

TEST(Eva3DataStreamReaderTest, KeepsKeysOnTheConnectionAndStringsInTheMessage)
{
    Eva3DataStreamReader reader;
    // {"id": "x", "id": long string, "k": "y", "id": string 1}
    const Bytes first {4, 'i', 'd', 8, 1, 'x', 1, 9, 1, 0, 'z', 2, 'k', 8, 1, 'y', 1, 12, 1, 0, 0};
    reader.SetInput(first);
    std::string read;
    // Ends at the closing 0, where there is no further key.
    while (const auto key = reader.CurrentKey())
        read.append(*key).append("=").append(reader.ReadString()).append(" ");
    EXPECT_EQ(read, "id=x id=z k=y id=y ");
    EXPECT_EQ(reader.CurrentType(), DataNodeType::Null);
    // Forgets the strings of this message but keeps the keys, so "k" and "id" are still known
    // below while string 0 is not.
    reader.PostDecode();

    // {"k": 5, "id": string 0}
    const Bytes second {3, 3, 5, 1, 12, 0, 0, 0};
    reader.SetInput(second);
    EXPECT_EQ(reader.CurrentKey(), "k");
    EXPECT_EQ(reader.ReadInt(), 5);
    EXPECT_EQ(reader.CurrentKey(), "id");
    EXPECT_EQ(FailureOf([&] { reader.ReadString(); }), "No string for index 0");
}

TEST(Eva3DataStreamReaderTest, ForgetsAFullTableOfKeys)
{
    Bytes input;
    const auto addKey = [&](int number) {
        const std::string name = std::to_string(10000 + number);
        // The lowest bit stays clear to mark a new key: five letters give 10.
        input.push_back(uint8_t(2 * name.size()));
        input.insert(input.end(), name.begin(), name.end());
        input.push_back(0);
    };
    // 2048 keys use up the eleven bits of an index.
    for (int i = 0; i < 2048; ++i)
        addKey(i);
    // Index 257: the lower seven bits of 1 and the upper four of 2.
    input.insert(input.end(), {0x03, 0x20});
    // The table is full, so this key empties it and becomes number 0. After that 0x01 finds it
    // again, while 0x03 asks for key 1, which is gone.
    addKey(2048);
    input.insert(input.end(), {0x01, 0x00, 0x03, 0x00});

    Eva3DataStreamReader reader;
    reader.SetInput(input);
    // The null has to be read each time, or CurrentKey would stay at the same key.
    for (int i = 0; i < 2048; ++i, reader.ReadNull())
        reader.CurrentKey();
    EXPECT_EQ(reader.CurrentKey(), "10257");
    reader.ReadNull();
    EXPECT_EQ(reader.CurrentKey(), "12048");
    reader.ReadNull();
    EXPECT_EQ(reader.CurrentKey(), "12048");
    reader.ReadNull();
    EXPECT_EQ(FailureOf([&] { reader.CurrentKey(); }), "No key for index 1");
}

/// Sends data over one connection that has sent others before.
template <typename T> class Eva3Link {
public:
    // PostDecode follows the read, so the next message starts without the strings of this one. The
    // result is a new object made from the bytes alone.
    Ref<T> Send(const T& data)
    {
        Bytes frame(524288);
        const int size = _encoder.Encode(frame, data);
        Sizes.push_back(size);
        _reader.SetInput(std::span(frame).first(size_t(size)));
        const auto received = _reader.Read<Ref<T>>(true);
        _reader.PostDecode();
        return received;
    }

    // Encoded sizes in the order of sending, for comparing a first message with a repeated one.
    std::vector<int> Sizes;

private:
    // Both ends remember the keys that were sent, so they have to live equally long and see the
    // same messages in the same order.
    ObjectToEva3<T> _encoder;
    Eva3DataStreamReader _reader;
};

template <typename T> void ExpectSameOnTheWire(const T& data)
{
    // Equal hashes stand in for a comparison of the objects, field by field.
    const uint32_t hash = JsonHandler::Hash(data);
    const Bytes stored = Written([&](auto& writer) { writer.Write(data); });
    Eva1DataStreamReader reader;
    reader.SetInput(stored);
    EXPECT_EQ(JsonHandler::Hash(*reader.Read<Ref<T>>()), hash);

    Eva3Link<T> link;
    EXPECT_EQ(JsonHandler::Hash(*link.Send(data)), hash);
    EXPECT_EQ(JsonHandler::Hash(*link.Send(data)), hash);
    EXPECT_LT(link.Sizes[1], link.Sizes[0]) << "The keys are known by now";
    // Even the first message is smaller than in Eva1, as keys that occur again within it are sent
    // as numbers.
    EXPECT_LT(link.Sizes[0], int(stored.size()));
}

TEST(EvaTest, CarriesConfigurationAndProgress)
{
    const Ref<LogicConfiguration> configuration = ReadTestConfiguration();
    ExpectSameOnTheWire(*configuration);
    // The configuration is sent as it was read, and initialized only before a progress is made
    // from it. The fixed seed gives the same progress in each run.
    configuration->Init();
    ExpectSameOnTheWire(GameProgress(configuration, 1'000'000, DeterministicRandom::WithSeed(1)));
}

TEST(JsonBridgesTest, LeadToATreeAndBack)
{
    const Ref<LogicConfiguration> configuration = ReadTestConfiguration();
    Bytes frame(524288);
    // The frame starts with ample room and is then cut to what Encode used, as the decoder should
    // see no bytes after the message.
    frame.resize(size_t(ObjectToEva1<LogicConfiguration>().Encode(frame, *configuration)));

    const Ref<JsonDocument> tree = EvaToJson(std::make_unique<Eva1DataStreamReader>()).Decode(frame);
    EXPECT_TRUE(*tree == JsonHandler::Write(*configuration));
    // Has exactly the size of the first encoding, so a longer result wouldn't fit and a shorter
    // one would leave zeros that differ.
    Bytes again(frame.size());
    JsonToEva1().Encode(again, *tree);
    EXPECT_EQ(again, frame);

    EXPECT_EQ(FailureOf([] {
        // The array under "a" holds a null at index 0 and, at index 1, a number whose byte is
        // missing.
        EvaToJson(std::make_unique<Eva1DataStreamReader>()).Decode(Bytes {1, 'a', 10, 0, 3});
    }),
        "Unexpected exception reading value at index 1");
}

} // namespace
