#include "Project/Popup/Town/CastleInfoPopup/CastleInfoPopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/Lord/LordInfoData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/Managers/Social/ISocialManager.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Heroes/HeroViews.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Shop/ShopItemListItemUI.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleDeployItemUI.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleHeroItemUI.h"

using namespace HeroViews;
using enum GLEnum::MessageStringType;
using Icon = GLEnum::PopupIconType;
using Tab = CastleInfoPopup::Tab;

namespace
{
constexpr float LINE_HEIGHT = 38;
constexpr float BLOCK_MARGINS = 72;

struct Line
{
    Icon icon;
    std::string text;
};
using Lines = std::vector<Line>;

Lines LordLines(const LordInfoData& info)
{
    const std::string guild = info.m_GuildName.empty() ? StringUtil::GetNoInfoSimbol() : Literal(info.m_GuildName);
    Lines lines = {{Icon::LordName, Words(LordInfoLordName, Literal(info.m_LordName))},
                   {Icon::Guild, Words(LordInfoGuildName, guild)}};
    if (info.m_RankingID > 0)
    {
        lines.push_back({Icon::Ranking, Words(LordInfoRanking, info.m_RankingID)});
        lines.push_back({Icon::Point, Words(LordInfoRankingPoint, info.m_RankingPoint)});
    }
    lines.push_back({Icon::FamilyReputation, Words(LordInfoReputation, info.m_ReputationValue)});
    lines.push_back({Icon::TakenShrine, Words(LordInfoKingdomShrineCurrCount, info.m_KingdomShrineCurrCount)});
    return lines;
}

Lines AffairsLines(const LordInfoData& info)
{
    Lines lines = {{Icon::JoinReq, Words(LordInfoHiringHeroMaxCount, info.HiringHeroMaxCount())},
                   {Icon::BuildingManagement, Words(LordInfoConstructionMaxCount, info.m_ConstructionMaxCount)},
                   {Icon::Research, Words(LordInfoTechResearchMaxCount, info.m_TechResearchMaxCount)},
                   {Icon::AbleVil, Words(LordInfoKingdomResvilMaxCount, info.m_KingdomResvilMaxCount)},
                   {Icon::AbleTerr, Words(LordInfoKingdomSettleMaxCount, info.m_KingdomSettleMaxCount)}};
    const std::pair<Message, int> rooms[] = {
        {LordInfoHiringHeroLeftCount, info.HiringHeroMaxCount() - info.m_HiringHeroCurrCount},
        {LordInfoKingdomResvilLeftCount, info.m_KingdomResvilMaxCount - info.m_KingdomResvilCurrCount},
        {LordInfoKingdomSettleLeftCount, info.m_KingdomSettleMaxCount - info.m_KingdomSettleCurrCount}};
    for (const auto& [text, left] : rooms)
        if (left > 0)
            lines.push_back({Icon::Appoint, Words(text, left)});
    return lines;
}

Lines HoldingLines(const LordInfoData& info)
{
    const std::string address = User().IsBeginnerKingdom() ? Words(InvalidAddrBeginner) : info.KingdomLandAddress();
    return {{Icon::Terrname, Words(LordInfoTerritoryName, Literal(info.TerritoryName()))},
            {Icon::KingdomAddr, Words(LordInfoKingdomLandAddress, address)},
            {Icon::TerrContribution, Words(LordInfoTerritoryCurrProsperity, info.m_TerritoryCurrProsperity)},
            {Icon::CastleDef, Words(LordInfoTerritoryWallHitPoint, info.m_TerritoryWallHitPoint)},
            {Icon::JoinReq, Words(LordInfoTerritoryHeroAllCount, info.m_TerritoryHeroAllCount)},
            {Icon::TerriReadyHero, Words(LordInfoTerritoryHeroWaitCount, info.m_TerritoryHeroMovableCount)}};
}

Lines UnitLines(const ArmUnitTypeData& units)
{
    using enum GLEnum::ArmSectionType;
    return {{Icon::TerriReadyArmy, Words(LordInfoTerritoryArmUnitCount)},
            {Icon::ArmMarkInfantry, Words(LordInfoArmUnitInfantry, units.Count(Infantry))},
            {Icon::ArmMarkArchery, Words(LordInfoArmUnitArchery, units.Count(Archery))},
            {Icon::ArmMarkCavalry, Words(LordInfoArmUnitCavalry, units.Count(Cavalry))},
            {Icon::ArmMarkWizardry, Words(LordInfoArmUnitWizardry, units.Count(Wizardry))},
            {Icon::ArmMarkSiegeUnit, Words(LordInfoArmUnitSiegeUnit, units.Count(SiegeUnit))},
            {Icon::ArmMarkSpecialForces, Words(LordInfoArmUnitSpecialForces, units.Count(SpecialForces))},
            {Icon::ArmMarkTransport, Words(LordInfoArmUnitTransport, units.Count(Transport))}};
}

// The block grows to hold its longer column.
void ShowBlock(const View& block, float width, const Lines& left, const Lines& right = {})
{
    for (const auto& [column, lines] : {std::pair("Left", &left), std::pair("Right", &right)})
        block.Repeat(column, lines->size(), {0, -LINE_HEIGHT},
                     [lines = lines](View view, size_t index)
                     {
                         view.SetSprite("", SNConst::GetPopupIconSpriteName((*lines)[index].icon));
                         view.SetText("", (*lines)[index].text);
                     });
    block.Get<Widget>()->SetSize({width, float(std::max(left.size(), right.size())) * LINE_HEIGHT + BLOCK_MARGINS});
}
} // namespace

void CastleInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"]);
    view.OnTap("LordBlock/AchievementsBtn", {this, [] { SocialMgr().ShowAchievements(); }});
    view.OnTap("LordBlock/LeaderboardBtn", {this, [] { SocialMgr().ShowLeaderboard(); }});

    TerritoryData& holding = Holding();
    for (Event<>* change :
         {&holding.HeroDataUpdatedCallBack, &holding.LordHeroUpdatedCallBack, &holding.ArmUnitCountUpdatedCallBack,
          &holding.HeroItemDataUpdatedCallBack, &holding.HeroDeployBuildingUpdateCallBack})
        change->Add(HANDLER(UpdateItemUIStates));
    holding.HeroStatResetCallBack.Add(HANDLER(UpdateItemUIStates));
    holding.ItemUsingDataUpdatedCallBack.Add({this, [this] { m_IsLordInfo = false; }});
}

void CastleInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    if (tabIndex != STATE_TAB)
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::CastleInfoPopup, tabIndex));
    m_List->Clear();
    View(m_PopupPanelObj).Show("LordPage", false);

    const Tab tab{tabIndex};
    if (tab == Tab::BuildingHero)
        UpdateItemUIStates();
    else if (tab == Tab::Setting)
        SetShopListItem();
    else if (tab == Tab::LordInfo && m_IsLordInfo)
        ShowLordInfo();
    else if (tab == Tab::LordInfo)
        HttpNetMgr().LordInfo(Reply<>().Then(HANDLER(ShowLordInfo)).Failed(HANDLER(ClosePopup)));
}

void CastleInfoPopup::UpdateItemUIStates()
{
    if (Tab(ActiveTab()) == Tab::BuildingHero)
    {
        m_List->m_EmptyMessage = NoSelectableBuilding;
        m_List->Show<CastleDeployItemUI>("DeployItemUI", Holding().GetHeroDeployableBuildingDataList());
    }
    else if (Tab(ActiveTab()) == Tab::LordInfo && m_LordRow)
        m_LordRow->UpdateItemUI(Holding().GetLordHero());
}

void CastleInfoPopup::ShowLordInfo()
{
    m_IsLordInfo = true;
    const View page = View(m_PopupPanelObj).At("LordPage");
    page.Show("", true);
    if (!m_LordRow)
    {
        const float width = page.Get<Widget>()->Size().x;
        m_LordRow = page["LordRow"]->Add<CastleLordHeroItemUI>([=](auto& row) { row.m_StretchXWidth = width; });
        m_LordRow->Node().SetActive(true);
    }
    m_LordRow->UpdateItemUI(Holding().GetLordHero());
    DrawLordInfo();
}

void CastleInfoPopup::DrawLordInfo() const
{
    const LordInfoData& info = *User().m_LordInfoData;
    const View page = View(m_PopupPanelObj).At("LordPage");
    const float width = page.Get<Widget>()->Size().x;
    ShowBlock(page.At("LordBlock"), width, LordLines(info));
    ShowBlock(page.At("AffairsBlock"), width, AffairsLines(info));
    ShowBlock(page.At("HoldingBlock"), width, HoldingLines(info), UnitLines(info.m_ArmUnitTypeData));
    page.Get<StackUI>("Blocks")->Arrange();
    page.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void CastleInfoPopup::SetShopListItem()
{
    m_List->m_EmptyMessage = NoInfoShopItemMessage;
    const auto items = DM::Inst().GetShopItemList(GLEnum::ShopItemCategory::ETC);
    m_List->Show<ShopItemListItemUI>("ShopItemUI", {items.begin(), items.end()});
}
