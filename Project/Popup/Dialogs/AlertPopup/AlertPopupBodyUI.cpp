#include "Project/Popup/Dialogs/AlertPopup/AlertPopupBodyUI.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/TitlePlaque.h"

namespace
{
// With a higher box, the title would be outside the screen.
constexpr float MAX_BOX_HEIGHT = 570;

void ShowIcon(Sprite& icon, const SpriteMessageData& line)
{
    icon.SetSpriteName(line.SpriteName);
    icon.SetNaturalSize();
    icon.Node().SetScale(line.SpriteScale);
    icon.Node().SetActive(true);
}

class AlertPopupSimpleUI : public AlertPopupBodyUI
{
protected:
    void ShowMessage(const std::string& text, float besideText)
    {
        constexpr Vec2 MIN_SIZE{410, 120};
        const Vec2 size = Write(MsgLabel(), text, MAX_BOX_HEIGHT - 150);
        const float width = std::max(size.x + besideText, MIN_SIZE.x);
        FitBox(width, std::max(size.y, MIN_SIZE.y) + 150, 50);
        GrowPlumBranch(width, size.y);
    }

    Label& MsgLabel() const { return *Node().Find<Label>("LabelOffset/MsgLabel"); }

private:
    void OnStart() override { ShowMessage(m_Settings.message, 0); }

    // Shows the plum branch only if it covers neither the message nor the title.
    void GrowPlumBranch(float width, float textHeight) const
    {
        const Ref<SceneObject> alert = Node().Parent();
        const Ref<Widget> branch = alert->Find<Widget>("Sprites/BGSprite/PlumBranch");
        const float besideTitle = width + 60 - alert->Find<Widget>("TitleUI/BGSprite")->Size().x;
        branch->Node().SetActive(textHeight < 2.5f * TEXT_HEIGHT && besideTitle > branch->Size().x);
    }
};

// An icon with a count, followed by the message.
class AlertPopupResourceReqUI : public AlertPopupSimpleUI
{
    void OnStart() override
    {
        constexpr float GAP = 5;
        if (!m_Settings.line)
            return ShowMessage(m_Settings.message, 0);

        const SpriteMessageData& line = *m_Settings.line;
        const Ref<Sprite> icon = Node().Find<Sprite>("IconSprite");
        ShowIcon(*icon, line);
        const float iconWidth = icon->Size().x * line.SpriteScale;
        ShowMessage(StringUtil::Colored(CLConst::TEXT_YELLOW_COLOR, line.MsgText) + " " + m_Settings.message,
                    iconWidth);
        MsgLabel().Node().SetX(iconWidth / 2);
        icon->Node().SetPosition(MsgLabel().CaretAt(0).Center() + Vec2{iconWidth / 2 - GAP, 0});
    }
};

// A heading, and below it a box. The box has a text, or one or more lines with an icon each.
class AlertPopupDetailUI : public AlertPopupBodyUI
{
    void OnStart() override
    {
        const Ref<Label> title = Node().Find<Label>("LabelOffset/TitleLabel");
        const Ref<Label> message = Node().Find<Label>("LabelOffset/MsgLabel");
        const Ref<Widget> box = Node().Find<Widget>("BGSprite");
        const Vec2 titleSize = Write(*title, m_Settings.message, MAX_BOX_HEIGHT / 3);
        const Vec2 messageSize = Write(*message, m_Settings.detail, MAX_BOX_HEIGHT - 170 - titleSize.y);

        const float area = std::max(static_cast<float>(m_Settings.lines.size()) * TEXT_HEIGHT, messageSize.y);
        const float width = std::max({titleSize.x, messageSize.x, 500.f});
        const float height = titleSize.y + area + 170;
        FitBox(width, height, 54);
        GL::StretchUIWidget(*box, {width + 36, area + 30});

        const float underTitle = height / 2 - 27 - titleSize.y;
        title->Node().SetPosition({-width / 2, underTitle + titleSize.y / 2});
        box->Node().SetY(underTitle - 15);
        message->Node().SetPosition({-width / 2, underTitle - 30});
        AddIconLines({10 - width / 2, underTitle - 45}, width);
    }
};

// A strip with a tip, and below it a box. The box has a text, or one or more lines with an icon each.
class AlertPopupTipUI : public AlertPopupBodyUI
{
    void OnStart() override
    {
        const Ref<SceneObject> tipUI = Node().Find("TipUI");
        const Ref<Widget> strip = tipUI->Find<Widget>("BGSprite");
        const Ref<Label> message = Node().Find<Label>("MessageUI/LabelOffset/MsgLabel");
        const Vec2 tipSize = Write(*tipUI->Find<Label>("LabelOffset/TipLabel"), m_Settings.message, strip->Size().y);
        const Vec2 messageSize = Write(*message, m_Settings.detail, MAX_BOX_HEIGHT - 210);

        const float linesHeight = static_cast<float>(m_Settings.lines.size()) * TEXT_HEIGHT;
        const float width = std::max({tipSize.x, messageSize.x, 500.f});
        const float height = std::max({linesHeight, messageSize.y, 50.f});
        FitBox(width, height + 210, 55);
        GL::StretchUIWidget(*strip, width + 36);
        GL::StretchUIWidget(*Node().Find<Widget>("MessageUI/BGSprite"), {width + 36, height + 30});

        tipUI->SetY(height / 2);
        message->Node().SetPosition({-width / 2, height / 2});
        AddIconLines({10 - width / 2, (linesHeight - TEXT_HEIGHT) / 2}, width);
    }
};

// A picture, and below it the message.
class AlertPopupBannerUI : public AlertPopupBodyUI
{
    void OnStart() override
    {
        const Ref<Sprite> banner = Node().Find<Sprite>("BannerSprite");
        // Set here and not in the template, because otherwise every alert would load this atlas.
        banner->SetSprite(Atlas::Find("Battle"), m_Settings.bannerImageName);
        banner->SetNaturalSize();
        const Ref<Label> message = Node().Find<Label>("LabelOffset/MsgLabel");
        const Vec2 messageSize = Write(*message, m_Settings.message, MAX_BOX_HEIGHT - 180 - banner->Size().y);

        const float contents = banner->Size().y + TEXT_HEIGHT + messageSize.y;
        FitBox(std::max({messageSize.x, banner->Size().x, 400.f}), std::max(contents, 50.f) + 150, 50);
        banner->Node().SetY(contents / 2);
        message->Node().SetY(contents / 2 - banner->Size().y - TEXT_HEIGHT / 2);
    }
};

// A hero's portrait, and below it the message.
class AlertPopupWithHeroUI : public AlertPopupBodyUI
{
    void OnStart() override
    {
        const Ref<SceneObject> portrait = Node().Find("HeroProfileUI");
        portrait->Get<PopupCommonHeroProfileUI>()->SetData(m_Settings.hero);
        const float side = portrait->Get<Widget>()->Size().y;
        const Ref<Label> message = Node().Find<Label>("LabelOffset/MsgLabel");
        const Vec2 messageSize = Write(*message, m_Settings.message, MAX_BOX_HEIGHT - 180 - side);

        const float contents = side + TEXT_HEIGHT + messageSize.y;
        FitBox(std::max(messageSize.x, 410.f), contents + 150, 50);
        portrait->SetY((contents - side) / 2);
        message->Node().SetY(contents / 2 - side - TEXT_HEIGHT / 2);
    }
};

template <class Body>
Ref<AlertPopupBodyUI> AddBody(SceneObject& object)
{
    return object.Add<Body>();
}

struct BodyKind
{
    const char* objectName;
    Ref<AlertPopupBodyUI> (*add)(SceneObject&);
};

// The index is the AlertType divided by 2, since the types with one button and with two share a body.
constexpr BodyKind BODIES[] = {
    {"SimpleUI", AddBody<AlertPopupSimpleUI>},
    {"DetailUI", AddBody<AlertPopupDetailUI>},
    {"TipUI", AddBody<AlertPopupTipUI>},
    {"HeroUI", AddBody<AlertPopupWithHeroUI>},
    {"ResourceReqUI", AddBody<AlertPopupResourceReqUI>},
    {"BannerUI", AddBody<AlertPopupBannerUI>},
};
} // namespace

