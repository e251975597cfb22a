// Heroes, their items and their corps. They are stored in their home holding, even while they are away.
#pragma once

#include "LocalServer/State/Record.h"
#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Data/GLEnum/Shop.h"

#include <array>

namespace LocalServer
{
// A piece of equipment, or a stack of one kind of item.
struct Item
{
    int64_t ID = NONE;
    int ItemID = 0;
    int Count = 1;
    int Enchant = 0;
    ItemStoreType Store = ItemStoreType::Storage;
    int Slot = 0;
    bool IsSeen = false;
    RECORD(Item, ID, ItemID, Count, Enchant, Store, Slot, IsSeen)
};

// The skills from this slot on are the hero's properties. On the screen, a property is called a "talent".
inline constexpr int FIRST_PROPERTY = 4;

struct Skill
{
    int64_t ID = NONE;
    int SkillID = 0;
    int Slot = 0;
    int OpensAtLevel = 1;
    DateTime Learned;
    RECORD(Skill, ID, SkillID, Slot, OpensAtLevel, Learned)
};

// The kinds up to Training are posts in the home holding.
NAMED_ENUM(PostKind, Idle, Building, PatrolMaster, Patrol, Training, March, Guest, Base, Exploration);

// Where a hero is posted. Governing a holding is an office, not a post: see `Holding::GovernorID`.
struct Post
{
    bool IsAtHome() const { return Kind <= PostKind::Training; }
    bool IsIn(int64_t baseID) const { return Kind == PostKind::Base && Target == baseID; }

    PostKind Kind = PostKind::Idle;
    // Depends on the kind: the index of a building's slot, the ID of a march or an exploration, or the ID of the
    // holding where the hero is a guest or part of an army base's garrison.
    int64_t Target = NONE;
    // The start of the post. It can be in the future: until then, the town's reports ignore the hero.
    DateTime Since;
    RECORD(Post, Kind, Target, Since)
};

// Keep this order. The client adds up weighted stats in the same order, so both sums are rounded alike.
NAMED_ENUM(Stat, Strength, Intelligence, Dexterity, Condition, Charm, Luck, Leadership, Statesmanship);
inline constexpr int STAT_COUNT = 8;
using Stats = std::array<int, STAT_COUNT>;

struct Hero
{
    // `ID` is "HiredID" in requests and replies. `HeroID` is the ID in the table of all heroes.
    int64_t ID = NONE;
    int HeroID = 0;
    HeroSectionType Section = HeroSectionType::Temple;
    DateTime Hired;
    int Level = 1;
    // Counted from the start of the current level.
    int64_t Experience = 0;
    Stats Plus{};
    int HitPoints = 0;
    bool IsExperienceLocked = false;
    bool IsLocked = false;
    bool MayEvolve = false;
    std::vector<Skill> Skills;
    // What the hero wears, and what the hero carries.
    std::vector<Item> Items;
    LocalServer::Units Units;
    LocalServer::Post Post;
    RECORD(Hero, ID, HeroID, Section, Hired, Level, Experience, Plus, HitPoints, IsExperienceLocked, IsLocked,
           MayEvolve, Skills, Items, Units, Post)
};

// A disbanded corps is kept without a master, since its flag stays reserved for a while.
struct Corps
{
    bool Has(int64_t hiredID) const;

    int64_t ID = NONE;
    int64_t MasterID = NONE;
    int Flag = 0;
    HeroFormation Formation = HeroFormation::NoFormation;
    DateTime Assigned;
    // The `Hero::ID` of the hero in each position. The master has no position.
    std::map<int, int64_t> Positions;
    RECORD(Corps, ID, MasterID, Flag, Formation, Assigned, Positions)
};

// A hero has reached a level that opens a skill, and the player has not been told yet.
struct SkillNotice
{
    int HeroID = 0;
    int Level = 0;
    RECORD(SkillNotice, HeroID, Level)
};
} // namespace LocalServer
