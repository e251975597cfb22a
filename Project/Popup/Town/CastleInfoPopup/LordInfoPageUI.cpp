#include "Project/Popup/Town/CastleInfoPopup/LordInfoPageUI.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/Lord/LordInfoData.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleHeroItemUI.h"

using enum Message;
using Icon = GLEnum::PopupIconType;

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
        // A new town can't be founded from a shrine.
        {LordInfoKingdomSettleLeftCount,
         CurrTerritory()->IsShrine() ? 0 : info.m_KingdomSettleMaxCount - info.m_KingdomSettleCurrCount}};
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

void LordInfoPageUI::OnCreate()
{
    const TerritoryData& holding = *CurrTerritory();
    for (const Event<>* change :
         {&holding.HeroDataUpdatedCallBack, &holding.LordHeroUpdatedCallBack, &holding.ArmUnitCountUpdatedCallBack,
          &holding.HeroItemDataUpdatedCallBack, &holding.HeroDeployBuildingUpdateCallBack,
          &holding.ItemUsingDataUpdatedCallBack, &holding.BuildingCompleteCallBack})
        change->Add(HANDLER(OnHoldingChanged));
    holding.HeroStatResetCallBack.Add(HANDLER(DrawLord));
}

// Redraws the lord now. The rest of the page is loaded again at the next call of `Show`.
void LordInfoPageUI::OnHoldingChanged()
{
    m_IsLordInfo = false;
    DrawLord();
}

void LordInfoPageUI::Show(Handler<> onFailed)
{
    if (m_IsLordInfo)
        return Draw();
    HttpNetMgr().LordInfo(Reply().Then(HANDLER(Draw)).Failed(onFailed));
}

void LordInfoPageUI::Draw()
{
    m_IsLordInfo = true;
    Node().SetActive(true);
    const View page = Node();
    const float width = page.Get<Widget>()->Size().x;
    if (!m_LordRow)
    {
        m_LordRow = page["LordRow"]->Add<CastleLordHeroItemUI>([=](auto& row) { row.m_StretchXWidth = width; });
        *m_LordRow->m_ShowsMilitary = CurrTerritory()->IsShrine();
        m_LordRow->Node().SetActive(true);
    }
    DrawLord();

    const LordInfoData& info = *User().m_LordInfoData;
    const Lines lord = LordLines(info);
    const auto half = lord.begin() + std::ssize(lord) / 2;
    ShowBlock(page.At("LordBlock"), width, {lord.begin(), half}, {half, lord.end()});
    ShowBlock(page.At("AffairsBlock"), width, AffairsLines(info));
    ShowBlock(page.At("HoldingBlock"), width, HoldingLines(info), UnitLines(info.m_ArmUnitTypeData));
    page.Get<StackUI>("Blocks")->Arrange();
    page.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void LordInfoPageUI::DrawLord()
{
    m_LordRow->UpdateItemUI(CurrTerritory()->GetLordHero());
}
