#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum.h"

class CorpsDraft;

// The first tab of CorpsCreatePopup: the commander, the flag and the formation.
class CorpsCreateFormationUI : public Component
{
public:
    void Refresh();
    void ShowCommander();

    MutablePtr<CorpsDraft> m_Draft;
    bool m_IsViewOnly = false;

private:
    void OnCreate() override;
    void DrawChoices();
    void DrawPicture();
    void ConfirmReset(Handler<> change);
    void OnCommanderBtnClick();
    void PickCommander();
    void OnFlagBtnClick();
    void SelectFormation(GLEnum::HeroFormation formation);
};
