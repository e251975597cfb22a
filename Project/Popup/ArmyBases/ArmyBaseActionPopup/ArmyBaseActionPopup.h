#pragma once

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Network/Http/CommonCBData.h"
#include "Project/Popup/Marches/MarchSetupPopup/MarchSetupPopup.h"

// Sets up the march of one corps to an army base, from a town or from a neighbouring base.
class ArmyBaseActionPopup : public MarchSetupPopup
{
public:
    // `action` is BaseAttack, BaseScouting, BaseConvoy or BaseMoving.
    static ArmyBaseActionPopup& Show(const Ptr<KingdomLandData>& base, GLEnum::KingdomActionType action);

private:
    GLEnum::PopupType TipsOf() const override { return GLEnum::PopupType::ArmyBaseActionPopup; }
    std::vector<Hero> Candidates() const override;
    void OnResBtnClick() override;
    void OnOkBtnClick() override;
    bool IsWhole() const;
    void RequestBaseActionStart();

    // ---- Reloading data and closing popups after a refused march
    // The player may have seen old data, so it is read again.

    // Reads the player's guild again. A player without a guild has to leave the army base; otherwise `next` is called.
    static void ReadGuild(Handler<> next);
    void ReadTarget(NetCallBack callBack) const;
    // Closes this popup, and also the land's popup, from which this one was opened.
    void CloseWithOpener();
};
