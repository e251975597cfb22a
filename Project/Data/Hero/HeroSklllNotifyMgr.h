#pragma once
// Tells the player of the skills that heroes have opened by rising in level. The server keeps a note of each rise until
// it has been shown.

#include "Engine/Core/Handler.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Territory/HoldingRef.h"

struct HeroSkillNotifyData
{
    // By hero, and then by level.
    int CompareTo(const HeroSkillNotifyData& other) const;

    int64_t m_SkillNotifyID = 0;
    int m_HeroID = 0;
    int m_HeroLevel = 0;
};

// All that is new about one hero.
struct HeroNewSkillData
{
    Ptr<HeroUnitData> m_heroUnitData;
    HeroUnitData::BasicSkills m_SkillList;
    HeroUnitData::BasicSkills m_PropertyList;
    std::vector<int64_t> m_SkillNotifyIDSet;
};

class HeroSklllNotifyMgr : public std::enable_shared_from_this<HeroSklllNotifyMgr>
{
public:
    // It must be held by a Ptr.
    explicit HeroSklllNotifyMgr(HoldingRef holding) : m_TerritoryData(std::move(holding)) {}

    // Works through the holding's notes, one notice for each hero.
    void CheckHeroNewSkill();
    // Shows what a rise that the player has just brought about has opened, if anything.
    void CheckHeroNewSkill(const Ptr<TerritoryHeroData>& hero, int beforeLevel) const;

private:
    bool Gather(const HeroSkillNotifyData& note);
    void ShowFirstNotice(bool isQueued);
    void ProcessNextHeroNewSkill();
    void ClearAllHeroNewSkillNotify(const Handler<>& closePopup);
    void Dismiss(size_t noticeCount);
    void CheckClearSkillNotify();
    void OnNotesDeleted(const std::vector<int64_t>& stillThere);

    HoldingRef m_TerritoryData;
    std::vector<Ptr<HeroNewSkillData>> m_heroNewSkillDataList; // the first is the one on the screen
    std::vector<int64_t> m_skillNotifyIDForClearList;          // to be deleted on the server
    std::weak_ptr<void> m_Popup;                               // ends with the popup that shows the first
    bool m_EnableRemove = true;                                // no such request is out
    int m_LastTry = 0;
};
