#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

#include <map>

class NotifyPopup;
class Texture;
struct CommonCBData;
struct NewNoticeInfoCBData;

NAMED_ENUM(NoticeContentsType, Undefined, Title, Text, Image);

// Asks for the notice, fetches its pictures, and lays the body out once all of them have answered.
class NotifyPopupContentsUI : public Component
{
public:
    using CONTENTS_TYPE = NoticeContentsType;
    using Element = std::pair<CONTENTS_TYPE, std::string>;

    // A body reads "<Title>..</Title><Text>..</Text><Image>address</Image>". Elements don't nest, and what stands
    // between them is ignored. The first fault ends the reading; the elements before it count.
    static std::vector<Element> ProcessContentsParse(std::string_view contents);

    Ref<NotifyPopup> m_NotifyPopup;

private:
    void OnStart() override;
    void OnDestroy() override { m_ImageDict.clear(); }

    void OnNoticeInfo(const NewNoticeInfoCBData& notice);
    Routine LoadImages(std::vector<std::string> addresses);
    void OnImageData(const Ptr<CommonCBData>& cbData);
    void LayOutBody();
    // Gives the height that it takes; none for a picture that did not come.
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
