#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

#include <map>

class NotifyPopup;
class Texture;
struct CommonCBData;
struct NewNoticeInfoCBData;

NAMED_ENUM(NoticeContentsType, Undefined, Title, Text, Image);

// Requests the notice and downloads its pictures. When every download has succeeded or failed, lays out the body.
class NotifyPopupContentsUI : public Component
{
public:
    using CONTENTS_TYPE = NoticeContentsType;
    using Element = std::pair<CONTENTS_TYPE, std::string>;

    // Parses a body such as "<Title>..</Title><Text>..</Text><Image>address</Image>". Elements don't nest, and text
    // between them is ignored. Parsing stops at the first error; the elements before it are returned.
    static std::vector<Element> ProcessContentsParse(std::string_view contents);

    Ref<NotifyPopup> m_NotifyPopup;

private:
    void OnStart() override;
    void OnDestroy() override { m_ImageDict.clear(); }

    void OnNoticeInfo(const NewNoticeInfoCBData& notice);
    Routine LoadImages(std::vector<std::string> addresses);
    void OnImageData(const Ptr<CommonCBData>& cbData);
    void LayOutBody();
    // Returns the height of the element, or nothing for a picture that couldn't be loaded.
    std::optional<float> Place(const Element& element, float y);

    void OnCheckBtnClick();
    void OnDetailBtnClick();
    void OnCloseBtnClick();
    void Close(bool isDelay);

    Ref<SceneObject> m_InfoUIObj;
    Ref<SceneObject> m_ButtonUIObj;
    Ref<SceneObject> m_ContentsPanelObj;

    std::string m_NoticeURL;
    std::vector<Element> m_ContentsList;
    std::map<std::string, MutablePtr<Texture>> m_ImageDict;
    size_t m_AwaitedImages = 0;
};
