#include "Project/Scenes/VisualNovelScene/UI/VNTextBoxUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/VisualNovelScene/UI/VNCurves.h"

namespace
{
constexpr float TEXT_MIN_HEIGHT = 180;
constexpr float TEXT_TOP_GAP = 30;
constexpr float TEXT_LINE_GAP = 15;
constexpr float TEXT_BOTTOM_GAP = 20;

std::string WithNames(const std::string& text)
{
    return User().GetVNReplacedString(text);
}

// The positions where the text can be cut to show only its beginning. None of them is inside a mark such as [b], since
// half a mark would be printed as text.
std::vector<size_t> CutsOf(const std::string& text)
{
    const std::string whole = WithoutMarks(text);
    std::vector<size_t> cuts = {0};
    size_t printedSize = 0;
    for (std::string_view rest = text; !rest.empty();)
    {
        Text::TakeCodePoint(rest);
        const size_t cut = text.size() - rest.size();
        if (const std::string printed = WithoutMarks(std::string_view(text).substr(0, cut));
            printed.size() > printedSize && whole.starts_with(printed))
        {
            cuts.push_back(cut);
            printedSize = printed.size();
        }
    }
    cuts.back() = text.size();
    return cuts;
}

void Enter(const Ref<SceneObject>& portrait, int effectType)
{
    const Vec2 place = portrait->Position();
    const Vec2 reach = portrait->Get<Sprite>()->Size() * 0.15f;
    const TweenTiming glide{.duration = 0.2f, .ease = Ease::Out};
    const bool isSudden = effectType == 1 || effectType == 2;
    if (effectType == 1)
        VNCurves::Swing(portrait, place, {reach.x, 0}, 0.2f, VNCurves::JOLT);
    else if (effectType == 2)
        VNCurves::Swing(portrait, place, {0, reach.y}, 0.4f, VNCurves::BOUNCE);
    else
        AddTween<TweenPosition>(portrait, place - Vec2{reach.x, 0}, place, glide);
    portrait->SetAlpha(0);
    AddTween<TweenAlpha>(portrait, 0.f, 1.f, isSudden ? TweenTiming{.duration = 0.1f} : glide);
}
} // namespace

std::array<std::string, 3> VNTextBoxUI::LinesOf(const VNSceneData& scene)
{
    const UserInfoData& user = User();
    return {user.GetVNContentsReplacedString(scene.m_Content1), user.GetVNContentsReplacedString(scene.m_Content2),
            user.GetVNContentsReplacedString(scene.m_Content3)};
}

void VNTextBoxUI::OnCreate()
{
    m_ContentDefaultPos = Node().Position();
    for (size_t i = 0; i < m_Lines.size(); ++i)
        m_Lines[i].label = View(Node()).Get<Label>(Format("Content0{0}", i + 1));
}

// ---- Size and background of the box

void VNTextBoxUI::SetFitContentUI(const VNSceneData& scene)
{
    StopTyping();
    m_HasBegun = false;
    RemoveTweens(Node());
    Node().SetPosition(m_ContentDefaultPos);

    const std::array texts = LinesOf(scene);
    const std::array effects = {scene.m_ContentEffect1Type, scene.m_ContentEffect2Type, scene.m_ContentEffect3Type};
    float height = TEXT_TOP_GAP;
    for (size_t i = 0; i < m_Lines.size(); ++i)
    {
        const Ref<Label> label = m_Lines[i].label;
        m_Lines[i] = {label, texts[i], CutsOf(texts[i]), effects[i]};
        label->Node().SetY(-height);
        label->SetText(texts[i]);
        if (!texts[i].empty())
            height += label->PrintedSize().y + TEXT_LINE_GAP;
        label->SetText("");
    }
    height = std::max(height - TEXT_LINE_GAP + TEXT_BOTTOM_GAP, TEXT_MIN_HEIGHT);

    const View view(Node());
    view.Get<Sprite>("ContentsBG")->SetHeight(int(height));
    view["Top"]->SetY(height);
    view.Show("NextBtn", !scene.IsAutoNext());
    view.Show("NameTitle", false);
    DestroyChildren(view["Character"]);
    SetGround(scene.m_ContentBGName);
}

void VNTextBoxUI::SetGround(const std::string& spriteName)
{
    const Ref<Sprite> box = View(Node()).Get<Sprite>("ContentsBG");
    box->SetSpriteName(HasSprite(box->GetAtlas(), spriteName) ? spriteName : SNConst::VN_BG_DEFAULT);
    const bool isClear = box->SpriteName() == SNConst::VN_BG_TRANSPARENT;
    const bool isDark = isClear || box->SpriteName().ends_with("_Dark");
    for (const Line& line : m_Lines)
    {
        line.label->SetGround(isDark ? Ground::Dark : Ground::Paper);
        line.label->SetEffect(isClear ? LabelEffect::Outline : LabelEffect::None);
    }
}

