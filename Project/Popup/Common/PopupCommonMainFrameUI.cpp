#include "Project/Popup/Common/PopupCommonMainFrameUI.h"

#include "Engine/Interface/Widget.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/TabRowUI.h"

namespace
{
// The width of the tip bar is the available width minus `bar`. The width of the text in it is the available width minus
// `label`. The index of TIP_MARGINS is the FrameKind.
struct TipMargins
{
    float bar;
    float label;
};
constexpr TipMargins TIP_MARGINS[] = {{40, 230}, {202, 272}, {40, 130}, {40, 230}, {40, 115}};
constexpr float CLOSE_BUTTON_ROOM = 92;
} // namespace

void PopupCommonMainFrameUI::OnCreate()
{
    FindParts("Anchor_TL/Offset/TitleUI", "Anchor_TL/Offset/TabUI",
              m_Kind >= FrameKind::Tabbed ? "Anchor_TL/Offset/TipUI" : "Anchor_TL/Offset/BaseUI/TipUI",
              "Anchor_TR/Offset/CloseBtn");
}

void PopupCommonMainFrameUI::DoStretch()
{
    const float screenWidth = GL::Inst().UICameraScreenSize().x;
    const float width = screenWidth - m_TabShiftOffset;
    const Ref<SceneObject> head = m_TabUIObj ? m_TabUIObj : Node().Find("Anchor_TL/Offset/BaseUI");
    const TipMargins& margins = TIP_MARGINS[static_cast<size_t>(m_Kind)];

    GL::StretchUIWidget(*Node().Find<Widget>("Anchor_TL/Offset/BGSprite"), screenWidth);
    GL::StretchUIWidget(*head->Find<Widget>("BGSprite"), width);
    StretchTip(width - margins.bar, width - margins.label);
    if (!m_TabRow)
        return;
    m_TabRow->SetRoom(width - CLOSE_BUTTON_ROOM);
    for (const Ref<SceneObject>& shifted : {m_TabUIObj, m_TipUIObj})
        shifted->SetX(shifted->Position().x + m_TabShiftOffset);
}
