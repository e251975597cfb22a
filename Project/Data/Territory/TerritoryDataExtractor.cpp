#include "Project/Data/Territory/TerritoryDataExtractor.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomDataSerializer.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Territory/HoldingKeys.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

using namespace TerritoryDataSerializer;
using GLEnum::BuildingStatus;

namespace
{
void Simplify(TimedTask& task)
{
    if (!task.IsRunning())
        task.m_Status = BuildingStatus::Completed;
}

// The holding's task with this key. If there is none, a new one is added, which isn't running until the reply says so.
template <class Task>
Task& TaskOf(const TerritoryData& holding, Store<int, Task>& tasks, int key)
{
    if (const Edit<Task> known = tasks.Get(key))
        return *known;
    const auto task = MakePtr<Task>();
    task->m_TerritoryData = holding.Link();
    task->m_Status = BuildingStatus::Completed;
    tasks.Set(key, task);
    return *task;
}

// Reads the reply into the drill of this unit type. If there is no such drill, nothing changes, but a broken reply
// still throws.
void ReadDrill(const Json& reply, TerritoryData& holding, int unitType)
{
    const Ptr<ArmUnitDrillData> known = holding.GetArmUnitDrillData(unitType);
    const Edit<ArmUnitDrillData> drill = known ? known : MakePtr<ArmUnitDrillData>();
    HoldingKeys(reply).ReadDrill(*drill);
    Simplify(*drill);
}

void ReadUnitTotal(const Json& reply, TerritoryData& holding, int unitType)
{
    if (Tells(reply, "TotalUnitCount"))
        holding.UpdateTotalArmUnitDataCount(unitType, reply.GetLong("TotalUnitCount"));
}

template <class Land, class Read>
Store<int64_t, Land> WithLands(Store<int64_t, Land> lands, const Json& reply, std::string_view list, Read read)
{
    for (const Json& row : reply.GetList(list))
    {
        const Ptr<Land> land = read(row);
        lands.Add(land->m_TerritoryID, land, list);
    }
    return lands;
}

void ReadNeighbors(const Json& reply, TerritoryData& holding)
{
    holding.m_NeighborLandDataDict = WithLands<NeighborLandData>(
        {}, reply, "NeighborList",
        [](const Json& row) { return KingdomDataSerializer::DoJsonDeserializeNeighborKingdomLandData(row, true); });
}
} // namespace

TerritoryDataExtractor& DM::TerritoryDataExtractor() const
{
    return App().Single<::TerritoryDataExtractor>();
}

void TerritoryDataExtractor::Rehearse(const std::function<void(const TerritoryDataExtractor&)>& steps)
{
    TerritoryDataExtractor blank(MakePtr<TerritoryData>());
    blank.m_BlankUser = MakePtr<UserInfoData>();
    steps(blank);
}

Edit<TerritoryData> TerritoryDataExtractor::GetCurrTerritoryData() const
{
    if (m_Holding)
        return m_Holding;
    const Ptr<TerritoryData> current = User().CurrTerritoryData();
    return current ? current : MakePtr<TerritoryData>();
}

UserInfoData& TerritoryDataExtractor::User() const
{
    return IsRehearsal() ? *m_BlankUser : EditUser();
}

void TerritoryDataExtractor::Change(const std::function<void(TerritoryData&)>& change) const
{
    if (!IsRehearsal())
        change(*MakePtr<TerritoryData>());
    change(*GetCurrTerritoryData());
}

bool TerritoryDataExtractor::Replace(const Json& reply, std::string_view list, Reader read) const
{
    if (Tells(reply, list))
        read(reply, *GetCurrTerritoryData());
    return Tells(reply, list);
}

// ---- The holding's kingdom, and the wait for a new shield

