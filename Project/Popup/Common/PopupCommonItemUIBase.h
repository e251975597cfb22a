#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

class PopupCommonIconTextUI;
class Sprite;

namespace GLEnum
{
enum class PopupIconType : int;
} // namespace GLEnum

// One row of a list, laid out once for the width that its owner gives it before it is created. Its template holds
// "BGSprite", perhaps "ShadowBGSprite", and the plain objects "Anchor_L", "Anchor_M" and "Anchor_R", under whose
// "Offset" all else hangs; Prefabs/Popup/Common/CommonItemRowUI is such a row, to be used and filled.
class PopupCommonItemUIBase : public Component
{
public:
    float m_StretchXWidth = 0;
    // How far the background stays inside each side.
    float m_MarginOffset = 0;

    // An icon beside a caption, centred on the object. A second call replaces both.
    static Ref<PopupCommonIconTextUI> SetIconTextUI(const Ref<SceneObject>& parentObj, GLEnum::PopupIconType iconType,
                                                    const DisplayText& text);

    // A long list keeps quick taps from a row that has just moved: they were meant for another. Whether this one takes
    // them all the same.
    virtual bool TakesStrayTaps() const { return false; }

protected:
    void OnCreate() override;
    // An override of either calls this one, and adds its own parts.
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
