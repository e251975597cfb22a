#pragma once
// Places on the maps. PortraitUI.h tells how a portrait is placed and filled.

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

class HeroStarsUI;
struct ArmyBaseLandData;
struct HeroUnitData;
struct KingdomLandData;

// A land of a kingdom, "Popup/Common/CommonLandProfileUI"; or the same with its lord's face in the corner,
// "Popup/Common/CommonLandWithLordProfileUI".
class PopupCommonLandProfileUI : public PortraitUI
{
public:
    // The target of a capture, a total exploration or a lost base has a picture of its own.
    void SetData(const Ptr<KingdomLandData>& land, GLEnum::KingdomActionType action = {});
    // After SetData, for another face than that of the land's own lord. None hides it.
    void SetLord(const Ptr<HeroUnitData>& lord);
    // After SetData, for an interception: this hero in place of the land, with his corps' flag unless that is -1.
    // Without a hero the land stays.
    void SetIntercepted(const Ptr<HeroUnitData>& hero, int corpsFlagID);
    void ShowProfilePopup() override;

private:
    void FindObjects() override;

    Ptr<KingdomLandData> m_LandData;
    Ref<Sprite> m_CorpsFlagSprite;
    Ref<Sprite> m_LordProfileSprite;
};

// A land of an army base, "Popup/Common/CommonArmyBaseProfileUI": while a guild holds it, its lord with his stars.
class PopupCommonArmyBaseProfileUI : public PortraitUI
{
public:
    // The flag is that of the lord's corps, on a land that no guild holds.
    void SetData(const Ptr<ArmyBaseLandData>& land, bool showCorpsFlag = false);
    void ShowProfilePopup() override;

private:
    void FindObjects() override;

    Ptr<ArmyBaseLandData> m_LandData;
    Ref<Sprite> m_CorpsFlagSprite;
    Ref<HeroStarsUI> m_Stars;
};
