#pragma once

#include "Project/Global/Managers/Security/SecurityUtil.h"

// For a gateway that picks its cipher at run time. Requests use SecurityUtil as it is.
class ISecurityManager
{
public:
    virtual ~ISecurityManager() = default;

    virtual Bytes Encrypt(std::string_view plainData) const = 0;
    // None when it can't be undone.
    virtual std::optional<Bytes> Decrypt(std::string_view encryptedData) const = 0;
};

// Under the build's key.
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

// Leaves everything readable.
class EchoSecurityManager : public ISecurityManager
{
public:
    Bytes Encrypt(std::string_view plainData) const override { return Bytes(plainData); }
    std::optional<Bytes> Decrypt(std::string_view encryptedData) const override { return Bytes(encryptedData); }
};
