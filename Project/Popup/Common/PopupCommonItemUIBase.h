#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

class PopupCommonIconTextUI;
class Sprite;

namespace GLEnum
{
enum class PopupIconType : int;
} // namespace GLEnum

// The base of a row in a list. The owner sets `m_StretchXWidth`, the row's width, before OnCreate runs. The template
// has a "BGSprite", optionally a "ShadowBGSprite", and the objects "Anchor_L", "Anchor_M" and "Anchor_R", each with an
// "Offset" that holds the other widgets. Templates can start from the empty row Prefabs/Popup/Common/CommonItemRowUI.
class PopupCommonItemUIBase : public Component
{
public:
    float m_StretchXWidth = 0;
    // The distance between the background and the left and right ends of the row.
    float m_MarginOffset = 0;

    // Shows an icon beside a text, centred on `parentObj`. A second call replaces both.
    static Ref<PopupCommonIconTextUI> SetIconTextUI(const Ref<SceneObject>& parentObj, GLEnum::PopupIconType iconType,
                                                    const DisplayText& text);

    // A long list ignores quick taps on a row that has just moved, since the player meant the row that was there
    // before. A row that returns true takes such taps anyway.
    virtual bool TakesStrayTaps() const { return false; }

protected:
    void OnCreate() override;
    // Overrides of these two functions must also call the base's function.
    virtual void FindObjects();
    virtual void DoStretch();

    Ref<Sprite> m_BGSprite;
    Ref<Sprite> m_ShadowBGSprite;
    Ref<SceneObject> m_AnchorLObj;
    Ref<SceneObject> m_AnchorLOffsetObj;
    Ref<SceneObject> m_AnchorMObj;
    Ref<SceneObject> m_AnchorMOffsetObj;
    Ref<SceneObject> m_AnchorRObj;
    Ref<SceneObject> m_AnchorROffsetObj;
};
