#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class View;
struct DiplomacyReqData;
struct GuildAllianceInfo;
struct GuildBaseData;

// Asks the player to confirm a diplomatic step. It shows the two guilds and what the step means.
class GuildActionPopup : public MiniFramePopupBase
{
public:
    enum class ActionType
    {
        Send,
        Recv,
        // Two allies are at war, and the guild joins the attacker (`Attack`) or the defender (`Defense`). For these two
        // types, the popup itself sends the choice to the server.
        Attack,
        Defense
    };

    // Asks the player to confirm the answer to another guild's request, sends the answer, and shows the result in an
    // alert. `onAnswered` is called when the server has accepted the answer. `afterwards` is called when the player has
    // closed the alert, even if the request has failed.
    static void Answer(const Ptr<DiplomacyReqData>& request, bool isAccept, Handler<> onAnswered, Handler<> afterwards);

    void DestroyPopup() override;

    ActionType m_ActionType = ActionType::Send;
    GLEnum::GuildDiplomacyReqType m_GuildDiplomacyRequest = GLEnum::GuildDiplomacyReqType::None;
    Ptr<GuildBaseData> m_FromGuildData, m_ToGuildData;
    Ptr<GuildAllianceInfo> m_AllianceInfo;
    // Called after the popup has closed. The argument is true if the player has tapped "OK".
    Handler<bool> m_PopupCloseCallBack;

private:
    void InitDefaults() override { SetPopupSize(900, 660); }
    void SetCommonFrameUIData() override;
    void ShowStep(View view);
    void ShowSides(View view);
    void OnOKBtnClick();
    void Conclude();

    bool m_IsOK = false;
};
