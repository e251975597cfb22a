/*
 * Passes a picture's address to the HTTP manager and turns its reply into a call with the address
 * and the texture.
 */
#include "Project/Global/Managers/ImageCache/WebRequest.h"

#include "Engine/Core/Log.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Network/Http/Protocol/PlainLoads.h"

void WebRequest::GetWebImage(CallBack callBack, const std::string& imageURL)
{
    if (!callBack)
        return Log::Warning("ImageCacheManager::GetWebImage callBack is NULL!!!");
    if (imageURL.empty())
        return callBack(imageURL, nullptr);
    HttpNetMgr().LoadImageData(imageURL,
                               [callBack, imageURL](const Ptr<CommonCBData>& cbData)
                               {
                                   // A reply of another type gives null here, so the caller still
                                   // gets an answer and can stop waiting.
                                   const auto image = cbData.As<LoadImageDataCBData>();
                                   callBack(imageURL, image ? image->TextureData : nullptr);
                               });
}
