#pragma once

#include "Networking/EvaFrame.h"
#include "Networking/NetworkExceptions.h"
#include "Networking/ServerCertificate.h"
#include "Networking/TcpListener.h"
#include "Networking/TlsStream.h"

#include <functional>
#include <thread>

namespace Networking {

/// A server on this machine that plays a script with each client that connects to it, one after the other. It tests the
/// connection alone; a whole game needs a ServerProcess.
class ScriptedServer {
public:
    using Script = std::function<void(TlsStream& stream)>;

    explicit ScriptedServer(Script script) : ScriptedServer(std::vector {std::move(script)}) { }
    explicit ScriptedServer(std::vector<Script> scripts)
        : _thread([this, scripts = std::move(scripts)] {
              for (const Script& script : scripts)
                  Play(script);
          })
    {
    }

    ~ScriptedServer()
    {
        _listener.Close();
        _thread.join();
    }

    int Port() const { return _listener.Port(); }

    static const ServerCertificate& Certificate()
    {
        static const ServerCertificate certificate(ServerCertificate::Generate());
        return certificate;
    }

    // For scripts.

    static void Write(TlsStream& stream, std::string_view text)
    {
        stream.Write({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    }

    static std::string ReadFrame(TlsStream& stream)
    {
        std::vector<uint8_t> payload;
        EvaFrame::Read(stream, EvaFrame::MaxPayloadSize, "Text", payload);
        return {payload.begin(), payload.end()};
    }

    /// Reads until the client hangs up.
    static void Drain(TlsStream& stream)
    {
        uint8_t buffer[4096];
        while (stream.Read(buffer) > 0) { }
    }

private:
    void Play(const Script& script)
    {
        try {
            TcpSocket socket(_listener.Accept());
            TlsStream stream(socket, Certificate().Context(), TlsStream::Role::Server);
            script(stream);
        } catch (const IOException&) {
            // The client hung up first.
        }
    }

    TcpListener _listener {0};
    std::thread _thread;
};

} // namespace Networking
