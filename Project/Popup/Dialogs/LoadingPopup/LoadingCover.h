#pragma once

#include "Project/Popup/Base/LoadingPopupBase.h"
#include "Project/Popup/Base/QuickPopupBase.h"

// The base of the two loading popups, with a message and an icon that has two rotating parts. The player can't close
// them.
template <class Motion>
class LoadingCover : public Motion
{
public:
    // In clockwise turns per second of game time.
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
