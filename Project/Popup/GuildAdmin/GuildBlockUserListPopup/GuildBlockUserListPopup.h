#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct BlockUserData;
struct GuildBlockUserListCBData;

// The guild's hitlist: the lords whom guild members can attack without losing reputation.
class GuildBlockUserListPopup : public MainFramePopupBase
{
    void SetCommonFrameUIData() override;
    void RequestList();
    void TakeList(const GuildBlockUserListCBData& list);
    void ShowList();
    void OnDeleteClick();
    void Delete(Ptr<BlockUserData> lord);

    Ref<PlainListUI> m_List;
    std::vector<Ptr<BlockUserData>> m_BlockUserListDataList;
    Ptr<BlockUserData> m_Selected;
    bool m_DeleteAuth = false;
};
