#include "Project/Popup/Common/Guilds/PopupCommonDiplomacyUI.h"

#include "Engine/Core/Sort.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"
#include "Project/Popup/Screen.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonDiplomacyUI, "diplomacy");

namespace
{
using Status = GLEnum::GuildDiplomacyStatus;
constexpr float ROW_STEP = 48;

DisplayText TitleOf(Status status)
{
    using enum Caption;
    switch (status)
    {
    case Status::Alliance: return GuildDiplomacyAlliance;
    case Status::Peace: return GuildDiplomacyPeace;
    case Status::War: return GuildDiplomacyWar;
    case Status::Master: return GuildDiplomacyMaster;
    default: return GuildDiplomacyDependency;
    }
}
} // namespace

// Before OnStart, the popup's depth and the sizes of the lists aren't known.
void PopupCommonDiplomacyUI::OnStart()
{
    for (const Ref<ScrollView>& list : Node().AllBelow<ScrollView>(Hidden::Include))
    {
        list->Node().Get<Panel>()->SetDepth(Panel::DepthAt(Node()) + 1);
        list->ResetPosition();
    }
}

void PopupCommonDiplomacyUI::SetData(const Ptr<GuildInfoData>& guild)
{
    const bool hasMaster = guild ? guild->m_MasterGuildID > 0 : Guilds().IsSlaveGuild();
    const View view = Node();
    Node().SetActive(true);
    FillPanel(view["Alliance"], Status::Alliance);
    FillPanel(view["Peace"], Status::Peace);
    FillPanel(view["War"], Status::War);
    FillPanel(view["Dependency"], hasMaster ? Status::Master : Status::Dependency);
}

void PopupCommonDiplomacyUI::FillPanel(View panel, Status status)
{
    std::vector<Ptr<DiplomacyStateData>> relations = Guilds().GetDiplomacyStateDataList(status);
    StableSort(relations, [](const auto& a, const auto& b) { return a->CompareTo(*b); });

    const std::string title = TitleOf(status);
    panel.SetText("Title", title);
    panel.SetSprite("TitleIcon", SNConst::GetPopupIconSpriteName(GuildData::GetGuildDiplomacyIconType(status)));
    panel.SetText("EmptyLabel", Words(Caption::GuildDiplomacyNoInfo, title));
    panel.Show("EmptyLabel", relations.empty());
    panel.Show("Columns", !relations.empty());
    panel.Show("ScrollBar", !relations.empty());

    const auto fill = [&](View row, size_t index)
    {
        const Ptr<DiplomacyStateData> relation = relations[index];
        row.Get<Sprite>("GuildMarkSprite")
            ->SetSprite(GL::Inst().LoadResMgrGuildMarkAtlas(),
                        GuildTable().GetGuildMarkSpriteName(relation->m_GuildMarkID));
        row.SetText("Ranking", StringUtil::GetRankString(relation->m_Ranking));
        row.SetText("GuildName", Literal(relation->m_GuildName));
        row.SetText("DiplomacyDate", TimeMgr().DateShortString(relation->m_DiplomacyTime));
        row.On(ButtonTrigger::OnClick, "", {this, [this, relation] { OnRowTap(relation); }});
    };
    panel.Repeat("DiplomacyItemUI", relations.size(), {0, -ROW_STEP}, fill);
    panel.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void PopupCommonDiplomacyUI::OnRowTap(const Ptr<DiplomacyStateData>& relation) const
{
    const GuildData& guilds = Guilds();
    // A vassal can negotiate only with its master. A master deals with its vassals elsewhere.
    const bool isOpen = guilds.IsSlaveGuild() ? relation->DiplomacyStatus() == Status::Master
                                              : relation->DiplomacyStatus() != Status::Dependency;
    if (!m_DiplomacyMenu || !isOpen || !guilds.IsAllowAccess(GLEnum::GuildAuthorityType::Diplomacy))
        return;
    PlayButtonSound();
    if (guilds.MyGuild()->DiplomacyRemainingSeconds() > 0)
        return GL::Inst().ShowAlertPopup(Message::GuildDiplomacyTitle, Message::GuildDiplomacyFailCollDown);
    GuildManagerPopup::ShowDiplomacy(relation, relation->DiplomacyStatus(), relation->m_DiplomacyTime);
}
