#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Atlas;
class Label;
class Sprite;
struct HeroCorpsData;
struct TerritoryHeroData;

// A corps' flag with its name; or where a hero serves: his building, else his corps. It is 112 wide, or any square
// `size`.
//
//   <use template="Popup/Common/CommonCorpsProfileUI" name="Corps" size="88 88" corps-name="no" empty="hide"/>
//   view.Get<PopupCommonCorpsProfileUI>("Corps")->SetHero(hero);
//
// empty="hide" hides it for a hero who serves nowhere; with tap="yes", a tap on a hero's flag opens his corps.
class PopupCommonCorpsProfileUI : public Component
{
public:
    // From 0, as a corps' m_CorpsFlagID.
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
