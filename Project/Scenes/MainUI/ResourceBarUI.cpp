#include "Project/Scenes/MainUI/ResourceBarUI.h"

#include "Engine/Interface/Label.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/ETC/SimpleLogic/SimpleTimer.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Town/ResourceInfoPopup/ResourceInfoPopup.h"

using StringUtil::GetCountString;

namespace
{
constexpr int64_t COUNT_MAX = 9'999'999;
constexpr int64_t COUNT_ARM_MAX = 99'999'999;
constexpr int64_t COUNT_LONG_RES_MAX = 99'999'999'999;

// In the same order as the enumeration `Stock`.
constexpr const char* STOCKS[] = {"Res00_Gold", "Res01_Food", "Res02_Wood", "Res03_Iron"};
} // namespace

void ResourceBarUI::OnCreate()
{
    const View view(Node());
    for (size_t index = 0; index < m_StockLabels.size(); ++index)
        m_StockLabels[index] = view.At(STOCKS[index]).Get<Label>("CountLabel");
    view.OnTap("BGSprite", {this, [] { PopupMgr().ShowPopup<ResourceInfoPopup>(); }});
    Node().Add<SimpleTimer>()->m_Handler = HANDLER(Recount);
}

void ResourceBarUI::OnHoldingChanged()
{
    View(Node()).Show("Territory", m_Holding && !m_Holding->IsArmyBase());
    View(Node()).Show("ArmyBase", m_Holding && m_Holding->IsArmyBase());
    if (m_Holding)
        Listen(m_Holding->ResCountUpdatedCallBack, HANDLER(Recount));
    Recount();
}

void ResourceBarUI::Recount()
{
    if (!m_Holding)
        return;
    ShowCounts();
    m_OnCounted.CallIfAlive();
}

void ResourceBarUI::ShowCounts()
{
    if (m_Holding->IsArmyBase())
    {
        const View view(Node());
        view.SetText("Res_Corps", GetCountString(COUNT_MAX, m_Holding->GetArmyBaseCorpsCount()));
        view.SetText("Res_ArmUnit", GetCountString(COUNT_ARM_MAX, m_Holding->GetArmyBaseArmyCount()));
        view.SetText("Res_Food", GetCountString(COUNT_LONG_RES_MAX, m_Holding->UICount(Stock::Food)));
        return;
    }
    for (size_t index = 0; index < m_StockLabels.size(); ++index)
    {
        const int64_t count = m_Holding->UICount(Stock(index));
        const bool isFull = count >= m_Holding->UIResStorageCount();
        Label& label = *m_StockLabels[index];
        label.SetText(GetCountString(COUNT_MAX, count));
        label.SetColor(isFull ? CLConst::COUNTLABEL_OVER_TEXT_COLOR : CLConst::COUNTLABEL_TEXT_COLOR);
        label.SetEffectColor(isFull ? CLConst::COUNTLABEL_OVER_SHADOW_COLOR : CLConst::COUNTLABEL_SHADOW_COLOR);
    }
}
