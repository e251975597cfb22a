#include "Project/Popup/Common/Heroes/CommonSkillSlotUI.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/ScreenEffectScene/ScreenEffectScene.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(CommonSkillSlotUI, "skill-slot");

void CommonSkillSlotUI::Show(const Ptr<HeroSkillData>& skill, Vec2 worldPosition)
{
    constexpr float DISTANCE = 30;
    constexpr float MARGIN = 8;
    if (!skill)
        return;
    const Ref<SceneObject> parent = ScreenEffectMgr().InfoParent();
    const Ref<SceneObject> panel = GL::LoadCommonSkillSlotUI(parent);
    panel->Get<CommonSkillSlotUI>()->SetData(*skill);

    const Vec2 size = panel->Get<Widget>()->Size();
    const Vec2 button = parent->ToLocal(worldPosition);
    const Vec2 limit = GL::Inst().UICameraScreenSize() / 2 - Vec2{MARGIN, MARGIN};
    const float top = button.y + DISTANCE + size.y;
    panel->SetPosition(
        {std::clamp(button.x - size.x / 2, -limit.x, limit.x - size.x), top <= limit.y ? top : button.y - DISTANCE});
}

void CommonSkillSlotUI::SetData(const HeroSkillData& skill)
{
    constexpr float MIN_HEIGHT = 92;
    constexpr float BESIDE_DESCRIPTION = 60;
    const View view = Node();
    const auto atlas = GL::Inst().LoadResMgrHeroSkillIconAtlas();
    const std::string& icon = skill.m_ProfileSpriteName;
    view.Get<Sprite>("IconSprite")->SetSprite(atlas, HasSprite(atlas, icon) ? icon : "Skill_None");
    view.SetText("TitleLabel", skill.Name());
    const Ref<Label> contents = view.Get<Label>("ContentsLabel");
    contents->SetText(skill.Description());
    view.Get<Widget>()->SetHeight(int(std::max(MIN_HEIGHT, contents->PrintedSize().y + BESIDE_DESCRIPTION)));
}
