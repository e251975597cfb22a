#pragma once
// The guild table: prices, limits and rates, buildings, marks, and the menu of the guild hall. Times are in seconds;
// rates are fractions.

#include "Project/Data/Guild/GuildBuildingData.h"

#include <map>

struct GuildCodeData
{
    struct GuildMarkData
    {
        explicit GuildMarkData(const TableRow& row);

        int m_MarkID = 0;
        int m_MarkCategory = 0; // the marks of category 0 are free
        std::string m_ProfileSpriteName;
    };

    struct GuildMarkPaymentData
    {
        explicit GuildMarkPaymentData(const TableRow& row);

        std::string MarkCategoryName() const { return FormatText(m_MarkCategoryNameFmID); }

        int m_MarkCategory = 0;
        int64_t m_MarkCategoryNameFmID = 0;
        int m_MarkDiaCount = 0;
    };

    struct GuildStatusData
    {
        explicit GuildStatusData(const TableRow& row);

        std::string StatusTitle() const { return FormatText(m_StatusTitleFmID); }
        std::string Description() const { return FormatText(m_DescriptionFmID); }

        GLEnum::GuildStatusType m_StatusID{};
        int64_t m_StatusTitleFmID = 0;
        int64_t m_DescriptionFmID = 0;
        std::string m_ProfileSpriteName;
    };

    struct GuildManageData
    {
        explicit GuildManageData(const TableRow& row);

        std::string ManageTitle() const { return FormatText(m_ManageTitleFmID); }
        std::string Description() const { return FormatText(m_DescriptionFmID); }

        GLEnum::GuildManageType m_ManageID{};
        int64_t m_ManageTitleFmID = 0;
        int64_t m_DescriptionFmID = 0;
        std::string m_ProfileSpriteName;
        int m_AuthorityID = 0; // a bit for each office that may use this menu entry; 0 for everyone
    };

    struct GuildDonationRes
    {
        explicit GuildDonationRes(const TableRow& row);

        GLEnum::GuildResourceType m_ResourceType{};
        int m_DonationCount = 0;
    };

    explicit GuildCodeData(const TableRow& row);
    ~GuildCodeData();

    // The price in diamonds for immediately finishing a task that has this many seconds left.
    int64_t GetRequiredDiaCount(int64_t seconds) const;
    double GetGuildDonateContribution(GLEnum::GuildResourceType type, int64_t count) const;
    // The entries of the guild hall's menu that a member may use. `authorityID` has a bit for each office of the
    // member.
    std::vector<Ptr<GuildManageData>> GetGuildManageData(int authorityID) const;
    std::vector<Ptr<GuildStatusData>> GetGuildStatusData() const { return m_GuildStatusDataDict.Values(); }
    std::vector<Ptr<GuildDonationRes>> GetGuildDonationResList() const;

    using BuildingList = std::vector<Ptr<GuildBuildingData>>;
    Ptr<GuildBuildingData> GetGuildBuildingData(int type) const { return m_GuildBuildingDataDict.Get(type); }
    // All buildings, in the order of the table. The other lists of buildings are sorted.
    BuildingList GetGuildBuildingDataList() const { return m_GuildBuildingDataDict.Values(); }
    BuildingList GetGuildBuildingDataList(GLEnum::GuildBuildingCategory category) const;
    // The buildings that the player's guild has built or begun to build. Without `category`: all of them except shrine
    // buildings.
    BuildingList GetContructedGuildBuildingDataList() const;
    BuildingList GetContructedGuildBuildingDataList(GLEnum::GuildBuildingCategory category) const;
    BuildingList GetConstructingGuildBuildingDataList() const;
    // The buildings of the category `Active` that have a finished level. The list begins with those in which the player
    // can activate a level.
    BuildingList GetActivableGuildBuildingDataList() const;

    // The marks that a new guild may choose.
    std::vector<int> GetGuildCreateMarkDataList() const;
    // The marks of this category that the player's guild hasn't bought yet.
    std::vector<int> GetGuildMarkDataList(int category) const;
    std::string GetGuildMarkSpriteName(int markID) const;
    int GetGuildMarkCategoryCount() const { return int(m_GuildMarkPaymentDataDict.Count()); }
    Ptr<GuildMarkPaymentData> GetGuildMarkPaymentData(int category) const
    {
        return m_GuildMarkPaymentDataDict.Get(category);
    }

    int m_GuildCreateDiaCount = 0;
    int m_GuildMarkChangeDiaCount = 0;
    int m_GuildNameChangeDiaCount = 0;
    int m_GuildUserBlockDiaCount = 0;
    int m_BankruptcyDiaCount = 0;
    int m_TaskSecondsPerDiamond = 0;
    int m_ConstructionLineCount = 0;
    int m_ShrineActivationMaxCount = 0;
    int m_ShrineBuildingMaxCount = 0;
    int m_MinCharGuildName = 0;
    int m_MaxCharGuildName = 0;
    int m_MinCharAuthorityName = 0;
    int m_MaxCharAuthorityName = 0;
    int64_t m_BankruptcyDurationTime = 0;
    int64_t m_BankruptcyReqInterval = 0;
    int64_t m_BankruptcyGuildJoinInterval = 0;
    int64_t m_DiplomacyReqInterval = 0;
    int64_t m_DiplomacyReqDurationTime = 0;
    int64_t m_IndependenceReqInterval = 0;
    float m_AllianceTradeGoldIncRate = 0;
    float m_AllianceATKPointRedRate = 0;
    int m_AllianceReputationPoint = 0;
    float m_PeaceATKPointRedRate = 0;
    int m_PeaceReputationPoint = 0;
    float m_WarTradeGoldRedRate = 0;
    float m_WarATKPointIncRate = 0;
    float m_WarExpPointIncRate = 0;
    float m_SlaveTaxRate = 0;
    float m_ContributionPerGold = 0;
    int m_ContributionPerDiamond = 0;
    float m_ContributionPerSpecialResource = 0;
    int m_QuestResetDiaCount = 0;

    Store<int, GuildBuildingData> m_GuildBuildingDataDict;
    std::map<int, double> m_BuildingPeriodDiscountDict;
    Store<int, GuildMarkData> m_GuildMarkDataDict;
    Store<int, GuildMarkPaymentData> m_GuildMarkPaymentDataDict;
    Store<GLEnum::GuildStatusType, GuildStatusData> m_GuildStatusDataDict;
    Store<GLEnum::GuildManageType, GuildManageData> m_GuildManageDataDict;
    Store<GLEnum::GuildResourceType, GuildDonationRes> m_GuildDonationResDict;

private:
    std::vector<int> MarksOf(int category) const;
    void ReadLists(const TableRow& table);
};
