/*
 * Holds the guild rules read from the tables and picks the buildings, marks, menu rows and
 * donations that a guild screen can offer. The constructor fills the plain values and then the
 * stores, and the queries filter those stores. Building and mark queries also consult the player's
 * current guild, which is looked up again on each call and may be absent. Without a guild, nothing
 * counts as built or under construction, and no mark counts as bought.
 */
#include "Project/Data/Guild/GuildCodeData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/TableReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"

namespace
{
using Category = GLEnum::GuildBuildingCategory;

// Returns the guild through the global accessor, and the result can be null. The helpers below
// differ in this: IsBuilt checks for null, while IsComplete and ActiveBuildingCompare dereference
// it and rely on their caller.
const Ptr<MyGuildData>& MyGuild()
{
    return Guilds().MyGuild();
}

// A level record is enough, so a building whose first level is still being constructed can pass.
// IsComplete makes the stricter check.
bool IsBuilt(const GuildBuildingData& building)
{
    return MyGuild() && MyGuild()->IsGuildBuildLevelData(building.m_BuildingType);
}

// The player can't activate a building whose first level is still under construction.
bool IsComplete(const GuildBuildingData& building)
{
    // The actual level leaves out the one under construction, so it is 0 until level 1 is
    // finished.
    const bool isComplete = MyGuild()->GetActualBuildingLevel(building.m_BuildingType) > 0;
    if (!isComplete)
        Log::Warning("GuildData::GuildCodeData::GetActivableGuildBuildingDataList - " + building.Name() +
                     " is not Complete Lv.1");
    return isComplete;
}

// Orders buildings for activation: those that can be activated now, then the higher activated
// level, then the lower building level, then the type. Levels 3 and 1 give the keys -3 and -1, so
// the building activated at level 3 comes first.
int ActiveBuildingCompare(const Ptr<GuildBuildingData>& a, const Ptr<GuildBuildingData>& b)
{
    // The capture dereferences the guild once for both ranks, so a guild must exist whenever two
    // buildings are compared.
    const auto rank = [&guild = *MyGuild()](int type)
    {
        return std::tuple(!guild.IsAcitivableGuildBuilding(type), -int64_t(guild.ActivatedBuildingLevel(type)),
                          guild.GetBuildingLevel(type), type);
    };
    return Compare(rank(a->m_BuildingType), rank(b->m_BuildingType));
}
} // namespace

GuildCodeData::GuildMarkData::GuildMarkData(const TableRow& row)
{
    READ_FIELDS(row, m_MarkID, m_MarkCategory, m_ProfileSpriteName);
}

GuildCodeData::GuildMarkPaymentData::GuildMarkPaymentData(const TableRow& row)
{
    READ_FIELDS(row, m_MarkCategory, m_MarkCategoryNameFmID, m_MarkDiaCount);
}

GuildCodeData::GuildStatusData::GuildStatusData(const TableRow& row)
{
    READ_FIELDS(row, m_StatusID, m_StatusTitleFmID, m_DescriptionFmID, m_ProfileSpriteName);
}

GuildCodeData::GuildManageData::GuildManageData(const TableRow& row)
{
    READ_FIELDS(row, m_ManageID, m_ManageTitleFmID, m_DescriptionFmID, m_ProfileSpriteName, m_AuthorityID);
}

GuildCodeData::GuildDonationRes::GuildDonationRes(const TableRow& row)
{
    READ_FIELDS(row, m_ResourceType, m_DonationCount);
}

