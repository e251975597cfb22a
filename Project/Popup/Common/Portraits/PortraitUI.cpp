#include "Project/Popup/Common/Portraits/PortraitUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Popup/Common/View.h"

namespace
{
void WriteOnGround(Label& label, std::string_view text)
{
    label.SetText(text);
    label.Node().Parent()->SetActive(!text.empty());
}
} // namespace

void PortraitUI::OnTap(Handler<> handler)
{
    View(Node()).OnTap("ProfileSprite", std::move(handler));
}

bool PortraitUI::ShowIf(bool hasRecord)
{
    if (hasRecord && !m_ProfileSprite)
    {
        m_ProfileSprite = Node().Find<Sprite>("ProfileSprite");
        m_NameLabel = Node().Find<Label>("NameLabel");
        m_CaptionLabel = Node().Find<Label>("Caption/CaptionLabel");
        m_LevelLabel = Node().Find<Label>("Level/LevelLabel");
        FindObjects();
    }
    Node().SetActive(hasRecord);
    return hasRecord;
}

void PortraitUI::SetPicture(std::shared_ptr<Atlas> atlas, std::string_view spriteName)
{
    m_ProfileSprite->SetSprite(std::move(atlas), spriteName);
}

void PortraitUI::SetName(std::string_view name)
{
    m_NameLabel->SetText(name);
}

void PortraitUI::SetCaption(std::string_view caption)
{
    WriteOnGround(*m_CaptionLabel, caption);
}

void PortraitUI::SetLevel(std::string_view level)
{
    WriteOnGround(*m_LevelLabel, level);
}
