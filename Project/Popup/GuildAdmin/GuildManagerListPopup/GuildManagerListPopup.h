#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <map>

class PlainListUI;
class View;
struct MemberBaseData;
struct MyGuildData;

// One list of the own guild: the members (Appoint, MasterDelegate, or Member to expel one), those who may join
// (JoinRequest), or the marks (MarkBuy, MarkChange).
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

    // GuildManagerListPopup.Requests.cpp
    void RequestCandidates();
    void OnInviteClick();

    // GuildManagerListPopup.Marks.cpp
    void SetUpMarks();
    void ShowMarkSigns();
    void OnMarkClick(int markID, int cost);
    void TakeMark(int markID, int cost);

    Ptr<MyGuildData> m_MyGuildData;
    Ref<PlainListUI> m_List;
    Ptr<MemberBaseData> m_Selected;
    // The sign of each mark that is shown.
    std::map<int, Ref<SceneObject>> m_MarkSigns;
};
