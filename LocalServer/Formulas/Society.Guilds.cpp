// The functions of Society.h for guilds and treaties.

#include "LocalServer/Formulas/Society.h"
#include "Engine/Data/JsonRecord.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Realm/Wording.h"

#include <cmath>

namespace LocalServer
{
namespace
{
struct GuildEffectRow
{
    GuildBuffEffectType EffectType = GuildBuffEffectType::None;
    double EffectValue = 0;
    int ShrineCountFlag = 0;
    // The unit type that the effect is for. Only set in the rows of `GuildBuildingRow::EffectArmUnitList`.
    int EffecteeArmUnit = -1;
    OPTIONAL_FIELDS(EffectType, EffectValue, ShrineCountFlag, EffecteeArmUnit)
};

struct GuildLevelRow
{
    int Level = 0;
    std::vector<GuildEffectRow> EffectList, PrimaryEffectList;
    OPTIONAL_FIELDS(Level, EffectList, PrimaryEffectList)
};

struct GuildBuildingRow
{
    int BuildingType = 0;
    GuildBuildingCategory BuildingCategory = GuildBuildingCategory::None;
    std::vector<GuildEffectRow> EffectArmUnitList;
    std::vector<GuildLevelRow> LevelDataList;
    OPTIONAL_FIELDS(BuildingType, BuildingCategory, EffectArmUnitList, LevelDataList)
};

struct GuildBook
{
    explicit GuildBook(CodeTables& tables) : table(tables.Reply(GUILD_CODE_DATA))
    {
        ReadJsonInto(table["GuildBuildingDataList"], buildings);
    }

