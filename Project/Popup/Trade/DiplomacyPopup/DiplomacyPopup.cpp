#include "Project/Popup/Trade/DiplomacyPopup/DiplomacyPopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Network/Http/Protocol/Trade.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Lands/FamilyInfoPopup/FamilyInfoPopup.h"
#include "Project/Popup/Lands/FamilyPopup/FamilyPopup.h"
#include "Project/Popup/Lands/LordViews.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Trade/NeighborListUI.h"

using namespace LordViews;

namespace
{
constexpr float MANAGE_SPACE = 200;
// The first CONTRIBUTION_HIGH members of the family get the better medal. The members after them, up to number
// CONTRIBUTION_LOW, get the simple medal.
constexpr int CONTRIBUTION_HIGH = 10;
constexpr int CONTRIBUTION_LOW = 50;

bool HasNewFamilyRequest()
{
    return Config().IsNewFamily(CurrTerritory()->m_LastReqFamilyTime);
}

// RECEIVE_FAIL_NODATA means that there was no bonus left. Nothing needs to be done then, since the reply has already
// cleared the bonus in the model and updated the list.
void CollectBonus(int64_t userID, Vec2 place)
{
    using Result = FamilyBonusDiaReceiveCBData;
    const auto show = [place](const Result& result)
    { GL::Inst().ShowRewardEffect(place, GLEnum::QuestRewardType::Diamond, result.BonusDiaCount, 0.5f); };
    HttpNetMgr().FamilyBonusDiaReceive(
        userID, Reply(&Result::ReceiveResCode).Then(show).On(Result::RECEIVE_FAIL_NODATA, [] {}));
}

struct DiplomacyTradePromoItemUI : RecyclerRow<TradePromotionData>
{
    void SetUIData() override
    {
        const View view = Node();
        ShowLord(view, m_Data, m_Data->m_VIPPoint);
        view.SetText("NameLabel", NameAndAddress(m_Data->m_UserNickName, m_Data->AddrString()));
        view.SetText("MessageLabel", Literal(m_Data->m_KingdomMessage));
        view.OnTap("Visit", [land = m_Data] { Visit(land); });
    }
};

struct DiplomacyFamilyItemUI : RecyclerRow<FamilyLandData>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        view.Get<PopupCommonShopItemProfileUI>("BoughtLine")
            ->SetData(DM::Inst().GetShopItemData(GLEnum::ShopItemType::FamilyLineCount));
        view.OnTap("Receive",
                   {this, [this] { CollectBonus(m_Data->m_UserID, View(Node())["Receive"]->WorldPosition()); }});
        view.OnTap("Visit", {this, [this] { Visit(m_Data); }});
        view.OnTap("Check", {this, [this] { FamilyInfoPopup::Show(m_Data); }});
    }

    void SetUIData() override
    {
        const FamilyLandData& member = *m_Data;
        const bool isLord = !member.m_IsDummy;
        const View view = Node();
        ShowLord(view, m_Data, member.m_VIPPoint);
        if (member.m_IsBeginnerFlag)
            view.Get<PopupCommonHeroProfileUI>("Portrait")->SetProfileClickCallback({});
        if (!isLord)
            view.Show("VIPIcon", false);
        for (const char* part : {"Portrait", "MailBtn", "Check"})
            view.Show(part, isLord);
        view.Show("BoughtLine", !isLord);
        view.SetText("ContributionLabel", Titled(Caption::FamilyContribution, std::to_string(member.m_Contribution)));
        view.SetText("RankingLabel", Titled(Caption::FamilyRanking, RankOrNone(member.m_RankingID)));
        view.Show("Medal", isLord && member.m_ItemNo < CONTRIBUTION_LOW);
        view.SetSprite("Medal",
                       member.m_ItemNo < CONTRIBUTION_HIGH ? "Family_ContributionHigh" : "Family_ContributionLow");
        view.Show("RequestIcon", !member.m_IsReqFamilyFlag);
        view.SetText("Receive/PriceLabel", Format("+{0}", member.m_BonusDiaCount));
        view.Show("Receive", isLord && member.m_BonusDiaCount != 0);
        view.Show("Visit", isLord && member.m_BonusDiaCount == 0);
        view.Show("Blocked", !isLord);
    }
};

struct DiplomacyBoardItemUI : RecyclerRow<ManageInfoData::BoardData>
{
    void SetUIData() override
    {
        const View view = Node();
        view.Get<PopupCommonBoardProfileUI>("Picture")->SetData(m_Data);
        view.SetText("TitleLabel", m_Data->BoardTitle());
        view.SetText("DescriptionLabel", m_Data->Description());
        view.OnTap("Move", [url = m_Data->BoardURL()] { GL::GoURL(url); });
    }
};
} // namespace

void DiplomacyPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::DiplomacyPopup, int(Tab::Count));
    ActivateNewMark(int(Tab::Family), HasNewFamilyRequest());
    const View view = Contents();
    m_Neighbors = view["NeighborTab"]->Add<NeighborListUI>(
        [this](NeighborListUI& list)
        {
            list.m_TerritoryData = CurrTerritory();
            list.m_TargetTerritoryID = m_TargetTerritoryID;
            list.m_OnFailed = HANDLER(ClosePopup);
        });
    m_List = PlainListUI::On(view["ListUI"]);
    m_Scroll = view.Get<ScrollView>("ListUI/ItemPanel");
    m_Scroll->OnDragEnd.Add(HANDLER(OnDragFinished));
    view.OnTap("FamilyManager", HANDLER(OnFamilyManagerBtnClick));
    User().FamilyListUpdateCallBack.Add(HANDLER(UpdateFamilyListItem));
}

void DiplomacyPopup::OnTabShown(int tabIndex)
{
    const Tab tab = CurrentTab();
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::DiplomacyPopup, tabIndex));
    m_CommonFrameUI->SetTipSpace(tab == Tab::TradeList ? m_Neighbors->TipSpace()
                                 : tab == Tab::Family  ? MANAGE_SPACE
                                                       : 0);
    Contents().Show("FamilyManager", tab == Tab::Family);
    Contents().Show("FamilyManager/NewMark", HasNewFamilyRequest());
    Contents().Show("ListUI", tab != Tab::TradeList);
    m_Neighbors->Show(tab == Tab::TradeList);
    StartList();
}

void DiplomacyPopup::StartList()
{
    m_List->Clear();
    m_NextPage = 0;
    m_Scroll->m_DragWhenFits = false;
    switch (CurrentTab())
    {
    case Tab::TradePromo: m_List->m_EmptyMessage = Message::NoInfoTradePromoMessage; return RequestNextPage();
    case Tab::Family:
        m_List->m_EmptyMessage = Message::NoInfoFamilyDataMessage;
        ActivateNewMark(int(Tab::Family), false);
        return RequestNextPage();
    case Tab::Community:
        m_List->m_EmptyMessage = Message::NoInfoCommunityMessage;
        return m_List->Show<DiplomacyBoardItemUI>("BoardItemUI",
                                                  Tuning().GetBoardList(GLEnum::ManageBoardType::Common));
    default: return;
    }
}

// ---- Loading further pages of a list

void DiplomacyPopup::OnDragFinished(Vec2 overshoot)
{
    if (overshoot.y < 0 && int64_t(m_NextPage) * m_CountPerPage <= m_TotalCount)
        RequestNextPage();
}

void DiplomacyPopup::RequestNextPage()
{
    const auto onPromotions = [this](const TradePromotionListCBData& page)
    {
        CountPage(page.TradePromotionCount, page.CountPerPage);
        m_List->Show<DiplomacyTradePromoItemUI>("PromoItemUI", CurrTerritory()->GetTradePromoDataList());
    };
    const auto onFamily = [this](const FamilyListCBData& page)
    {
        CountPage(page.FamilyCount, page.CountPerPage);
        SetFamilyListItem();
    };
    const Handler<> close = HANDLER(ClosePopup);
    if (CurrentTab() == Tab::TradePromo)
        HttpNetMgr().TradePromotionList(
            m_NextPage,
            Reply<TradePromotionListCBData>().Behind(Cover::Quiet).Then({this, onPromotions}).Failed(close));
    else if (CurrentTab() == Tab::Family)
        HttpNetMgr().FamilyList(m_NextPage * m_CountPerPage, m_NextPage,
                                Reply<FamilyListCBData>().Behind(Cover::Quiet).Then({this, onFamily}).Failed(close));
}

void DiplomacyPopup::CountPage(int64_t total, int perPage)
{
    m_TotalCount = total;
    m_CountPerPage = perPage;
    ++m_NextPage;
    // As long as there is a next page, the player must be able to pull the list, even if all its rows are in view.
    m_Scroll->m_DragWhenFits = int64_t(m_NextPage) * m_CountPerPage < m_TotalCount;
}

// ---- The list of family members

void DiplomacyPopup::SetFamilyListItem()
{
    std::vector<Ptr<FamilyLandData>> family = User().GetFamilyLandDataList();
    if (std::ssize(family) == m_TotalCount)
        for (int line = 0; line < BoughtFamilyLines(); ++line)
            family.push_back(MakePtr<FamilyLandData>(line));
    m_Family = Sorted(std::move(family));
    ShowFamily();
}

void DiplomacyPopup::ShowFamily()
{
    m_List->Show<DiplomacyFamilyItemUI>("FamilyItemUI", m_Family);
}

void DiplomacyPopup::UpdateFamilyListItem()
{
    if (CurrentTab() == Tab::Family)
        ShowFamily();
}

void DiplomacyPopup::OnFamilyManagerBtnClick()
{
    using enum GLEnum::FamilyType;
    Contents().Show("FamilyManager/NewMark", false);
    const Ref<FamilyPopup> popup = PopupMgr().ShowPopup<FamilyPopup>();
    popup->SetActiveTab(int(HasNewFamilyRequest() ? FamilyRegister : FamilyList));
    popup->m_DataChangeCallBack = HANDLER(StartList);
}
