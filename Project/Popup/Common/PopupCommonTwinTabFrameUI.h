#pragma once

#include "Project/Popup/Common/PopupCommonFrameUI.h"

// Two boxes side by side, each with up to three tabs of its own, and one close button.
class PopupCommonTwinTabFrameUI : public PopupCommonFrameUI
{
public:
    static constexpr FrameKind DEFAULT_KIND = FrameKind::TwinTab;

    // One of the two boxes. Its fields must be set before OnStart.
    struct Box
    {
        Vec2 size;
        Handler<int> onTabBtnClick;
        // The contents of the box. The template must place them in the middle of the popup. OnStart then moves them to
        // the box, by moving the "Offset" object of each anchor in them.
        std::vector<Ref<SceneObject>> contents;
    };

    void SetLeftTabTitles(const std::vector<std::string>& titles);
    void SetRightTabTitles(const std::vector<std::string>& titles);
    void SetLeftActiveTab(int tabIndex);
    void SetRightActiveTab(int tabIndex);

    Box m_Left;
    Box m_Right;
    float m_TabGap = 0;

private:
    void OnCreate() override;
    void DoStretch() override;
    Ref<TabRowUI> SetUpBox(std::string_view name, const Box& box, float x, float tabRoom);

    Ref<TabRowUI> m_LeftTabs;
    Ref<TabRowUI> m_RightTabs;
};
