#include "Project/Popup/Account/NotifyPopup/NotifyPopupContentsUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/ConfigData.h"
#include "Project/Network/Http/Protocol/PlainLoads.h"
#include "Project/Network/Http/Protocol/Session.h"
#include "Project/Popup/Account/NotifyPopup/NotifyPopup.h"
#include "Project/Popup/Common/TitlePlaque.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr float IMAGE_REQUEST_GAP = 0.2f;
constexpr float PLAQUE_WIDTH_MAX = 570;
constexpr float BODY_WIDTH = 500;
constexpr float IMAGE_WIDTH_MAX = 460;
constexpr float TITLE_GAP = 20;
constexpr float ELEMENT_GAP = 10;
constexpr char LOADING_LABEL[] = "ContentsUI/LabelOffset/LoadingLabel";
} // namespace

std::vector<NotifyPopupContentsUI::Element> NotifyPopupContentsUI::ProcessContentsParse(std::string_view contents)
{
    constexpr size_t NONE = std::string_view::npos;
    std::vector<Element> elements;
    while (true)
    {
        const size_t open = contents.find('<');
        const size_t close = contents.find('>', open);
        if (close == NONE)
            return elements;
        const std::string name(contents.substr(open + 1, close - open - 1));
        const CONTENTS_TYPE type = ValueOf<CONTENTS_TYPE>(name).value_or(CONTENTS_TYPE::Undefined);
        const std::string endTag = Format("</{0}>", name);
        const size_t end = contents.find(endTag, close);
        if (type == CONTENTS_TYPE::Undefined || NameOf(type) != name || end == NONE)
            return elements;
        elements.emplace_back(type, contents.substr(close + 1, end - close - 1));
        contents.remove_prefix(end + endTag.size());
    }
}

void NotifyPopupContentsUI::OnStart()
{
    m_InfoUIObj = Node().Find("Anchor_MM/Offset/Anchor_M/InfoUI");
    m_ButtonUIObj = Node().Find("Anchor_MM/Offset/Anchor_M/ButtonUI");
    m_ContentsPanelObj = m_InfoUIObj->Find("ContentsUI/ContentsPanel");
    m_ContentsPanelObj->Get<Panel>()->SetDepth(m_NotifyPopup->m_PopupPanel->Depth() + 1);

    using enum Caption;
    const View buttons = m_ButtonUIObj;
    buttons.SetText("CheckBtn/BtnLabel", Notice_ViewNextAgain);
    buttons.SetText("Detail", Notice_ViewDetail);
    buttons.SetText("Close", Caption::Close);
    buttons.OnTap("CheckBtn", HANDLER(OnCheckBtnClick));
    buttons.OnTap("Detail", HANDLER(OnDetailBtnClick));
    buttons.OnTap("Close", HANDLER(OnCloseBtnClick));
    buttons.OnTap("CloseX", HANDLER(OnCloseBtnClick));
    m_InfoUIObj->Find<Label>(LOADING_LABEL)->SetText(DisplayText(Notice_Loading));

    // This request needs no loading cover: the popup itself says that it is loading, and the player can close it
    // meanwhile.
    HttpNetMgr().NewNoticeInfo(
        Reply(&NewNoticeInfoCBData::NoticeResCode)
            .Then(HANDLER(OnNoticeInfo))
            .On(NewNoticeInfoCBData::NOTICE_EMPTY, {this, [this] { m_NotifyPopup->HidePopup(); }})
            .Behind(Cover::None));
}

// ---- Loading the notice and its pictures

void NotifyPopupContentsUI::OnNoticeInfo(const NewNoticeInfoCBData& notice)
{
    SetPlaqueTitle(*m_InfoUIObj->Find("Title"), Text::Trim(notice.Title), PLAQUE_WIDTH_MAX);
    m_NoticeURL = notice.NoticeURL;
    m_ContentsList = ProcessContentsParse(notice.Contents);

    std::vector<std::string> addresses;
    for (const auto& [type, value] : m_ContentsList)
        if (type == CONTENTS_TYPE::Image && !value.empty())
            addresses.push_back(value);
    m_AwaitedImages = addresses.size();
    if (addresses.empty())
        LayOutBody();
    else
        StartRoutine(LoadImages(std::move(addresses)));
}