GuildCodeData::GuildCodeData(const TableRow& row)
{
    READ_FIELDS(row, m_GuildCreateDiaCount, m_GuildMarkChangeDiaCount, m_GuildNameChangeDiaCount,
                m_GuildUserBlockDiaCount, m_BankruptcyDiaCount, m_TaskSecondsPerDiamond, m_ConstructionLineCount,
                m_ShrineActivationMaxCount, m_ShrineBuildingMaxCount, m_MinCharGuildName, m_MaxCharGuildName,
                m_MinCharAuthorityName, m_MaxCharAuthorityName, m_BankruptcyDurationTime, m_BankruptcyReqInterval,
                m_BankruptcyGuildJoinInterval, m_DiplomacyReqInterval, m_DiplomacyReqDurationTime,
                m_IndependenceReqInterval, m_AllianceTradeGoldIncRate, m_AllianceATKPointRedRate,
                m_AllianceReputationPoint, m_PeaceATKPointRedRate, m_PeaceReputationPoint, m_WarTradeGoldRedRate,
                m_WarATKPointIncRate, m_WarExpPointIncRate, m_SlaveTaxRate, m_ContributionPerGold,
                m_ContributionPerDiamond, m_ContributionPerSpecialResource, m_QuestResetDiaCount);
    ReadLists(row);
}

// Defaulted in this source file, where the types held by the stores are complete.
GuildCodeData::~GuildCodeData() = default;

void GuildCodeData::ReadLists(const TableRow& table)
{
    m_GuildBuildingDataDict = ReadStore<GuildBuildingData>(
        table, "GuildBuildingDataList", &GuildBuildingData::m_BuildingType, "GuildCodeData::AddGuildBuildingData");
    // The length of the usage period is the key and the discount rate is the value.
    for (const TableRow& row : table.List("GuildBuildingPeriodDiscountList"))
        AddSorted(m_BuildingPeriodDiscountDict, row.Int("UsingPeriod"), row.Double("DiscountRate"),
                  "GuildData::AddBuildingPeriodDiscountData");
    m_GuildMarkDataDict = ReadStore<GuildMarkData>(table, "GuildMarkDataList", &GuildMarkData::m_MarkID,
                                                   "GuildCodeData::AddGuildMarkData");
    m_GuildMarkPaymentDataDict =
        ReadStore<GuildMarkPaymentData>(table, "GuildMarkPaymentDataList", &GuildMarkPaymentData::m_MarkCategory,
                                        "GuildCodeData::AddGuildMarkPaymentData");
    m_GuildStatusDataDict = ReadStore<GuildStatusData>(table, "GuildStatusDataList", &GuildStatusData::m_StatusID,
                                                       "GuildCodeData::AddGuildStatusData");
    m_GuildManageDataDict = ReadStore<GuildManageData>(table, "GuildManageDataList", &GuildManageData::m_ManageID,
                                                       "GuildCodeData::AddGuildManageData");
    m_GuildDonationResDict = ReadStore<GuildDonationRes>(
        table, "GuildDonationResourceList", &GuildDonationRes::m_ResourceType, "GuildCodeData::AddGuildDonationRes");
}

int64_t GuildCodeData::GetRequiredDiaCount(int64_t seconds) const
{
    // Whole intervals are counted and one is added, so a started interval is paid for. At 60
    // seconds per diamond, 59 seconds cost 1, 60 cost 2 and 130 cost 3. No time left costs
    // nothing, and the check for a rate below 1 also prevents a division by zero.
    return seconds <= 0 || m_TaskSecondsPerDiamond < 1 ? 0 : seconds / m_TaskSecondsPerDiamond + 1;
}

double GuildCodeData::GetGuildDonateContribution(GLEnum::GuildResourceType type, int64_t count) const
{
    using enum GLEnum::GuildResourceType;
    // Diamonds have their own rate and leave before the range check, so their position in the
    // enumeration doesn't matter.
    if (type == Diamond)
        return static_cast<double>(count) * m_ContributionPerDiamond;
    // Relies on the special resources being declared between Gold and Earth. A resource placed
    // outside that range contributes 0, and one placed inside it gets the special resource rate.
    if (type < Gold || type > Earth)
        return 0;
    // The product is formed in Decimal and becomes a double only at the end. With a rate of 2 per
    // special resource, 30 water contribute 60.
    return (Decimal(type == Gold ? m_ContributionPerGold : m_ContributionPerSpecialResource) * Decimal(count))
        .ToDouble();
}

