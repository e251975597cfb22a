#include "Project/Popup/ArmyBases/ArmyBaseSummaryPopup/ArmyBaseSummaryPopup.h"

#include "Project/Data/Event/EventData.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Popup/ArmyBases/ArmyBaseInfoPopup/ArmyBaseInfoPopup.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Common/Lands/PropertyLine.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapScene.h"

using GLEnum::BattleTerrainType;

namespace
{
constexpr Vec2 ITEM_STEP{240, -56};
constexpr size_t ITEM_PER_LINE = 3;

struct Chance
{
    std::string icon;
    std::string name;
    float share = 0;
};

void ShowChances(View block, const std::vector<Chance>& chances)
{
    const auto fill = [&](View cell, size_t index)
    {
        cell.SetSprite("IconSprite", chances[index].icon);
        cell.SetText("InfoLabel", chances[index].name);
        cell.SetText("ValueLabel", StringUtil::GetPercentString(chances[index].share, 0, true, false));
    };
    block.Repeat("ItemUI", chances.size(), ITEM_STEP, fill, ITEM_PER_LINE);
}

void ShowSeason(View block)
{
    const GLEnum::EventSeasonType season = DM::Inst().EventData()->GetActiveWeeklyEventSeasonType();
    block.SetText("Heading", StringUtil::GetTitleWithValue(Caption::Season, StringUtil::GetSeasonString(season),
                                                           Caption::TitleAndValueFormatColon));
    std::vector<Chance> chances;
    for (const auto& weather : Tuning().GetWeatherInfoDataList(season))
        chances.push_back({SNConst::GetBattleFieldWeatherSpriteName(weather->m_WeatherType),
                           StringUtil::GetWeatherString(weather->m_WeatherType), weather->m_Probability});
    ShowChances(block, chances);
}

void ShowTerrain(View block, int worldID)
{
    const auto of = [](BattleTerrainType type, float share) {
        return Chance{SNConst::GetFieldTypeSpriteName(type), StringUtil::GetTerrianString(type), share};
    };
    const ManageInfoData::TerrainShares shares = Tuning().GetArmyBaseFieldType(worldID);
    ShowChances(block, {of(BattleTerrainType::Mountain, shares.mountain),
                        of(BattleTerrainType::Flatland, shares.flatLand), of(BattleTerrainType::River, shares.river)});
}
} // namespace

void ArmyBaseSummaryPopup::InitScripts()
{
    const WorldData& world = *m_WorldData;
    const View view(m_PopupPanelObj);
    ShowSeason(view["SeasonUI"]);
    ShowTerrain(view["FieldUI"], world.m_WorldID);
    view.SetText("LordUI", PropertyLine(Caption::ArmyBaseOwner,
                                        world.IsGuild() ? Literal(world.m_GuildName) : StringUtil::GetNoInfoSimbol()));
    view.Get<PopupCommonGuildMarkUI>("GuildMarkUI")->SetMark(world.m_GuildMarkID);
    view.Show("GuildMarkUI", world.m_GuildMarkID != -1);
    view.OnTap("MapBtn", HANDLER(OnMapBtnClick));
    view.OnTap("PolicyBtn", HANDLER(OnPolicyBtnClick));
    MiniFramePopupBase::InitScripts();
}

void ArmyBaseSummaryPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(Tuning().RealWorldName(m_WorldData->m_WorldID));
}

void ArmyBaseSummaryPopup::OnMapBtnClick()
{
    MapScene::Current()->GoToArmyBases(m_WorldData->m_WorldID);
}

void ArmyBaseSummaryPopup::OnPolicyBtnClick()
{
    PopupMgr().ShowPopup<ArmyBaseInfoPopup>()->m_WorldData = m_WorldData;
}
