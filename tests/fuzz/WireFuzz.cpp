/*
 * Hands each fuzzer input to one of four readers: two for network messages, one for a stored
 * configuration and one for JSON text. The first byte selects the reader through the Readers
 * table, and the seeds carry the same numbers, so a change in the table's order must be repeated
 * in Seeds::WriteAll. The seeds are written by the initializer, before libFuzzer passes in the
 * first input. Message and configuration readers are built anew for each input, so they carry no
 * decoding state over to the next.
 */
#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Eva/EvaToObject.h"
#include "Networking/Eva/ObjectToEva.h"
#include "Networking/Messages/ProgressMessages.h"
#include "Networking/Messages/SessionMessages.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/Json/JsonInfo.h"
#include "Support/Json/JsonTree.h"
#include "Support/QorLog.h"

#include <filesystem>
#include <fstream>

// Feeds malformed bytes to everything that reads bytes from outside. Only a ProtocolException is allowed; anything else
// ends the fuzzer with a report. The first run fills the given folder with valid messages to start from; later runs
// continue with what was found.

using namespace Networking;
using namespace GameLogic;

namespace {

using Bytes = std::vector<uint8_t>;
using Payload = std::span<const uint8_t>;

void ReadClientMessage(Payload payload)
{
    EvaToObject<ClientToServerMessage>(std::make_unique<Eva1DataStreamReader>()).Decode(payload);
}

void ReadServerMessages(Payload payload)
{
    // The second message can refer to keys of the first.
    EvaToObject<ServerToClientMessage> decoder(std::make_unique<Eva3DataStreamReader>());
    decoder.Decode(payload);
    // Runs only if the first pass succeeded, since an exception leaves the function.
    decoder.Decode(payload);
}

void ReadStoredConfiguration(Payload payload)
{
    Eva1DataStreamReader reader;
    reader.SetInput(payload);
    reader.Read<ClientConfigAndId>();
}

void ReadJsonText(Payload payload)
{
    ParseJson({reinterpret_cast<const char*>(payload.data()), payload.size()});
}

/// The first byte of an input selects the reader for the rest.
constexpr void (*Readers[])(Payload) = {ReadClientMessage, ReadServerMessages, ReadStoredConfiguration, ReadJsonText};

class Seeds {
public:
    explicit Seeds(std::filesystem::path folder) : _folder(std::move(folder)) { }

    void WriteAll()
    {
        WriteEachMessage<ClientToServerMessage, ObjectToEva1<ClientToServerMessage>>(0);
        WriteEachMessage<ServerToClientMessage, ObjectToEva3<ServerToClientMessage>>(1);

        const Ref<LogicConfiguration> configuration = ReadTestConfiguration();
        ClientConfigAndId stored;
        stored.OtherConfig = New<ClientConfig>();
        stored.OtherConfig->Logic = configuration;
        Eva1DataWriter writer;
        writer.Write(stored);
        Write(2, writer.Written());

        // The stored form above is written from the configuration as it was read; Init comes after
        // that and before the progress is built.
        configuration->Init();
        GetProgressResponse response;
        response.Progress = New<GameProgress>(configuration, 1'000'000, DeterministicRandom::WithSeed(1));
        WriteMessage(1, ObjectToEva3<ServerToClientMessage>(), response);
        ConflictDetailsRequest request;
        request.Id = BsonObjectId::Debug();
        request.Progress = response.Progress;
        WriteMessage(0, ObjectToEva1<ClientToServerMessage>(), request);

        constexpr uint8_t Json[] = R"({"a": [1, -2.5e3, true, null, "\u00e4"]})";
        // sizeof counts the closing zero of the literal, which is cut off so that it does not
        // become part of the text.
        Write(3, std::span(Json).first(sizeof(Json) - 1));
    }

private:
    // A message is encoded before its file is opened, so a type that the encoder refuses leaves no
    // file and uses up no number.
    template <typename Message, typename Encoder> void WriteEachMessage(uint8_t reader)
    {
        for (const JsonInfo::TaggedClass& type : JsonInfoOf<Message>().TypesByTag) {
            const AnyRef message = type.Info().Constructor();
            try {
                WriteMessage(reader, Encoder(), *static_cast<Message*>(message.Object));
            } catch (const Exception&) {
                // New objects lack their mandatory members.
            }
        }
    }

    template <typename Encoder, typename Message>
    void WriteMessage(uint8_t reader, Encoder encoder, const Message& message)
    {
        // Encode returns the length it used, and only that part of the 512 KiB buffer goes into
        // the seed.
        Bytes frame(524288);
        Write(reader, std::span(frame).first(size_t(encoder.Encode(frame, message))));
    }

    void Write(uint8_t reader, Payload payload)
    {
        std::ofstream file(_folder / std::to_string(_count++), std::ios::binary);
        file.put(char(reader));
        file.write(reinterpret_cast<const char*>(payload.data()), std::streamsize(payload.size()));
    }

    std::filesystem::path _folder;
    int _count = 0;
};

} // namespace

extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv)
{
    QorLog::SetLogToConsole(false);
    // The last argument is taken as the folder. If it is no directory, or one that already holds
    // something, no seeds are written.
    const std::filesystem::path folder = (*argv)[*argc - 1];
    if (std::filesystem::is_directory(folder) && std::filesystem::is_empty(folder))
        Seeds(folder).WriteAll();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (size == 0)
        return 0;
    try {
        // A first byte of 6 gives 6 % 4 = 2 and so ReadStoredConfiguration. An input of one byte
        // gives an empty payload.
        Readers[data[0] % std::size(Readers)]({data + 1, size - 1});
    } catch (const ProtocolException&) {
    }
    return 0;
}