std::vector<Ptr<GuildCodeData::GuildManageData>> GuildCodeData::GetGuildManageData(int authorityID) const
{
    // Authorities are bit flags, and one shared bit is enough. A member with authority 6 sees a
    // row that needs 4, since 4 & 6 is 4, but not a row that needs 1. A row with 0 is open to
    // everyone.
    return Where(m_GuildManageDataDict, [&](const GuildManageData& row)
                 { return row.m_AuthorityID == 0 || (row.m_AuthorityID & authorityID) != 0; });
}

std::vector<Ptr<GuildCodeData::GuildDonationRes>> GuildCodeData::GetGuildDonationResList() const
{
    // A donation count of 0 or less in the table takes a resource off the list.
    return Where(m_GuildDonationResDict, [](const GuildDonationRes& row) { return row.m_DonationCount > 0; });
}

GuildCodeData::BuildingList GuildCodeData::GetGuildBuildingDataList(Category category) const
{
    return Sorted(Where(m_GuildBuildingDataDict,
                        [&](const GuildBuildingData& building) { return building.m_BuildingCategory == category; }));
}

// Covers the Passive and Active categories together. A built building of another category is left
// out and has to be requested through the overload that takes a category.
GuildCodeData::BuildingList GuildCodeData::GetContructedGuildBuildingDataList() const
{
    return Sorted(Where(m_GuildBuildingDataDict,
                        [](const GuildBuildingData& building)
                        {
                            const Category category = building.m_BuildingCategory;
                            return (category == Category::Passive || category == Category::Active) && IsBuilt(building);
                        }));
}

GuildCodeData::BuildingList GuildCodeData::GetContructedGuildBuildingDataList(Category category) const
{
    return Sorted(Where(m_GuildBuildingDataDict, [&](const GuildBuildingData& building)
                        { return building.m_BuildingCategory == category && IsBuilt(building); }));
}

GuildCodeData::BuildingList GuildCodeData::GetConstructingGuildBuildingDataList() const
{
    // The existence of a construction record decides, not its status, so a record marked as
    // completed still puts its building on the list.
    return Sorted(Where(m_GuildBuildingDataDict, [](const GuildBuildingData& building)
                        { return MyGuild() && MyGuild()->GetBuildingConstructData(building.m_BuildingType); }));
}

GuildCodeData::BuildingList GuildCodeData::GetActivableGuildBuildingDataList() const
{
    // The order of the conditions matters. IsBuilt fails without a guild, which keeps IsComplete
    // from dereferencing a null one. It also limits the warning in IsComplete to active buildings
    // that have a level record.
    BuildingList list =
        Where(m_GuildBuildingDataDict, [](const GuildBuildingData& building)
              { return building.m_BuildingCategory == Category::Active && IsBuilt(building) && IsComplete(building); });
    // Uses its own order instead of Sorted, since what matters here is activation and not
    // construction. Without a guild the list is empty, so the comparison, which needs a guild,
    // doesn't run.
    StableSort(list, ActiveBuildingCompare);
    return list;
}

// Returns the IDs in the order of the store, and an empty list for a category without marks.
std::vector<int> GuildCodeData::MarksOf(int category) const
{
    std::vector<int> marks;
    for (const auto& [markID, mark] : m_GuildMarkDataDict)
        if (mark->m_MarkCategory == category)
            marks.push_back(markID);
    return marks;
}

std::vector<int> GuildCodeData::GetGuildCreateMarkDataList() const
{
    // Category 0 holds the marks offered when a guild is created.
    return MarksOf(0);
}

std::vector<int> GuildCodeData::GetGuildMarkDataList(int category) const
{
    std::vector<int> marks = MarksOf(category);
    // Leaves the marks that can still be bought. Without a guild nothing is removed, and the whole
    // category is returned.
    std::erase_if(marks, [](int markID) { return MyGuild() && MyGuild()->IsBuyedGuildMark(markID); });
    return marks;
}

std::string GuildCodeData::GetGuildMarkSpriteName(int markID) const
{
    const Ptr<GuildMarkData> mark = m_GuildMarkDataDict.Get(markID);
    // An unknown mark ID gives an empty name, so callers have to be ready for a missing sprite.
    return mark ? mark->m_ProfileSpriteName : "";
}
