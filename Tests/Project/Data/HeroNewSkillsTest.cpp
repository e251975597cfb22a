#include "Tests/Project/Data/HeroesTown.h"

#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Tests/Support/RequestTest.h"
#include "Tests/Support/ScriptedServices.h"

using testing::ElementsAre;

namespace
{
constexpr int DELETE = HeaderIDs::DELETE_HERO_SKILL_NOTIFY;

struct HeroNewSkillsTest : RequestTest, HeroesTown
{
    HeroNewSkillsTest()
    {
        StartInBareScene();
        Hire(1, 1);
        Hire(2, 2);
        HeroNews::Inst().ShowNewSkills.Add([this](const HeroNews::NewSkills& popup) { m_Popups.push_back(popup); });
    }

    void Check(const std::vector<HeroSkillNotifyData>& notes)
    {
        for (const HeroSkillNotifyData& note : notes)
            m_Town->m_HeroSkillNotifyDataDict.Set(note.m_SkillNotifyID, MakePtr<HeroSkillNotifyData>(note));
        m_Town->SklllNotifyMgr().CheckHeroNewSkill();
    }

    std::vector<std::string> Deleted()
    {
        EXPECT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
        std::vector<std::string> lists;
        for (const LocalServer::Request& request : Server().Requests(DELETE))
            lists.push_back(request.fields["SkillNotifyIDList"].ToText());
        return lists;
    }

    std::vector<HeroNews::NewSkills> m_Popups;
};
} // namespace

TEST_F(HeroNewSkillsTest, EachHeroGetsOneNoticeAndEachNoteIsDeletedOnce)
{
    AnswerWith(DELETE, "{}", 9);
    auto& analytics = InstallService<ScriptedAnalytics>();
    Check({{1, 1, 10}, {2, 2, 5}, {3, 1, 20}, {4, 1, 7}, {5, 99, 1}});
    EXPECT_THAT(analytics.calls.at(2), testing::HasSubstr("level=20"));
    ASSERT_EQ(m_Popups.size(), 1u);
    EXPECT_TRUE(m_Popups[0].isQueued && !m_Popups[0].isLast);
    EXPECT_EQ(m_Popups[0].notice->m_SkillList.size(), 1u);
    EXPECT_EQ(m_Popups[0].notice->m_PropertyList.size(), 2u);

    // The next notice opens while the first request is still unanswered.
    m_Popups[0].onNext();
    ASSERT_EQ(m_Popups.size(), 2u);
    EXPECT_TRUE(!m_Popups[1].isQueued && m_Popups[1].isLast);
    EXPECT_THAT(Deleted(), ElementsAre("[4,5]"));
    m_Popups[1].onNext();
    EXPECT_THAT(Deleted(), ElementsAre("[4,5]", "[1,3,2]"));

    Check({{6, 2, 4}});
    m_Town->SklllNotifyMgr().CheckHeroNewSkill(m_Town->GetHeroData(1), 1);
    EXPECT_EQ(m_Popups.size(), 2u);
    Edit(m_Town->GetHeroData(1))->m_Level = 12;
    m_Town->SklllNotifyMgr().CheckHeroNewSkill(m_Town->GetHeroData(1), 1);
    EXPECT_EQ(m_Popups.at(2).notice->m_PropertyList.size(), 1u);
}

TEST_F(HeroNewSkillsTest, WhoRisesToALevelAgainIsToldOfTheLegacyThatHeNowHasInThatSlot)
{
    // Skill 13 is one that the player has moved into the hero's skill slot. Skill 21 marks an empty slot.
    constexpr int MOVED_IN = 13, EMPTY = 21;
    AnswerWith(DELETE, "{}", 9);
    const Edit<TerritoryHeroData> hero = m_Town->GetHeroData(2);
    hero->m_Level = 5;
    const auto own = MakePtr<TerritoryHeroData::LearnedSkillData>();
    hero->Learn(own);
    const auto riseWith = [&](int skillID, int64_t noteID)
    {
        own->m_SkillID = skillID;
        Check({{noteID, 2, 5}});
        m_Town->SklllNotifyMgr().CheckHeroNewSkill(hero, 4);
    };
    riseWith(EMPTY, 1);
    EXPECT_TRUE(m_Popups.empty());
    EXPECT_THAT(Deleted(), ElementsAre("[1]"));

    riseWith(MOVED_IN, 2);
    ASSERT_EQ(m_Popups.size(), 2u) << "of the server's note, and of what the player has brought about";
    for (const HeroNews::NewSkills& popup : m_Popups)
        EXPECT_EQ(popup.notice->m_SkillList.at(0)->m_SkillID, MOVED_IN);
}

TEST_F(HeroNewSkillsTest, WhatASceneChangeHasClosedShowsInTheNextScene)
{
    AnswerWith(DELETE, "{}", 9);
    Check({{1, 1, 10}, {2, 2, 5}});
    Check({});
    m_Player.Until("HeroNewSkillInfoPopup");
    EXPECT_EQ(m_Popups.size(), 1u) << "it is still open";

    m_Popups.clear();
    PopupMgr().CloseAllPopup();
    m_Player.Wait(1);
    Check({});
    EXPECT_EQ(m_Popups.size(), 1u);
    EXPECT_THAT(Deleted(), testing::IsEmpty());
}

TEST_F(HeroNewSkillsTest, SkippingTheRestIsAskedAboutAndAFailedDeletionIsTriedTwiceMore)
{
    Server().Spoil(DELETE, Fault::Refuse(CommonCBData::FAIL), 9);
    Check({{1, 1, 10}, {2, 2, 5}});
    bool isClosed = false;
    const auto answer = [&](const char* button)
    {
        m_Player.Press(button);
        m_Player.Wait(1);
    };
    m_Popups.at(0).onCloseAll([&] { isClosed = true; });
    m_Player.Until("Btn01");
    answer("Btn01");
    EXPECT_FALSE(isClosed);

    m_Popups[0].onCloseAll([&] { isClosed = true; });
    for (int dialogs = 0; dialogs < 4; ++dialogs)
    {
        Deleted();
        m_Player.Until("Btn00");
        answer("Btn00");
    }
    EXPECT_TRUE(isClosed);
    EXPECT_THAT(Deleted(), ElementsAre("[1,2]", "[1,2]", "[1,2]"));
    EXPECT_EQ(m_Popups.size(), 1u);
}
