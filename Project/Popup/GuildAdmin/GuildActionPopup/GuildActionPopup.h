#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class View;
struct DiplomacyReqData;
struct GuildAllianceInfo;
struct GuildBaseData;

// The card that confirms a diplomatic step: the two guilds face to face, what the step means, and the question.
class GuildActionPopup : public MiniFramePopupBase
{
public:
    enum class ActionType
    {
        Send,
        Recv,
        // The side in a war between two allies. These two send the choice themselves.
        Attack,
        Defense
    };

    // Asks the player to confirm his answer to another guild's request, sends it and tells the result. `afterwards`
    // follows when he has closed that alert, whatever it said.
    static void Answer(const Ptr<DiplomacyReqData>& request, bool isAccept, Handler<> onAnswered, Handler<> afterwards);

    void DestroyPopup() override;

    ActionType m_ActionType = ActionType::Send;
    GLEnum::GuildDiplomacyReqType m_GuildDiplomacyRequest = GLEnum::GuildDiplomacyReqType::None;
    Ptr<GuildBaseData> m_FromGuildData, m_ToGuildData;
    Ptr<GuildAllianceInfo> m_AllianceInfo;
    // Whether it was closed through OK.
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
