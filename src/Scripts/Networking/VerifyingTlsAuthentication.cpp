/*
 * Replaces the library's check of the certificate chain with a comparison of one key digest. The
 * constructor registers VerifyServer with this object as its argument, so each handshake made with
 * the context asks NotifyServerCertificate.
 */
#include "Networking/VerifyingTlsAuthentication.h"

#include "Support/Digest.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

#include <openssl/ssl.h>

namespace Networking {

using namespace Support;

static int VerifyServer(X509_STORE_CTX* verification, void* authentication)
{
    const X509* const certificate = X509_STORE_CTX_get0_cert(verification);
    if (static_cast<const VerifyingTlsAuthentication*>(authentication)->NotifyServerCertificate(certificate))
        return 1;
    // TlsStream recognizes a rejected server by this result.
    X509_STORE_CTX_set_error(verification, X509_V_ERR_CERT_REJECTED);
    return 0;
}

VerifyingTlsAuthentication::VerifyingTlsAuthentication(std::string_view pin)
    : _context(SSL_CTX_new(TLS_client_method()), SSL_CTX_free)
{
    static constexpr size_t PinLength = 64;
    // A SHA-256 digest has 32 bytes, hence 64 digits. Capitals are lowered because pins are
    // compared as text.
    if (pin.size() == PinLength && pin.find_first_not_of("0123456789abcdefABCDEF") == std::string_view::npos)
        _pin = ToLowerAscii(pin);
    else
        QorLog::Error("The game server's pin is missing or malformed, so no connection is possible");
    // Without SSL_VERIFY_PEER a client would continue the handshake even after the callback
    // returned 0.
    SSL_CTX_set_verify(_context.get(), SSL_VERIFY_PEER, nullptr);
    SSL_CTX_set_cert_verify_callback(_context.get(), VerifyServer, this);
}

VerifyingTlsAuthentication::~VerifyingTlsAuthentication() = default;

std::string VerifyingTlsAuthentication::PinOf(const X509* certificate)
{
    // The key itself, without the description of its kind around it.
    const ASN1_BIT_STRING* const key = X509_get0_pubkey_bitstr(certificate);
    return ToHex(Sha256::Hash({ASN1_STRING_get0_data(key), size_t(ASN1_STRING_length(key))}));
}

bool VerifyingTlsAuthentication::NotifyServerCertificate(const X509* certificate) const
{
    return _pin && certificate && PinOf(certificate) == *_pin;
}

} // namespace Networking
