#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PagerUI;
class PlainListUI;
struct DependencyData;
struct DiplomacyReqData;
struct MyGuildData;

// The diplomacy of the player's guild, with a tab for each GuildDiplomacyType: all guilds, the requests that wait at
// the embassy, the relations, and the vassals with their tax.
class GuildDiplomacyPopup : public TabbedFramePopupBase
{
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void ResetTabData() { OnTabShown(ActiveTab()); }
    void UpdateUIData();

    void RequestGuildList(int64_t page);
    void ShowGuilds(bool isSearch);
    void ShowCoolDown();
    void OnMyGuildClick();
    void ScrollToMyGuild();

    void RequestEmbassyList();
    void FollowEmbassy();
    void ShowEmbassy();
    void OnRequestExpired(Ptr<DiplomacyReqData> request);
    void ChooseSide(Ptr<DiplomacyReqData> request);

    void RequestDiplomacyList();
    void RequestDependencyList();
    void ShowVassals();
    void CollectTax(Ptr<DependencyData> vassal, Vec2 place);

    Ptr<MyGuildData> m_MyGuildData;
    Ref<PlainListUI> m_Guilds, m_Embassy, m_Vassals;
    Ref<PagerUI> m_Pager;
    int64_t m_CountPerPage = 0;
    bool m_IsSearch = false;
    bool m_IsFindingMyGuildItem = false;
    // The expired requests for which the list has already been reloaded, by guild and time.
    std::vector<std::pair<int64_t, DateTime>> m_Expired;
};
