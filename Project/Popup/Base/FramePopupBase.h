#pragma once

// The popups that sit in one of the common frames. A feature derives from one of the ten bases at the end, writes the
// frame's texts in SetCommonFrameUIData, and fills a tab in OnTabShown.

#include "Project/Popup/Base/ScalablePopupBase.h"
#include "Project/Popup/Common/PopupCommonMainFrameUI.h"
#include "Project/Popup/Common/PopupCommonMiniFrameUI.h"
#include "Project/Popup/Common/PopupCommonTwinTabFrameUI.h"

template <class Motion, class Frame>
class FramePopupBase : public Motion
{
public:
    void LateLoadPopup() override;

    Ref<Frame> CommonFrameUI() const { return m_CommonFrameUI; }
    // Also before the popup has loaded, for the tab that it opens with.
    void SetActiveTab(int tabIndex);
    int ActiveTab() const { return m_ActiveTab; }

protected:
    void FindObjects() override;
    void InitScripts() override;

    // At the late load.
    virtual void SetCommonFrameUIData() {}
    // After that for the first tab, and at each change.
    virtual void OnTabShown(int /*tabIndex*/) {}
    // Of a tab other than the active one. A popup that must ask or may refuse overrides it.
    virtual void OnTabBtnClick(int tabIndex);
    virtual void OnCloseBtnClick();

    FrameKind m_FrameKind = Frame::DEFAULT_KIND;
    Ref<Frame> m_CommonFrameUI;

private:
    int m_ActiveTab = 0;
};

// ---- As wide as the screen

class MainFramePopupBase : public FramePopupBase<MovablePopupBase, PopupCommonMainFrameUI>
{
public:
    void SetActiveTip(bool active) { m_CommonFrameUI->SetActiveTip(active); }
    void ActivateNewMark(int tabIndex, bool active) { m_CommonFrameUI->ActivateNewMark(tabIndex, active); }
    Ref<Sprite> GetActivateNewMarkSprite(int tabIndex) { return m_CommonFrameUI->GetActivateNewMarkSprite(tabIndex); }

protected:
    void InitScripts() override;

    float m_TabShiftOffset = 0;
};

// ---- A box in the middle of the screen

class MiniFramePopupBase : public FramePopupBase<ScalablePopupBase, PopupCommonMiniFrameUI>
{
public:
    void SetActiveTip(bool active) { m_CommonFrameUI->SetActiveTip(active); }
    // Of the frame alone, once it is loaded.
    virtual void ChangePopupSize(float width, float height);

    float m_PopupWidth = 0;
    float m_PopupHeight = 0;

protected:
    void InitVariables() override;
    void InitScripts() override;
    // Before the load.
    void SetPopupSize(float width, float height);

    float m_PopupXOffset = 0;
};

// ---- Two boxes side by side, each with its own tabs

class TwinTabFramePopupBase : public FramePopupBase<ScalablePopupBase, PopupCommonTwinTabFrameUI>
{
public:
    static constexpr float DEFAULT_LEFT_TAB_WIDTH = 440;
    static constexpr float DEFAULT_LEFT_TAB_HEIGHT = 580;
    static constexpr float DEFAULT_RIGHT_TAB_WIDTH = 480;
    static constexpr float DEFAULT_RIGHT_TAB_HEIGHT = 580;
    static constexpr float DEFAULT_TAB_GAP = 5;

protected:
    void InitScripts() override;
    virtual void OnLeftTabBtnClick(int /*tabIndex*/) {}
    virtual void OnRightTabBtnClick(int /*tabIndex*/) {}

    float m_LeftTabWidth = DEFAULT_LEFT_TAB_WIDTH;
    float m_LeftTabHeight = DEFAULT_LEFT_TAB_HEIGHT;
    float m_RightTabWidth = DEFAULT_RIGHT_TAB_WIDTH;
    float m_RightTabHeight = DEFAULT_RIGHT_TAB_HEIGHT;
    float m_TabGap = DEFAULT_TAB_GAP;
    // Contents that are laid out round the popup's middle, and follow their box.
    std::vector<Ref<SceneObject>> m_LeftTabObjs;
    std::vector<Ref<SceneObject>> m_RightTabObjs;
};

// ---- The other bases differ from those only in the kind of their frame

template <class Base, FrameKind KIND>
class WithFrame : public Base
{
public:
    WithFrame() { this->m_FrameKind = KIND; }
};

using Main2FramePopupBase = WithFrame<MainFramePopupBase, FrameKind::Main2>;
using Main3FramePopupBase = WithFrame<MainFramePopupBase, FrameKind::Main3>;
using TabbedFramePopupBase = WithFrame<MainFramePopupBase, FrameKind::Tabbed>;
using ShiftTabbedFramePopupBase = WithFrame<MainFramePopupBase, FrameKind::ShiftTabbed>;
using Mini2FramePopupBase = WithFrame<MiniFramePopupBase, FrameKind::Mini2>;
using MiniTabFramePopupBase = WithFrame<MiniFramePopupBase, FrameKind::MiniTab>;
using MiniTab4FramePopupBase = WithFrame<MiniFramePopupBase, FrameKind::MiniTab4>;

extern template class FramePopupBase<MovablePopupBase, PopupCommonMainFrameUI>;
extern template class FramePopupBase<ScalablePopupBase, PopupCommonMiniFrameUI>;
extern template class FramePopupBase<ScalablePopupBase, PopupCommonTwinTabFrameUI>;
