#include "Project/Scenes/VisualNovelScene/UI/VNStageUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Current.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/FadableScene.h"
#include "Project/Scenes/VisualNovelScene/UI/VNCurves.h"
#include "Project/Scenes/VisualNovelScene/UI/VNFadableUI.h"

using namespace GLEnum;

namespace
{
// The positions of the provinces on the story's map, measured from its middle.
constexpr Vec2 MAP_POSITIONS[] = {
    {463, 607},  {344, 582},  {250, 581},  {268, 518},   {164, 535},  {203, 482},  {216, 428},   {159, 416},
    {79, 455},   {77, 407},   {294, 467},  {400, 438},   {386, 343},  {315, 302},  {423, 243},   {275, 404},
    {217, 356},  {180, 335},  {281, 350},  {227, 281},   {153, 295},  {146, 195},  {112, 385},   {84, 327},
    {-13, 321},  {-78, 347},  {-162, 409}, {-267, 381},  {-308, 497}, {-318, 408}, {-210, 322},  {-152, 259},
    {-52, 170},  {-259, 233}, {-335, 95},  {-173, 138},  {-221, 6},   {-425, -2},  {-261, -143}, {-438, -180},
    {94, 283},   {102, 230},  {35, 233},   {213, 157},   {-36, 224},  {42, 143},   {124, 37},    {-37, -12},
    {143, -117}, {33, -114},  {245, 220},  {298, 200},   {355, 163},  {432, 144},  {445, 90},    {260, 32},
    {346, -42},  {190, -231}, {-57, -269}, {-239, -343},
};
constexpr float SIDE_X = 300;
// How far a jolt moves the background, as a share of its size.
constexpr float JOLT_REACH = 0.1f;
// The tint of persons who listen, so that the speaker stands out.
constexpr Color LISTENER_TONE = Color::Rgb(0xBDB8B8);
// How many seconds the title card is shown. Its animation in the template takes just as long.
constexpr float TITLE_SECONDS = 4.9f;
// The text box waits at most this many seconds for a map that is still moving.
constexpr float MAP_SECONDS = 1.2f;

void ShowAtNaturalSize(const Ref<Picture>& picture, const GL::TexturePtr& texture, int depth)
{
    picture->SetTexture(texture);
    picture->SetNaturalSize();
    picture->SetDepth(depth);
}

GL::TexturePtr BackgroundOf(const VNSceneData& scene)
{
    return scene.m_BGSprite.empty() ? nullptr : GL::Inst().LoadResMgrVNBGTexture(scene.m_BGSprite);
}

GL::TexturePtr MapOf(const VNSceneData& scene)
{
    if (scene.m_MapBGSprite.empty())
        return nullptr;
    return scene.m_MapBundleType == VNMapResType::IntroImage ? GL::LoadStartIntroBGTexture(scene.m_MapBGSprite)
                                                             : GL::Inst().LoadResMgrVNMapTexture(scene.m_MapBGSprite);
}

Vec2 JoltOf(const VNSceneData& scene)
{
    return {scene.m_BGEffectType == 2 ? JOLT_REACH : 0, scene.m_BGEffectType == 1 ? JOLT_REACH : 0};
}

GL::TexturePtr PictureOf(const VNSceneEffectData& effect)
{
    return effect.m_EffectSprite.empty() ? nullptr : GL::Inst().LoadResMgrVNEffectTexture(effect.m_EffectSprite);
}

// Body, head and mood, from back to front.
std::array<GL::TexturePtr, 3> PicturesOf(const VisualNovelCharData& person)
{
    GL& gl = GL::Inst();
    const auto part = [&](const std::string& name)
    { return name.empty() ? nullptr : gl.LoadResMgrVNCharacterTexture(person.m_AtlasName, name); };
    return {part(person.m_BodySprite), part(person.m_HeadSprite),
            person.m_EffectSprite.empty() ? nullptr : gl.LoadResMgrVNCharacterEffectTexture(person.m_EffectSprite)};
}

void StretchEffect(Picture& picture, const VNSceneEffectData& effect)
{
    GL& gl = GL::Inst();
    switch (effect.m_EffectStretch)
    {
    case VNSceneEffectStretch::FullScreen:
        return GL::StretchToFullScren(gl.UICamera(), picture, {effect.m_EffectPosX, effect.m_EffectPosY});
    case VNSceneEffectStretch::Fit: return gl.StretchToFit(picture);
    case VNSceneEffectStretch::Fill: return gl.StretchToFill(picture);
    default: return;
    }
}
} // namespace

void VNStageUI::OnCreate()
{
    m_BG = View(Node()).Get<Picture>("VisualNovelBG");
    m_Map = View(Node()).Get<Picture>("VisualNovelMapBG");
}

void VNStageUI::Clear()
{
    for (const char* layer : {"Effects", "Characters", "VisualNovelMapBG"})
        DestroyChildren(View(Node())[layer]);
    m_CurrentDepth = 0;
}

// ---- Showing a scene and its background

