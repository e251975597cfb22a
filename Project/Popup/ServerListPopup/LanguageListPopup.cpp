#include "Project/Popup/ServerListPopup/LanguageListPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

using GLEnum::ButtonStringType;
using GLEnum::MessageStringType;

namespace
{
constexpr std::pair<const char*, ButtonStringType> CAPTIONS[] = {
    {"LanguageListUI/ItemTitle/LabelOffset/CheckLabel", ButtonStringType::Lang_TitleSelect},
    {"LanguageListUI/ItemTitle/LabelOffset/NameLabel", ButtonStringType::Lang_TitleLanguage},
    {"ButtonUI/OK/LabelOffset/BtnLabel", ButtonStringType::Lang_Change},
    {"ButtonUI/Cancel/LabelOffset/BtnLabel", ButtonStringType::Cancel},
};
}

void LanguageListPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset/Anchor_M");
    for (const auto& [path, caption] : CAPTIONS)
        contents->Find<Label>(path)->SetText(DisplayText(caption));
    GL::InstallButtonMsg(contents->Find("ButtonUI/OK"), HANDLER(OnOKBtnClick));
    GL::InstallButtonMsg(contents->Find("ButtonUI/Cancel"), HANDLER(OnCancelBtnClick));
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
        m_List
            .Add(int(language), m_SupportLangData.GetLangNativeName(language),
                 {this, [this, language] { SelectLanguageData(language); }})
            ->SetName(NameOf(language));

    const SystemLanguage saved = DM::Inst().ConfigData().SavedLanguageCode();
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
    PlayButtonSound();
    GL& gl = GL::Inst();
    if (m_SelectedLanguageData == gl.LocalStringMgr().Language())
        return gl.ShowAlertPopup(MessageStringType::CantChangeLanguageTitle,
                                 MessageStringType::CantChangeLanguageMessage);
    gl.ShowLoadingPopup();
    DM::Inst().ConfigData().LanguageCode.Set(m_SelectedLanguageData);
    gl.LocalStringMgr().LoadServerString(m_SupportLangData, HANDLER(LoadServerStringCallBack));
}

void LanguageListPopup::LoadServerStringCallBack(bool isLoaded)
{
    GL::Inst().HideLoadingPopup();
    // The language whose file is kept now, whichever way it went.
    ConfigData& config = DM::Inst().ConfigData();
    config.LanguageCode.Set(config.SavedLanguageCode());
    if (!IsAlive())
        return;
    m_IsOK = isLoaded;
    if (isLoaded)
        ClosePopup();
    else
        GL::Inst().ShowAlertPopup(MessageStringType::FailChangeLanguageTitle,
                                  MessageStringType::FailChangeLanguageMessage);
}

void LanguageListPopup::DestroyPopup()
{
    if (m_IsOK)
        std::exchange(m_LanguageListEndingCallBack, {})();
    MiniFramePopupBase::DestroyPopup();
}
