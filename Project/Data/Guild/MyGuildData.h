#pragma once
// The guild that the player is in, or has asked to join. It stays one record as long as he is its member, since open
// screens hold it.
//
// A reader leaves alone what its reply doesn't carry.

#include "Project/Data/Guild/GuildBuildingData.h"
#include "Project/Data/Guild/GuildBuildingTasks.h"
#include "Project/Data/Guild/GuildMembers.h"
#include "Project/Data/Guild/GuildRecords.h"

#include <optional>

struct GuildQuestData;
struct GuildSubQuestData;
struct QuestMissionData;

// The office is the player's own.
struct MyGuildData : GuildDetailData, GuildOffice
{
    explicit MyGuildData(const Json& reply);

    // As a new reply tells it. The buildings and quests, which have replies of their own, stay as they are known.
    void Renew(MyGuildData now);

    // ---- Stock. A kind of resource that the server has not listed can't be changed.

    int64_t GetGuildResCount(GLEnum::GuildResourceType type) const { return m_GuildResDict.Get(type); }
    int64_t GetGuildDiaCount() const { return GetGuildResCount(GLEnum::GuildResourceType::Diamond); }
    void IncreaseGuildResData(GLEnum::GuildResourceType type, int64_t count);
    void UpdateGuildResData(GLEnum::GuildResourceType type, int64_t count);
    void ExtractGuildResource(const Json& reply);
    void ExtraGuildDiaCount(const Json& reply);
    // Those of its rewards that go to the guild.
    void ExtractGuildRewardData(const QuestMissionData& mission);
    // The lord remembers it too: he can join no other guild for a while.
    void SetBankruptcyStateStartTime(DateTime time);

    // ---- Diplomacy

    GLEnum::GuildDiplomacyStatus GetGuildDiplomacy(int64_t guildID) const;
    void SetGuildDiplomacy(int64_t guildID, GLEnum::GuildDiplomacyStatus status);
    void RemoveGuildDiplomacy(int64_t guildID) { m_GuildDiplomacyDict.Remove(guildID); }
    // The wait before the next request; for a vassal, before it may ask for its freedom.
    float DiplomacyProgressValue() const;
    int64_t DiplomacyRemainingSeconds() const;

    // ---- Block list and marks

    int GetBlockUserCount() const { return int(m_GuildBlockUserIDList.size()); }
    int GetBlockUserMaxCount() const;
    void AddGuildBlockUserID(int64_t userID);
    void RemoveGuildBlockUserID(int64_t userID);
    bool IsGuildBlockUser(int64_t userID) const;
    bool IsBuyedGuildMark(int markID) const;
    // It becomes the guild's mark too.
    void BuyGuildMark(int markID);

    // ---- Quests

    std::vector<Ptr<GuildQuestData>> GetGuildQuestDataList() const { return m_GuildQuestDataDict.Values(); }
    // The quest of this mission, and the mission itself.
    Ptr<GuildQuestData> GetGuildQuestData(int64_t orderedID) const;
    Ptr<GuildSubQuestData> GetUserGuildQuestData(int64_t orderedID) const;
    // A mission that the table lacks is passed over.
    void ExtractGuildQuestData(const Json& reply);
    // Reads a known mission anew, and gives it.
    Ptr<GuildSubQuestData> ExtractGuildQuestData(int64_t orderedID, const Json& reply);
    // Ends the other missions of this one's quest.
    void SetGuildSubQuestStateEnd(int64_t orderedID);

    // ---- Buildings, by type (MyGuildData.Buildings.cpp)

    Ptr<BuildingLevelData> GetGuildBuildLevelData(int type) const { return m_BuildingLevelDict.Get(type); }
    bool IsGuildBuildLevelData(int type) const { return m_BuildingLevelDict.Contains(type); }
    // With and without the level that is under construction; 0 when there is none.
    int GetBuildingLevel(int type) const;
    int GetActualBuildingLevel(int type) const;
    void SetGuildBuildLevelData(const BuildingLevelData& level);
    void RemoveGuildBuildLevelData(int type) { m_BuildingLevelDict.Remove(type); }
    // The one shrine building that a guild has, or none.
    Ptr<BuildingLevelData> GetGuildShrineData() const;
    void RemoveGuildShrineData();

    Ptr<BuildingConstructData> GetBuildingConstructData(int type) const { return m_BuildingConstructDict.Get(type); }
    // One that is finished only frees its line.
    void SetGuildBuildingConstructData(const BuildingConstructData& construction);
    int GuildBuildingContructingCount() const { return int(m_BuildingConstructDict.Count()); }
    int GuildBuildingContructMaxCount() const;

    Ptr<BuildingUsingData> GetGuildBuildingUsingtData(int type) const { return m_BuildingUsingDict.Get(type); }
    bool IsGuildBuildingUsing(int type) const;
    // A shrine's statue goes with its period.
    void RemoveGuildBuildingUsingtData(int type);
    // On the guild's lands. Only a shrine building has one.
    void ChangeGuildShrineStatue(int type) const;
    void RemoveGuildShrineStatue() const;
    // That of the shrine whose period runs, or none.
    void ShowRunningShrineStatue() const;

    // Each member activates the levels of an active building for himself, with his usable contribution.
    int ActivatedBuildingLevel(int type) const { return m_BuildingActiveDict.Get(type); }
    bool IsGuildBuildingdActive() const { return !m_BuildingActiveDict.IsEmpty(); }
    bool IsAcitivableGuildBuilding(int type) const;

    struct NextLevel
    {
        bool CanBuild() const { return canResource && canCondition; }

        bool canResource = false;
        bool canCondition = false; // shrines and other buildings
    };
    // All false at the highest level.
    NextLevel CheckCanBuildNextLevel(const GuildBuildingData& building) const;
    bool CheckCanBuildNextLevel(const GuildBuildingData& building, bool checkOnlyResource) const;
    bool CheckRequiredBuildingCondition(int type, int level) const { return GetActualBuildingLevel(type) >= level; }
    bool CheckRequiredShrineCountCondition(int count) const { return m_ShrineCount >= count; }
    bool CheckRequiredResourceCondition(const GuildBuildingData::UsingData& cost, int count = 1) const;

    // What the buildings give in the current holding, times the togetherness; or only what they give this unit.
    double GetGuildBuffEffectValue(GLEnum::GuildBuffEffectType type, std::optional<int> unitType = {}) const;

    // These keep nothing that has run out. The first also shows the statue.
    void ExtractGuildBuildingData(const Json& reply);
    void ExtractGuildBuildingUsingData(const Json& reply);
    // Constructions and periods whose time is up.
    bool HasRunOutTask() const;
    void CompleteRunOutTasks();

    std::string m_Description;
    std::string m_Notice;
    int m_MemberCount;
    DateTime m_DiplomacyReqTime;
    DateTime m_SlaveDiplomacyTime;
    DateTime m_BankruptcyStateStartTime;
    bool m_JoinFlag; // it takes requests to join
    int m_ShrineCount;
    int m_MemberVilCount;
    double m_Contribution;
    double m_UsableContribution;
    int m_DailyDonationCount;
    int m_DailyDonationMaxCount;
    bool m_JoinState; // false while the player's request waits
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
