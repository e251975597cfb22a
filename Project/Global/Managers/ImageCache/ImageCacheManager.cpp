/*
 * Answers a request from memory, then from the stored file, then by a download whose result goes
 * to all waiting callbacks. GetImage queues the callback under the address's hash, and
 * ProcessImage computes the hash again from the address in the reply to find that queue. A
 * callback may run before GetImage returns.
 */
#include "Project/Global/Managers/ImageCache/ImageCacheManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/FileManager.h"
#include "Project/Global/Utils.h"

ImageCacheManager& ImageCacheManager::Inst()
{
    return App().Single<ImageCacheManager>();
}

void ImageCacheManager::GetImage(CallBack callBack, const std::string& imageURL)
{
    if (!callBack)
        return Log::Warning("ImageCacheManager::GetImage callBack is NULL!!!");
    if (imageURL.empty())
        return callBack(imageURL, nullptr);

    const std::string name = Utils::Md5Sum(imageURL);
    MutablePtr<Texture>& held = m_ImageCacheDict[name];
    if (!held)
        held = FileManager::ReadImageEncryptionFile(name);
    if (held)
        return callBack(imageURL, held);

    std::vector<CallBack>& waiting = m_CallBackImageResultDict[name];
    // Of three callers, the first brings the size to 1 and starts the download, and the other two
    // return.
    waiting.push_back(std::move(callBack));
    if (waiting.size() > 1)
        return;
    WebRequest::GetWebImage(
        [this](const std::string& url, const MutablePtr<Texture>& texture) { ProcessImage(url, texture); }, imageURL);
}

void ImageCacheManager::ProcessImage(const std::string& imageURL, const MutablePtr<Texture>& texture)
{
    const std::string name = Utils::Md5Sum(imageURL);
    // After a failed download this is null, which GetImage treats as not held, so a later call
    // tries again.
    m_ImageCacheDict[name] = texture;
    if (texture)
        FileManager::SaveImageEncryptionFile(name, *texture);
    // The callbacks are taken out of the map first, since one of them may ask for this picture again.
    const auto waiting = m_CallBackImageResultDict.extract(name);
    for (const CallBack& callBack : waiting.mapped())
        callBack(imageURL, texture);
}
