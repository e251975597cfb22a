#pragma once

#include "Engine/Core/Bytes.h"

#include <optional>

// The cipher of requests and replies: AES-128 in ECB mode, with the build's key. The main thread uses
// App().Single<SecurityUtil>(). Other threads need a copy of that object.
class SecurityUtil
{
public:
    // Throws std::runtime_error if the build has no key of 16 bytes.
    SecurityUtil();

    const Bytes& Key() const { return m_Key; }

    Bytes Encrypt(std::string_view plainData) const;
    // Empty if the length or the padding is wrong.
    std::optional<Bytes> Decrypt(std::string_view encryptedData) const;
    // Decrypts a reply and then decompresses it. (Requests aren't compressed.) Empty if either fails.
    std::optional<Bytes> DecodeReply(std::string_view body) const;

private:
    Bytes m_Key;
};
