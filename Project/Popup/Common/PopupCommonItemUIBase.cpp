#include "Project/Popup/Common/PopupCommonItemUIBase.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/PopupCommonIconTextUI.h"

namespace
{
constexpr float SHADOW_OFFSET = 8;
constexpr float CONTENTS_INSET = 20;
constexpr float ICON_TEXT_SCALE = 1.2f;
} // namespace

void PopupCommonItemUIBase::OnCreate()
{
    FindObjects();
    DoStretch();
}

void PopupCommonItemUIBase::FindObjects()
{
    m_BGSprite = Node().Find<Sprite>("BGSprite");
    m_ShadowBGSprite = Node().Find<Sprite>("ShadowBGSprite");
    m_AnchorLObj = Node().Find("Anchor_L");
    m_AnchorLOffsetObj = Node().Find("Anchor_L/Offset");
    m_AnchorMObj = Node().Find("Anchor_M");
    m_AnchorMOffsetObj = Node().Find("Anchor_M/Offset");
    m_AnchorRObj = Node().Find("Anchor_R");
    m_AnchorROffsetObj = Node().Find("Anchor_R/Offset");
}

void PopupCommonItemUIBase::DoStretch()
{
    const float half = m_StretchXWidth / 2;
    const float width = m_StretchXWidth - 2 * m_MarginOffset;
    Node().SetX(half);

    if (m_ShadowBGSprite)
    {
        GL::StretchUIWidget(*m_BGSprite, width - SHADOW_OFFSET, true);
        GL::StretchUIWidget(*m_ShadowBGSprite, width);
    }
    else
        GL::StretchUIWidget(*m_BGSprite, width);

    m_AnchorLObj->SetX(-half);
    m_AnchorLOffsetObj->SetX(CONTENTS_INSET);
    m_AnchorRObj->SetX(half);
    m_AnchorROffsetObj->SetX(-CONTENTS_INSET);
}

Ref<PopupCommonIconTextUI> PopupCommonItemUIBase::SetIconTextUI(const Ref<SceneObject>& parentObj,
                                                                GLEnum::PopupIconType iconType, const DisplayText& text)
{
    Ref<PopupCommonIconTextUI> pair = parentObj->Find<PopupCommonIconTextUI>("CommonIconTextUI");
    if (!pair)
        pair = GL::LoadCommonIconTextUI(parentObj)->Add<PopupCommonIconTextUI>(
            [](PopupCommonIconTextUI& fresh)
            {
                fresh.m_Align = PopupCommonIconTextUI::Align::Center;
                fresh.m_TextScale = ICON_TEXT_SCALE;
            });
    pair->m_IconName = SNConst::GetPopupIconSpriteName(iconType);
    pair->m_Text = text;
    pair->UpdateUIData();
    return pair;
}