void TerritoryDataExtractor::ExtractTerritoryKingdomData(const Json& reply) const
{
    Change([&](TerritoryData& holding) { HoldingKeys(reply).ReadPlace(holding); });
    const Ptr<TerritoryData> holding = GetCurrTerritoryData();
    const Edit<KingdomLandData> land = holding->LandOnMap();
    if (!land)
        return;
    land->m_Kingdom.m_WorldID = holding->m_WorldID;
    land->m_Kingdom.m_WorldAddress = holding->m_WorldAddress;
    land->m_Kingdom.m_KingdomID = holding->m_KingdomID;
    land->m_Kingdom.m_KingdomAddress = holding->m_KingdomAddress;
    land->m_Kingdom.m_KingdomTaxRate = holding->m_KingdomTaxRate;
    land->m_Kingdom.m_KingdomNotice = holding->m_KingdomNotice;
    land->m_LandIndex = holding->m_KingdomLandID;
    land->m_AddrX = holding->m_KingdomLandAddrX;
    land->m_AddrY = holding->m_KingdomLandAddrY;
}

void TerritoryDataExtractor::ExtractRestrictStartTimeData(const Json& reply) const
{
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    HoldingKeys(reply).Read("RestrictStartTime", holding->m_RestrictStartTime);
    if (const Edit<KingdomLandData> land = holding->LandOnMap())
        land->m_RestrictStartTime = holding->m_RestrictStartTime;
}

// ---- The shrine's advertising message and the number of villages

void TerritoryDataExtractor::ExtractPromotionData(const Json& reply) const
{
    const Edit<PromotionData> stored = GetCurrTerritoryData()->m_PromotionData;
    PromotionData promotion = *stored;
    const HoldingKeys keys(reply);
    keys.Read("KingdomMessage", promotion.m_KingdomMessage);
    keys.Read("PromotionStartTime", promotion.m_PromotionStartTime);
    keys.Read("DurationTime", promotion.m_DurationTime);
    keys.Read("EmptyTerrCount", promotion.m_EmptyTerrCount);
    keys.Read("OccupyTerrCount", promotion.m_OccupyTerrCount);
    keys.Read("OccupyGarrisonCount", promotion.m_OccupyGarrisonCount);
    keys.Read("OccupyUserCount", promotion.m_OccupyUserCount);
    *stored = promotion;
}

void TerritoryDataExtractor::ExtractKingdomVilCurrCountData(const Json& reply) const
{
    HoldingKeys(reply).Read("KingdomVilCurrCount", GetCurrTerritoryData()->m_VilCount);
}

// ---- Buildings, research and the limit of hired heroes

