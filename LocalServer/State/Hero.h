// Heroes, their items and their corps. They lie in their home holding, also while they are away.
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

// The slots from here on hold properties.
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

// Up to Training the hero is at home.
NAMED_ENUM(PostKind, Idle, Building, PatrolMaster, Patrol, Training, March, Guest, Base, Exploration);

// Where a hero is. Governing is an office and no post: see Holding::GovernorID.
struct Post
{
    bool IsAtHome() const { return Kind <= PostKind::Training; }
    bool IsIn(int64_t baseID) const { return Kind == PostKind::Base && Target == baseID; }

    PostKind Kind = PostKind::Idle;
    // The slot of a building; the ID of a march or an exploration; the holding of a guest or of an army base.
    int64_t Target = NONE;
    // At a post in a town it is when he begins to count for the reports, which may still lie ahead.
    DateTime Since;
    RECORD(Post, Kind, Target, Since)
};

// In the order of the wire and of every weighted sum.
NAMED_ENUM(Stat, Strength, Intelligence, Dexterity, Condition, Charm, Luck, Leadership, Statesmanship);
inline constexpr int STAT_COUNT = 8;
using Stats = std::array<int, STAT_COUNT>;

struct Hero
{
    // "HiredID" on the wire; HeroID is his row in the table.
    int64_t ID = NONE;
    int HeroID = 0;
    HeroSectionType Section = HeroSectionType::Temple;
    DateTime Hired;
    int Level = 1;
    // Within his level.
    int64_t Experience = 0;
    Stats Plus{};
    int HitPoints = 0;
    bool IsExperienceLocked = false;
    bool IsLocked = false;
    bool MayEvolve = false;
    std::vector<Skill> Skills;
    // What he wears and what he carries.
    std::vector<Item> Items;
    LocalServer::Units Units;
    LocalServer::Post Post;
    RECORD(Hero, ID, HeroID, Section, Hired, Level, Experience, Plus, HitPoints, IsExperienceLocked, IsLocked,
           MayEvolve, Skills, Items, Units, Post)
};

// A disbanded one stays, without a master, since it keeps its flag for a while.
struct Corps
{
    bool Has(int64_t hiredID) const;

    int64_t ID = NONE;
    int64_t MasterID = NONE;
    int Flag = 0;
    HeroFormation Formation = HeroFormation::NoFormation;
    DateTime Assigned;
    // Hired IDs by position. The master has none.
    std::map<int, int64_t> Positions;
    RECORD(Corps, ID, MasterID, Flag, Formation, Assigned, Positions)
};

// A level has opened a skill, and the player has not been told yet.
struct SkillNotice
{
    int HeroID = 0;
    int Level = 0;
    RECORD(SkillNotice, HeroID, Level)
};
} // namespace LocalServer
