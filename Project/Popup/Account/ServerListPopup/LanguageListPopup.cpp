#include "Project/Popup/Account/ServerListPopup/LanguageListPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/View.h"

void LanguageListPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset/Anchor_M");
    const Ref<SceneObject> titles = contents->Find("LanguageListUI/ItemTitle/LabelOffset");
    titles->Find<Label>("CheckLabel")->SetText(DisplayText(Caption::Lang_TitleSelect));
    titles->Find<Label>("NameLabel")->SetText(DisplayText(Caption::Lang_TitleLanguage));
    View(contents).SetText("ButtonUI/OK", Caption::Lang_Change);
    View(contents).OnTap("ButtonUI/OK", HANDLER(OnOKBtnClick));
    View(contents).OnTap("ButtonUI/Cancel", HANDLER(HidePopup));
    SetLanguageListItem(contents->Find("LanguageListUI/ItemPanel/LanguageItemUI"));
    MiniFramePopupBase::InitScripts();
}

void LanguageListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::LanguageListPopup);
}

void LanguageListPopup::SetLanguageListItem(const Ref<SceneObject>& original)
{
    m_List = ChoiceList(original, m_PopupPanel->Depth());
    const std::vector<SystemLanguage> languages = m_SupportLangData.GetSupportLang();
    for (const SystemLanguage language : languages)
    {
        const Handler<> select{this, [this, language] { SelectLanguageData(language); }};
        m_List.Add(int(language), m_SupportLangData.GetLangNativeName(language), select)->SetName(NameOf(language));
    }

    const SystemLanguage saved = Config().SavedLanguageCode();
    if (languages.size() == 1)
        SelectLanguageData(languages.front());
    else if (m_SupportLangData.IsSupportLang(saved))
        SelectLanguageData(saved);
}

void LanguageListPopup::SelectLanguageData(SystemLanguage language)
{
    m_SelectedLanguageData = language;
    m_List.Tick(int(language));
}

void LanguageListPopup::OnOKBtnClick()
{
    GL& gl = GL::Inst();
    if (m_SelectedLanguageData == LocalStringMgr().Language())
        return gl.ShowAlertPopup(Message::CantChangeLanguageTitle, Message::CantChangeLanguageMessage);
    Config().LanguageCode.Set(m_SelectedLanguageData);
    const auto onLoaded = [popup = Ref<LanguageListPopup>(this), cover = gl.HoldLoadingPopup()](bool isLoaded) mutable
    {
        cover.reset();
        // `SavedLanguageCode` is the new language only if the download has succeeded.
        ConfigData& config = Config();
        config.LanguageCode.Set(config.SavedLanguageCode());
        if (popup)
            popup->LoadServerStringCallBack(isLoaded);
    };
    LocalStringMgr().LoadServerString(m_SupportLangData, onLoaded);
}

void LanguageListPopup::LoadServerStringCallBack(bool isLoaded)
{
    m_IsOK = isLoaded;
    if (isLoaded)
        ClosePopup();
    else
        GL::Inst().ShowAlertPopup(Message::FailChangeLanguageTitle, Message::FailChangeLanguageMessage);
}

void LanguageListPopup::DestroyPopup()
{
    if (m_IsOK)
        Report(m_LanguageListEndingCallBack);
    MiniFramePopupBase::DestroyPopup();
}
