#pragma once
// Applies parts of replies to a holding, and raises its events.
//
// Each function reads everything that it needs before it changes anything. If several functions read the same reply,
// try them out with `Rehearse` first.
//
// ReplyReading.h says what a missing value means.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum.h"

#include <functional>

class Json;
class TerritoryData;
struct KingdomActionReqData;
struct TerritoryHeroData;
struct TerritorySimpleData;
struct UserInfoData;

class TerritoryDataExtractor
{
public:
    // An extractor that is constructed without a holding reads each reply into the current holding.
    TerritoryDataExtractor() = default;
    explicit TerritoryDataExtractor(MutablePtr<TerritoryData> holding) : m_Holding(std::move(holding)) {}

    // Tries the steps out on an empty holding, so that a broken reply throws before anything has changed. Afterwards,
    // the caller runs the same steps on the real holding. The steps must make all their changes through the extractor
    // that they are given.
    static void Rehearse(const std::function<void(const TerritoryDataExtractor&)>& steps);

    Edit<TerritoryData> GetCurrTerritoryData() const;
    // The player's data, or an empty record while `Rehearse` tries the steps out.
    UserInfoData& User() const;

    // ---- The holding's kingdom, and the wait for a new shield

    void ExtractTerritoryKingdomData(const Json& reply) const;
    void ExtractRestrictStartTimeData(const Json& reply) const;

    // ---- The shrine's advertising message and the number of villages

    void ExtractPromotionData(const Json& reply) const;
    void ExtractKingdomVilCurrCountData(const Json& reply) const;

    // ---- Buildings, research and the limit of hired heroes

    void TerritoryBuildingStatusChanged() const;
    void ExtractLandData(GLEnum::TerritoryLandIndex landID, const Json& reply) const;
    // Called when a building was demolished, or its first construction cancelled.
    void RemoveLandData(GLEnum::TerritoryLandIndex landID) const;
    void ExtractHiringHeroLineData(const Json& reply) const;
    void ExtractTechResearchData(int techType, const Json& reply) const;

    // ---- Unit counts and drills

    void ExtractArmUnitData(const Json& reply) const;
    void ExtractArmUnitInjuredData(const Json& reply) const;
    void ExtractTerritoryTotaArmUnitList(const Json& reply) const;
    void ExtractArmUnitDrillData(int unitType, const Json& reply) const;
    void ExtractCancelArmUnitDrillData(int unitType, const Json& reply) const;
    void ExtractReduceArmUnitDrillData(int unitType, const Json& reply) const;
    void SetDeleteArmUnit(GLEnum::ArmUnitDeleteType from, int unitType, int64_t count) const;
    // Removes the units that the heroes of this march lose on the way to an army base.
    static void ExtractReduceHeroArmUnitData(const Json& reply, const KingdomActionReqData& march);

    // ---- Resources, and gold from trade

    void ExtractResourceData(const Json& reply) const;
    void ExtractTotalTradeGoldCountData(const Json& reply) const;
    // Adds the gold of one trade.
    void CalculatorTotalTradeGoldData(const Json& reply) const;

    // ---- Hired heroes and corps

    void ExtractTerritoryHeroList(const Json& reply) const;
    void HireTerritoryHero(int heroID, const Json& reply) const;
    void HireLordHero(const Json& reply) const;
    void ExtractDispatchHeroList(const Json& reply) const;
    // Updates the heroes' shrine explorations if the reply has a list of them. Raises no event.
    void ExtractWaitingExplorers(const Json& reply) const;
    void ExtractHeroHealingDataList(const Json& reply) const;
    // Does nothing if the reply has no list of corps, or if the master and the members of each corps are
    // the same as before. Otherwise raises `HeroCorpsDataUpdateCallBack`.
    void ExtractHeroCorpsList(const Json& reply) const;
    void ExtractArmyBaseHeroList(const Json& reply) const;
    // Also adds the army bases to the summary.
    void ExtractArmyBaseHeroList(const Json& reply, TerritorySimpleData& summary) const;

    // ---- Heroes for hire in the temple

    void ExtractTempleHeroList(const Json& reply) const;
    void ExtractTempleHero(int formerHeroID, const Json& reply) const;
    void ExtractTempleHeroUpdateCount(const Json& reply) const;

    // ---- Neighbours and trade

    void ExtractNeighborDataList(const Json& reply) const;
    void ExtractNeighborPreferDataList(const Json& reply) const;
    void ExtractNeighborTradeDataList(const Json& reply) const;
    void ExtractNeighborTaxDataList(const Json& reply) const;
    // Page 0 replaces the list; other pages are added to it.
    void ExtractTradePromotionDataList(int64_t pageIndex, const Json& reply) const;
    void ExtractTradeStatusDataList(const Json& reply) const;

    // ---- Shop items in use

    void ExtractItemUsingDataListOnly(const Json& reply) const;
    // Reads the list of shop items in use, and the list of hidden shop items.
    void ExtractItemUsingDataList(const Json& reply) const;

    // ---- Heroes' items and the warehouse
    // Reading heroes' items raises no event.

    void ExtractHeroGainedItemDataList(const Json& reply) const;
    // Calls `ExtractHeroGainedItemDataList` and `ExtractTerritoryStorageDataList`.
    void ExtractHeroItemDataList(const Json& reply) const;
    void ExtractTerritoryStorageDataList(const Json& reply) const;
    // Both do nothing if `hero` is null.
    void ExtractUpdateHeroItemDataList(const Ptr<TerritoryHeroData>& hero, const Json& reply) const;
    void ExtractUpdateHeroInvenItemDataList(const Ptr<TerritoryHeroData>& hero, const Json& reply) const;

    // ---- Device notifications of finished tasks

    // `id` is the land, the technology or the unit type.
    void SetNotifyTimer(GLEnum::CompleteType type, int id) const;
    // Removes the notification of the task that had this start time and duration. If the reply contains the end time of
    // a task, adds a notification for it.
    void ResetNotifyTimer(GLEnum::CompleteType type, DateTime startTime, int64_t reqTime, const Json& reply) const;

private:
    using Reader = void (*)(const Json&, TerritoryData&);

    bool IsRehearsal() const { return bool(m_BlankUser); }
    // Makes the change on an empty holding first, and then on the real one. So a broken reply throws before it changes
    // anything.
    void Change(const std::function<void(TerritoryData&)>& change) const;
    // Reads this list from the reply. If the server has refused the request and sent no list, returns false and changes
    // nothing.
    bool Replace(const Json& reply, std::string_view list, Reader read) const;
    // Returns the hero. During a trial run (see `Rehearse`), returns a copy, so that the real hero stays unchanged.
    Edit<TerritoryHeroData> Changeable(const Ptr<TerritoryHeroData>& hero) const;

    MutablePtr<TerritoryData> m_Holding;
    MutablePtr<UserInfoData> m_BlankUser;
};
