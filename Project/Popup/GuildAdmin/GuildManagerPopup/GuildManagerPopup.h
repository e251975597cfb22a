#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class View;
struct GuildBaseData;
struct MyGuildData;

// The dialog in which members and officers deal with their guild. It shows one page: Person, Manager, Personnel,
// Appoint, Diplomacy or DonateInfo.
//
//     GuildManagerPopup::Show(GLEnum::GuildActionType::Person).m_GuildJoinChangeCallBack = HANDLER(OnJoinChanged);
class GuildManagerPopup : public MiniFramePopupBase
{
public:
    static GuildManagerPopup& Show(GLEnum::GuildActionType page);
    // Shows the diplomacy page for the guild `other`. `status` is its relation to the player's guild, and `since` is
    // when this relation began.
    static void ShowDiplomacy(Ptr<GuildBaseData> other, GLEnum::GuildDiplomacyStatus status, DateTime since);

    void DestroyPopup() override;

    GLEnum::GuildActionType m_GuildActionType = GLEnum::GuildActionType::None;
    // On the page Appoint, the member who gets an office.
    int64_t m_MemberID = -1;
    // Called after the popup has closed. The argument is true if the player has left or disbanded the guild.
    Handler<bool> m_GuildJoinChangeCallBack;

private:
    struct ButtonData;

    void InitDefaults() override;
    void SetCommonFrameUIData() override;
    View Page() const;
    void UpdateUIData();
    void ShowProperties() const;
    void ShowButtons();
    std::vector<ButtonData> Buttons();

    // These functions are in GuildManagerPopup.Panels.cpp.
    void ShowJoinSwitch();
    void OfferJoinChange(bool isOpen);
    void SetUpAppointment();
    void ShowRights();
    void OnAppointClick();
    void OnDismissClick();
    void OnMemberGone();
    void SetUpDiplomacy();
    void ShowMessages();
    void OnSendClick();
    void SendDiplomacy(GLEnum::GuildDiplomacyReqType type);

    // These functions are in GuildManagerPopup.Actions.cpp.
    void OnGuildWithdrawalClick();
    void OnLeft();
    void OnAuthorityResignClick();
    void OnGuildMarkChangeClick();
    void OnGuildDismantlingClick();
    void OnGuildNameChangeClick();
    void Rename(const std::string& name);
    void OnInfoChangeClick();
    void OnGuildBankruptcyClick();
    void ConfirmBankruptcy();
    void OnBlockUserRegisterClick();
    void ConfirmBlockUser(std::string nickName, Handler<bool> answer);
    static void BlockUser(const std::string& nickName, Handler<bool> answer);

    Ptr<MyGuildData> m_MyGuildData;
    bool m_IsChanged = false;
    // A bit for each right that is ticked.
    int m_Rights = 0;
    Ptr<GuildBaseData> m_OtherGuild;
    GLEnum::GuildDiplomacyStatus m_Relation = GLEnum::GuildDiplomacyStatus::None;
    DateTime m_RelationTime;
    GLEnum::GuildDiplomacyReqType m_DiplomacyReq = GLEnum::GuildDiplomacyReqType::None;
};
