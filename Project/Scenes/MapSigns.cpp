#include "Project/Scenes/MapSigns.h"

#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"

// Each is hidden while it is written: its parts fit themselves to the text when they are shown.

void ShowGuildSign(View sign, const GuildSign& guild)
{
    sign.Show("", false);
    if (guild.id <= 0)
        return;
    const Ptr<MyGuildData>& own = DM::Inst().GuildData().MyGuild();
    const Ref<Label> label = sign.Get<Label>("GuildLabel");
    label->SetText(Literal(guild.name));
    label->SetTint(
        CLConst::GetDiplomacyStatusColor(own ? own->GetGuildDiplomacy(guild.id) : GLEnum::GuildDiplomacyStatus::None));
    sign.SetSprite("GuildMarkSprite", guild.isBankrupt
                                          ? "GuildMark_Bankrupt"
                                          : DM::Inst().GuildCodeData()->GetGuildMarkSpriteName(guild.markID));
    sign.Show("Bankruptcy2Sprite", guild.isBankrupt);
    sign.Show("", true);
}

void ShowNotice(View notice, const std::string& text)
{
    notice.Show("", false);
    notice.SetText("NoticeLabel", Literal(text));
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
