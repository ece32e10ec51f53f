/*
 * Runs TLS over a TcpSocket that never blocks inside the library. The handshake, reads and writes
 * all go through Run, which takes the lock for one library call, releases it, and waits for the
 * socket if the call could not finish. A reader that waits for data thus leaves the lock free for
 * a writer. Closing the socket ends the waits with an exception.
 */
#include "Networking/TlsStream.h"

#include "Networking/NetworkExceptions.h"

#include <openssl/err.h>
#include <openssl/ssl.h>
#include <poll.h>

namespace Networking {

static std::exception_ptr FailureOf(const SSL* tls, int error, int systemError)
{
    // Asked first, because a rejected certificate would otherwise show up as a general handshake
    // error.
    if (SSL_get_verify_result(tls) != X509_V_OK)
        return std::make_exception_ptr(UntrustedServerException("TLS: the server has another key"));
    if (error == SSL_ERROR_SYSCALL && systemError != 0)
        return std::make_exception_ptr(SocketException("TLS", systemError));
    const char* const reason = ERR_reason_error_string(ERR_peek_error());
    return std::make_exception_ptr(IOException(std::string("TLS: ") + (reason ? reason : "the connection ended")));
}

TlsStream::TlsStream(TcpSocket& socket, SSL_CTX* context, Role role, Clock::time_point (*now)())
    : _socket(socket), _tls(SSL_new(context), SSL_free), _now(now)
{
    if (!_tls || !SSL_set_fd(_tls.get(), socket.Handle()))
        throw IOException("TLS is not available");
    // With partial writes SSL_write may return after one record of at most 16384 bytes. 40000
    // bytes can then go out as 16384, 16384 and 7232, and a reader can get the lock in between.
    SSL_set_mode(_tls.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    // Frames carry their lengths, so a stream that was cut short is noticed anyway.
    SSL_set_options(_tls.get(), SSL_OP_IGNORE_UNEXPECTED_EOF);
    if (Run(role == Role::Client ? SSL_connect : SSL_accept) == 0)
        throw IOException("The connection ended during the TLS handshake");
}

TlsStream::~TlsStream() = default;

/// Repeats a step of the library until it succeeds; 0 at the end of the stream.
int TlsStream::Run(const std::function<int(SSL*)>& step)
{
    while (true) {
        int error;
        {
            std::scoped_lock lock(_lock);
            // SSL_get_error also looks at the thread's error queue, so an old entry would distort
            // the result of this step.
            ERR_clear_error();
            errno = 0;
            const int result = step(_tls.get());
            const int systemError = errno;
            if (result > 0)
                return result;
            error = SSL_get_error(_tls.get(), result);
            if (error == SSL_ERROR_ZERO_RETURN)
                return 0;
            if (error != SSL_ERROR_WANT_READ && error != SSL_ERROR_WANT_WRITE)
                std::rethrow_exception(FailureOf(_tls.get(), error, systemError));
        }
        _socket.Wait(error == SSL_ERROR_WANT_READ ? POLLIN : POLLOUT);
    }
}

int TlsStream::Read(std::span<uint8_t> buffer)
{
    const int count = Run([=](SSL* tls) { return SSL_read(tls, buffer.data(), int(buffer.size())); });
    _lastRead = _now();
    return count;
}

int TlsStream::ReadAll(std::span<uint8_t> buffer)
{
    size_t filled = 0;
    while (filled < buffer.size()) {
        const int count = Read(buffer.subspan(filled));
        if (count == 0)
            break;
        filled += size_t(count);
        // If 4 bytes are wanted and 1 arrives before the other 3, this is true after the first
        // read and false after the second.
        _isHalfRead = filled < buffer.size();
    }
    return int(filled);
}

void TlsStream::Write(std::span<const uint8_t> bytes)
{
    // An empty span never reaches SSL_write, whose behaviour for zero bytes is undefined.
    while (!bytes.empty()) {
        const int count = Run([=](SSL* tls) { return SSL_write(tls, bytes.data(), int(bytes.size())); });
        if (count == 0)
            throw IOException("The other side has closed the connection");
        bytes = bytes.subspan(size_t(count));
    }
}

} // namespace Networking
