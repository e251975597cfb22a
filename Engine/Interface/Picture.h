#pragma once

#include "Engine/Interface/Widget.h"

class Texture;

// Shows a whole texture, or nothing.
//
//   <picture name="BG" texture="Textures/Logo/Logo"/>
//
// The attributes of Widget are allowed too. Without `size` the picture has its natural size.
class Picture : public Widget
{
public:
    const std::shared_ptr<Texture>& GetTexture() const { return m_Texture; }
    void SetTexture(const std::shared_ptr<Texture>& texture) { Update(m_Texture, texture); }

    // Gives the picture its natural size. Without a texture, this function and KeepRatio do nothing.
    void SetNaturalSize();
    // Changes the height so that the picture has the proportions of its texture.
    void KeepRatio();

    void Read(const Attributes& attributes) override;

private:
    bool HasContent() const override;
    void Fill(Mesh& mesh, float pixelsPerUnit) override;

    std::shared_ptr<Texture> m_Texture;
};
