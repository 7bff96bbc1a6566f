/*
 * Opens the connection and tries again after failures until the allowed retries are used up. The
 * signals of socket_ drive it: a failure leads to attemptFailed(), which either reports it or sets
 * a timer back into tryConnect(). They share retriesLeft_, where 0 means that the next failure is
 * final.
 */
#include "core/remote/QFSocket.h"
#include <climits>
#include "core/console/Console.h"
#include "platform/text/markup.h"

namespace core {

QFSocket::QFSocket(std::string hostName, int portNumber) : host(std::move(hostName)), port(portNumber) {
    socket_->opened.add(this, [this] {
        Console::log("[SOCKET] Connection established on " + escapeHtml(host) + ":" + std::to_string(port));
        // From here on a break of the open connection is reported at once, without new attempts.
        retriesLeft_ = 0;
        opened.emit();
    });
    socket_->closed.add(this, [this] { closed.emit(); });
    socket_->failed.add(this, [this](std::string_view why) { attemptFailed(why); });
}
void QFSocket::retryOnFailedConnect(float retryDelay, int maxAttempts) {
    retryDelay_ = retryDelay;
    retriesLeft_ = maxAttempts > 0 ? maxAttempts : INT_MAX;
}
void QFSocket::tryConnect() {
    cancel(retry_);
    Console::log("[SOCKET] Attempting to connect to " + escapeHtml(host) + ":" + std::to_string(port));
    socket_->open(host, port);
}
void QFSocket::close() {
    cancel(retry_);
    retriesLeft_ = 0;
    socket_->close();
}

void QFSocket::attemptFailed(std::string_view why) {
    Console::log("[SOCKET] QFSocket::onIOErrorEvent");
    Console::log("[SOCKET] Host: " + escapeHtml(host));
    Console::log("[SOCKET] Port: " + std::to_string(port));
    Console::log("[SOCKET] " + escapeHtml(why));
    Console::log("[SOCKET] Error connecting with server");
    // After retryOnFailedConnect(3, 5) the count falls from 5 to 0 over five failures, so the
    // sixth failed attempt is the one reported.
    if (retriesLeft_ == 0) return failed.emit(why);
    --retriesLeft_;
    Console::log("[SOCKET] Retrying connection in " + Value(double(retryDelay_)).toText() +
                 " seconds (Attempts remaining: " + std::to_string(retriesLeft_) + ")");
    retry_ = after(this, retryDelay_, [this] { tryConnect(); });
}

}  // namespace core
