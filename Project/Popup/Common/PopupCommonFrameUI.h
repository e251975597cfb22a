#pragma once

#include "Engine/Scene/SceneObject.h"

class Label;
class Sprite;
class TabRowUI;

namespace GLEnum
{
enum class PopupType : int;
}

// Each kind of frame has its template, "Prefabs/Popup/Common/Common<kind>FrameUI".
NAMED_ENUM(FrameKind, Main, Main2, Main3, Tabbed, ShiftTabbed, Mini, Mini2, MiniNoTitle, MiniTab, MiniTab4, TwinTab);

// The base of all frames around a popup's contents. It has a title, tabs, a tip bar and a close button. If a kind of
// frame lacks one of them, the functions for that part do nothing. The layout is computed in OnStart.
class PopupCommonFrameUI : public Component
{
public:
    // Loads the template of this kind and adds the component. Call it before PanelPopupBase::FindObjects, which
    // collects the popup's anchors.
    template <class Frame>
    static Ref<Frame> Load(SceneObject& popupPanel, FrameKind kind)
    {
        return LoadTemplate(popupPanel, kind)->Add<Frame>([kind](Frame& frame) { frame.m_Kind = kind; });
    }

    // Sets the title, the titles of `tabCount` tabs and the first tip, all from the text tables.
    void SetTexts(GLEnum::PopupType type, int tabCount = 0);
    void SetTitle(std::string_view title);
    void SetTip(std::string_view tip);
    // Keeps space free at the end of the tip bar, for the popup's own controls.
    void SetTipSpace(float space);
    void SetActiveTip(bool active);
    // Shows or hides the icon and the text in the tip bar, but not the bar.
    void SetActiveTipContents(bool active);
    void SetActiveCloseBtn(bool active);

    // TabRowUI explains these functions.
    void SetTabTitles(const std::vector<std::string>& titles);
    void SetActiveTab(int tabIndex);
    void ActivateNewMark(int tabIndex, bool active);
    Ref<Sprite> GetActivateNewMarkSprite(int tabIndex) const;

    Handler<> m_CloseBtnClickCallBack;
    Handler<int> m_TabBtnClickCallBack;

protected:
    void OnStart() override { DoStretch(); }
    virtual void DoStretch() {}
    virtual void FitTitle() {}

    // Finds the parts of the frame by their paths. Parts that don't exist stay null.
    void FindParts(std::string_view titleUI, std::string_view tabUI, std::string_view tipUI, std::string_view closeBtn);
    void StretchTip(float barWidth, float labelWidth);
    // Adds a TabRowUI to `tabUI`. In the main frames, the titles of the tabs are larger than in the other frames.
    Ref<TabRowUI> AddTabRow(const Ref<SceneObject>& tabUI, Handler<int> onClick) const;

    FrameKind m_Kind = FrameKind::Main;
    Ref<SceneObject> m_TitleUIObj;
    Ref<SceneObject> m_TabUIObj;
    Ref<SceneObject> m_TipUIObj;
    Ref<SceneObject> m_CloseBtnObj;
    Ref<TabRowUI> m_TabRow;

private:
    static Ref<SceneObject> LoadTemplate(SceneObject& popupPanel, FrameKind kind);
    void OnTabBtnClick(int tabIndex) { m_TabBtnClickCallBack(tabIndex); }
    void OnCloseBtnClick() { m_CloseBtnClickCallBack(); }

    Ref<Label> m_TipLabel;
    float m_TipWidth = 0;
    float m_TipSpace = 0;
};
