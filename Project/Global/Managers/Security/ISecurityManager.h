#pragma once

#include "Project/Global/Managers/Security/SecurityUtil.h"

// An interface for code that chooses its cipher at run time. The game's requests use SecurityUtil directly.
class ISecurityManager
{
public:
    virtual ~ISecurityManager() = default;

    virtual Bytes Encrypt(std::string_view plainData) const = 0;
    // Empty if the data can't be decrypted.
    virtual std::optional<Bytes> Decrypt(std::string_view encryptedData) const = 0;
};

// Uses the key from the build settings.
class AES128SecurityManager : public ISecurityManager
{
public:
    Bytes Encrypt(std::string_view plainData) const override { return m_Cipher.Encrypt(plainData); }
    std::optional<Bytes> Decrypt(std::string_view encryptedData) const override
    {
        return m_Cipher.Decrypt(encryptedData);
    }

private:
    SecurityUtil m_Cipher;
};

class EchoSecurityManager : public ISecurityManager
{
public:
    Bytes Encrypt(std::string_view plainData) const override { return Bytes(plainData); }
    std::optional<Bytes> Decrypt(std::string_view encryptedData) const override { return Bytes(encryptedData); }
};
