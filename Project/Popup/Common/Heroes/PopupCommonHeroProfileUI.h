#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class HeroStarsUI;
class Label;
class Sprite;
class TerritoryData;
struct HeroUnitData;

NAMED_ENUM(PortraitLevel, Own, Collected, No);
// What a tap on the portrait does: `Card` opens the hero's card, `Quiet` opens it without a sound, and `No` does
// nothing.
NAMED_ENUM(PortraitTap, Card, Quiet, No);

// Shows the hero's face. If no atlas has it, shows a standard face for a man or a woman.
void ShowHeroFace(Sprite& face, const HeroUnitData& hero);
// The frame is bronze, or gold for the highest grades.
void ShowHeroFrame(Sprite& frame, int grade);
// Writes the level, and widens its badge if necessary.
void ShowHeroLevel(Sprite& badge, Label& label, int level);

// A hero's portrait: face, frame, name, level, stars and the mark for new items. A tap opens the hero's card.
//
//   <use template="Popup/Common/CommonHeroProfileUI" name="Hero" at="-531 0" size="112 112" hero-name="no"/>
//   view.Get<PopupCommonHeroProfileUI>("Hero")->SetData(hero);
//
// The templates that use this class, with their standard width. Any other square `size` works too:
//   CommonHeroProfileUI             128; the name is on the upper edge
//   CommonMini2HeroProfileUI        88; the name is below the portrait
//   CommonMiniHeroProfileUI         88, and another 190 for the name and the stars to the right of the portrait
//   CommonSimpleHeroProfileUI       128; only the face, the frame and the highest level reached
//   CommonCollectionHeroProfileUI   112; the face, the frame, the highest level reached, and the name below these
//
// Attributes that a `use` can set:
//   hero-name="no"              hides the name
//   level="own"                 shows the hero's present level
//   level="collected"           shows the highest level that the player has ever reached with this hero
//   level="no"                  hides the level
//   stars="no"                  hides the stars
//   animate="no"                shows the stars without an animation
//   star-space="yes"            keeps the stars clear of the lower left corner
//   new-item="no"               hides the mark for new items
//   tap="card|quiet|no"         a tap opens the hero's card, opens it without a sound, or does nothing
//   empty="hide"                hides the portrait if there is no hero
class PopupCommonHeroProfileUI : public Component
{
public:
    // Fills the portrait, even while it is hidden. A null `hero` shows the empty frame. If `holding` is null, the
    // current one is used.
    void SetData(Ptr<HeroUnitData> hero, Ptr<TerritoryData> holding = {});
    // Shows a hero of another player. `userNickName` is the name of that player.
    void SetForeign(Ptr<HeroUnitData> hero, std::string userNickName);
    void UpdateUIData();
    // Shows another level on the badge until the portrait is redrawn. 0 hides the badge.
    void UpdateLevelUI(int level);
    const Ptr<HeroUnitData>& Hero() const { return m_HeroUnitData; }

    // After this call, a tap on the portrait calls `onTap` instead of opening the hero's card, even if there is no
    // hero. If `onTap` is empty, the portrait ignores taps.
    void SetProfileClickCallback(Handler<> onTap);
    void SetTap(PortraitTap tap);

    // Opens the hero's card. Does nothing without a hero.
    static void ShowProfilePopup(const Ptr<TerritoryData>& holding, const Ptr<HeroUnitData>& hero);

    void Read(const Attributes& attributes) override;

    // Changes take effect at the next SetData.
    bool m_IsStarSpace = false;
    bool m_IsShowNewItem = true;

private:
    void OnCreate() override;
    void FindObjects();
    void ShowMarks();
    void AllowTaps();
    void OnProfileClick();

    Ptr<HeroUnitData> m_HeroUnitData;
    Ptr<TerritoryData> m_TerritoryData; // null for another player's hero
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