    Json table;
    std::vector<GuildBuildingRow> buildings;
};

// The level of the building's effects for this member. 0 means that the building has no effect.
int ActiveLevel(const GuildBuildingRow& row, const GuildBuilding& building, const Member* member)
{
    if (row.BuildingCategory == GuildBuildingCategory::Active)
        return member ? CountOf(member->Activated, row.BuildingType) : 0;
    return row.BuildingCategory == GuildBuildingCategory::Passive || building.Term.IsRunning ? building.Level : 0;
}
} // namespace

Guild* GuildOf(const Moment& moment, int64_t lordID)
{
    for (auto& [id, guild] : moment.realm.Guilds)
        if (guild.Members.contains(lordID))
            return &guild;
    return nullptr;
}

Guild* GuildOf(const Seat& seat)
{
    return GuildOf(seat, seat.lord.ID);
}

Guild* GuildAppliedTo(const Moment& moment, int64_t lordID)
{
    for (auto& [id, guild] : moment.realm.Guilds)
        if (const Candidate* candidate = Find(guild.Candidates, lordID); candidate && !candidate->IsInvitation)
            return &guild;
    return nullptr;
}

Guild* GuildAppliedTo(const Seat& seat)
{
    return GuildAppliedTo(seat, seat.lord.ID);
}

bool AreGuildMates(const Moment& moment, int64_t lordID, int64_t otherID)
{
    const Guild* guild = GuildOf(moment, lordID);
    return guild && guild->Members.contains(otherID);
}

bool MayEnter(const Moment& moment, int64_t lordID, const Holding& holding)
{
    return holding.OwnerID == lordID || (holding.IsArmyBase() && AreGuildMates(moment, lordID, holding.OwnerID));
}

int RightsOf(const Guild& guild, int64_t lordID)
{
    const Member* member = Find(guild.Members, lordID);
    return !member ? 0 : lordID == guild.MasterID ? EVERY_RIGHT : member->Rights;
}

bool HasRight(const Guild& guild, int64_t lordID, GuildAuthorityType right)
{
    return RightsOf(guild, lordID) & (1 << int(right));
}

std::string OfficeOf(const Guild* guild, int64_t lordID)
{
    const Member* member = guild ? Find(guild->Members, lordID) : nullptr;
    if (!member)
        return "";
    if (!member->Office.empty())
        return Quoted(member->Office);
    return Named(lordID == guild->MasterID ? Says::GuildMaster : member->Rights ? Says::Officer : Says::Member);
}

bool IsBankrupt(const Moment& moment, const Guild& guild)
{
    return moment.now < guild.BankruptcyTime.AddSeconds(GuildRules(moment.book).GetDouble("BankruptcyDurationTime"));
}

bool IsInBankruptcy(const Moment& moment, int64_t lordID)
{
    const Guild* guild = GuildOf(moment, lordID);
    return guild && IsBankrupt(moment, *guild);
}

const Json& GuildRules(const Book& book)
{
    return book.Chapter<GuildBook>().table;
}

double GuildEffect(const Moment& moment, const Guild& guild, int64_t lordID, GuildBuffEffectType type, bool isPrimary,
                   int unitType)
{
    const double scale = unitType == -1 ? 1e5 : 1e3;
    const auto isForUnit = [&](const GuildEffectRow& effect)
    { return effect.EffectType == type && effect.EffecteeArmUnit == unitType; };
    double sum = 0;
    for (const GuildBuildingRow& row : moment.book.Chapter<GuildBook>().buildings)
    {
        const GuildBuilding* building = Find(guild.Buildings, row.BuildingType);
        if (!building || (unitType != -1 && std::ranges::none_of(row.EffectArmUnitList, isForUnit)))
            continue;
        const auto level = std::ranges::find(
            row.LevelDataList, ActiveLevel(row, *building, Find(guild.Members, lordID)), &GuildLevelRow::Level);
        if (level == row.LevelDataList.end())
            continue;
        const auto add = [&](const std::vector<GuildEffectRow>& effects)
        {
            for (const GuildEffectRow& effect : effects)
                if (effect.EffectType == type)
                    sum += std::nearbyint(effect.EffectValue * (effect.ShrineCountFlag ? building->Count : 1) * scale) /
                           scale;
        };
        if (isPrimary)
            add(level->PrimaryEffectList);
        add(level->EffectList);
    }
    return sum * guild.Togetherness;
}

int MemberLimit(const Moment& moment, const Guild& guild)
{
    return moment.book.rules.GetInt("GuildMembers") +
           int(GuildEffect(moment, guild, NONE, GuildBuffEffectType::PlusGuildMemberCount));
}

int DonationLimit(const Moment& moment, const Guild& guild)
{
    return moment.book.rules.GetInt("GuildDonationsADay") +
           int(GuildEffect(moment, guild, NONE, GuildBuffEffectType::PlusDailyDonationCount));
}

int StatueOf(const Guild& guild)
{
    for (const auto& [type, building] : guild.Buildings)
        if (building.Term.IsRunning)
            return type;
    return -1;
}

std::vector<Holding*> HoldingsOf(const Moment& moment, const Guild& guild)
{
    std::vector<Holding*> holdings;
    for (auto& [id, holding] : moment.realm.Holdings)
        if (guild.Members.contains(holding.OwnerID))
            holdings.push_back(&holding);
    return holdings;
}

const Treaty* TreatyBetween(const Moment& moment, int64_t guildID, int64_t otherID)
{
    for (const auto& [id, treaty] : moment.realm.Treaties)
        if (!treaty.IsProposal && std::minmax(treaty.FromID, treaty.ToID) == std::minmax(guildID, otherID))
            return &treaty;
    return nullptr;
}

const Treaty* BondOf(const Moment& moment, int64_t guildID)
{
    for (const auto& [id, treaty] : moment.realm.Treaties)
        if (!treaty.IsProposal && treaty.Status == GuildDiplomacyStatus::Dependency && treaty.ToID == guildID)
            return &treaty;
    return nullptr;
}

const Treaty* RelationBetween(const Moment& moment, int64_t guildID, int64_t otherID)
{
    const auto leaderOf = [&](int64_t id)
    {
        const Treaty* bond = BondOf(moment, id);
        return bond ? bond->FromID : id;
    };
    const Treaty* own = TreatyBetween(moment, guildID, otherID);
    return own ? own : TreatyBetween(moment, leaderOf(guildID), leaderOf(otherID));
}

GuildDiplomacyStatus StatusBetween(const Moment& moment, int64_t lordID, int64_t otherID)
{
    const Guild *own = GuildOf(moment, lordID), *other = GuildOf(moment, otherID);
    const Treaty* treaty = own && other ? RelationBetween(moment, own->ID, other->ID) : nullptr;
    return treaty ? treaty->Status : GuildDiplomacyStatus::None;
}
} // namespace LocalServer
