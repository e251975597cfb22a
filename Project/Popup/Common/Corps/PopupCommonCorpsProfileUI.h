#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Atlas;
class Label;
class Sprite;
struct HeroCorpsData;
struct TerritoryHeroData;

// SetFlag shows the flag and the name of a corps. SetHero shows the building in which a hero works, or else the hero's
// corps.
//
//   <use template="Popup/Common/CommonCorpsProfileUI" name="Corps" size="88 88" corps-name="no" empty="hide"/>
//   view.Get<PopupCommonCorpsProfileUI>("Corps")->SetHero(hero);
//
// Attributes that a `use` can set:
//   size="88 88"       any square; the standard is 112
//   corps-name="no"    hides the name of the corps or building
//   empty="hide"       hides the widget for a hero who has neither a building nor a corps
//   tap="yes"          a tap on the flag of the hero's corps opens that corps
class PopupCommonCorpsProfileUI : public Component
{
public:
    // Flag IDs start at 0, like a corps' m_CorpsFlagID.
    void SetFlag(int flagID);
    void SetHero(const Ptr<TerritoryHeroData>& hero);

    void Read(const Attributes& attributes) override;

private:
    void FindObjects();
    void Show(std::shared_ptr<Atlas> atlas, const std::string& picture, const std::string& name);
    void OnProfileClick();

    Ptr<HeroCorpsData> m_HeroCorpsData;
    bool m_ShowSubInfo = true;
    bool m_IsHideMode = false;
    bool m_OpensCorps = false;
    Ref<Sprite> m_Picture;
    Ref<Label> m_NameLabel;
    Ref<SceneObject> m_CommanderMark;
};
