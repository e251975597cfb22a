#include "Project/Global/Utils.h"

namespace
{
std::string AsBlock(std::string_view text)
{
    std::string block(text);
    block.resize(Ciphers::AES_BYTES, ' ');
    return block;
}
} // namespace

Bytes Utils::AES_CBC_Encodeing(std::string_view byteData, std::string_view iv, std::string_view pass)
{
    return Ciphers::EncryptCbc(byteData, AsBlock(pass), AsBlock(iv));
}

std::optional<Bytes> Utils::AES_CBC_Decoding(std::string_view byteData, std::string_view iv, std::string_view pass)
{
    return Ciphers::DecryptCbc(byteData, AsBlock(pass), AsBlock(iv));
}
