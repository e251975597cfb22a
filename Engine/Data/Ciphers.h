// Ciphers, digests, gzip and Base64. Any thread may use them.
#pragma once

#include "Engine/Core/Bytes.h"

#include <optional>
#include <string>
#include <string_view>

namespace Ciphers
{
inline constexpr size_t AES_BYTES = 16;

// AES-128 with PKCS7 padding. The key and the initialisation vector must have 16 bytes, or std::invalid_argument is
// thrown. Decrypting returns nullopt if the length or the padding is wrong.
Bytes EncryptEcb(std::string_view plain, std::string_view key);
std::optional<Bytes> DecryptEcb(std::string_view cipher, std::string_view key);
Bytes EncryptCbc(std::string_view plain, std::string_view key, std::string_view iv);
std::optional<Bytes> DecryptCbc(std::string_view cipher, std::string_view key, std::string_view iv);

// PBKDF2 with HMAC-SHA1.
Bytes DeriveKey(std::string_view password, std::string_view salt, int iterations, size_t size);
// From the system's secure random generator.
Bytes RandomBytes(size_t size);

// 32 lower-case hex digits.
std::string Md5(std::string_view bytes);

Bytes Gzip(std::string_view plain);
// Returns nullopt if the stream is damaged, cut short, or unpacks to more than `limit` bytes.
std::optional<Bytes> Gunzip(std::string_view packed, size_t limit = 16 << 20);

// Uses the standard alphabet and "=" as padding, without line breaks.
std::string ToBase64(std::string_view bytes);
// Skips white space. Returns nullopt if the rest is not valid Base64.
std::optional<Bytes> FromBase64(std::string_view text);

// `ToHex` writes lower-case digits. `FromHex` also accepts upper case.
std::string ToHex(std::string_view bytes);
std::optional<Bytes> FromHex(std::string_view text);
} // namespace Ciphers
