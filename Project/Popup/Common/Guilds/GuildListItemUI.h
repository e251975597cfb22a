#pragma once

#include "Project/Popup/List/RecyclerRow.h"

class View;
struct GuildListData;

// A place in a ranking, on "TopRankIcon" and "RankLabel": the first three wear a medal.
void ShowRankingPlace(const View& row, int64_t place);

// A guild in a list of guilds, "Popup/Common/GuildListItemUI", under the column titles
// "Popup/Common/GuildListItemTitleUI". A tap tells of the guild, and its button writes to the master.
class GuildListItemUI : public RecyclerRow<GuildListData>
{
public:
    // Whether the player has asked to join, once the guild's popup has closed.
    Handler<bool> m_InfoEndingCallBack;

private:
    void FindObjects() override;
    void SetUIData() override;
};