void TerritoryDataExtractor::TerritoryBuildingStatusChanged() const
{
    GetCurrTerritoryData()->TerritoryBuildingStatusChangedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractLandData(GLEnum::TerritoryLandIndex landID, const Json& reply) const
{
    const Edit<TerritoryLandData> land = GetCurrTerritoryData()->m_LandDataDict.Get(landID);
    TerritoryLandData read = land ? *land : TerritoryLandData();
    HoldingKeys(reply).ReadConstruction(read);
    if (land)
        *land = read;
}

void TerritoryDataExtractor::RemoveLandData(GLEnum::TerritoryLandIndex landID) const
{
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    const Edit<TerritoryLandData> land = holding->m_LandDataDict.Get(landID);
    if (!land)
        return;
    const bool wasTrainingHall = land->Holds(GLEnum::BuildingType::TrainingHero);
    const bool hadHero = land->m_HiredID != -1;
    if (wasTrainingHall)
        holding->RemoveTrainingHero();
    holding->RemoveHeroLandData(landID);
    land->m_BuildingData = nullptr;
    land->m_BuildingLevel = 0;
    land->m_Status = BuildingStatus::Destroy;
    land->m_IsRuinShown = false;
    if (wasTrainingHall || hadHero)
        holding->HeroDataUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractHiringHeroLineData(const Json& reply) const
{
    // Only some servers send this limit after a march.
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    holding->m_HiringHeroLineCount = reply.GetInt("HiringHeroLineCount", holding->m_HiringHeroLineCount);
}

void TerritoryDataExtractor::ExtractTechResearchData(int techType, const Json& reply) const
{
    const Ptr<TechnologyData> tech = DM::Inst().GetTechData(techType);
    Change(
        [&](TerritoryData& holding)
        {
            if (Tells(reply, "TechLevel"))
                holding.SetTechnologyLevel(techType, reply.GetInt("TechLevel"));
            if (!tech || !Tells(reply, "ResearchStatus"))
                return;
            TechResearchData& research = TaskOf(holding, holding.m_ResearchDataDict, techType);
            research.m_TechData = tech;
            HoldingKeys(reply).ReadResearch(research);
            Simplify(research);
        });
}

// ---- Unit counts and drills

void TerritoryDataExtractor::ExtractArmUnitData(const Json& reply) const
{
    if (Replace(reply, "ArmUnitList", JsonDeserializeArmUnitData))
        GetCurrTerritoryData()->ArmUnitCountUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractArmUnitInjuredData(const Json& reply) const
{
    if (Replace(reply, "ArmUnitInjuredList", JsonDeserializeArmUnitInjuredData))
        GetCurrTerritoryData()->ArmUnitCountUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractTerritoryTotaArmUnitList(const Json& reply) const
{
    if (Replace(reply, "TotalArmUnitList", JsonDeserializeTotalArmUnitData))
        GetCurrTerritoryData()->ArmUnitCountUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractArmUnitDrillData(int unitType, const Json& reply) const
{
    const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(unitType);
    Change(
        [&](TerritoryData& holding)
        {
            if (unit && Tells(reply, "DrillStatus"))
                TaskOf(holding, holding.m_ArmUnitDrillDict, unitType).m_UnitData = unit;
            ReadDrill(reply, holding, unitType);
            if (Tells(reply, "UnitCount"))
                holding.SetArmUnitCount(unitType, reply.GetLong("UnitCount"));
            ReadUnitTotal(reply, holding, unitType);
            holding.ArmUnitCountUpdatedCallBack.Raise();
        });
}

void TerritoryDataExtractor::ExtractCancelArmUnitDrillData(int unitType, const Json& reply) const
{
    Change(
        [&](TerritoryData& holding)
        {
            ReadDrill(reply, holding, unitType);
            ReadUnitTotal(reply, holding, unitType);
            holding.ArmUnitCountUpdatedCallBack.Raise();
        });
}

void TerritoryDataExtractor::ExtractReduceArmUnitDrillData(int unitType, const Json& reply) const
{
    Change([&](TerritoryData& holding) { ReadDrill(reply, holding, unitType); });
}

void TerritoryDataExtractor::SetDeleteArmUnit(GLEnum::ArmUnitDeleteType from, int unitType, int64_t count) const
{
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    if (from == GLEnum::ArmUnitDeleteType::TerritoryUnit)
        holding->AddArmUnitCount(unitType, -count);
    else if (from == GLEnum::ArmUnitDeleteType::InjuredUnit)
        holding->AddArmUnitInjuredCount(unitType, -count);
    holding->ArmUnitCountUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractReduceHeroArmUnitData(const Json& reply, const KingdomActionReqData& march)
{
    const double remaining = reply.GetDouble("DecreasePoint", 1);
    for (const Edit<TerritoryHeroData> hero : march.HeroList())
        for (const int type : hero->GetArmUnitTypeList())
            hero->SetArmUnitCount(type, ToLong(std::floor(remaining * double(hero->GetArmUnitCount(type)))));
}

// ---- Resources, and gold from trade

void TerritoryDataExtractor::ExtractResourceData(const Json& reply) const
{
    Change(
        [&](TerritoryData& holding)
        {
            HoldingKeys(reply).ReadStocks(holding);
            holding.ResCountUpdatedCallBack.Raise();
            holding.GoodsCountUpdatedCallBack.Raise();
        });
}

void TerritoryDataExtractor::ExtractTotalTradeGoldCountData(const Json& reply) const
{
    HoldingKeys(reply).Read("TotalTradeGoldCount", GetCurrTerritoryData()->m_TotalTradeGoldCount);
}

void TerritoryDataExtractor::CalculatorTotalTradeGoldData(const Json& reply) const
{
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    holding->m_TotalTradeGoldCount =
        ToLong(double(holding->m_TotalTradeGoldCount) + std::floor(reply.GetDouble("TradeGoldCount")));
}

// ---- Hired heroes and corps

void TerritoryDataExtractor::ExtractTerritoryHeroList(const Json& reply) const
{
    if (!Replace(reply, "HeroList", JsonDeserializeTerritoryHeroData))
        return;
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    holding->HeroCountUpdatedCallBack.Raise();
    holding->ArmUnitCountUpdatedCallBack.Raise();
    holding->HeroDataUpdatedCallBack.Raise();
    holding->SetLordHeroHiredID(holding->m_LordHeroHiredID);
}

void TerritoryDataExtractor::HireTerritoryHero(int heroID, const Json& reply) const
{
    const Ptr<TerritoryHeroData> hero = JsonDeserializeHiredHero(reply, heroID, User().m_UserID);
    if (!hero)
        return;
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    holding->AddHeroData(hero);
    holding->HeroCountUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::HireLordHero(const Json& reply) const
{
    if (!reply.Has("LordHeroHiredID"))
        return;
    const int64_t hiredID = reply.GetLong("LordHeroHiredID");
    const DateTime since = GetTime(reply, "DeployTime");
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    HoldingKeys(reply).Read("LordHeroUpdateTime", holding->m_LordHeroUpdateTime);
    holding->SetLordHeroHiredID(hiredID);
    holding->SetLordLandData(hiredID, since);
}

void TerritoryDataExtractor::ExtractDispatchHeroList(const Json& reply) const
{
    if (Replace(reply, "HeroDispatchList", JsonDeserializeDispatchHeroData))
        GetCurrTerritoryData()->DispatchDataUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractWaitingExplorers(const Json& reply) const
{
    if (!reply.Has("HeroShrineExpList"))
        return;
    Change(
        [&](TerritoryData& holding)
        {
            const auto known = holding.m_HeroShrineExpDataDict;
            JsonDeserializeHeroShrineExpData(reply, holding);
            // Keep the old record of an exploration that has begun, since the game needs it to claim the reward.
            // Drop the record only if the shrine was lost: then the reply lacks the exploration long before its end.
            const DateTime soon = TimeMgr().ServerTime().AddMinutes(1);
            for (const auto& [id, explorer] : known)
                if (explorer->m_ExplorationStatus != GLEnum::ExplorationStatus::Ready &&
                    (holding.m_HeroShrineExpDataDict.Contains(id) || explorer->m_EndTime < soon))
                    holding.m_HeroShrineExpDataDict.Set(id, explorer);
        });
}

void TerritoryDataExtractor::ExtractHeroHealingDataList(const Json& reply) const
{
    if (Replace(reply, "HeroHealingList", JsonDeserializeHeroHealingData))
        GetCurrTerritoryData()->HeroHealingDataUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractHeroCorpsList(const Json& reply) const
{
    if (!reply.Has("HeroCorpsList"))
        return;
    const auto told = MakePtr<TerritoryData>();
    JsonDeserializeTerritoryHeroCorpsData(reply, *told);
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    const auto isSame = [](const Ptr<HeroCorpsData>& a, const Ptr<HeroCorpsData>& b) { return a->Equals(*b); };
    // Raise the event only after a real change, since it resets a march that the player is preparing.
    if (std::ranges::is_permutation(told->m_HeroCorpsDataDict.Values(), holding->m_HeroCorpsDataDict.Values(), isSame))
        return;
    holding->m_HeroCorpsDataDict = told->m_HeroCorpsDataDict;
    holding->HeroCorpsDataUpdateCallBack.Raise();
}

void TerritoryDataExtractor::ExtractArmyBaseHeroList(const Json& reply) const
{
    Replace(reply, "ArmyBaseHeroInfoList", JsonDeserializeArmyBaseHeroData);
}

void TerritoryDataExtractor::ExtractArmyBaseHeroList(const Json& reply, TerritorySimpleData& summary) const
{
    JsonDeserializeArmyBaseHeroData(reply, *GetCurrTerritoryData(), summary);
}

// ---- Heroes for hire in the temple

void TerritoryDataExtractor::ExtractTempleHeroList(const Json& reply) const
{
    if (!Tells(reply, "TempleHeroList"))
        return;
    std::vector<Ptr<HeroUnitData>> offered;
    for (const Json& id : reply.GetList("TempleHeroList"))
        if (const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(id.AsInt()))
            offered.push_back(hero);
    User().ExtractTempleHeroUpdateTimeData(reply);
    GetCurrTerritoryData()->SetTempleHeroList(std::move(offered));
}

void TerritoryDataExtractor::ExtractTempleHero(int formerHeroID, const Json& reply) const
{
    if (const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(reply.GetInt("TempleHero", -1)))
        GetCurrTerritoryData()->SetTempleHeroData(DM::Inst().GetHeroUnitData(formerHeroID), hero);
}

void TerritoryDataExtractor::ExtractTempleHeroUpdateCount(const Json& reply) const
{
    if (Tells(reply, "TempleHeroUpdateCount"))
        GetCurrTerritoryData()->SetTempleFreeUpdateCount(reply.GetInt("TempleHeroUpdateCount"));
}

// ---- Neighbours and trade

void TerritoryDataExtractor::ExtractNeighborDataList(const Json& reply) const
{
    Change(
        [&](TerritoryData& holding)
        {
            ReadNeighbors(reply, holding);
            JsonDeserializeTradeData(reply, holding);
            holding.NeighborDataUpdatedCallBack.Raise();
            holding.NeighborTradeDataUpdatedCallBack.Raise();
        });
    if (!IsRehearsal())
        NoteFreshTrade();
}

void TerritoryDataExtractor::ExtractNeighborPreferDataList(const Json& reply) const
{
    Change(
        [&](TerritoryData& holding)
        {
            for (const Json& row : reply.GetList("NeighborPreferList"))
            {
                const int points = row.GetInt("PreferPoint");
                if (const Ptr<NeighborLandData> neighbor =
                        holding.m_NeighborLandDataDict.Get(row.GetLong("TerritoryID")))
                    Edit(neighbor)->m_PreferPoint = points;
            }
            holding.NeighborDataUpdatedCallBack.Raise();
        });
}

void TerritoryDataExtractor::ExtractNeighborTradeDataList(const Json& reply) const
{
    if (!Replace(reply, "TradeList", JsonDeserializeTradeData) || IsRehearsal())
        return;
    NoteFreshTrade();
    GetCurrTerritoryData()->NeighborTradeDataUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractNeighborTaxDataList(const Json& reply) const
{
    if (!Tells(reply, "TradeTaxList"))
        return;
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    holding->m_NeighborTaxLandDataDict = WithLands<NeighborTaxLandData>(
        {}, reply, "TradeTaxList", KingdomDataSerializer::DoJsonDeserializeNeighborTaxKingdomLandData);
    holding->NeighborTaxDataUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractTradePromotionDataList(int64_t pageIndex, const Json& reply) const
{
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    Store<int64_t, TradePromotionData>& promotions = holding->m_TradePromotionDataDict;
    promotions = WithLands(pageIndex == 0 ? Store<int64_t, TradePromotionData>() : promotions, reply,
                           "TradePromotionList", KingdomDataSerializer::DoJsonDeserializeTradePromotionData);
}

void TerritoryDataExtractor::ExtractTradeStatusDataList(const Json& reply) const
{
    GetCurrTerritoryData()->m_TradeStatusDataDict = WithLands<TradeStatusData>(
        {}, reply, "TradeStatusList", KingdomDataSerializer::DoJsonDeserializeTradeStatusData);
}

// ---- Shop items in use

void TerritoryDataExtractor::ExtractItemUsingDataListOnly(const Json& reply) const
{
    if (!Replace(reply, "ItemUsingList", JsonDeserializeItemUsingData))
        return;
    const Edit<TerritoryData> holding = GetCurrTerritoryData();
    // This reply has no key for the flag, so compute it from the shop items in use.
    holding->m_AutoTradeFlag = holding->GetItemUsingCount(GLEnum::ShopItemType::AutoTrade) > 0;
    holding->ItemUsingDataUpdatedCallBack.Raise();
}

void TerritoryDataExtractor::ExtractItemUsingDataList(const Json& reply) const
{
    Rehearse([&](const TerritoryDataExtractor& blank) { blank.ExtractItemUsingDataListOnly(reply); });
    Replace(reply, "ItemHideList", JsonDeserializeItemHideData);
    ExtractItemUsingDataListOnly(reply);
}

// ---- Heroes' items and the warehouse

void TerritoryDataExtractor::ExtractHeroGainedItemDataList(const Json& reply) const
{
    Replace(reply, "ItemGainedList", JsonDeserializeGainedItemData);
}

void TerritoryDataExtractor::ExtractTerritoryStorageDataList(const Json& reply) const
{
    Replace(reply, "ItemStorageList", JsonDeserializeStorageItemData);
}

void TerritoryDataExtractor::ExtractHeroItemDataList(const Json& reply) const
{
    Rehearse([&](const TerritoryDataExtractor& blank) { blank.ExtractTerritoryStorageDataList(reply); });
    ExtractHeroGainedItemDataList(reply);
    ExtractTerritoryStorageDataList(reply);
}

void TerritoryDataExtractor::ExtractUpdateHeroItemDataList(const Ptr<TerritoryHeroData>& hero, const Json& reply) const
{
    if (!hero)
        return;
    Rehearse([&](const TerritoryDataExtractor& blank) { blank.ExtractUpdateHeroInvenItemDataList(hero, reply); });
    if (Tells(reply, "ItemList"))
        JsonDeserializeTerritoryHeroEquipItemData(reply, *Changeable(hero));
    ExtractUpdateHeroInvenItemDataList(hero, reply);
}

void TerritoryDataExtractor::ExtractUpdateHeroInvenItemDataList(const Ptr<TerritoryHeroData>& hero,
                                                                const Json& reply) const
{
    if (hero && Tells(reply, "InvenList"))
        JsonDeserializeTerritoryHeroInvenItemData(reply, *Changeable(hero));
}

Edit<TerritoryHeroData> TerritoryDataExtractor::Changeable(const Ptr<TerritoryHeroData>& hero) const
{
    return IsRehearsal() ? MakePtr<TerritoryHeroData>(*hero) : hero;
}

// ---- Device notifications of finished tasks

void TerritoryDataExtractor::SetNotifyTimer(GLEnum::CompleteType type, int id) const
{
    const Ptr<TerritoryData> holding = GetCurrTerritoryData();
    const auto schedule = [&](const Ptr<TimedTask>& task, int subject)
    {
        if (task && !IsRehearsal())
            NotifyMgr().SetActionTime(type, subject, holding->m_NameValue, task->m_StartTime, task->m_ReqTime);
    };
    if (type == GLEnum::CompleteType::Research)
        schedule(holding->GetResearchData(id), id);
    else if (type == GLEnum::CompleteType::ArmUnitDrill)
        schedule(holding->GetArmUnitDrillData(id), id);
    else if (const Ptr<TerritoryLandData> land = holding->m_LandDataDict.Get(GLEnum::TerritoryLandIndex(id));
             type == GLEnum::CompleteType::Building && land && land->m_BuildingData)
        schedule(land, int(land->m_BuildingData->m_BuildingType));
}

void TerritoryDataExtractor::ResetNotifyTimer(GLEnum::CompleteType type, DateTime startTime, int64_t reqTime,
                                              const Json& reply) const
{
    // If the reply has an end time, a missing "NotifyVariable" is 0, the type of the barracks.
    const int subject = reply.Has("NotifyEndTime") ? reply.GetInt("NotifyVariable") : -1;
    const std::string holdingName = subject == -1 ? "" : reply.GetString("NotifyTerritoryNameValue");
    const std::string endTime = subject == -1 ? "" : reply.GetString("NotifyEndTime");
    if (IsRehearsal())
        return;
    if (subject == -1)
        NotifyMgr().RemoveActionTime(type, startTime, reqTime);
    else
        NotifyMgr().ResetActionTime(startTime, reqTime, type, subject, holdingName, endTime);
}
