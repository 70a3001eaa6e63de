#pragma once

#include <string>

struct ssl_ctx_st;
struct evp_pkey_st;
struct x509_st;

/// A new key and a certificate signed by it, for a server on this machine. The key never leaves memory.
class Certificate {
public:
    /// For this numeric address or host name.
    explicit Certificate(const std::string& host);
    ~Certificate();
    Certificate(const Certificate&) = delete;

    /// The public part, for `Trust`.
    std::string Pem() const;
    /// The server with this OpenSSL context shows it from now on.
    void ServeWith(ssl_ctx_st* context) const;

private:
    evp_pkey_st* m_key;
    x509_st* m_certificate;
};
