#pragma once

#include "Engine/Interface/Widget.h"

class Texture;

// Shows a whole texture, or nothing.
//
//   <picture name="BG" texture="Textures/Logo/Logo"/>
//
// Besides what every widget takes. Without `size` it has its natural size.
class Picture : public Widget
{
public:
    const std::shared_ptr<Texture>& GetTexture() const { return m_Texture; }
    void SetTexture(const std::shared_ptr<Texture>& texture) { Update(m_Texture, texture); }

    // Both do nothing without a texture.
    void SetNaturalSize();
    // Takes the height from the width.
    void KeepRatio();

    void Read(const Attributes& attributes) override;

private:
    bool HasContent() const override;
    void Fill(Mesh& mesh, float pixelsPerUnit) override;

    std::shared_ptr<Texture> m_Texture;
};
