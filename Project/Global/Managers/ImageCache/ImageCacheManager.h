#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

#include <map>

class Texture;

// Pictures by their web address: from memory, else from the device, else downloaded once for all who wait.
class ImageCacheManager
{
public:
    // Gets the address, and the picture or none.
    using CallBack = Handler<const std::string&, const Ptr<Texture>&>;

    static ImageCacheManager& Inst();

    void GetImage(CallBack callBack, const std::string& imageURL);

private:
    void ProcessImage(const std::string& imageURL, const Ptr<Texture>& texture);

    // Both by the digest of the address, which also names the file.
    std::map<std::string, Ptr<Texture>> m_ImageCacheDict;
    std::map<std::string, std::vector<CallBack>> m_CallBackImageResultDict;
};
