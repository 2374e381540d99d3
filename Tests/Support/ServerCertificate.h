#pragma once
#include "Types/String.h"

#include <openssl/ssl.h>

namespace Tests {

// A certificate for 127.0.0.1 that nobody knows, and the means to speak TLS with it.
class ServerCertificate {
public:
    ServerCertificate();

    const String& Pem() const { return _pem; }
    SSL_CTX* Context() const { return _context.get(); }

private:
    String _pem;
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> _context{SSL_CTX_new(TLS_server_method()), SSL_CTX_free};
};

} // namespace Tests
