#include "sandbox/certificate.h"
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <sys/stat.h>
#include <unistd.h>
#include <cerrno>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <memory>
#include <stdexcept>

namespace sandbox {

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Paper = std::unique_ptr<X509, decltype(&X509_free)>;
static Key newKey() { return {EVP_EC_gen("P-256"), EVP_PKEY_free}; }

// Signed by `issuer`, or by its own key.
static Paper sign(const char* name, const Key& key, const char* extensions[][2], const X509* issuer,
                  const Key& signer) {
    Paper paper(X509_new(), X509_free);
    X509* certificate = paper.get();
    X509_set_version(certificate, X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), issuer ? 2 : 1);
    ASN1_TIME_set_string(X509_getm_notBefore(certificate), "700101000000Z");  // because clocks can be wrong
    ASN1_TIME_set_string(X509_getm_notAfter(certificate), "99991231235959Z");
    X509_set_pubkey(certificate, key.get());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_UTF8,
                               reinterpret_cast<const unsigned char*>(name), -1, -1, 0);
    X509_set_issuer_name(certificate, X509_get_subject_name(issuer ? issuer : certificate));
    for (; (*extensions)[0]; ++extensions) {
        X509_EXTENSION* extension = X509V3_EXT_conf(nullptr, nullptr, (*extensions)[0], (*extensions)[1]);
        X509_add_ext(certificate, extension, -1);
        X509_EXTENSION_free(extension);
    }
    X509_sign(certificate, signer.get(), EVP_sha256());
    return paper;
}

static void issue(const std::string& path) {
    const char* signs[][2] = {
        {"basicConstraints", "critical,CA:TRUE,pathlen:0"}, {"keyUsage", "critical,keyCertSign"}, {}};
    const char* serves[][2] = {
        {"subjectAltName", "IP:127.0.0.1,DNS:localhost"}, {"extendedKeyUsage", "serverAuth"}, {}};
    const Key theirs = newKey(), ours = newKey();
    const Paper authority = sign("Sandbox authority", theirs, signs, nullptr, theirs);
    const Paper server = sign("Sandbox", ours, serves, authority.get(), theirs);

    const std::string fresh = path + "." + std::to_string(::getpid());
    const mode_t before = ::umask(077);
    if (FILE* file = std::fopen(fresh.c_str(), "w")) {
        PEM_write_X509(file, server.get());
        PEM_write_PrivateKey(file, ours.get(), nullptr, nullptr, 0, nullptr, nullptr);
        PEM_write_X509(file, authority.get());
        std::fclose(file);
    }
    ::umask(before);
    // Fails if another sandbox was faster. Shared folders of virtual machines and some USB sticks have no links.
    if (::link(fresh.c_str(), path.c_str()) != 0 && errno != EEXIST) std::rename(fresh.c_str(), path.c_str());
    ::unlink(fresh.c_str());
}

static bool read(const std::string& path, Certificate& to) {
    std::ifstream file(path);
    const std::string all{std::istreambuf_iterator<char>(file), {}};
    if (!all.ends_with("-----END CERTIFICATE-----\n")) return false;
    to.authority = all.substr(all.rfind("-----BEGIN"));
    return SSL_CTX_use_certificate_file(to.tls, path.c_str(), SSL_FILETYPE_PEM) == 1 &&
           SSL_CTX_use_PrivateKey_file(to.tls, path.c_str(), SSL_FILETYPE_PEM) == 1;
}

Certificate certificate(const std::string& path) {
    Certificate own{SSL_CTX_new(TLS_server_method()), {}};
    SSL_CTX_set_mode(own.tls, SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    if (read(path, own)) return own;
    if (::access(path.c_str(), F_OK) == 0) ::unlink(path.c_str());  // half a file, from a full disk
    issue(path);
    if (!read(path, own)) throw std::runtime_error(path + " cannot be written");
    return own;
}

}  // namespace sandbox
