// Shows the shared widgets of buildings, lands, guilds and quests with demo data.
#include "Programs/Support/Samples.h"

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"
#include "Project/Popup/Common/Buildings/BuildingWidgets.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Common/Guilds/PopupCommonDiplomacyUI.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/Common/Portraits/PopupCommonQuestProfileUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/TimedTaskUI.h"
#include "Project/Popup/Common/View.h"

using GLEnum::BuildingType;
using Samples::ShowMadeUp;

namespace
{
struct SampleWidgets : TabbedFramePopupBase
{
    void SetCommonFrameUIData() override
    {
        m_CommonFrameUI->SetTexts(GLEnum::PopupType::TerritoryListPopup);
        m_Fill(Contents());
    }

    void (*m_Fill)(View) = nullptr;
};

void Show(const std::string& templatePath, void (*fill)(View))
{
    ShowMadeUp<SampleWidgets>("<use template='" + templatePath + "' name='Widgets'/>").m_Fill = fill;
}

// ---- Widgets for game content, such as buildings, lands and quests

void FillCatalogue(View view)
{
    const DM& data = DM::Inst();
    view.Get<PopupCommonBuildingProfileUI>("Castle")->SetData(data.GetBuildingData(BuildingType::Castle));
    view.Get<PopupCommonBuildingProfileUI>("Patrol")->SetData(MakePtr<BuildingData>(BuildingType::Patrol));
    view.Get<PopupCommonArmUnitProfileUI>("Unit")->SetData(CurrTerritory()->GetArmUnitList().at(0), CurrTerritory());
    view.Get<PopupCommonTechProfileUI>("Tech")->SetData(CurrTerritory()->m_ResearchDataDict.Values().at(0)->m_TechData);
    view.Get<PopupCommonShopItemProfileUI>("Goods")->SetData(data.GetShopItemList().at(0), "+20%");
    view.Get<PopupCommonEventItemProfileUI>("Event")->SetData(data.EventData()->GetWeeklyDataList().at(0));
    view.Get<PopupCommonRewardItemProfileUI>("Reward")->SetData(data.GetHeroItemData(1024), 1);
    view.Get<PopupCommonRewardItemProfileUI>("Rewards")->SetData(data.GetHeroItemData(2003), 10'000);
    using enum GLEnum::ReqResourceType;
    view.Get<CostRowUI>("Costs")->SetData({Cost::Of(Gold, 500), Cost::Of(Food, 0), Cost::Of(Earth, 300)});
}

void FillLands(View view)
{
    const Ptr<KingdomLandData> town = CurrTerritory()->LandOnMap();
    const Ptr<HeroUnitData> lord = CurrTerritory()->GetLordHero();
    const auto portrait = [&](std::string_view name) { return view.Get<PopupCommonLandProfileUI>(name); };
    portrait("Town")->SetData(town);
    portrait("Town")->SetLord(lord);
    portrait("Village")->SetData(User().GetUserTerrKLandResourceVilList().at(0));
    portrait("Capture")->SetData(town, GLEnum::KingdomActionType::Capture);
    portrait("Intercepted")->SetData(town, GLEnum::KingdomActionType::Intercept);
    portrait("Intercepted")->SetIntercepted(lord, 0);
    view.Get<CommonUserSymbolUI>("Symbol")->SetData(User());

    const auto base = MakePtr<ArmyBaseLandData>();
    base->Place(town->m_Kingdom, {}, GLEnum::KingdomLandType::ArmyBaseStronghold);
    base->m_LandNameValue = town->m_Kingdom.m_NameValue;
    base->m_LordHeroData = lord;
    base->m_UserNickName = User().m_NickName;
    view.Get<PopupCommonArmyBaseProfileUI>("FreeBase")->SetData(base, true);
    base->m_GuildID = 1;
    view.Get<PopupCommonArmyBaseProfileUI>("HeldBase")->SetData(base);
}

void FillGuild(View view)
{
    const Ptr<GuildBuildingData> building = GuildTable().GetGuildBuildingDataList().at(0);
    view.Get<PopupCommonGuildBuildingProfileUI>("GuildBuilding")->SetData(building, building->GetLevelData(1));
    view.Get<PopupCommonGuildBuildingProfileUI>("GuildShrine")
        ->SetData(GuildTable().GetGuildBuildingDataList(GLEnum::GuildBuildingCategory::Shrine).at(0));
    view.Get<PopupCommonGuildMarkUI>("Mark")->SetData(Guilds().MyGuild());
    view.Get<PopupCommonGuildMarkUI>("BankruptMark")->SetMark(0, true, true);
}

// The first quest of the table for which `fits` is true, as if it had just been taken.
Ptr<UserQuestData> Taken(bool (*fits)(const UserQuestData&))
{
    for (const Ptr<QuestData>& kind : DM::Inst().GetQuestList())
    {
        const auto quest = MakePtr<UserQuestData>();
        quest->m_QuestData = kind;
        quest->m_MissionID = kind->m_MissionDataDict.Keys().at(0);
        quest->m_ProgressType = GLEnum::QuestProgressType::Ordered;
        quest->m_MissionStartTime = TimeMgr().ServerTime();
        if (fits(*quest))
            return quest;
    }
    return nullptr;
}

void FillQuests(View view)
{
    const auto portrait = [&](std::string_view name) { return view.Get<PopupCommonQuestProfileUI>(name); };
    portrait("MainQuest")
        ->SetData(Taken([](const UserQuestData& quest)
                        { return quest.m_QuestData->m_QuestType == GLEnum::QuestType::Main; }));
    portrait("DailyQuest")
        ->SetData(Taken([](const UserQuestData& quest)
                        { return quest.m_QuestData->m_QuestType == GLEnum::QuestType::Daily; }));
    portrait("TimedQuest")->SetData(Taken([](const UserQuestData& quest) { return quest.IsTimeProgressive(); }));
}

void FillPortraits(View view)
{
    for (const auto fill : {FillCatalogue, FillLands, FillGuild, FillQuests})
        fill(view);
}

// ---- Widgets for tasks

void FillTasks(View view)
{
    const Ptr<TerritoryLandData> castle = CurrTerritory()->GetLandData(BuildingType::Castle);
    view.Get<PopupCommonBuildingInfoUI>("Info")->SetData(castle->m_BuildingData, castle);
    for (const Ptr<ArmUnitDrillData>& drill : CurrTerritory()->m_ArmUnitDrillDict.Values())
        if (view.Get<TimedTaskUI>("Drill/Task")->SetData(drill))
        {
            view.Get<PopupCommonArmUnitProfileUI>("Drill/Portrait")->SetData(drill->m_UnitData, CurrTerritory());
            break;
        }
    for (const Ptr<TechResearchData>& research : CurrTerritory()->m_ResearchDataDict.Values())
        if (view.Get<TimedTaskUI>("Research/Task")->SetData(research))
        {
            view.Get<PopupCommonTechProfileUI>("Research/Portrait")->SetData(research->m_TechData);
            break;
        }
}

// ---- Widget for guild diplomacy

void FillDiplomacy(View view)
{
    const auto diplomacy = view.Get<PopupCommonDiplomacyUI>("Widgets");
    HttpNetMgr().GuildDiplomacyList(Guilds().MyGuild()->m_GuildID, false,
                                    Reply().Then([diplomacy] { diplomacy->SetData(); }));
}

// ---- Widget for the state of a building

struct SampleBuilding : BuildingInfoPopupBase
{
    SampleBuilding() : BuildingInfoPopupBase(GLEnum::PopupType::BuildingInfoPopup) {}
};

std::function<void()> StateOf(BuildingType type)
{
    return [type] { ShowMadeUp<SampleBuilding>().m_SelectedLandData = CurrTerritory()->GetLandData(type); };
}

// ---- List of the samples in this file

const Samples::List WIDGETS({
    {"Samples/Portraits", [] { Show("Samples/Portraits", FillPortraits); }, "veteran"},
    {"Samples/Tasks", [] { Show("Samples/Tasks", FillTasks); }, "veteran"},
    {"Popup/Common/CommonDiplomacyUI", [] { Show("Popup/Common/CommonDiplomacyUI", FillDiplomacy); }, "veteran"},
    {"Popup/Common/CommonBuildingStateUI", StateOf(BuildingType::Laboratory), "veteran"},
    {"Popup/Common/CommonBuildingStateUI.Castle", StateOf(BuildingType::Castle), "veteran"},
    {"Popup/Common/CommonBuildingStateUI.Busy", StateOf(BuildingType::Mine), "veteran"},
});
} // namespace
