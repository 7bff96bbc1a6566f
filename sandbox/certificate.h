// The certificate with which the sandbox proves its identity. Only programs that have been told trust its
// authority.
#pragma once
#include <openssl/ssl.h>
#include <string>

namespace sandbox {

struct Certificate {
    SSL_CTX* tls;
    std::string authority;  // for httpTrust()
};
// Made at the first start and kept in this file. The authority's key is thrown away as soon as it has signed.
Certificate certificate(const std::string& path);

}  // namespace sandbox
