#pragma once

// Bases for popups in one of the common frames. A popup derives from one of the ten bases in this file, sets the
// frame's texts in SetCommonFrameUIData, and fills each tab in OnTabShown.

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
    // May be called before the popup has loaded, to choose the tab with which the popup opens.
    void SetActiveTab(int tabIndex);
    int ActiveTab() const { return m_ActiveTab; }

protected:
    void FindObjects() override;
    void InitScripts() override;

    // Called by LateLoadPopup, to set the frame's texts.
    virtual void SetCommonFrameUIData() {}
    // Called when the popup opens, after SetCommonFrameUIData, and then at each change of tab.
    virtual void OnTabShown(int /*tabIndex*/) {}
    // Called at a tap on a tab other than the active one. Override it to ask the player first, or to refuse the change.
    virtual void OnTabBtnClick(int tabIndex);
    virtual void OnCloseBtnClick();

    FrameKind m_FrameKind = Frame::DEFAULT_KIND;
    Ref<Frame> m_CommonFrameUI;

private:
    int m_ActiveTab = 0;
};

// ---- Popups as wide as the screen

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

// ---- Popups in the middle of the screen

class MiniFramePopupBase : public FramePopupBase<ScalablePopupBase, PopupCommonMiniFrameUI>
{
public:
    void SetActiveTip(bool active) { m_CommonFrameUI->SetActiveTip(active); }
    // Resizes only the frame, not the contents. Does nothing before the frame is loaded.
    virtual void ChangePopupSize(float width, float height);

    float m_PopupWidth = 0;
    float m_PopupHeight = 0;

protected:
    void InitVariables() override;
    void InitScripts() override;
    // To be called before the popup loads, for example in InitDefaults.
    void SetPopupSize(float width, float height);

    float m_PopupXOffset = 0;
};

// ---- Popups with two boxes side by side
// Each box has its own tabs.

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
    // The contents of the popup's left part and right part. The frame moves them to the left and to the right, so the
    // template must place them all in the middle of the popup.
    std::vector<Ref<SceneObject>> m_LeftTabObjs;
    std::vector<Ref<SceneObject>> m_RightTabObjs;
};

// ---- Popup variants with other frames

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
