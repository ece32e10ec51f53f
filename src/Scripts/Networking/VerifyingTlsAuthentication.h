#pragma once

#include <memory>
#include <openssl/types.h>
#include <optional>
#include <string>
#include <string_view>

namespace Networking {

/// Accepts only the game server's public key. No authority can vouch for another one.
class VerifyingTlsAuthentication {
public:
    /// The pin is a setting: the digest of the server's key in 64 hexadecimal digits. With any other text no server is
    /// accepted.
    explicit VerifyingTlsAuthentication(std::string_view pin);
    ~VerifyingTlsAuthentication();

    /// The pin of the server that shows this certificate.
    static std::string PinOf(const X509* certificate);

    /// For the client's end of connections. It refers to this object, which must outlive them.
    SSL_CTX* Context() const { return _context.get(); }

    /// Whether the server that shows this certificate is the game server.
    bool NotifyServerCertificate(const X509* certificate) const;

private:
    /// Lower-case digits, or none.
    std::optional<std::string> _pin;
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> _context;
};

} // namespace Networking
