// The web server: commands, and below all others the pictures, sounds and maps of a folder.
#pragma once
#include <openssl/ssl.h>
#include <string>

namespace sandbox {

int openWeb(SSL_CTX* tls, std::string content);  // the port

}  // namespace sandbox
