#include "Project/Popup/Common/PopupCommonIconTextUI.h"

#include "Engine/Interface/Sprite.h"

void PopupCommonIconTextUI::UpdateUIData()
{
    SetUIData();
    SetUIPos();
}

void PopupCommonIconTextUI::SetUIData()
{
    const Ref<Sprite> icon = Node().Find<Sprite>("IconSprite");
    if (m_UIAtlas)
        icon->SetAtlas(m_UIAtlas);
    icon->Node().SetActive(!m_IconName.empty());
    icon->SetSpriteName(m_IconName);
    icon->Node().SetScale(m_IconScale);

    const Ref<Label> label = Node().Find<Label>("TextLabel");
    label->SetText(m_Text);
    label->SetColor(m_TextColor);
    label->SetGround(m_Ground);
    label->Node().SetScale(m_TextScale);
}

// In whole numbers, so that the caption stays sharp.
void PopupCommonIconTextUI::SetUIPos()
{
    const Ref<Sprite> icon = Node().Find<Sprite>("IconSprite");
    const Ref<Label> label = Node().Find<Label>("TextLabel");
    const int iconWidth = m_IconName.empty() ? 0 : static_cast<int>(m_IconScale * icon->Size().x);
    const int textWidth = static_cast<int>(label->PrintedSize().x * m_TextScale);
    const int total = iconWidth + iconWidth / 3 + textWidth;

    if (m_Align == Align::None)
        return Log::Warning("PopupCommonIconTextUI::SetUIPos UnSetting Align!!!");
    if (m_Align == Align::Left)
        return label->Node().SetX(static_cast<float>(iconWidth + iconWidth / 2));
    const bool centered = m_Align == Align::Center;
    icon->Node().SetX(static_cast<float>(centered ? -(total / 2) : -total));
    label->Node().SetX(static_cast<float>((centered ? total / 2 : 0) - textWidth));
}
