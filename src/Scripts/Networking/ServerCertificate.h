#pragma once

#include <memory>
#include <openssl/types.h>
#include <string>

namespace Networking {

/// What a server proves itself with: a key and a certificate for it, signed by nobody else.
class ServerCertificate {
public:
    /// Makes new ones. The text holds the private key.
    static std::string Generate();

    explicit ServerCertificate(const std::string& text);
    ~ServerCertificate();

    /// What the server's ends of connections are made with.
    SSL_CTX* Context() const { return _context.get(); }
    /// What a client must know to accept this server.
    std::string Pin() const;

private:
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> _context;
};

} // namespace Networking
