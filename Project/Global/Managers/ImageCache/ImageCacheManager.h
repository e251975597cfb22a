#pragma once

#include "Project/Global/Managers/ImageCache/WebRequest.h"

#include <map>

// Pictures by their web address: from memory, else from the device, else downloaded once for all who wait.
class ImageCacheManager
{
public:
    using CallBack = WebRequest::CallBack;

    static ImageCacheManager& Inst();

    void GetImage(CallBack callBack, const std::string& imageURL);

private:
    void ProcessImage(const std::string& imageURL, const MutablePtr<Texture>& texture);

    // Both by the digest of the address, which also names the file.
    std::map<std::string, MutablePtr<Texture>> m_ImageCacheDict;
    std::map<std::string, std::vector<CallBack>> m_CallBackImageResultDict;
};
