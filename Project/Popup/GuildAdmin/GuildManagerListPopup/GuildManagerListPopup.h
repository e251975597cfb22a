#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <map>

class PlainListUI;
class View;
struct MemberBaseData;
struct MyGuildData;

// Shows the members of the player's guild, the requests and invitations to join it, or guild emblems.
// `m_GuildActionType` selects the list.
class GuildManagerListPopup : public MainFramePopupBase
{
public:
    static void Show(GLEnum::GuildActionType page);

    GLEnum::GuildActionType m_GuildActionType = GLEnum::GuildActionType::None;

private:
    void SetCommonFrameUIData() override;

    void RequestMembers();
    void ShowMembers();
    void Select(Ptr<MemberBaseData> member);
    void OnAppointClick();
    void OnDelegateClick();
    void OnForceLeaveClick();

    // These functions are in GuildManagerListPopup.Requests.cpp.
    void RequestCandidates();
    void OnInviteClick();

    // These functions are in GuildManagerListPopup.Marks.cpp.
    void SetUpMarks();
    void ShowMarkSigns();
    void OnMarkClick(int markID, int cost);
    void TakeMark(int markID, int cost);

    Ptr<MyGuildData> m_MyGuildData;
    Ref<PlainListUI> m_List;
    Ptr<MemberBaseData> m_Selected;
    // The check icon on each guild mark in the list. The keys are the IDs of the marks.
    std::map<int, Ref<SceneObject>> m_MarkSigns;
};