void AlertPopupBodyUI::Show(SceneObject& alert, const AlertPopup::Settings& settings)
{
    if (settings.type < AlertType::Alert || settings.type > AlertType::Banner)
        return SetPlaqueTitle(*alert.Find("TitleUI"), settings.title, 0);
    const BodyKind& kind = BODIES[static_cast<int>(settings.type) / 2];
    const Ref<SceneObject> body = alert.Find(kind.objectName);
    kind.add(*body)->m_Settings = settings;
    body->SetActive(true);
}

Vec2 AlertPopupBodyUI::Write(Label& label, const std::string& text, float maxHeight)
{
    const float maxWidth = std::floor(GL::Inst().UICameraScreenSize().x) - 200;
    label.SetText(text);
    Vec2 size = label.PrintedSize();
    if (size.x > maxWidth)
    {
        label.SetFit(LabelFit::Wrap);
        label.SetWidth(static_cast<int>(maxWidth));
        size = {maxWidth, label.PrintedSize().y};
    }
    if (size.y > maxHeight)
    {
        size = {std::ceil(size.x), maxHeight};
        label.SetFit(LabelFit::Shrink);
        label.SetSize(size);
    }
    return size;
}

void AlertPopupBodyUI::FitBox(float contentsWidth, float height, float buttonsY) const
{
    const Ref<SceneObject> alert = Node().Parent();
    GL::StretchUIWidget(*alert->Find<Widget>("Sprites/BGSprite"), {contentsWidth + 100, height});
    alert->Find("ButtonUI")->SetY(buttonsY - height / 2);
    const Ref<SceneObject> title = alert->Find("TitleUI");
    title->SetPosition({100 - contentsWidth / 2, height / 2 + 45});
    SetPlaqueTitle(*title, m_Settings.title, contentsWidth + 60);
}

void AlertPopupBodyUI::AddIconLines(Vec2 first, float width) const
{
    const Ref<SceneObject> source = Node().Find("SpriteMsgUI");
    for (Vec2 place = first; const SpriteMessageData& line : m_Settings.lines)
    {
        const Ref<SceneObject> row = source->Copy();
        row->SetPosition(place);
        ShowIcon(*row->Find<Sprite>("IconSprite"), line);
        const Ref<Label> value = row->Find<Label>("LabelOffset/ValueLabel");
        value->SetWidth(static_cast<int>(width - 20 - value->Node().Position().x));
        value->SetText(line.MsgText);
        row->SetActive(true);
        place.y -= TEXT_HEIGHT;
    }
}
