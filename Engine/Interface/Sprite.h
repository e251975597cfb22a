#pragma once

#include "Engine/Interface/Widget.h"

class Atlas;
struct AtlasSprite;

// Sliced keeps the borders and is the same as Simple for a sprite without any. Tiled repeats the whole sprite.
// Plain spreads the one pixel in its middle: across a whole screen, the faintest blemish of an atlas would show.
// Round is Simple without what lies outside the oval; its rim has small steps, for a ring to cover.
NAMED_ENUM(SpriteMode, Sliced, Simple, Tiled, Plain, Round);

// Shows one sprite of an atlas; a name that is no sprite draws nothing.
//
//   <sprite name="BG" sprite="Row" atlas="Interface" mode="sliced" flip="x"/>
//
// Besides what every widget takes. The atlas is Interface unless another is named ("" for none); without `size` the
// sprite has its natural size. `keep-ratio="yes"` draws it as large as fits into the rectangle, in its middle.
// With `glow="yes"` it adds its light to the ground.
class Sprite : public Widget
{
public:
    const std::shared_ptr<Atlas>& GetAtlas() const;
    void SetAtlas(std::shared_ptr<Atlas> atlas);
    const std::string& SpriteName() const { return m_Name; }
    void SetSpriteName(std::string_view name);
    void SetSprite(std::shared_ptr<Atlas> atlas, std::string_view name);
    // Null when the atlas has no such sprite.
    const AtlasSprite* Entry() const;

    // How much of it is drawn from the left, in any mode: clamped to 0..1 when drawn, not-a-number as 0.
    void SetFillAmount(float amount) { Update(m_Fill, amount); }

    // Both do nothing without a sprite.
    void SetNaturalSize();
    // Takes the width from the height.
    void KeepRatio();

    void Read(const Attributes& attributes) override;

private:
    bool HasContent() const override { return Entry() != nullptr; }
    void Fill(Mesh& mesh, float pixelsPerUnit) override;

    // Unset: the interface atlas, which is looked up when it is first needed.
    mutable std::optional<std::shared_ptr<Atlas>> m_Atlas;
    std::string m_Name;
    SpriteMode m_Mode = SpriteMode::Sliced;
    float m_Fill = 1;
    Vec2 m_Flip{1, 1};
    bool m_KeepsRatio = false;
    bool m_Glows = false;
    bool m_WasRead = false;
};
