#include "Project/Popup/Shrines/ShrineInfoPopup/ShrineInfoPopup.h"

#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Town/CastleInfoPopup/LordInfoPageUI.h"
#include "Project/Popup/Town/LordSelectPopup/LordChoiceUI.h"

namespace
{
constexpr float LORD_BUTTON_ROOM = 190;
} // namespace

void ShrineInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    const View view = m_PopupPanelObj;
    m_LordPage = view["LordPage"]->Add<LordInfoPageUI>();
    m_Choice = view["LordChoice"]->Add<LordChoiceUI>();
    m_Choice->m_OnListed = HANDLER(ShowLordButtons);
    view.OnTap("LordInfoBtn", {this, [this] { ShowChoice(true); }});
    view.OnTap("CloseLordBtn", {this, [this] { ShowChoice(false); }});
}

void ShrineInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    const Tab tab{tabIndex};
    if (tab != Tab::Info)
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::ShrineInfoPopup, tabIndex));
    m_CommonFrameUI->SetTipSpace(tab == Tab::LordManage ? LORD_BUTTON_ROOM : 0);
    m_Choice->Hide();
    m_LordPage->Hide();
    m_IsShowLordInfo = false;
    ShowLordButtons(false);

    if (tab == Tab::LordManage)
        ShowChoice(false);
    else if (tab == Tab::LordInfo)
        m_LordPage->Show(HANDLER(ClosePopup));
}

void ShrineInfoPopup::ShowChoice(bool withLord)
{
    m_IsShowLordInfo = withLord;
    m_Choice->Show(withLord);
}

void ShrineInfoPopup::ShowLordButtons(bool hasCandidates)
{
    const View view = m_PopupPanelObj;
    view.Show("LordInfoBtn", hasCandidates && !m_IsShowLordInfo);
    view.Show("CloseLordBtn", m_IsShowLordInfo);
}
