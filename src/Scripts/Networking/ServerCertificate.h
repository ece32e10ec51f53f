#pragma once

#include <memory>
#include <openssl/types.h>
#include <string>

namespace Networking {

/// A server's private key with its self-signed certificate.
class ServerCertificate {
public:
    /// A new one as text, which contains the private key.
    static std::string Generate();

    explicit ServerCertificate(const std::string& text);
    ~ServerCertificate();

    /// For the server's end of connections.
    SSL_CTX* Context() const { return _context.get(); }
    /// What a client must know to accept this server.
    std::string Pin() const;

private:
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> _context;
};

} // namespace Networking
