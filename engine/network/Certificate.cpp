/*
 * Makes an EC key and a certificate signed with it for one host. The constructor does all the
 * making and the destructor frees both objects. In between, `Pem` gives clients the certificate to
 * trust, and `ServeWith` hands certificate and key to the server's context.
 */
#include "engine/network/Certificate.h"

#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <cctype>
#include <cstdint>

namespace {

void Extend(X509* certificate, int kind, const std::string& value) {
    X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value.c_str());
    X509_add_ext(certificate, extension, -1);
    // X509_add_ext stores a copy, so this one is still ours to free.
    X509_EXTENSION_free(extension);
}

}  // namespace

Certificate::Certificate(const std::string& host) : m_key(EVP_EC_gen("P-256")), m_certificate(X509_new()) {
    constexpr long day = 24 * 3600;
    X509_set_version(m_certificate, X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(m_certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(m_certificate), -365 * day);
    X509_gmtime_adj(X509_getm_notAfter(m_certificate), 365 * day);
    X509_set_pubkey(m_certificate, m_key);

    // Trusted signers are found by their name, so no two may share one.
    uint64_t number = 0;
    RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof(number));
    std::string signer = GAME_NAME " " + std::to_string(number);
    X509_NAME* name = X509_get_subject_name(m_certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>(signer.c_str()), -1, -1, 0);
    X509_set_issuer_name(m_certificate, name);

    Extend(m_certificate, NID_subject_alt_name, (std::isdigit(host[0]) ? "IP:" : "DNS:") + host);
    Extend(m_certificate, NID_basic_constraints, "critical,CA:FALSE");
    // Last, because the signature covers every field set above.
    X509_sign(m_certificate, m_key, EVP_sha256());
}

Certificate::~Certificate() {
    X509_free(m_certificate);
    EVP_PKEY_free(m_key);
}

std::string Certificate::Pem() const {
    BIO* memory = BIO_new(BIO_s_mem());
    PEM_write_bio_X509(memory, m_certificate);
    char* bytes = nullptr;
    long size = BIO_get_mem_data(memory, &bytes);
    // The bytes belong to the BIO, so they are copied before it is freed.
    std::string pem(bytes, static_cast<size_t>(size));
    BIO_free(memory);
    return pem;
}

void Certificate::ServeWith(SSL_CTX* context) const {
    // The context takes its own references, so it may outlive this object.
    SSL_CTX_use_certificate(context, m_certificate);
    SSL_CTX_use_PrivateKey(context, m_key);
}
