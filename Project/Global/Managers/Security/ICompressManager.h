#pragma once

#include "Engine/Data/Ciphers.h"

// An interface for code that chooses its compression at run time. The game's requests don't use it.
class ICompressManager
{
public:
    virtual ~ICompressManager() = default;

    virtual Bytes Compress(std::string_view plainData) const = 0;
    // Empty if the data can't be decompressed.
    virtual std::optional<Bytes> Decompress(std::string_view compressedData) const = 0;
};

class GZipCompressManager : public ICompressManager
{
public:
    Bytes Compress(std::string_view plainData) const override { return Ciphers::Gzip(plainData); }
    std::optional<Bytes> Decompress(std::string_view compressedData) const override
    {
        return Ciphers::Gunzip(compressedData);
    }
};

class EchoCompressManager : public ICompressManager
{
public:
    Bytes Compress(std::string_view plainData) const override { return Bytes(plainData); }
    std::optional<Bytes> Decompress(std::string_view compressedData) const override { return Bytes(compressedData); }
};
