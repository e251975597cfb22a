#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PagerUI;
class PlainListUI;

// The rankings of lords and guilds, a page at a time. Its tabs are a RankingListType, each with a row of kinds.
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
    // With a place, the page is scrolled to it.
    void RequestRankingList(int64_t page, int64_t place);
    void ShowLords();
    void ShowGuilds(bool isSearchList);
    void GoToPlace(int64_t place);
    void ScrollToPlace(int64_t place);
    void OnMyInfoClick();
    void OnMyGuildClick();

    // The last that was chosen on each tab.
    std::array<RankingType, 2> m_Kinds{RankingType::User, RankingType::Diplomacy};
    int64_t m_CountPerPage = 0;
    bool m_IsSearchList = false;
    Ref<PlainListUI> m_List;
    Ref<PagerUI> m_Pager;
};
