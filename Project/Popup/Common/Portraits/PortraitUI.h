#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class Atlas;
class Label;
class Sprite;

// What the portraits of buildings, units, arts, lands, quests and goods share: a framed picture of 112, centred on its
// place, with a name, and perhaps a level or a caption on it. Each comes with its template, and is filled by SetData,
// as often as needed and also while hidden. Without a record it hides itself.
//
//     <use template="Popup/Common/CommonLandProfileUI" name="Land" at="50 0"/>
//     view.Get<PopupCommonLandProfileUI>("Land")->SetData(land);
//
// The name stands to the right, as the title of a row. A screen moves it under the picture, or does without it:
//
//     <label name="NameLabel" style="portrait-name-below"/>          <label name="NameLabel" hidden="yes"/>
class PortraitUI : public Component
{
public:
    // Until one of these two is called, taps go to what lies behind.
    void OnTap(Handler<> handler);
    void OpenProfileOnTap() { OnTap(HANDLER(ShowProfilePopup)); }
    // Of what it shows, for the kinds that have such a popup.
    virtual void ShowProfilePopup() {}

protected:
    // The first step of each SetData: shows or hides the whole, and tells which.
    bool ShowIf(bool hasRecord);
    // Before the first drawing.
    virtual void FindObjects() {}

    void SetPicture(std::shared_ptr<Atlas> atlas, std::string_view spriteName);
    void SetName(std::string_view name);
    // The strip at the foot and the badge in the corner. An empty text hides each.
    void SetCaption(std::string_view caption);
    void SetLevel(std::string_view level);

    Ref<Sprite> m_ProfileSprite;
    Ref<Label> m_CaptionLabel;

private:
    Ref<Label> m_NameLabel;
    Ref<Label> m_LevelLabel;
};
