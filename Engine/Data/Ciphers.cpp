#include "Engine/Data/Ciphers.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#define ZLIB_CONST
#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <memory>
#include <stdexcept>

namespace
{
constexpr int GZIP_WINDOW = MAX_WBITS + 16; // Adding 16 makes zlib use the gzip format.

enum Direction
{
    DECRYPT,
    ENCRYPT
};

const uint8_t* In(std::string_view bytes)
{
    return reinterpret_cast<const uint8_t*>(bytes.data());
}

uint8_t* Out(Bytes& bytes)
{
    return reinterpret_cast<uint8_t*>(bytes.data());
}

void Require(bool succeeded, const char* what)
{
    if (!succeeded)
        throw std::runtime_error(std::string("Ciphers: ") + what + " failed");
}

std::optional<Bytes> RunAes(const EVP_CIPHER* mode, Direction direction, std::string_view input, std::string_view key,
                            std::string_view iv = {})
{
    if (key.size() != Ciphers::AES_BYTES || iv.size() != size_t(EVP_CIPHER_iv_length(mode)))
        throw std::invalid_argument("Ciphers: an AES key or initialisation vector must have 16 bytes");

    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Require(context && EVP_CipherInit_ex(context.get(), mode, nullptr, In(key), In(iv), direction), "AES");
    Bytes output(input.size() + Ciphers::AES_BYTES, '\0');
    int body = 0;
    int tail = 0;
    if (!EVP_CipherUpdate(context.get(), Out(output), &body, In(input), int(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), Out(output) + body, &tail))
        return std::nullopt;
    output.resize(size_t(body + tail));
    return output;
}

// The unpacked size that a gzip stream states in its last four bytes. This number may be false. So the result is at
// most `BEST_RATIO` times the packed size, since gzip can't compress better than that.
size_t StatedSize(std::string_view packed)
{
    constexpr size_t BEST_RATIO = 1032;
    size_t size = 0;
    for (size_t i = 1; i <= 4 && i <= packed.size(); ++i)
        size = size << 8 | uint8_t(packed[packed.size() - i]);
    return std::min(size, packed.size() * BEST_RATIO);
}
} // namespace

Bytes Ciphers::EncryptEcb(std::string_view plain, std::string_view key)
{
    return RunAes(EVP_aes_128_ecb(), ENCRYPT, plain, key).value();
}

std::optional<Bytes> Ciphers::DecryptEcb(std::string_view cipher, std::string_view key)
{
    return RunAes(EVP_aes_128_ecb(), DECRYPT, cipher, key);
}

Bytes Ciphers::EncryptCbc(std::string_view plain, std::string_view key, std::string_view iv)
{
    return RunAes(EVP_aes_128_cbc(), ENCRYPT, plain, key, iv).value();
}

std::optional<Bytes> Ciphers::DecryptCbc(std::string_view cipher, std::string_view key, std::string_view iv)
{
    return RunAes(EVP_aes_128_cbc(), DECRYPT, cipher, key, iv);
}

Bytes Ciphers::DeriveKey(std::string_view password, std::string_view salt, int iterations, size_t size)
{
    Bytes key(size, '\0');
    Require(PKCS5_PBKDF2_HMAC_SHA1(password.data(), int(password.size()), In(salt), int(salt.size()), iterations,
                                   int(size), Out(key)),
            "PBKDF2");
    return key;
}

Bytes Ciphers::RandomBytes(size_t size)
{
    Bytes bytes(size, '\0');
    Require(RAND_bytes(Out(bytes), int(size)) == 1, "the random source");
    return bytes;
}

std::string Ciphers::Md5(std::string_view bytes)
{
    Bytes digest(16, '\0');
    Require(EVP_Digest(bytes.data(), bytes.size(), Out(digest), nullptr, EVP_md5(), nullptr), "MD5");
    return ToHex(digest);
}

Bytes Ciphers::Gzip(std::string_view plain)
{
    z_stream stream{};
    Require(deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GZIP_WINDOW, 8, Z_DEFAULT_STRATEGY) == Z_OK,
            "gzip");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> closer(&stream, deflateEnd);
    Bytes packed(deflateBound(&stream, plain.size()), '\0');
    stream.next_in = In(plain);
    stream.avail_in = uInt(plain.size());
    stream.next_out = Out(packed);
    stream.avail_out = uInt(packed.size());
    Require(deflate(&stream, Z_FINISH) == Z_STREAM_END, "gzip");
    packed.resize(stream.total_out);
    return packed;
}

std::optional<Bytes> Ciphers::Gunzip(std::string_view packed, size_t limit)
{
    z_stream stream{};
    Require(inflateInit2(&stream, GZIP_WINDOW) == Z_OK, "gunzip");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> closer(&stream, inflateEnd);
    stream.next_in = In(packed);
    stream.avail_in = uInt(packed.size());

    Bytes plain;
    int status = Z_OK;
    for (size_t room = StatedSize(packed) + 1; status == Z_OK && stream.total_out <= limit; room *= 2)
    {
        plain.resize(std::min(room, limit + 1));
        stream.next_out = Out(plain) + stream.total_out;
        stream.avail_out = uInt(plain.size() - stream.total_out);
        status = inflate(&stream, Z_NO_FLUSH);
    }
    if (status != Z_STREAM_END || stream.total_out > limit)
        return std::nullopt;
    plain.resize(stream.total_out);
    return plain;
}

std::string Ciphers::ToBase64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(size_t(EVP_EncodeBlock(Out(text), In(bytes), int(bytes.size()))));
    return text;
}

std::optional<Bytes> Ciphers::FromBase64(std::string_view text)
{
    std::string digits(text);
    std::erase_if(digits, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    const size_t filling = digits.size() - (digits.find_last_not_of('=') + 1);
    if (digits.size() % 4 != 0 || filling > 2 || digits.find('=') < digits.size() - filling)
        return std::nullopt;

    Bytes bytes(digits.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(Out(bytes), In(digits), int(digits.size())) != int(bytes.size()))
        return std::nullopt;
    bytes.resize(bytes.size() - filling);
    return bytes;
}

std::string Ciphers::ToHex(std::string_view bytes)
{
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string text;
    for (const char byte : bytes)
        text += {DIGITS[uint8_t(byte) / 16], DIGITS[uint8_t(byte) % 16]};
    return text;
}

std::optional<Bytes> Ciphers::FromHex(std::string_view text)
{
    if (text.size() % 2 != 0)
        return std::nullopt;
    Bytes bytes(text.size() / 2, '\0');
    for (size_t i = 0; i < bytes.size(); ++i)
        if (std::from_chars(&text[2 * i], &text[2 * i] + 2, Out(bytes)[i], 16).ptr != &text[2 * i] + 2)
            return std::nullopt;
    return bytes;
}
