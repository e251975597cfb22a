#include "Project/Popup/Common/IconTextUI.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"

// Also called by `SetData` and `Append`, since they may run before the object is first shown.
void IconTextUI::OnCreate()
{
    if (m_SourceObj)
        return;
    m_SourceObj = GL::LoadCommonIconTextUI(Node());
    m_SourceObj->SetName("IconTextUI");
    m_SourceObj->SetActive(false);
    m_CurrectPosition = Node().Position();
}

void IconTextUI::SetData(const std::vector<AnyValue>& args)
{
    OnCreate();
    for (const Ref<SceneObject>& element : std::exchange(m_DataObj, {}))
        Destroy(element);
    m_TotalWidth = 0;

    for (const AnyValue& arg : args)
    {
        if (arg.IsText())
            AddString(arg.ToText());
        else if (arg.Is<Caption>())
            AddString(arg.As<Caption>());
        else if (arg.Is<GLEnum::PopupIconType>())
            AddImage(arg.As<GLEnum::PopupIconType>());
    }

    Node().SetPosition(m_CurrectPosition);
    if (m_Align != Align::Left)
        Node().SetX((m_CurrectPosition.x - m_TotalWidth * (m_Align == Align::Center ? 0.5f : 1)) * Node().Scale().x);
}

Ref<SceneObject> IconTextUI::Append(std::string_view source, float y, Vec2 scale)
{
    OnCreate();
    const Ref<SceneObject> element = m_SourceObj->Find(source)->CopyTo(Node());
    element->SetPosition({m_TotalWidth, y});
    element->SetScale(scale);
    element->SetActive(true);
    m_DataObj.push_back(element);
    return element;
}

void IconTextUI::AddString(std::string_view text)
{
    const Ref<Label> label = Append("TextLabel", -1, m_DefSize)->Get<Label>();
    label->SetText(text);
    label->SetFontSize(m_FontSize);
    label->SetColor(m_FontColor);
    label->SetEffectColor(m_FontEffectColor);
    label->SetEffect(m_FontEffect);
    label->SetGround(m_Ground);
    m_TotalWidth += (m_DefSpace + label->Size().x) * m_DefSize.x;
}

void IconTextUI::AddString(Caption text)
{
    AddString(DisplayText(text));
}

void IconTextUI::AddImage(GLEnum::PopupIconType icon)
{
    const Vec2 scale = m_IconDefSize == Vec2() ? m_DefSize : m_IconDefSize;
    const Ref<Sprite> sprite = Append("IconSprite", 0, scale)->Get<Sprite>();
    sprite->SetSpriteName(SNConst::GetPopupIconSpriteName(icon));
    GL::FixedSpriteRatio(*sprite);
    m_TotalWidth += (m_DefSpace + sprite->Size().x) * scale.x;
}
