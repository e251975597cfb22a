#pragma once

#include "Project/Popup/List/RecyclerRow.h"

class View;
struct GuildListData;

// Shows a place in a ranking on "TopRankIcon" or "RankLabel": the first three places have a medal instead of a number.
void ShowRankingPlace(const View& row, int64_t place);

// A row in a list of guilds, "Popup/Common/GuildListItemUI". The column titles are in
// "Popup/Common/GuildListItemTitleUI". A tap on the row opens the guild's information, and a button writes a message to
// the guild's master.
class GuildListItemUI : public RecyclerRow<GuildListData>
{
public:
    // Called after the guild's popup has closed. Receives true if the player's requests and invitations may have
    // changed.
    Handler<bool> m_InfoEndingCallBack;

private:
    void FindObjects() override;
    void SetUIData() override;
};
