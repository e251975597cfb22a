#pragma once

#include "Engine/Core/Bytes.h"

#include <optional>

// The cipher of requests and replies: AES-128 in ECB mode, under the build's key. App().Single<SecurityUtil>(); a copy
// of it works on any thread.
class SecurityUtil
{
public:
    // Throws std::runtime_error when the build has no key of 16 bytes.
    SecurityUtil();

    const Bytes& Key() const { return m_Key; }

    Bytes Encrypt(std::string_view plainData) const;
    // None for a wrong length or padding.
    std::optional<Bytes> Decrypt(std::string_view encryptedData) const;
    // A reply is packed before it is enciphered; a request is not. None when either can't be undone.
    std::optional<Bytes> DecodeReply(std::string_view body) const;

private:
    Bytes m_Key;
};
