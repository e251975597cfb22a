#pragma once

#include "Engine/Interface/Widget.h"

class Atlas;
struct AtlasSprite;

// Simple stretches the whole sprite, and Tiled repeats it. Sliced keeps its borders, and stretches or repeats the rest.
// Plain fills the area with the colour of the sprite's middle pixel. Round stretches the sprite and cuts it to an oval.
// The edge of the oval is jagged, so cover it with a ring.
NAMED_ENUM(SpriteMode, Sliced, Simple, Tiled, Plain, Round);

// Shows one sprite of an atlas, or nothing if the atlas has no sprite of this name.
//
//   <sprite name="BG" sprite="Row" atlas="Interface" mode="sliced" flip="x"/>
//
// The attributes of Widget are allowed too. The default atlas is Interface; "" means none. Without `size` the sprite
// has its natural size. `keep-ratio="yes"` keeps its proportions: it is drawn as large as fits into the rectangle, in
// the middle. `glow="yes"` makes it brighten what is behind it instead of covering it.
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

    // Draws only the left part of the sprite: this fraction of its width. Clamped to 0..1; NaN counts as 0.
    void SetFillAmount(float amount) { Update(m_Fill, amount); }

    // Gives the widget the sprite's natural size. Without a sprite, this function and KeepRatio do nothing.
    void SetNaturalSize();
    // Changes the width so that the widget has the proportions of its sprite.
    void KeepRatio();

    void Read(const Attributes& attributes) override;

private:
    bool HasContent() const override { return Entry() != nullptr; }
    void Fill(Mesh& mesh, float pixelsPerUnit) override;

    // If not set: the interface atlas, which is loaded when it is first needed.
    mutable std::optional<std::shared_ptr<Atlas>> m_Atlas;
    std::string m_Name;
    SpriteMode m_Mode = SpriteMode::Sliced;
    float m_Fill = 1;
    Vec2 m_Flip{1, 1};
    bool m_KeepsRatio = false;
    bool m_Glows = false;
    bool m_WasRead = false;
};
