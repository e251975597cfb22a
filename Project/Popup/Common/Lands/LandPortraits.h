#pragma once
// Portraits of places on the maps. PortraitUI.h explains how to place and fill a portrait.

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

class HeroStarsUI;
struct ArmyBaseLandData;
struct HeroUnitData;
struct KingdomLandData;

// The portrait of a land of a kingdom. The template "Popup/Common/CommonLandProfileUI" shows only the land, and
// "Popup/Common/CommonLandWithLordProfileUI" also the face of its lord in the corner.
class PopupCommonLandProfileUI : public PortraitUI
{
public:
    // For a capture, a total exploration or a lost base, a special picture replaces that of the land.
    void SetData(const Ptr<KingdomLandData>& land, GLEnum::KingdomActionType action = {});
    // Call it after SetData to show another face than that of the land's own lord. Null hides the face.
    void SetLord(const Ptr<HeroUnitData>& lord);
    // Call it after SetData for an interception: shows the intercepted hero instead of the land, with the flag of the
    // hero's corps unless `corpsFlagID` is -1. Does nothing if `hero` is null.
    void SetIntercepted(const Ptr<HeroUnitData>& hero, int corpsFlagID);
    void ShowProfilePopup() override;

private:
    void FindObjects() override;

    Ptr<KingdomLandData> m_LandData;
    Ref<Sprite> m_CorpsFlagSprite;
    Ref<Sprite> m_LordProfileSprite;
};

// The portrait of a land on the map of the army bases, with the template "Popup/Common/CommonArmyBaseProfileUI". If a
// guild holds the land, the portrait shows the hero who governs the land.
class PopupCommonArmyBaseProfileUI : public PortraitUI
{
public:
    // With `showCorpsFlag`, a land that no guild holds also shows the corps flag `m_LordCorpsFlagID`.
    void SetData(const Ptr<ArmyBaseLandData>& land, bool showCorpsFlag = false);
    void ShowProfilePopup() override;

private:
    void FindObjects() override;

    Ptr<ArmyBaseLandData> m_LandData;
    Ref<Sprite> m_CorpsFlagSprite;
    Ref<HeroStarsUI> m_Stars;
};
