#pragma once

#include "Engine/Data/Ciphers.h"

// The MD5 hash that names and checks cached files, and the cipher that protects cached pictures.
namespace Utils
{
inline constexpr auto Md5Sum = Ciphers::Md5;

// `iv` and `pass` are padded with spaces, or cut, to 16 characters.
Bytes AES_CBC_Encodeing(std::string_view byteData, std::string_view iv, std::string_view pass);
// Empty if the data are damaged or the key is wrong.
std::optional<Bytes> AES_CBC_Decoding(std::string_view byteData, std::string_view iv, std::string_view pass);
} // namespace Utils
