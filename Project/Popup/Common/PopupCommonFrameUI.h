#pragma once

#include "Engine/Scene/SceneObject.h"

class Label;
class Sprite;
class TabRowUI;

namespace GLEnum
{
enum class PopupType : int;
}

// The template of a kind is "Prefabs/Popup/Common/Common<kind>FrameUI".
NAMED_ENUM(FrameKind, Main, Main2, Main3, Tabbed, ShiftTabbed, Mini, Mini2, MiniNoTitle, MiniTab, MiniTab4, TwinTab);

// What the frames round a popup's contents have in common: title, tabs, tip bar and close button. A kind that lacks
// one of them ignores what it is told about it. A frame lays itself out on its first frame.
class PopupCommonFrameUI : public Component
{
public:
    // Loads the template of that kind and adds the component. A popup's frame must be there before the popup collects
    // its anchors.
    template <class Frame>
    static Ref<Frame> Load(SceneObject& popupPanel, FrameKind kind)
    {
        return LoadTemplate(popupPanel, kind)->Add<Frame>([kind](Frame& frame) { frame.m_Kind = kind; });
    }

    // The title, the titles of that many tabs and the first tip, from the tables.
    void SetTexts(GLEnum::PopupType type, int tabCount = 0);
    void SetTitle(std::string_view title);
    void SetTip(std::string_view tip);
    // Room at the end of the tip bar for the popup's own controls.
    void SetTipSpace(float space);
    void SetActiveTip(bool active);
    // The mark and the text; the bar stays.
    void SetActiveTipContents(bool active);
    void SetActiveCloseBtn(bool active);

    // See TabRowUI.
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

    // Takes the parts that are there, by their paths from the frame.
    void FindParts(std::string_view titleUI, std::string_view tabUI, std::string_view tipUI, std::string_view closeBtn);
    void StretchTip(float barWidth, float labelWidth);
    // The mini frames write their tabs smaller.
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
