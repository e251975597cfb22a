#pragma once

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Network/Http/CommonCBData.h"
#include "Project/Popup/Marches/MarchSetupPopup/MarchSetupPopup.h"

// A march of one corps to an army base, from a town or from the base next to it.
class ArmyBaseActionPopup : public MarchSetupPopup
{
public:
    // BaseAttack, BaseScouting, BaseConvoy or BaseMoving.
    static ArmyBaseActionPopup& Show(const Ptr<KingdomLandData>& base, GLEnum::KingdomActionType action);

private:
    GLEnum::PopupType TipsOf() const override { return GLEnum::PopupType::ArmyBaseActionPopup; }
    std::vector<Hero> Candidates() const override;
    void OnResBtnClick() override;
    void OnOkBtnClick() override;
    bool IsWhole() const;
    void RequestBaseActionStart();

    // ---- After a refusal: things are not as the player thought
    // Without a guild he can't stay in a base; else `next` follows.
    static void ReadGuild(Handler<> next);
    void ReadTarget(NetCallBack callBack) const;
    // The popup of the land closes with it.
    void CloseWithOpener();
};
