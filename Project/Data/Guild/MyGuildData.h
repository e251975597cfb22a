#pragma once
// The guild that the player is in, or has asked to join. The record stays the same object while the player is a member,
// since open screens hold it.

#include "Project/Data/Guild/GuildBuildingData.h"
#include "Project/Data/Guild/GuildBuildingTasks.h"
#include "Project/Data/Guild/GuildMembers.h"
#include "Project/Data/Guild/GuildRecords.h"

#include <optional>

struct GuildQuestData;
struct GuildSubQuestData;
struct QuestMissionData;

// The base class `GuildOffice` is the player's own office in the guild.
struct MyGuildData : GuildDetailData, GuildOffice
{
    explicit MyGuildData(const Json& reply);

    // Replaces all values except buildings and quests, which the server sends separately.
    void Renew(MyGuildData now);

    // ---- The guild's resources
    // Only types that the server has listed can be changed.

    int64_t GetGuildResCount(GLEnum::GuildResourceType type) const { return m_GuildResDict.Get(type); }
    int64_t GetGuildDiaCount() const { return GetGuildResCount(GLEnum::GuildResourceType::Diamond); }
    void IncreaseGuildResData(GLEnum::GuildResourceType type, int64_t count);
    void UpdateGuildResData(GLEnum::GuildResourceType type, int64_t count);
    void ExtractGuildResource(const Json& reply);
    void ExtraGuildDiaCount(const Json& reply);
    // Adds the mission's rewards for the guild to the guild's stock. Other rewards are ignored.
    void ExtractGuildRewardData(const QuestMissionData& mission);

    // ---- The guild's bankruptcy

    // Also stores the time in UserInfoData, since the player can't join another guild for a while after a bankruptcy.
    void SetBankruptcyStateStartTime(DateTime time);

    // ---- Diplomacy with other guilds

    GLEnum::GuildDiplomacyStatus GetGuildDiplomacy(int64_t guildID) const;
    void SetGuildDiplomacy(int64_t guildID, GLEnum::GuildDiplomacyStatus status);
    void RemoveGuildDiplomacy(int64_t guildID) { m_GuildDiplomacyDict.Remove(guildID); }
    // The guild must wait before its next diplomacy request. `DiplomacyProgressValue` is the part of this wait that has
    // passed, from 0 to 1.
    float DiplomacyProgressValue() const;
    int64_t DiplomacyRemainingSeconds() const;

    // ---- Players on the guild's hitlist

    int GetBlockUserCount() const { return int(m_GuildBlockUserIDList.size()); }
    int GetBlockUserMaxCount() const;
    void AddGuildBlockUserID(int64_t userID);
    void RemoveGuildBlockUserID(int64_t userID);
    bool IsGuildBlockUser(int64_t userID) const;

    // ---- Guild marks (emblems)

    bool IsBuyedGuildMark(int markID) const;
    // Adds a mark that the guild has bought, and makes it the guild's current mark.
    void BuyGuildMark(int markID);

    // ---- Guild quests

    std::vector<Ptr<GuildQuestData>> GetGuildQuestDataList() const { return m_GuildQuestDataDict.Values(); }
    // `orderedID` is the ID of a mission. `GetGuildQuestData` returns the quest that contains the mission, and
    // `GetUserGuildQuestData` returns the mission itself.
    Ptr<GuildQuestData> GetGuildQuestData(int64_t orderedID) const;
    Ptr<GuildSubQuestData> GetUserGuildQuestData(int64_t orderedID) const;
    // Reads the list of the guild's quests. Missions that the quest table doesn't contain are left out.
    void ExtractGuildQuestData(const Json& reply);
    // Updates a known mission from a reply, and returns it.
    Ptr<GuildSubQuestData> ExtractGuildQuestData(int64_t orderedID, const Json& reply);
    // Ends all missions of this mission's quest, except this mission itself.
    void SetGuildSubQuestStateEnd(int64_t orderedID);

    // ---- The guild's buildings, by type (MyGuildData.Buildings.cpp)

    Ptr<BuildingLevelData> GetGuildBuildLevelData(int type) const { return m_BuildingLevelDict.Get(type); }
    bool IsGuildBuildLevelData(int type) const { return m_BuildingLevelDict.Contains(type); }
    // The building's level, or 0 if the guild doesn't have the building. Includes a level that is under construction.
    int GetBuildingLevel(int type) const;
    // Like `GetBuildingLevel`, but without a level that is under construction.
    int GetActualBuildingLevel(int type) const;
    void SetGuildBuildLevelData(const BuildingLevelData& level);
    void RemoveGuildBuildLevelData(int type) { m_BuildingLevelDict.Remove(type); }
    // The guild's shrine building, or null. A guild can have only one.
    Ptr<BuildingLevelData> GetGuildShrineData() const;
    void RemoveGuildShrineData();

