#include "Engine/Interface/Picture.h"

#include "Engine/Draw/Mesh.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(Picture, "picture");

void Picture::SetNaturalSize()
{
    if (m_Texture)
        SetSize(m_Texture->NaturalSize());
}

void Picture::KeepRatio()
{
    if (m_Texture)
        SetSize(Vec2{Size().x, m_Texture->NaturalSize().y / m_Texture->NaturalSize().x * Size().x});
}

bool Picture::HasContent() const
{
    return m_Texture && !m_Texture->IsClosed();
}

void Picture::Fill(Mesh& mesh, float)
{
    mesh.Add(m_Texture, LocalRect(), {{}, {float(m_Texture->Width()), float(m_Texture->Height())}}, Tint());
}

void Picture::Read(const Attributes& attributes)
{
    Widget::Read(attributes);
    if (!attributes.Has("texture"))
        return;
    SetTexture(Texture::Find(attributes.Text("texture")));
    if (!attributes.Has("size"))
        SetNaturalSize();
}
