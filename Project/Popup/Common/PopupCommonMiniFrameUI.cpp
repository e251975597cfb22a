#include "Project/Popup/Common/PopupCommonMiniFrameUI.h"

#include "Engine/Interface/Label.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/TabRowUI.h"
#include "Project/Popup/Common/TitlePlaque.h"

namespace
{
struct Layout
{
    Vec2 defaultSize;
    // The height of the frame minus the height of its "BGSprite".
    float head;
    // The position of the title, from the frame's upper left corner, and that of the close button, from the upper right
    // corner.
    Vec2 title;
    Vec2 close;
};

const Layout& LayoutOf(FrameKind kind)
{
    static constexpr Layout LAYOUTS[] = {
        {{550, 580}, 0, {155, -54}, {-45, -45}},  // Mini
        {{550, 585}, 95, {140, -30}, {-45, -70}}, // Mini2
        {{550, 580}, 0, {}, {-45, -45}},          // MiniNoTitle
        {{550, 580}, 58, {}, {-45, -45}},         // MiniTab
        {{620, 580}, 58, {}, {-45, -45}},         // MiniTab4
    };
    return LAYOUTS[static_cast<int>(kind) - static_cast<int>(FrameKind::Mini)];
}

constexpr float CLOSE_BUTTON_ROOM = 82;
constexpr float PLAQUE_INDENT = 24;
} // namespace

Vec2 PopupCommonMiniFrameUI::DefaultSize(FrameKind kind)
{
    return LayoutOf(kind).defaultSize;
}

void PopupCommonMiniFrameUI::OnCreate()
{
    FindParts("Anchor_MM/Offset/TitleUI", "Anchor_MM/Offset/TabUI", "Anchor_MM/Offset/TipUI",
              "Anchor_MM/Offset/CloseBtn");
}

void PopupCommonMiniFrameUI::ChangePopupSize(float width, float height)
{
    m_PopupWidth = width;
    m_PopupHeight = height;
    DoStretch();
}

void PopupCommonMiniFrameUI::DoStretch()
{
    const Layout& layout = LayoutOf(m_Kind);
    const Vec2 left{m_PopupXOffset - m_PopupWidth / 2, m_PopupHeight / 2};
    const Vec2 right = left + Vec2{m_PopupWidth, 0};

    const Ref<Widget> background = Node().Find<Widget>("Anchor_MM/Offset/BGSprite");
    GL::StretchUIWidget(*background, {m_PopupWidth, m_PopupHeight - layout.head});
    background->Node().SetX(m_PopupXOffset);
    m_CloseBtnObj->SetPosition(right + layout.close);
    if (m_TitleUIObj)
    {
        m_TitleUIObj->SetPosition(left + layout.title);
        FitTitle();
    }
    if (m_TabRow)
    {
        m_TabUIObj->SetPosition(left + Vec2{0, 2.5f});
        m_TabRow->SetRoom(m_PopupWidth - CLOSE_BUTTON_ROOM);
        m_TipUIObj->SetPosition(left + Vec2{20, -105});
        StretchTip(m_PopupWidth - 40, m_PopupWidth - 130);
    }
}

void PopupCommonMiniFrameUI::FitTitle()
{
    const std::string title = m_TitleUIObj->Find<Label>("LabelOffset/TitleLabel")->Text();
    SetPlaqueTitle(*m_TitleUIObj, title, m_PopupWidth - PLAQUE_INDENT - CLOSE_BUTTON_ROOM);
}
