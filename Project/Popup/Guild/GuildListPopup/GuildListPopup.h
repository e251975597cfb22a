#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PagerUI;
class PlainListUI;
class View;
struct GuildListCBData;
struct InviteData;
struct MemberData;
struct MyGuildInfoCBData;

namespace GLEnum
{
enum class GuildListType : int;
enum class GuildManageType : int;
} // namespace GLEnum

// The guild hall. Players without a guild see the list of guilds and their invitations; members see their own guild.
class GuildListPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void OnTabBtnClick(int tabIndex) override;

    GLEnum::GuildListType Tab() const;
    void ResetGuildInfo();
    void ReadOwnGuild(Handler<const MyGuildInfoCBData&> next);
    void OnOwnGuildRead(const MyGuildInfoCBData& result);
    void FollowMembership();
    void ReadAndShowTab(int tabIndex);
    void RebuildTab();
    void UpdateGuildInfoUI();

    void AskForPage(int64_t page);
    void OnPageRead(int64_t page, const GuildListCBData& result);
    void ShowGuilds(bool isSearchList);
    void OnGuildInfoEnded(bool hasAsked);
    void OnCreateClick();
    void OnCreateEnded(bool isCreated);

    void ShowStatusRows();
    void ShowManageRows();
    void OpenManagement(GLEnum::GuildManageType type);
    void OnManagementEnded(bool hasLeft);

    // ---- Invitations and members (GuildListPopup.Lords.cpp)

    void ShowInvitations();
    void FillInvitation(View row, const Ptr<InviteData>& invitation);
    void CancelJoin(int64_t guildID);
    void ApproveInvitation(int64_t guildID);
    void RefuseInvitation(int64_t guildID);
    void ReadInvitations();
    void ShowMembers();
    void FillMember(View row, const Ptr<MemberData>& member);
    void OfferFamily(const Ptr<MemberData>& member);
    void CancelFamilyRequest(const Ptr<MemberData>& member);

    // ---- Member variables

    Ref<PlainListUI> m_Table;
    Ref<PlainListUI> m_Menu;
    Ref<PagerUI> m_Pager;
    // The tabs that are shown; empty until the player's guild has been read.
    std::vector<GLEnum::GuildListType> m_Tabs;
    bool m_IsGuildMemberLoaded = false;
    bool m_IsGuildInviteLoaded = false;
};
