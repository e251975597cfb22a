#pragma once

#include "Project/Network/Http/Protocol/PlainLoads.h"
#include "Project/Popup/Account/ServerListPopup/ChoiceList.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Lets the player choose one of the languages that the configuration file offers, and loads the texts in that language.
class LanguageListPopup : public MiniFramePopupBase
{
public:
    static constexpr float POPUP_WIDTH = 500;
    static constexpr float POPUP_HEIGHT = 580;

    void DestroyPopup() override;

    LoadServerConfigCBData::SupportLang m_SupportLangData;
    // Called when the popup is gone, but only after a change of language. The caller then restarts the game, so that
    // every screen and table uses the new language.
    Handler<> m_LanguageListEndingCallBack;

private:
    void InitDefaults() override { SetPopupSize(POPUP_WIDTH, POPUP_HEIGHT); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnBGClick() override {}

    void SetLanguageListItem(const Ref<SceneObject>& original);
    void SelectLanguageData(SystemLanguage language);
    void OnOKBtnClick();
    void LoadServerStringCallBack(bool isLoaded);

    ChoiceList m_List;
    SystemLanguage m_SelectedLanguageData = SystemLanguage::Unknown;
    bool m_IsOK = false;
};