void VNStageUI::ShowBody(const VNSceneData& scene)
{
    if (!scene.m_BGSprite.empty())
    {
        SetBGTexture(scene);
        if (JoltOf(scene) != Vec2{})
            m_Jolt = StartRoutine(Jolt(m_BG->Size() * JoltOf(scene)));
    }
    else if (m_BG->Node().IsActiveSelf() && scene.m_MapBGSprite.empty())
        m_Map->Node().SetActive(false);

    SetEffects(scene, VNSceneEffectType::BG);
    SetCharacters(scene);
    SetEffects(scene, VNSceneEffectType::FG);
}

void VNStageUI::ShowScenery(const VNSceneData& scene)
{
    m_CurrentDepth = 0;
    if (!scene.m_BGSprite.empty())
        SetBGTexture(scene);
    else if (!scene.m_MapBGSprite.empty())
        ShowMap(scene, false);
}

// The background has the depth -1, so that it also lies behind the pictures of later scenes.
void VNStageUI::SetBGTexture(const VNSceneData& scene)
{
    m_Jolt.Stop();
    RemoveTweens(m_BG->Node());
    ShowAtNaturalSize(m_BG, BackgroundOf(scene), -1);
    GL::Inst().StretchToFill(*m_BG);
    // Enlarge the background, so that its edges stay out of view while it shakes.
    const Vec2 view = GL::Inst().UICameraScreenSize(), size = m_BG->Size(), jolt = JoltOf(scene);
    m_BG->Stretch(size * std::max({1.f, view.x / size.x / (1 - 2 * jolt.x), view.y / size.y / (1 - 2 * jolt.y)}));
    m_BG->Node().SetPosition({});
    m_BG->Node().SetActive(true);
    m_Map->Node().SetActive(false);
}

Routine VNStageUI::Jolt(Vec2 reach)
{
    co_await Until([] { return !FadableScene::IsCovered(); });
    VNCurves::Swing(m_BG->Node(), {}, reach, 1, VNCurves::SHAKE);
}

// ---- Showing a map and its markers

float VNStageUI::ShowMap(const VNSceneData& scene, bool moves)
{
    ShowAtNaturalSize(m_Map, MapOf(scene), -1);
    if (scene.m_MapBundleType == VNMapResType::IntroImage)
        GL::Inst().StretchToFill(*m_Map);
    ShowMarkers(scene);
    const Ref<SceneObject> map = m_Map->Node();
    map->SetActive(true);
    m_BG->Node().SetActive(false);

    const Vec2 start{float(scene.m_MapStartPosX), float(scene.m_MapStartPosY)};
    const Vec2 end{float(scene.m_MapEndPosX), float(scene.m_MapEndPosY)};
    const float seconds = std::max(scene.m_MapMoveTime, scene.m_MapScaleTime);
    RemoveTweens(map);
    const bool isMoved = scene.m_MapMoveTime > 0;
    map->SetPosition(isMoved ? MapPlace(end, scene.m_MapEndScale) : seconds > 0 ? end : end * scene.m_MapEndScale);
    map->SetScale(scene.m_MapEndScale);
    if (!moves)
        return 0;

    if (isMoved)
        AddTween<TweenPosition>(map, MapPlace(start, scene.m_MapStartScale), map->Position(),
                                {.duration = scene.m_MapMoveTime, .ease = Ease::Out});
    if (scene.m_MapScaleTime > 0)
        AddTween<TweenScale>(map, Vec2{1, 1} * scene.m_MapStartScale, map->Scale(),
                             {.duration = scene.m_MapScaleTime, .ease = Ease::Out});
    return std::min(seconds, MAP_SECONDS);
}

// The map's position that brings this point as near to the middle as possible while the map's edges stay out of view.
Vec2 VNStageUI::MapPlace(Vec2 focus, float scale) const
{
    const auto along = [scale](float point, float length, float view)
    {
        const float limit = view < length * scale ? (length * scale - view) / 2 : view;
        return std::clamp(-point * scale, -limit, limit);
    };
    const Vec2 view = GL::Inst().UICameraScreenSize();
    return {along(focus.x, m_Map->Size().x, view.x), along(focus.y, m_Map->Size().y, view.y)};
}

void VNStageUI::ShowMarkers(const VNSceneData& scene)
{
    for (const VNSceneMapEffectData& marker : scene.m_MapEffectDataList)
    {
        if (marker.m_EffectPosition < 0 || marker.m_EffectPosition >= std::ssize(MAP_POSITIONS))
            continue;
        const Ref<SceneObject> province = m_Map->Node().Find("SphereSprite")->Copy();
        const Ref<Sprite> sprite = province->Get<Sprite>();
        sprite->SetSpriteName(SNConst::MapSphereSpriteName(marker.m_EffectPosition));
        sprite->SetNaturalSize();
        sprite->SetColor(marker.m_Color);
        sprite->SetDepth(m_CurrentDepth);
        province->SetPosition(MAP_POSITIONS[marker.m_EffectPosition]);
        province->SetActive(true);
    }
    ++m_CurrentDepth;
    SetEffects(scene, VNSceneEffectType::MAP);
}

// ---- Showing and hiding the title

