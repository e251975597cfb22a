#pragma once
// A small town with small tables, for the tests of heroes, their items and their requests. It is holding 11 of user 1,
// with a castle on land 0, barracks on land 1, and no hero yet.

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
    // Adds a hero of level 1 with full hit points. `skills` has the skill IDs for slots 0, 1 and so on. Slots 4 and 5
    // are for the hero's properties, which the tables also list as skills.
    MutablePtr<TerritoryHeroData> Hire(int64_t hiredID, int heroID = 2, const std::vector<int>& skills = {});
    // In `masterAndOthers` the first ID is the commander's. The others take the positions from 0 on.
    MutablePtr<HeroCorpsData> FormCorps(int64_t corpsID, int flagID, const std::vector<int64_t>& masterAndOthers);
    void Dispatch(int64_t dispatchID, int64_t hiredID, int64_t targetID, int64_t corpsID = -1, bool isMaster = false);
    static MutablePtr<ActionData> March(int64_t hiredID,
                                        GLEnum::KingdomActionType type = GLEnum::KingdomActionType::Attack);
    void Boost(GLEnum::ShopItemType type, double count);
    // Adds an item that the player owns, in this slot of this store.
    Ptr<ITerritoryHeroItemData> Put(int64_t gainedID, int itemID, GLEnum::ItemStoreType store, int slotID,
                                    TerritoryHeroData* hero = nullptr, int count = 1);

    static std::vector<int64_t> IDs(const TerritoryData::HeroList& heroes);
    // The town's events since the last call, such as "count heroes".
    std::string Heard() { return std::exchange(m_Heard, ""); }

    MutablePtr<TerritoryData> m_Town;

private:
    std::string m_Heard;
};
