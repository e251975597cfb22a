#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PagerUI;
class PlainListUI;

// The rankings of lords and guilds, one page at a time. Each tab has a row of buttons for its rankings.
class RankingListPopup : public TabbedFramePopupBase
{
private:
    using RankingType = GLEnum::RankingType;

    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    RankingType Kind() const { return m_Kinds[size_t(ActiveTab())]; }
    void ShowKind(RankingType kind);
    void AskForPage(int64_t page) { RequestRankingList(page, 0); }
    // If `place` isn't 0, scrolls to that place of the ranking.
    void RequestRankingList(int64_t page, int64_t place);
    void ShowLords();
    void ShowGuilds(bool isSearchList);
    void GoToPlace(int64_t place);
    void ScrollToPlace(int64_t place);
    void OnMyInfoClick();
    void OnMyGuildClick();

    // The ranking that was chosen last on each tab.
    std::array<RankingType, 2> m_Kinds{RankingType::User, RankingType::Diplomacy};
    int64_t m_CountPerPage = 0;
    bool m_IsSearchList = false;
    Ref<PlainListUI> m_List;
    Ref<PagerUI> m_Pager;
};
