#pragma once
// A small town with small tables, for the tests of heroes, their items and their requests. The town's holding ID is 11,
// and its owner's user ID is 1. It has a castle on land 0 and barracks on land 1, but no heroes.

#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

#include <gmock/gmock.h>

struct ActionData;

class HeroesTown
{
protected:
    static constexpr DateTime NOON{int64_t(739'000) * TimeSpan::TICKS_PER_DAY + 12 * TimeSpan::TICKS_PER_HOUR};

    HeroesTown();

    static UserInfoData& Lord() { return EditUser(); }
    // Adds a hero of level 1 with full hit points. `skills` has the skill IDs for slots 0, 1 and so on. The slots
    // from 4 on are for the hero's properties, which the tables also list as skills.
    MutablePtr<TerritoryHeroData> Hire(int64_t hiredID, int heroID = 2, const std::vector<int>& skills = {});
    // `masterAndOthers` has the commander's ID, and then the IDs of the heroes at positions 0, 1 and so on.
    MutablePtr<HeroCorpsData> FormCorps(int64_t corpsID, int flagID, const std::vector<int64_t>& masterAndOthers);
    void Dispatch(int64_t dispatchID, int64_t hiredID, int64_t targetID, int64_t corpsID = -1, bool isMaster = false);
    static MutablePtr<ActionData> March(int64_t hiredID,
                                        GLEnum::KingdomActionType type = GLEnum::KingdomActionType::Attack);
    void Boost(GLEnum::ShopItemType type, double count);
    // Gives the player a new item, in this slot of the storage, or of the hero's inventory or equipment.
    Ptr<ITerritoryHeroItemData> Put(int64_t gainedID, int itemID, GLEnum::ItemStoreType store, int slotID,
                                    TerritoryHeroData* hero = nullptr, int count = 1);

    static std::vector<int64_t> IDs(const TerritoryData::HeroList& heroes);
    // The names of the events that the town has raised since the last call, separated by spaces.
    std::string Heard() { return std::exchange(m_Heard, ""); }

    MutablePtr<TerritoryData> m_Town;

private:
    std::string m_Heard;
};
