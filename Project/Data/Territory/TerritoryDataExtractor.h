#pragma once
// Applies the pieces of a reply to a holding, and raises its events.
//
// Each operation reads all that it needs before it changes anything; several are rehearsed first. A single
// value that the reply lacks stays as it is. A list that it lacks is empty, unless the reply is a refusal (one of its
// own result codes is not 0): then that list stays too.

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
    // For whichever holding is current at each call. While there is none, replies are read and change nothing.
    TerritoryDataExtractor() = default;
    explicit TerritoryDataExtractor(MutablePtr<TerritoryData> holding) : m_Holding(std::move(holding)) {}

    // Plays the steps on a blank holding, so that a reply which breaks off does so before the current one is touched.
    // They must change nothing but through the extractor that they are given.
    static void Rehearse(const std::function<void(const TerritoryDataExtractor&)>& steps);

    Edit<TerritoryData> GetCurrTerritoryData() const;
    // The player, for the steps that are his; in a rehearsal a blank one.
    UserInfoData& User() const;

    // ---- The kingdom
    void ExtractTerritoryKingdomData(const Json& reply) const;
    void ExtractRestrictStartTimeData(const Json& reply) const;
    void ExtractPromotionData(const Json& reply) const;
    void ExtractKingdomVilCurrCountData(const Json& reply) const;

    // ---- Lands and research
    void TerritoryBuildingStatusChanged() const;
    void ExtractLandData(GLEnum::TerritoryLandIndex landID, const Json& reply) const;
    // After a tear-down, or a first construction that was cancelled.
    void RemoveLandData(GLEnum::TerritoryLandIndex landID) const;
    void ExtractHiringHeroLineData(const Json& reply) const;
    void ExtractTechResearchData(int techType, const Json& reply) const;

    // ---- Units
    void ExtractArmUnitData(const Json& reply) const;
    void ExtractArmUnitInjuredData(const Json& reply) const;
    void ExtractTerritoryTotaArmUnitList(const Json& reply) const;
    void ExtractArmUnitDrillData(int unitType, const Json& reply) const;
    void ExtractCancelArmUnitDrillData(int unitType, const Json& reply) const;
    void ExtractReduceArmUnitDrillData(int unitType, const Json& reply) const;
    void SetDeleteArmUnit(GLEnum::ArmUnitDeleteType from, int unitType, int64_t count) const;
    // The heroes of a march to an army base lose a share of their units.
    static void ExtractReduceHeroArmUnitData(const Json& reply, const KingdomActionReqData& march);

    // ---- Resources
    void ExtractResourceData(const Json& reply) const;
    void ExtractTotalTradeGoldCountData(const Json& reply) const;
    // Adds the gold of one trade.
    void CalculatorTotalTradeGoldData(const Json& reply) const;

    // ---- Heroes and the temple
    void ExtractTerritoryHeroList(const Json& reply) const;
    void HireTerritoryHero(int heroID, const Json& reply) const;
    void HireLordHero(const Json& reply) const;
    void ExtractDispatchHeroList(const Json& reply) const;
    // What has become of the heroes whose party had not set out, if the reply tells. It raises nothing.
    void ExtractWaitingExplorers(const Json& reply) const;
    void ExtractHeroHealingDataList(const Json& reply) const;
    // If the reply tells of them. Its event is raised only when one has other members.
    void ExtractHeroCorpsList(const Json& reply) const;
    void ExtractArmyBaseHeroList(const Json& reply) const;
    // The bases are also added to the summary.
    void ExtractArmyBaseHeroList(const Json& reply, TerritorySimpleData& summary) const;
    void ExtractTempleHeroList(const Json& reply) const;
    void ExtractTempleHero(int formerHeroID, const Json& reply) const;
    void ExtractTempleHeroUpdateCount(const Json& reply) const;

    // ---- Neighbours and trade
    void ExtractNeighborDataList(const Json& reply) const;
    void ExtractNeighborPreferDataList(const Json& reply) const;
    void ExtractNeighborTradeDataList(const Json& reply) const;
    void ExtractNeighborTaxDataList(const Json& reply) const;
    // Page 0 starts the list anew.
    void ExtractTradePromotionDataList(int64_t pageIndex, const Json& reply) const;
    void ExtractTradeStatusDataList(const Json& reply) const;

    // ---- Shop items in use, and heroes' items. The latter raise no event.
    void ExtractItemUsingDataListOnly(const Json& reply) const;
    // With the hidden ones.
    void ExtractItemUsingDataList(const Json& reply) const;
    void ExtractHeroGainedItemDataList(const Json& reply) const;
    // The items, and the warehouse.
    void ExtractHeroItemDataList(const Json& reply) const;
    void ExtractTerritoryStorageDataList(const Json& reply) const;
    // The hero may be none. A rehearsal leaves him alone.
    void ExtractUpdateHeroItemDataList(const Ptr<TerritoryHeroData>& hero, const Json& reply) const;
    void ExtractUpdateHeroInvenItemDataList(const Ptr<TerritoryHeroData>& hero, const Json& reply) const;

    // ---- The device's notice of a finished task
    // `id` is the land, the technology or the unit type.
    void SetNotifyTimer(GLEnum::CompleteType type, int id) const;
    // The task had these times; the reply tells which notice stands in its place, if any.
    void ResetNotifyTimer(GLEnum::CompleteType type, DateTime startTime, int64_t reqTime, const Json& reply) const;

private:
    using Reader = void (*)(const Json&, TerritoryData&);

    bool IsRehearsal() const { return bool(m_BlankUser); }
    // Runs a change on a blank holding, and then on the real one.
    void Change(const std::function<void(TerritoryData&)>& change) const;
    // False when the reply is a refusal without this list.
    bool Replace(const Json& reply, std::string_view list, Reader read) const;
    // In a rehearsal, a copy.
    Edit<TerritoryHeroData> Changeable(const Ptr<TerritoryHeroData>& hero) const;

    MutablePtr<TerritoryData> m_Holding;
    MutablePtr<UserInfoData> m_BlankUser;
};
