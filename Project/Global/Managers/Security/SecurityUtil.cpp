#include "Project/Global/Managers/Security/SecurityUtil.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Scene/Application.h"

SecurityUtil::SecurityUtil() : m_Key(Ciphers::FromHex(App().Single<BuildSettings>().GetSecret("BodyKey")).value_or(""))
{
    if (m_Key.size() != Ciphers::AES_BYTES)
        throw std::runtime_error("BodyKey of the build settings must be 32 hexadecimal digits.");
}

Bytes SecurityUtil::Encrypt(std::string_view plainData) const
{
    return Ciphers::EncryptEcb(plainData, m_Key);
}

std::optional<Bytes> SecurityUtil::Decrypt(std::string_view encryptedData) const
{
    return Ciphers::DecryptEcb(encryptedData, m_Key);
}

std::optional<Bytes> SecurityUtil::DecodeReply(std::string_view body) const
{
    const std::optional<Bytes> packed = Decrypt(body);
    return packed ? Ciphers::Gunzip(*packed) : std::nullopt;
}