    Ptr<BuildingConstructData> GetBuildingConstructData(int type) const { return m_BuildingConstructDict.Get(type); }
    // A finished construction is removed instead of stored, so it no longer counts towards the limit of constructions.
    void SetGuildBuildingConstructData(const BuildingConstructData& construction);
    int GuildBuildingContructingCount() const { return int(m_BuildingConstructDict.Count()); }
    int GuildBuildingContructMaxCount() const;

    Ptr<BuildingUsingData> GetGuildBuildingUsingtData(int type) const { return m_BuildingUsingDict.Get(type); }
    bool IsGuildBuildingUsing(int type) const;
    // Ends the building's paid bonus. The statue of a shrine building disappears too.
    void RemoveGuildBuildingUsingtData(int type);
    // Shows the statue of this shrine building on the guild's lands. Does nothing for other buildings.
    void ChangeGuildShrineStatue(int type) const;
    void RemoveGuildShrineStatue() const;
    // Shows the statue of the shrine building that is in use. If none is in use, removes the statue.
    void ShowRunningShrineStatue() const;

    // In a building of the category `Active`, each guild member activates levels for themselves, and pays for them with
    // contribution points.
    int ActivatedBuildingLevel(int type) const { return m_BuildingActiveDict.Get(type); }
    bool IsGuildBuildingdActive() const { return !m_BuildingActiveDict.IsEmpty(); }
    bool IsAcitivableGuildBuilding(int type) const;

    struct NextLevel
    {
        bool CanBuild() const { return canResource && canCondition; }

        bool canResource = false;
        bool canCondition = false; // enough shrines, and the required levels of other buildings
    };
    // Whether the guild can build the next level. At the highest level, both fields are false.
    NextLevel CheckCanBuildNextLevel(const GuildBuildingData& building) const;
    bool CheckCanBuildNextLevel(const GuildBuildingData& building, bool checkOnlyResource) const;
    bool CheckRequiredBuildingCondition(int type, int level) const { return GetActualBuildingLevel(type) >= level; }
    bool CheckRequiredShrineCountCondition(int count) const { return m_ShrineCount >= count; }
    bool CheckRequiredResourceCondition(const GuildBuildingData::UsingData& cost, int count = 1) const;

    // The sum of this buff effect over all guild buildings, multiplied by `m_Togetherness`. Some effects count only if
    // the current holding is the player's primary town. If `unitType` is given, buildings that don't affect this type
    // of unit are left out.
    double GetGuildBuffEffectValue(GLEnum::GuildBuffEffectType type, std::optional<int> unitType = {}) const;

    // Reads the levels, the current constructions and the paid bonuses of the guild's buildings.
    void ExtractGuildBuildingData(const Json& reply);
    // Reads only the paid bonuses.
    void ExtractGuildBuildingUsingData(const Json& reply);
    // A task is a construction or a paid bonus.
    bool HasRunOutTask() const;
    void CompleteRunOutTasks();

    // ---- The guild's stored values

    std::string m_Description;
    std::string m_Notice;
    int m_MemberCount;
    DateTime m_DiplomacyReqTime;
    DateTime m_SlaveDiplomacyTime;
    DateTime m_BankruptcyStateStartTime;
    bool m_JoinFlag; // the guild accepts requests to join
    int m_ShrineCount;
    int m_MemberVilCount;
    double m_Contribution;
    double m_UsableContribution;
    int m_DailyDonationCount;
    int m_DailyDonationMaxCount;
    bool m_JoinState; // false while the player's request to join is pending
    DateTime m_JoinTime;
    int m_RequestMemberCount;
    int m_InactiveMemberCount;
    float m_Togetherness;
    int m_OccupiedCapitalCount;
    std::vector<int> m_GuildMarkBuyList;
    std::vector<int64_t> m_GuildBlockUserIDList;
    OrderedMap<GLEnum::GuildResourceType, int64_t> m_GuildResDict;
    OrderedMap<int64_t, GLEnum::GuildDiplomacyStatus> m_GuildDiplomacyDict;
    Store<int, GuildQuestData> m_GuildQuestDataDict;
    Store<int, BuildingLevelData> m_BuildingLevelDict;
    Store<int, BuildingConstructData> m_BuildingConstructDict;
    Store<int, BuildingUsingData> m_BuildingUsingDict;
    OrderedMap<int, int> m_BuildingActiveDict;
};
