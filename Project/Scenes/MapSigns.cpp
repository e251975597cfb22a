#include "Project/Scenes/MapSigns.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/CountBadge.h"
#include "Project/Scenes/MainUI/MainUIManager.h"

namespace
{
constexpr int BADGE_FACE_DEPTH = 31;
constexpr int ARMY_FACE_DEPTH = 51;

// A component of the object that contains the armies. Where the clocks of several armies overlap, only the army that
// arrives first shows its clock, with the number of the others.
class ArmyClocks : public Component
{
    struct Crowd
    {
        Rect area;
        Ref<SceneObject> clock;
        int others = 0;
    };

    void OnUpdate() override
    {
        auto clocks = Node().AllBelow<CountdownUI>();
        std::ranges::stable_sort(clocks, {}, [](const auto& clock) { return clock->RemainingSeconds(); });
        std::vector<Crowd> crowds;
        for (const Ref<CountdownUI>& time : clocks)
        {
            const Ref<SceneObject> clock = time->Node().Parent();
            const Rect area = clock->World().Bounds(Widget::LocalBounds(*clock));
            const auto crowd = std::ranges::find_if(crowds, [&](const Crowd& sooner)
                                                    { return !sooner.area.Intersection(area).IsEmpty(); });
            // Hide the clock by making it transparent, since an inactive clock would stop counting.
            clock->SetAlpha(crowd == crowds.end() ? 1 : 0);
            if (crowd == crowds.end())
                crowds.push_back({area, clock});
            else
                ++crowd->others;
        }
        for (const Crowd& crowd : crowds)
            ShowCountBadge(crowd.clock, crowd.others > 0 ? Format("+{0}", crowd.others) : "");
    }
};
} // namespace

REGISTER_COMPONENT_AND_ATTRIBUTE(ArmyClocks, "army-clocks");

Rect OnMap(const Rect& area)
{
    const CameraView display = Camera::ViewOf(Layer::Interface);
    const CameraView map = Camera::ViewOf(Layer::Scene);
    return {map.ScreenToWorld(display.WorldToScreen(area.min)), map.ScreenToWorld(display.WorldToScreen(area.max))};
}

void PlaceInTheClear(SceneObject& sign, Vec2 place)
{
    const Vec2 back = place - sign.Position();
    const bool isInSight = Camera::ViewOf(Layer::Scene).world.Contains(sign.WorldPosition() + back);
    const Rect bounds = Widget::WorldBounds(sign).Moved(back);
    sign.SetPosition(isInSight ? place + bounds.OffsetInto(OnMap(MainUIManager::Inst().FreeArea())) : place);
}

// Each sign is inactive while its text is set, since its parts adapt to the text when they are activated.

void ShowLandName(View sign, const std::string& name)
{
    sign.Show("", false);
    sign.SetText("NameLabel", Literal(name));
    sign.Show("", true);
}

void ShowGuildSign(View sign, const GuildSign& guild)
{
    sign.Show("", false);
    if (guild.id <= 0)
        return;
    const Ptr<MyGuildData>& own = Guilds().MyGuild();
    const Ref<Label> label = sign.Get<Label>("GuildLabel");
    label->SetText(Literal(guild.name));
    label->SetTint(
        CLConst::GetDiplomacyStatusColor(own ? own->GetGuildDiplomacy(guild.id) : GLEnum::GuildDiplomacyStatus::None));
    sign.SetSprite("GuildMarkSprite",
                   guild.isBankrupt ? "GuildMark_Bankrupt" : GuildTable().GetGuildMarkSpriteName(guild.markID));
    sign.Show("Bankruptcy2Sprite", guild.isBankrupt);
    sign.Show("", true);
}

void ShowNotice(View notice, const std::string& text)
{
    notice.Show("", false);
    notice.SetText("NoticeLabel", LiteralLines(text));
    notice.Show("", !text.empty());
}

void ShowMapFace(Sprite& face, const Ptr<HeroUnitData>& hero, int depth)
{
    face.Node().SetActive(bool(hero));
    if (!hero)
        return;
    ShowHeroFace(face, *hero);
    face.SetDepth(depth + GL::GetAtlasNumber(face.GetAtlas()));
}

void ShowMarchBadge(View badge, const std::vector<Ptr<ActionData>>& marches)
{
    badge.Show("", !marches.empty());
    if (marches.empty())
        return;
    const ActionData& march =
        **std::ranges::min_element(marches, {}, [](const Ptr<ActionData>& one) { return one->RemainingSeconds(); });
    ShowMapFace(*badge.Get<Sprite>("HeroProfileSprite"), march.m_MasterHeroData, BADGE_FACE_DEPTH);
    badge.SetSprite("ActionBGSprite", SNConst::GetKingdomActionMultiSpriteName(marches.size() > 1));
    badge.SetSprite("ActionIconSprite", SNConst::GetKingdomActionArmIconSpriteName(march.m_ActionType));
    const Ref<CountdownUI> time = badge.Get<CountdownUI>("TimeLabel");
    time->Start(march.m_StartTime, march.m_ReqTime);
    if (march.m_IsEnemyData)
        time->Stop();
}

void ShowArmy(View army, const ActionData& march, bool isHeadingRight)
{
    const Ref<CommonUserSymbolUI> symbol = army.Get<CommonUserSymbolUI>("FlagUI");
    march.m_IsEnemyData ? symbol->SetData(*march.m_StartLandData) : symbol->SetData(User());
    ShowMapFace(*army.Get<Sprite>("HeroProfileSprite"), march.m_MasterHeroData, ARMY_FACE_DEPTH);
    army.SetSprite("ActionIconSprite", SNConst::GetKingdomActionArmIconSpriteName(march.m_ActionType));
    const Vec2 facing{isHeadingRight ? 1.f : -1.f, 1};
    army["ArmUnitSprite"]->SetScale(facing);
    // The flag is mirrored with the army. Mirror the lord's symbol on it once more, since the symbol may be a letter.
    army["MarkSprite"]->SetScale(facing);
}
