#pragma once

#include "Engine/Data/Ciphers.h"

// The digest that names and checks cached files, and the cipher that protects cached pictures.
namespace Utils
{
inline constexpr auto Md5Sum = Ciphers::Md5;

// The vector and the key are filled with blanks, or cut, to 16 characters.
Bytes AES_CBC_Encodeing(std::string_view byteData, std::string_view iv, std::string_view pass);
// None when the data are damaged or the key is another.
std::optional<Bytes> AES_CBC_Decoding(std::string_view byteData, std::string_view iv, std::string_view pass);
} // namespace Utils
