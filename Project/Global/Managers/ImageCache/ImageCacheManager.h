#pragma once

#include "Project/Global/Managers/ImageCache/WebRequest.h"

#include <map>

// Pictures from the web. A picture comes from memory or from the device's storage if possible; otherwise it's
// downloaded, only once even if several callers wait for it.
class ImageCacheManager
{
public:
    using CallBack = WebRequest::CallBack;

    static ImageCacheManager& Inst();

    void GetImage(CallBack callBack, const std::string& imageURL);

private:
    void ProcessImage(const std::string& imageURL, const MutablePtr<Texture>& texture);

    // The key of both maps is the MD5 hash of the picture's address.
    std::map<std::string, MutablePtr<Texture>> m_ImageCacheDict;
    std::map<std::string, std::vector<CallBack>> m_CallBackImageResultDict;
};
