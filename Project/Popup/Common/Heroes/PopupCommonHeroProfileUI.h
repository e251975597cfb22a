#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class HeroStarsUI;
class Label;
class Sprite;
class TerritoryData;
struct HeroUnitData;

NAMED_ENUM(PortraitLevel, Own, Collected, No);
// Quiet: the card, without the sound of a button.
NAMED_ENUM(PortraitTap, Card, Quiet, No);

// The hero's face from the atlas that holds it; a stranger's when none does.
void ShowHeroFace(Sprite& face, const HeroUnitData& hero);
// Bronze, or gold for the highest grades.
void ShowHeroFrame(Sprite& frame, int grade);
// Writes the level, and makes its badge wide enough.
void ShowHeroLevel(Sprite& badge, Label& label, int level);

// A hero's portrait: face, frame, name, level, stars and the mark for new items. A tap opens the hero's card.
//
//   <use template="Popup/Common/CommonHeroProfileUI" name="Hero" at="-531 0" size="112 112" hero-name="no"/>
//   view.Get<PopupCommonHeroProfileUI>("Hero")->SetData(hero);
//
// The templates that carry it, each of any square `size`:
//   CommonHeroProfileUI             128; the name on a plaque on its upper edge
//   CommonMini2HeroProfileUI        88; the name below it
//   CommonMiniHeroProfileUI         88, with section and corps flag; name and stars take 190 more to the right
//   CommonSimpleHeroProfileUI       128; face, frame and the collected level
//   CommonCollectionHeroProfileUI   112; the same with the name below it
//
// What a `use` may say: hero-name="no", level="own|collected|no", stars="no", animate="no" (the stars are there at
// once), star-space="yes" (they leave the lower left corner free), new-item="no", tap="card|quiet|no", and
// empty="hide" in place of the empty frame.
class PopupCommonHeroProfileUI : public Component
{
public:
    // All of these work at any time, also while it is hidden. No hero is the empty frame; no holding the current one.
    void SetData(Ptr<HeroUnitData> hero, Ptr<TerritoryData> holding = {});
    // Another player's hero: the card that stands for a player bears this name.
    void SetForeign(Ptr<HeroUnitData> hero, std::string userNickName);
    void UpdateUIData();
    // Another number on the badge, until it is drawn again; 0 hides it.
    void UpdateLevelUI(int level);
    const Ptr<HeroUnitData>& Hero() const { return m_HeroUnitData; }

    // In place of the card; the empty frame calls it too. After none, it takes no taps.
    void SetProfileClickCallback(Handler<> onTap);
    void SetTap(PortraitTap tap);

    // The hero's card; nothing without a hero.
    static void ShowProfilePopup(const Ptr<TerritoryData>& holding, const Ptr<HeroUnitData>& hero);

    void Read(const Attributes& attributes) override;

    // From the next SetData on.
    bool m_IsStarSpace = false;
    bool m_IsShowNewItem = true;

private:
    void OnCreate() override;
    void FindObjects();
    void ShowMarks();
    void AllowTaps();
    void OnProfileClick();

    Ptr<HeroUnitData> m_HeroUnitData;
    Ptr<TerritoryData> m_TerritoryData; // none for another player's hero
    std::string m_UserNickName;
    Handler<> m_ProfileClickCallBack;

    PortraitLevel m_Level = PortraitLevel::Own;
    PortraitTap m_Tap = PortraitTap::Card;
    bool m_ShowsName = true;
    bool m_ShowsStars = true;
    bool m_Animates = true;
    bool m_HidesWhenEmpty = false;

    Ref<Sprite> m_Face, m_Frame, m_LevelBadge, m_ArmMark, m_CorpsFlag;
    Ref<Label> m_NameLabel, m_LevelLabel;
    Ref<SceneObject> m_Empty, m_NameUI, m_NewItemMark;
    Ref<HeroStarsUI> m_Stars;
};
