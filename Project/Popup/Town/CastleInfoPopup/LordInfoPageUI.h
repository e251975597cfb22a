#pragma once

#include "Engine/Scene/SceneObject.h"

class CastleLordHeroItemUI;

// Shows the hero who is the lord of the current holding, and a summary of the player and the holding. The template is
// "Popup/Town/LordInfoPageUI".
class LordInfoPageUI : public Component
{
public:
    // Requests the summary the first time, and again after the holding has changed. The page stays hidden until the
    // summary has arrived.
    void Show(Handler<> onFailed);
    void Hide() { Node().SetActive(false); }

private:
    void OnCreate() override;
    void Draw();
    void DrawLord();
    void OnHoldingChanged();

    Ref<CastleLordHeroItemUI> m_LordRow;
    bool m_IsLordInfo = false;
};
