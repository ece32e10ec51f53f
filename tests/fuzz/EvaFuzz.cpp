#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"
#include "Support/QorLog.h"

#include <cstdlib>
#include <iostream>

using namespace Networking;

/// Reads bytes as a message; only failures that name malformed data may come of it.
template <typename T> static void ReadMessage(IEvaDataStreamReader& reader, std::span<const uint8_t> bytes)
{
    try {
        reader.SetInput(bytes);
        reader.Read<T>(true);
        reader.PostDecode();
    } catch (const ProtocolException&) {
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        std::abort();
    }
}

/// Every refusal is logged, which would drown the fuzzer's own words.
extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    QorLog::SetLogToConsole(false);
    return 0;
}

/// The first byte chooses the format, the others are the message.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (size == 0)
        return 0;
    const std::span<const uint8_t> bytes(data + 1, size - 1);
    if (data[0] % 2 == 0) {
        Eva1DataStreamReader reader;
        ReadMessage<Ref<ClientToServerMessage>>(reader, bytes);
    } else {
        Eva3DataStreamReader reader;
        ReadMessage<Ref<ServerToClientMessage>>(reader, bytes);
    }
    return 0;
}
