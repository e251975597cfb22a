#include "Project/Popup/GuildAdmin/AdminViews.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Screen.h"

namespace AdminViews
{
void ShowMark(View view, std::string_view path, int markID)
{
    view.Get<Sprite>(path)->SetSprite(GL::Inst().LoadResMgrGuildMarkAtlas(),
                                      GuildTable().GetGuildMarkSpriteName(markID));
}

void ShowIcon(View view, std::string_view path, GLEnum::PopupIconType icon)
{
    view.Show(path, icon != GLEnum::PopupIconType::None);
    if (icon != GLEnum::PopupIconType::None)
        view.SetSprite(path, SNConst::GetPopupIconSpriteName(icon));
}

void ShowGuild(View view, const Ptr<GuildBaseData>& guild)
{
    view.Get<PopupCommonGuildMarkUI>("Mark")->SetData(guild);
    view.SetText("GuildName", Literal(guild->m_GuildName));
    view.SetText("RankLabel", StringUtil::GetRankString(guild->m_Ranking));
}

void ShowDiamonds(View view, const MyGuildData& guild)
{
    constexpr int64_t MAX_GUILD_DIA = 99'999;
    view.SetText("GuildDiaUI", StringUtil::GetCountString(MAX_GUILD_DIA, guild.GetGuildDiaCount()));
}

std::string NameOfResource(GLEnum::GuildResourceType type)
{
    // Every type has a caption "Res...", except the tax, which is not a resource that a lord can own.
    return DisplayText(ValueOf<Caption>("Res" + NameOf(type)).value_or(Caption::GuildBloodTax));
}

int64_t LiegeOf(const MyGuildData& guild)
{
    return guild.IsSlaveGuild() ? guild.m_MasterGuildID : guild.m_GuildID;
}
} // namespace AdminViews