void VNTextBoxUI::SlideIn()
{
    const Vec2 below = m_ContentDefaultPos - Vec2{0, View(Node()).Get<Sprite>("ContentsBG")->Size().y};
    Node().SetPosition(below);
    AddTween<TweenPosition>(Node(), below, m_ContentDefaultPos, {.duration = TEXT_SHOW_DURATION, .ease = Ease::Out});
}

// ---- The speaker's name and portrait

void VNTextBoxUI::SetSpeaker(const VNSceneData& scene)
{
    const std::string name = scene.NarratorName();
    View(Node()).Show("NameTitle", !name.empty());
    View(Node()).SetText("NameTitle/TitleLabel", WithNames(name));
}

void VNTextBoxUI::ShowPortrait(const VNSceneData& scene)
{
    const std::string& spriteName = scene.HeroSprite();
    const bool isNew = std::exchange(m_PreviousHeroSpriteName, spriteName) != spriteName;
    const GL::AtlasPtr atlas = spriteName.empty() ? nullptr : GL::Inst().LoadResMgrHeroProfileAtlas(spriteName);
    if (!atlas)
        return;

    const Ref<SceneObject> portrait = View(Node())["Character/ProfileSprite"]->Copy();
    const View view(portrait);
    view.Get<Sprite>()->SetSprite(atlas, spriteName);
    if (const Ref<Sprite> frame = view.Get<Sprite>("ProfileFGSprite"); HasSprite(frame->GetAtlas(), scene.m_HeroFGName))
        frame->SetSpriteName(scene.m_HeroFGName);
    view.Show("NameBGSprite", !scene.m_HeroName.empty());
    view.SetText("NameLabel", WithNames(scene.m_HeroName));
    if (!scene.m_HeroEffectName.empty())
    {
        const Ref<Picture> mood = view.Get<Picture>("EffectTexture");
        mood->SetTexture(GL::Inst().LoadResMgrVNEffectTexture(scene.m_HeroEffectName));
        mood->SetNaturalSize();
        mood->Node().SetPosition({scene.m_HeroEffectPosX, scene.m_HeroEffectPosY});
    }
    if (isNew || scene.m_HeroShowEffectType != 0)
        Enter(portrait, scene.m_HeroShowEffectType);
    portrait->SetActive(true);
}

// ---- Typing animation

void VNTextBoxUI::StartTypeAnim(const VNSceneData& scene)
{
    m_HasBegun = true;
    SetSpeaker(scene);
    ShowPortrait(scene);
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::Loop, GLEnum::GlobalSound::EFM_TypingNormal);
    m_Typing = StartRoutine(Type());
}

size_t VNTextBoxUI::CharacterCount() const
{
    size_t count = 0;
    for (const Line& line : m_Lines)
        count += line.cuts.size() - 1;
    return count;
}

Routine VNTextBoxUI::Type()
{
    float typed = 0;
    do
    {
        DoTypeAnim(size_t(std::ceil(typed)));
        co_await NextFrame();
        typed += App().Time().Delta() / DURATION_PER_TYPECHAR;
    } while (typed < float(CharacterCount()));
    EndTypeAnim();
}

// A line's effect is played when the typing reaches that line. If the player skips lines, only the third line's effect
// is still played.
void VNTextBoxUI::DoTypeAnim(size_t characters)
{
    for (Line& line : m_Lines)
    {
        const size_t length = line.cuts.size() - 1;
        line.label->SetText(std::string_view(line.text).substr(0, line.cuts[std::min(characters, length)]));
        if (characters < length || &line == &m_Lines.back())
            return ShowTextEffect(std::exchange(line.effectType, 0));
        characters -= length;
    }
}

void VNTextBoxUI::ShowTextEffect(int type)
{
    if (type == 1)
        VNCurves::Swing(Node(), m_ContentDefaultPos, {0, 30}, 0.5f, VNCurves::DIP);
    else if (type == 2)
        VNCurves::Swing(Node(), m_ContentDefaultPos, {15, 0}, 0.5f, VNCurves::SHAKE);
}

void VNTextBoxUI::EndTypeAnim()
{
    if (!IsTyping())
        return;
    DoTypeAnim(CharacterCount());
    StopTyping();
}

void VNTextBoxUI::StopTyping()
{
    m_Typing.Stop();
    SoundMgr().StopGlobalSound(GLEnum::GlobalSound::EFM_TypingNormal);
}