Routine NotifyPopupContentsUI::LoadImages(std::vector<std::string> addresses)
{
    for (const std::string& address : addresses)
    {
        HttpNetMgr().LoadImageData(address, HANDLER(OnImageData));
        co_await Seconds(IMAGE_REQUEST_GAP);
    }
}

void NotifyPopupContentsUI::OnImageData(const Ptr<CommonCBData>& cbData)
{
    if (!IsAlive())
        return;
    if (const Ptr<LoadImageDataCBData> image = cbData.As<LoadImageDataCBData>(); image && image->TextureData)
        m_ImageDict.emplace(image->ImageURL, image->TextureData);
    if (--m_AwaitedImages == 0)
        LayOutBody();
}

// ---- Layout of the notice

void NotifyPopupContentsUI::LayOutBody()
{
    m_InfoUIObj->Find(LOADING_LABEL)->SetActive(false);
    m_ButtonUIObj->Find("Detail")->SetActive(!m_NoticeURL.empty());

    // The y of the last element's lower edge. Starts at TITLE_GAP, so that there is no gap above a title at the top.
    float bottom = TITLE_GAP;
    for (const Element& element : m_ContentsList)
    {
        const float y = bottom - (element.first == CONTENTS_TYPE::Title ? TITLE_GAP : ELEMENT_GAP);
        if (const std::optional<float> height = Place(element, y))
            bottom = y - *height;
    }
    GL::StretchUIWidget(*m_ContentsPanelObj->Find<Widget>("BGSprite"), {BODY_WIDTH, -bottom});
    const Ref<ScrollView> view = m_ContentsPanelObj->Get<ScrollView>();
    view->ResetPosition();
    m_InfoUIObj->Find("ContentsUI/ScrollBar")->SetActive(view->CanScroll());
}

std::optional<float> NotifyPopupContentsUI::Place(const Element& element, float y)
{
    static constexpr const char* SOURCES[] = {"", "SubTitleLabel", "ContentsLabel", "ImageTexture"};
    const auto& [type, value] = element;
    if (type == CONTENTS_TYPE::Image && !m_ImageDict.contains(value))
        return std::nullopt;

    const Ref<SceneObject> copy = m_ContentsPanelObj->Find("LabelOffset")->Find(SOURCES[int(type)])->Copy();
    copy->SetY(y);
    if (const Ref<Picture> picture = copy->Get<Picture>())
    {
        const MutablePtr<Texture>& texture = m_ImageDict.at(value);
        picture->SetTexture(texture.Shared());
        picture->SetSize(texture->Width(), texture->Height());
        copy->SetScale(copy->Scale() * std::min(1.f, IMAGE_WIDTH_MAX / picture->Size().x));
    }
    else
        copy->Get<Label>()->SetText(value);
    copy->SetActive(true);
    return copy->Get<Widget>()->Size().y * copy->Scale().y;
}

// ---- Closing the notice and opening its web page

void NotifyPopupContentsUI::OnCheckBtnClick()
{
    m_ButtonUIObj->Find("CheckBtn/Check/FGSprite")->SetActive(true);
    Close(true);
}

void NotifyPopupContentsUI::OnDetailBtnClick()
{
    if (!m_NoticeURL.empty())
        GL::GoURL(m_NoticeURL);
}

void NotifyPopupContentsUI::OnCloseBtnClick()
{
    Close(false);
}

void NotifyPopupContentsUI::Close(bool isDelay)
{
    Config().SetCloseNoticeDate(GL::Inst().NoticeID(), isDelay);
    m_NotifyPopup->HidePopup();
}
