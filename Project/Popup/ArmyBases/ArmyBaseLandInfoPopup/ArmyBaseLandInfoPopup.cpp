#include "Project/Popup/ArmyBases/ArmyBaseLandInfoPopup/ArmyBaseLandInfoPopup.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/Common/Lands/PropertyLine.h"
#include "Project/Popup/Lands/ActionButtons.h"
#include "Project/Popup/Screen.h"

#include <cmath>

using Action = GLEnum::KingdomActionType;
using GLEnum::KingdomLandType;

namespace
{
constexpr Vec2 POPUP_SIZE{920, 660};
constexpr float SUMMARY_HEIGHT = 54;
constexpr float BUTTONS_HEIGHT = 130;
constexpr Vec2 CELL_STEP{218, -34};
constexpr size_t CELLS_IN_A_LINE = 3;
constexpr int64_t MAX_UNIT_COUNT = 99'999'999;
constexpr int64_t MAX_FOOD_COUNT = 99'999'999'999;

bool IsOurs(const ArmyBaseLandData& land)
{
    return Guilds().IsSameGuild(land.m_GuildID);
}

// From an army base, marches follow its routes. From a town, they reach all bases in the same world, but can't attack
// capitals and strongholds.
std::vector<ActionOffer> MarchesTo(const ArmyBaseLandData& land)
{
    const TerritoryData& here = *CurrTerritory();
    const bool isInReach = here.IsArmyBase() ? land.HasRouteFrom(here) : land.IsCurrentWorld();
    if (!isInReach && (here.IsArmyBase() || IsOurs(land)))
        return {};
    if (IsOurs(land))
        return {{Action::BaseConvoy}, {Action::BaseMoving}};
    const bool isExposed = isInReach && land.m_LandType == KingdomLandType::ArmyBaseLand;
    if (here.IsArmyBase() || (isExposed && Guilds().IsMyGuild()))
        return {{Action::BaseAttack}, {Action::BaseScouting}};
    return {{.action = Action::BaseAttack, .isDisabled = true}};
}

std::vector<ActionOffer> OffersAt(const ArmyBaseLandData& land)
{
    std::vector<ActionOffer> offers;
    if (!land.IsCurrentTerritory())
    {
        offers = MarchesTo(land);
        if (IsOurs(land) && land.m_HeroInBaseFlag)
            offers.insert(offers.begin(), {Action::BaseSelect});
    }
    else if (land.IsMine())
        offers.push_back({Action::BaseLordChange});
    if (land.m_HeroInBaseFlag)
        offers.push_back({Action::BaseAbandon});
    return offers;
}

// Returns the names of the neighbouring lands. If a land is in another world, its name is highlighted, and begins with
// the number of that world.
std::vector<std::string> NeighborsOf(const ArmyBaseLandData& land)
{
    std::vector<std::string> names;
    for (const Ptr<ArmyBaseRouteData>& route : Tuning().GetArmyBaseRouteDataList(land.WorldID(), land.LandID()))
        if (const auto row = Tuning().GetArmyBaseCodeData(route->m_TargetWorldID, route->m_TargetLandID))
            names.push_back(Format(row->m_WorldID == land.WorldID() ? "{0}.{1}" : "[FFBF00]{2}-{0}.{1}[-]",
                                   row->m_LandID, row->LandName(), row->m_WorldID));
    return names;
}
} // namespace

void ArmyBaseLandInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(m_ArmyBaseLandData->LandName());
    Contents().OnTap("PolicyBtn", OnPolicyBtnClick);
    Contents().OnTap("TaxBtn", OnTaxBtnClick);
    User().TerritoryInfoUpdatedCallBack.Add(HANDLER(UpdateTerritoryData));
    User().ArmyBaseInfoUpdatedCallBack.Add(HANDLER(UpdateTerritoryData));
    UpdateTerritoryData();
}

// Each reading of the map replaces the records of its lands, so this looks up the land's new record.
void ArmyBaseLandInfoPopup::UpdateTerritoryData()
{
    if (IsPopupClosed())
        return;
    const ArmyBaseData& map = *User().m_ArmyBaseData;
    if (const auto fresh = map.GetArmyBaseData(m_ArmyBaseLandData->WorldID(), m_ArmyBaseLandData->LandID()))
        m_ArmyBaseLandData = fresh;
    SetUIData();
}

