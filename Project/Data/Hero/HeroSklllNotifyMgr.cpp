#include "Project/Data/Hero/HeroSklllNotifyMgr.h"

#include "Engine/Device/Analytics.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"

namespace
{
constexpr int MOST_RETRIES = 2;

using Skill = HeroUnitData::BasicSkillData;

// Adds the newly unlocked skill `opened` to `list`. If the hero has learned another skill in the same slot, adds that
// skill instead. Returns false if nothing was added.
bool AddNew(HeroUnitData::BasicSkills& list, const Ptr<Skill>& opened, const TerritoryHeroData& hero)
{
    if (!opened)
        return false;
    const Ptr<Skill> own = FirstWith(hero.GetLearnedSkillPropertyDataList(false), &Skill::m_SlotID, opened->m_SlotID);
    const Ptr<Skill> entry = own ? own : opened;
    const Ptr<HeroSkillData> skill = entry->HeroSkillData();
    const bool isEmpty = !skill || skill->m_SkillType == GLEnum::HeroSkillType::None;
    if (isEmpty || FirstWith(list, &Skill::m_SkillID, entry->m_SkillID))
        return false;
    list.push_back(entry);
    return true;
}

void Append(std::vector<int64_t>& list, const std::vector<int64_t>& more)
{
    list.insert(list.end(), more.begin(), more.end());
}
} // namespace

int HeroSkillNotifyData::CompareTo(const HeroSkillNotifyData& other) const
{
    return Compare(std::pair(m_HeroID, m_HeroLevel), std::pair(other.m_HeroID, other.m_HeroLevel));
}

void HeroSklllNotifyMgr::CheckHeroNewSkill(const Ptr<TerritoryHeroData>& hero, int beforeLevel) const
{
    const auto notice = MakePtr<HeroNewSkillData>();
    notice->m_heroUnitData = hero;
    for (const Ptr<Skill>& skill : hero->GetBasicSkillDataByLevelList(beforeLevel, hero->m_Level))
        AddNew(notice->m_SkillList, skill, *hero);
    for (const Ptr<Skill>& property : hero->GetBasicPropertyDataByLevelList(beforeLevel, hero->m_Level))
        AddNew(notice->m_PropertyList, property, *hero);
    if (!notice->m_SkillList.empty() || !notice->m_PropertyList.empty())
        HeroNews::Inst().ShowNewSkills.Raise({.notice = notice});
}

void HeroSklllNotifyMgr::CheckHeroNewSkill()
{
    const auto notes = std::exchange(Edit(m_TerritoryData)->m_HeroSkillNotifyDataDict, {});
    for (const auto& [id, note] : notes)
        if (!Gather(*note))
            m_skillNotifyIDForClearList.push_back(id);
    if (!notes.IsEmpty())
        CheckClearSkillNotify();
    // A change of scene closes the popup, but its notice stays in the list. So show the first notice again.
    if (m_Popup.expired())
        ShowFirstNotice(true);
}

// Adds the hero's new skills to `m_heroNewSkillDataList`. Returns false if there is nothing to show.
bool HeroSklllNotifyMgr::Gather(const HeroSkillNotifyData& note)
{
    const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(note.m_HeroID);
    const Ptr<TerritoryHeroData> owned = m_TerritoryData->GetHeroDataByHeroID(note.m_HeroID);
    if (!hero || !owned)
        return false;
    App().Single<Analytics>().LogEvent(
        "level_up", {{"character", hero->m_ID}, {"HeroGrade", hero->m_Grade}, {"level", note.m_HeroLevel}});

    const Ptr<HeroNewSkillData> queued = FirstWith(m_heroNewSkillDataList, &HeroNewSkillData::m_heroUnitData, hero);
    const Edit<HeroNewSkillData> notice = queued ? queued : MakePtr<HeroNewSkillData>();
    const bool hasSkill = AddNew(notice->m_SkillList, hero->GetBasicSkillDataByLevel(note.m_HeroLevel), *owned);
    const bool hasProperty =
        AddNew(notice->m_PropertyList, hero->GetBasicPropertyDataByLevel(note.m_HeroLevel), *owned);
    if (!hasSkill && !hasProperty)
        return false;
    notice->m_heroUnitData = hero;
    notice->m_SkillNotifyIDSet.push_back(note.m_SkillNotifyID);
    if (!queued)
        m_heroNewSkillDataList.push_back(notice);
    return true;
}

void HeroSklllNotifyMgr::ShowFirstNotice(bool isQueued)
{
    if (m_heroNewSkillDataList.empty())
        return;
    const auto self = shared_from_this();
    const auto popup = std::make_shared<char>();
    m_Popup = popup;
    HeroNews::Inst().ShowNewSkills.Raise(
        {.notice = m_heroNewSkillDataList.front(),
         .isQueued = isQueued,
         .isLast = m_heroNewSkillDataList.size() == 1,
         .onNext = [self, popup] { self->ProcessNextHeroNewSkill(); },
         .onCloseAll = [self](Handler<> closePopup) { self->ClearAllHeroNewSkillNotify(closePopup); }});
}

void HeroSklllNotifyMgr::ProcessNextHeroNewSkill()
{
    Dismiss(1);
    ShowFirstNotice(false);
}

void HeroSklllNotifyMgr::ClearAllHeroNewSkillNotify(const Handler<>& closePopup)
{
    const Handler<> skipAll = [self = shared_from_this(), closePopup]
    {
        closePopup.CallIfAlive();
        self->Dismiss(self->m_heroNewSkillDataList.size());
    };
    const int following = int(m_heroNewSkillDataList.size()) - 1;
    if (following < 1)
        return skipAll();
    using enum Message;
    Confirm(HeroNewSkillSkipTitle, LocalStringMgr().GetMessageString(HeroNewSkillSkipMessage, following), skipAll);
}

void HeroSklllNotifyMgr::Dismiss(size_t noticeCount)
{
    for (; noticeCount > 0 && !m_heroNewSkillDataList.empty(); --noticeCount)
    {
        Append(m_skillNotifyIDForClearList, m_heroNewSkillDataList.front()->m_SkillNotifyIDSet);
        m_heroNewSkillDataList.erase(m_heroNewSkillDataList.begin());
    }
    // A refresh of the holding may have loaded the dismissed notes again. So remove them from the holding, too.
    if (m_TerritoryData)
        for (const int64_t id : m_skillNotifyIDForClearList)
            Edit(m_TerritoryData)->m_HeroSkillNotifyDataDict.Remove(id);
    CheckClearSkillNotify();
}

void HeroSklllNotifyMgr::CheckClearSkillNotify()
{
    if (!m_EnableRemove || m_skillNotifyIDForClearList.empty())
        return;
    m_EnableRemove = false;
    const std::vector<int64_t> ids = std::exchange(m_skillNotifyIDForClearList, {});
    const auto self = shared_from_this();
    HttpNetMgr().DeleteHeroSkillNotify(ids, Reply()
                                                .Then([self] { self->OnNotesDeleted({}); })
                                                .Failed([self, ids] { self->OnNotesDeleted(ids); })
                                                .Behind(Cover::None));
}

void HeroSklllNotifyMgr::OnNotesDeleted(const std::vector<int64_t>& stillThere)
{
    Append(m_skillNotifyIDForClearList, stillThere);
    m_EnableRemove = true;
    // Retry only if no notices are left. Otherwise these IDs are sent again when the player closes the next notice.
    if (m_heroNewSkillDataList.empty() && m_LastTry++ < MOST_RETRIES)
        CheckClearSkillNotify();
}
