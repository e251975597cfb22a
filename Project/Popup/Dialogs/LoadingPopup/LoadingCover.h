#pragma once

#include "Project/Popup/Base/LoadingPopupBase.h"
#include "Project/Popup/Base/QuickPopupBase.h"

// What the two loading popups share: a message, an icon of two turning parts, and that only their opener closes them.
template <class Motion>
class LoadingCover : public Motion
{
public:
    // In turns a second of game time, with the clock.
    static constexpr float ICON_ANIM_VELOCITY = 0.3f;
    static constexpr float ICONBG_ANIM_VELOCITY = -1.7f;

    void SetMessage(std::string text);

    void LateLoadPopup() override;
    void UpdatePopup() override;
    void ClosePopup() override;
    bool CanEscapePopup() const override { return false; }
    bool IsScreen() const override { return false; }
    bool RisesAboveFade() const override { return true; }

protected:
    void FindObjects() override;
    void OnBGClick() override {}

    Ref<SceneObject> m_IconParentObj;

private:
    std::string m_MsgText;
};

extern template class LoadingCover<LoadingPopupBase>;
extern template class LoadingCover<QuickPopupBase>;
