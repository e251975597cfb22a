#include "Project/Popup/Options/GameOptionPopup/GameOptionPopup.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Options/GameMenuMngPopup/GameMenuMngPopup.h"
#include "Project/Popup/Options/GameOptionPopup/GameOptionGameUI.h"
#include "Project/Popup/Options/GameOptionPopup/GameOptionProfileUI.h"

using GLEnum::GameOptionType;
using GLEnum::PopupType;

std::array<bool, 3> GameOptionPopup::NotifySettings()
{
    const ConfigData& config = Config();
    return {config.NotifyAlarmOn(), config.NotifySoundOn(), config.NotifyVibrateOn()};
}

void GameOptionPopup::InitScripts()
{
    View(m_PopupPanelObj)["GameUI"]->Add<GameOptionGameUI>();
    View(m_PopupPanelObj)["ProfileUI"]->Add<GameOptionProfileUI>();
    TabbedFramePopupBase::InitScripts();
}

void GameOptionPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::GameOptionPopup, int(GameOptionType::Count));
}

void GameOptionPopup::OnTabBtnClick(int tabIndex)
{
    PlayButtonSound();
    switch (GameOptionType(tabIndex))
    {
    case GameOptionType::MenuMng: PopupMgr().ShowPopup<GameMenuMngPopup>(); break;
    case GameOptionType::Customer: GL::Inst().GoCustomerPage(); break;
    default: SetActiveTab(tabIndex);
    }
}

void GameOptionPopup::OnTabShown(int tabIndex)
{
    View(m_PopupPanelObj).Show("GameUI", GameOptionType(tabIndex) == GameOptionType::Game);
    View(m_PopupPanelObj).Show("ProfileUI", GameOptionType(tabIndex) == GameOptionType::Profile);
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::GameOptionPopup, tabIndex));
}

void GameOptionPopup::DestroyPopup()
{
    if (NotifySettings() != m_NotifySettings)
        NotifyMgr().UpdateNotifySetting();
    TabbedFramePopupBase::DestroyPopup();
}
