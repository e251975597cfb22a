#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class Atlas;
class Label;
class Sprite;

// The base of the portraits of buildings, units, technologies, lands, quests and shop items: a framed picture, 112
// wide, centred on its position, with a name and sometimes a level or a caption. Each class has its own template.
// SetData fills the portrait, even while it is hidden. Without a record the portrait hides itself.
//
//     <use template="Popup/Common/CommonLandProfileUI" name="Land" at="50 0"/>
//     view.Get<PopupCommonLandProfileUI>("Land")->SetData(land);
//
// The name is on the right, as the title of a row. A screen can place it below the picture, or hide it:
//
//     <label name="NameLabel" style="portrait-name-below"/>          <label name="NameLabel" hidden="yes"/>
class PortraitUI : public Component
{
public:
    // Until one of these two functions is called, the portrait ignores taps, and the object behind it receives them.
    void OnTap(Handler<> handler);
    void OpenProfileOnTap() { OnTap(HANDLER(ShowProfilePopup)); }
    // Opens the profile popup of the shown record, if there is one for this kind of record.
    virtual void ShowProfilePopup() {}

protected:
    // Called first by every SetData. Shows or hides the portrait, and returns `hasRecord`.
    bool ShowIf(bool hasRecord);
    // Called once, before the portrait is first filled.
    virtual void FindObjects() {}

    void SetPicture(std::shared_ptr<Atlas> atlas, std::string_view spriteName);
    void SetName(std::string_view name);
    // Shows the caption on a strip at the bottom. An empty caption hides the strip.
    void SetCaption(std::string_view caption);
    // Shows the level on a badge in the corner. An empty level hides the badge.
    void SetLevel(std::string_view level);

    Ref<Sprite> m_ProfileSprite;
    Ref<Label> m_CaptionLabel;

private:
    Ref<Label> m_NameLabel;
    Ref<Label> m_LevelLabel;
};