float VNStageUI::ShowTitle(const std::string& title, bool hasBackPlate)
{
    m_Title = Node().Find("Title")->Copy();
    const View card(m_Title);
    const std::vector<std::string> parts = Text::Split(title, '\n');
    const bool hasMonth = parts.size() > 1;
    card.Show("BackBGSprite", hasBackPlate);
    card.SetText("YearNum", parts[0]);
    card.SetText("MonthNum", hasMonth ? parts[1] : "");
    card.Show("MonthUI", hasMonth);
    if (!hasMonth)
        card["YearUI"]->SetX(0);
    m_Title->SetActive(true);
    return TITLE_SECONDS;
}

void VNStageUI::HideTitle(const VNSceneData& scene)
{
    Destroy(m_Title);
    if (scene.m_BGSprite.empty())
        m_BG->Node().SetActive(false);
    else
        SetBGTexture(scene);
}

// ---- Showing the story's characters and effects

void VNStageUI::SetEffects(const VNSceneData& scene, VNSceneEffectType layer)
{
    const Ref<SceneObject> original = Node().Find("Anchor_MM/Effects/EffectSrc");
    int lastOrder = -1;
    for (const Ptr<VNSceneEffectData>& effect : scene.GetEffectDataList(layer))
    {
        lastOrder = std::max(lastOrder, effect->m_Order);
        const Ref<SceneObject> object =
            layer == VNSceneEffectType::MAP ? original->CopyTo(m_Map->Node()) : original->Copy();
        const Ref<Picture> picture = object->Get<Picture>();
        ShowAtNaturalSize(picture, PictureOf(*effect), effect->m_Order + m_CurrentDepth++);
        if (picture->GetTexture())
            StretchEffect(*picture, *effect);
        object->SetPosition({effect->m_EffectPosX, effect->m_EffectPosY});
        object->SetActive(true);
        object->Add<VNFadableUI>(
            [&](VNFadableUI& fade)
            {
                fade.m_SpriteFadeType = effect->m_FadeType;
                fade.m_EffectDelay = effect->m_EffectDelay;
                fade.m_Sound = effect->m_Sound;
            });
    }
    m_CurrentDepth += lastOrder + 1;
}

void VNStageUI::SetCharacters(const VNSceneData& scene)
{
    int lastOrder = -1;
    for (const Ptr<VNSceneCharData>& role : scene.GetCharacterDataList())
    {
        const Ptr<VisualNovelCharData> person = Stories().GetCharacterData(role->m_CharacterID);
        if (!person)
            continue;
        lastOrder = std::max(lastOrder, role->m_Order);
        const Ref<SceneObject> object = Node().Find("Anchor_MM/Characters/CharacterSrc")->Copy();
        int depth = m_CurrentDepth + 3 * role->m_Order;
        const auto [body, head, mood] = PicturesOf(*person);
        ShowAtNaturalSize(object->Find<Picture>("BodyTexture"), body, depth++);
        ShowAtNaturalSize(object->Find<Picture>("HeadTexture"), head, depth++);
        ShowAtNaturalSize(object->Find<Picture>("EffectTexture"), mood, depth);
        object->Find("HeadTexture")->SetPosition({person->m_HeadPosX, person->m_HeadPosY});
        object->Find("EffectTexture")->SetPosition({person->m_EffectPosX, person->m_EffectPosY});

        if (role->m_CharacterType == VNSceneCharType::Normal && scene.Narrator())
            for (const Ref<Picture>& part : object->AllBelow<Picture>())
                part->SetColor(LISTENER_TONE);

        const VNSceneCharPos side = role->m_CharacterPos;
        object->SetX(side == VNSceneCharPos::Left ? -SIDE_X : side == VNSceneCharPos::Right ? SIDE_X : 0);
        object->SetActive(true);
        object->Add<VNFadableUI>([&](VNFadableUI& fade) { fade.m_SpriteFadeType = role->m_FadeType; });
    }
    m_CurrentDepth += 3 * lastOrder + 3;
}

// ---- Loading pictures in advance

// A texture is loaded when it is first drawn. So each texture is drawn now, tiny and hidden behind the background.
// Later it appears without delay.
void VNStageUI::Prepare(const std::vector<Ptr<VNSceneData>>& scenes)
{
    std::vector<GL::TexturePtr> textures;
    for (const Ptr<VNSceneData>& scene : scenes)
    {
        textures.push_back(BackgroundOf(*scene));
        textures.push_back(MapOf(*scene));
        for (const Ptr<VNSceneEffectData>& effect : scene->GetEffectDataList())
            textures.push_back(PictureOf(*effect));
        for (const Ptr<VNSceneCharData>& role : scene->GetCharacterDataList())
            if (const Ptr<VisualNovelCharData> person = Stories().GetCharacterData(role->m_CharacterID))
                std::ranges::copy(PicturesOf(*person), std::back_inserter(textures));
    }
    View(Node()).Repeat("Wings/Speck", textures.size(), {},
                        [&](View speck, size_t i) { speck.Get<Picture>()->SetTexture(textures[i]); });
}
