#pragma once
// Shows the player which skills heroes have unlocked by reaching a new level. The server keeps a note of each new level
// until the player has seen it.

#include "Engine/Core/Handler.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Territory/HoldingRef.h"

struct HeroSkillNotifyData
{
    // Sorts by hero, then by level.
    int CompareTo(const HeroSkillNotifyData& other) const;

    int64_t m_SkillNotifyID = 0;
    int m_HeroID = 0;
    int m_HeroLevel = 0;
};

// The skills and properties that one hero has newly unlocked. One popup shows them together.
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
    // Create this object with MakePtr, since it uses shared_from_this().
    explicit HeroSklllNotifyMgr(HoldingRef holding) : m_TerritoryData(std::move(holding)) {}

    // Shows the heroes' new skills that the player hasn't seen yet. Each hero gets a popup.
    void CheckHeroNewSkill();
    // Shows what the hero has unlocked since `beforeLevel`, if anything. Called when the player has just raised the
    // hero's level.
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
    std::vector<Ptr<HeroNewSkillData>> m_heroNewSkillDataList; // the first notice is the one on the screen
    std::vector<int64_t> m_skillNotifyIDForClearList;          // to be deleted on the server
    std::weak_ptr<void> m_Popup;                               // expires with the popup that shows the first notice
    bool m_EnableRemove = true;                                // false while a delete request is pending
    int m_LastTry = 0;
};
