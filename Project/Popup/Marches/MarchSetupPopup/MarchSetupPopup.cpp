#include "Project/Popup/Marches/MarchSetupPopup/MarchSetupPopup.h"

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

void MarchSetupPopup::InitScripts()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    m_ActionReqData = MakePtr<KingdomActionReqData>();
    m_ActionReqData->m_ActionType = m_SelectedActionType;
    m_ActionReqData->m_TargetLandData = m_SelectedLandData;
    m_ActionReqData->m_Value = std::to_string(m_SelectedTarget);
    m_ActionReqData->SetStartTerritory(holding);

    const View view = Contents();
    m_CorpsUIObj = view["CorpsUI"];
    m_ResUIObj = view["ResUI"];
    BindChooser();
    BindSummary();

    holding->HeroCorpsDataUpdateCallBack.Add(HANDLER(ResetActionReqHeroData));
    holding->HeroDataUpdatedCallBack.Add(HANDLER(RefreshHeroListData));
    holding->HeroHealingDataUpdatedCallBack.Add(HANDLER(Redraw));
    holding->HeroStatResetCallBack.Add({this, [this] { Redraw(); }});
    holding->ArmUnitCountUpdatedCallBack.Add(HANDLER(UpdateCorpArmData));
    MainFramePopupBase::InitScripts();
}

void MarchSetupPopup::DestroyPopup()
{
    // While a march is set up, its heroes' units have the commander's bonuses. Remove them even if the march has set
    // out, or the units would still have them after their return.
    if (m_ActionReqData)
        m_ActionReqData->ClearHeroCollaboHeroList();
    if (m_IsCloseConfirm)
        Report(m_EndProcessCallBack);
    MainFramePopupBase::DestroyPopup();
}

std::vector<Ptr<TerritoryHeroData>> MarchSetupPopup::Candidates() const
{
    return m_ActionReqData->StartTerritory()->GetActionHeroDataList(true);
}

// ---- Pages of the popup

void MarchSetupPopup::SetContentsType(Page page)
{
    m_ContentsType = page;
    m_CommonFrameUI->SetTitle(page == Page::Lord ? Words(Caption::SelectActionLord)
                                                 : LocalStringMgr().GetKingdomActionName(m_SelectedActionType));
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(TipsOf(), int(page)));
    m_CorpsUIObj->SetActive(page != Page::Resource);
    m_ResUIObj->SetActive(page == Page::Resource);
    m_List->Clear();
    Redraw();
}

void MarchSetupPopup::Redraw()
{
    if (IsPopupClosed() || m_ContentsType == Page::None)
        return;
    if (m_ContentsType != Page::Corps && m_ActionReqData->HeroCount() == 0)
        SetContentsType(Page::Corps);
    else if (m_ContentsType == Page::Resource)
        DrawSummary();
    else
        DrawChooser();
}

// ---- Updates after heroes or units have changed

void MarchSetupPopup::ResetActionReqHeroData()
{
    if (IsPopupClosed())
        return;
    GL::Inst().ShowAlertPopup(Message::HeroApproveTitle, Message::ResetSelectedHeroMessage);
    m_ActionReqData->UnregisterCorpsAllHero();
    Redraw();
}

void MarchSetupPopup::UpdateCorpArmData()
{
    m_ActionReqData->ReloadArmUnitList();
    Redraw();
}
