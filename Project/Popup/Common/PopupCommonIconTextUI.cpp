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
    if (m_MaxWidth <= 0)
        return;
    label->SetFit(LabelFit::Line);
    label->SetWidth(static_cast<int>((m_MaxWidth - static_cast<float>(IconRoom())) / m_TextScale));
}

int PopupCommonIconTextUI::IconRoom() const
{
    if (m_IconName.empty())
        return 0;
    const int width = static_cast<int>(m_IconScale * Node().Find<Sprite>("IconSprite")->Size().x);
    return width + width / (m_Align == Align::Left ? 2 : 3);
}

// Positions are whole numbers, so that the text stays sharp.
void PopupCommonIconTextUI::SetUIPos()
{
    const Ref<SceneObject> icon = Node().Find("IconSprite");
    const Ref<Label> label = Node().Find<Label>("TextLabel");
    const int textWidth = static_cast<int>(label->PrintedSize().x * m_TextScale);
    const int total = IconRoom() + textWidth;

    if (m_Align == Align::None)
        return Log::Warning("PopupCommonIconTextUI::SetUIPos UnSetting Align!!!");
    const int left = m_Align == Align::Left ? 0 : m_Align == Align::Center ? -(total / 2) : -total;
    icon->SetX(static_cast<float>(left));
    label->Node().SetX(static_cast<float>(m_Align == Align::Center ? total / 2 - textWidth : left + IconRoom()));
}
