#include "Project/Popup/Shrines/TaxOfficeInfoPopup/TaxOfficeInfoPopup.h"

#include "Engine/Input/Input.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Lands/LordViews.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/List/RecyclerRow.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/MarketInfoPopup/MarketItemUI.h"
#include "Project/Popup/Shrines/TaxOfficeInfoPopup/TaxOfficeTaxRateUI.h"

using enum Message;

namespace
{
constexpr int64_t COUNT_MAX_TAX = 999'999'999;
constexpr float REWARD_EFFECT_DURATION = 0.8f;

struct TaxOfficeTaxItemUI : RecyclerRow<NeighborTaxLandData>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("ReceiveBtn",
                           {this, [this] { m_OnReceive(m_Data, View(Node())["CountLabel"]->WorldPosition()); }});
    }

    void SetUIData() override
    {
        const View view = Node();
        LordViews::ShowLord(view, m_Data, m_Data->m_VIPPoint);
        view.Show("MailBtn", !m_Data->IsMine());
        view.SetText("TownLabel", LordViews::NameAndAddress(m_Data->LandNameForUI(), m_Data->AddrString()));
        view.SetText("CountLabel", StringUtil::GetCountString(COUNT_MAX_TAX, m_Data->m_TaxGoldCount));
        view.Show("ReceiveBtn", m_Data->m_TaxGoldCount > 0);
        view.Show("NothingBtn", m_Data->m_TaxGoldCount <= 0);
    }

    Handler<Ptr<NeighborTaxLandData>, Vec2> m_OnReceive;
};
} // namespace

void TaxOfficeInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"], NoInfoTradeTaxMessage);
    view.Show("HallUI", false);
    view["TaxRateUI"]->Add<TaxOfficeTaxRateUI>();
}

void TaxOfficeInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    const Tab tab{tabIndex};
    const bool isExchange = tab == Tab::BuyResource || tab == Tab::SellResource;
    const View view = m_PopupPanelObj;
    m_List->Clear();
    view.Show("TaxRateUI", tab == Tab::TaxRate);
    view.Show("ListUI", tab == Tab::Collection);
    view.Show("MarketTab", isExchange);
    if (isExchange)
        MarketItemUI::ShowRows(view.At("MarketTab"), tab == Tab::BuyResource);
    else if (tab == Tab::Collection)
        RequestTaxList();
}

void TaxOfficeInfoPopup::RequestTaxList()
{
    HttpNetMgr().ShrineTradeTaxList(Reply().Then(HANDLER(ResetTaxListItem)).Failed(HANDLER(ClosePopup)));
}

void TaxOfficeInfoPopup::ResetTaxListItem()
{
    m_List->Show<TaxOfficeTaxItemUI>("TaxItemUI", Holding().GetNeighborTaxKLandDataList(),
                                     [this](TaxOfficeTaxItemUI& row) { row.m_OnReceive = HANDLER(Collect); });
    // When a town has paid, the next town moves into its row. Let the player tap the next town at once.
    App().Single<Input>().TakeTapsAgain();
}

void TaxOfficeInfoPopup::Collect(Ptr<NeighborTaxLandData> town, Vec2 countPosition)
{
    using Result = ShrineTradeTaxReceiveCBData;
    const auto collected = [this, countPosition](const Result& result)
    {
        GL::Inst().ShowRewardEffect(countPosition, GLEnum::QuestRewardType::Gold, result.TaxGoldCount,
                                    REWARD_EFFECT_DURATION);
        RequestTaxList();
    };
    HttpNetMgr().ShrineTradeTaxReceive(town->m_TerritoryID,
                                       Reply(&Result::ReceiveResCode)
                                           .Then({this, collected})
                                           .Failed(HANDLER(RequestTaxList))
                                           .Invalid({Result::RECV_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
                                           .Invalid({Result::RECV_FAIL_INVALIDTARGET}, HANDLER(RequestTaxList)));
}