void ArmyBaseLandInfoPopup::SetUIData()
{
    using StringUtil::GetCountString;
    const ArmyBaseLandData& land = *m_ArmyBaseLandData;
    const View view = Contents();
    ShowHolder();
    ShowSurroundings();
    view.Show("ManageUI",
              land.IsCurrentTerritory() && land.IsMine() && land.m_LandType == KingdomLandType::ArmyBaseCapital);
    view.Show("SummaryUI", IsOurs(land));
    view.SetText("Corps", GetCountString(int64_t(land.m_CorpsCount)));
    view.SetText("ArmUnit", GetCountString(MAX_UNIT_COUNT, land.m_UnitCount));
    view.SetText("Food", GetCountString(MAX_FOOD_COUNT, ToLong(std::floor(land.m_FoodCount))));

    const float gap = IsOurs(land) ? 0 : SUMMARY_HEIGHT;
    const float cut = gap + (SetButtonUI() ? 0 : BUTTONS_HEIGHT);
    view["ButtonUI"]->SetY(gap);
    view["Anchor_M"]->SetY(-cut / 2);
    ChangePopupSize(POPUP_SIZE.x, POPUP_SIZE.y - cut);
}

void ArmyBaseLandInfoPopup::ShowHolder() const
{
    const ArmyBaseLandData& land = *m_ArmyBaseLandData;
    const View view = Contents();
    view.Get<PopupCommonArmyBaseProfileUI>("ProfileUI")->SetData(m_ArmyBaseLandData, true);
    view.Get<CommonUserSymbolUI>("UserSymbolUI")
        ->SetData(land.m_LordMarkID, land.m_LordMarkColorID, land.m_LordFlagID, land.m_LordFlagColorID);
    view.SetSprite("LandIconSprite", SNConst::GetKingdomLandProfileSpriteName(land.m_LandType, false, false));
    view.Show("GuildMarkUI", false);
    if (land.IsGuild())
        view.Get<PopupCommonGuildMarkUI>("GuildMarkUI")->SetMark(land.m_GuildMarkID, false);
    view.SetText("Addr", PropertyLine(Caption::KingdomAddr, land.AddrString()));
    view.SetText("Lord", PropertyLine(Caption::KingdomLord, land.IsEmpty() ? "" : Literal(land.m_UserNickName)));
    view.SetText("Guild", PropertyLine(Caption::KingdomGuild, land.IsEmpty() ? "" : Literal(land.m_GuildName)));
    view.SetText("Repute", PropertyLine(Caption::KingdomRepute, Literal(land.GuildPositionName())));
    view.SetText("State", PropertyLine(Caption::ArmyBaseScore, ""));
}

void ArmyBaseLandInfoPopup::ShowSurroundings() const
{
    const View view = Contents();
    std::vector<float> shares;
    if (const Ptr<ArmyBaseCodeData> row = m_ArmyBaseLandData->CodeData())
        shares = {row->m_MountainProbability, row->m_FlatlandProbability, row->m_RiverProbability};
    view.Repeat("Terrain", shares.size(), {CELL_STEP.x, 0},
                [&](View cell, size_t i)
                {
                    const auto terrain = GLEnum::BattleTerrainType(i);
                    cell.SetSprite("Icon", SNConst::GetFieldTypeSpriteName(terrain));
                    cell.SetText("", Format("{0} [b]{1}[/b]", StringUtil::GetTerrianString(terrain),
                                            StringUtil::GetPercentString(shares[i], 0, true, false)));
                });
    const std::vector<std::string> neighbors = NeighborsOf(*m_ArmyBaseLandData);
    view.Repeat(
        "Neighbor", neighbors.size(), CELL_STEP, [&](View cell, size_t i) { cell.SetText("", neighbors[i]); },
        CELLS_IN_A_LINE);
}

bool ArmyBaseLandInfoPopup::SetButtonUI()
{
    const std::vector<ActionOffer> offers = OffersAt(*m_ArmyBaseLandData);
    const auto finish = [this](View button, ActionOffer offer)
    {
        button.SetSprite("", SNConst::GetArmyBaseActionButtonSpriteName(offer.action, offer.isDisabled));
        button.OnTap("", {this, [=, this] { offer.isDisabled ? ExplainNoAttack() : OnActionBtnClick(offer.action); }});
    };
    ShowActionButtons(Contents(), offers, finish);
    return !offers.empty();
}
