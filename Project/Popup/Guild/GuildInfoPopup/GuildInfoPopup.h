#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct GuildInfoData;
struct GuildMasterBaseData;

// Shows any guild and its relations to others, and lets the player ask to join. The tabs are those of GuildInfoType.
class GuildInfoPopup : public TabbedFramePopupBase
{
public:
    // `onEnded` is told whether the player's requests and invitations have changed.
    static void Show(const Ptr<GuildMasterBaseData>& guild, Handler<bool> onEnded = {});
    void DestroyPopup() override;

    Ptr<GuildMasterBaseData> m_GuildMasterBaseData;
    Handler<bool> InfoEndingCallBack;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    void OnGuildRead();
    void RequestDiplomacyList();
    void OnJoinBtnClick();
    void ConfirmJoin();
    void GuildRequestJoin();
    void CloseWithReset();

    Ptr<GuildInfoData> m_Detail;
    bool m_ResetGuildInfo = false;
};
