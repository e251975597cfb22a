#include "Project/Popup/GuildAdmin/GuildHistoryPopup/GuildHistoryPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr float ROW_PADDING = 32;
constexpr float ROW_GAP = 4;
constexpr float TEXT_INSET = 108;

std::string GetMessageContentsForUI(const DiplomacyHistoryData& line)
{
    // If the ID isn't 0, the line comes from the server, and its names may contain formatting marks. `LiteralLines`
    // shows these marks as plain text.
    const std::string text = line.m_HistoryID == 0 ? line.Contents() : LiteralLines(line.Contents());
    return text + " " +
           StringUtil::Colored(CLConst::CHATTING_TEXT_TIME_COLOR,
                               "(" + TimeMgr().DateTimeShortString(line.m_HistoryTime) + ")");
}
} // namespace

void GuildHistoryPopup::Show(Ptr<GuildMasterBaseData> guild)
{
    PopupMgr().ShowPopup<GuildHistoryPopup>()->m_GuildMasterBaseData = std::move(guild);
}

void GuildHistoryPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::GuildHistoryPopup);
    std::vector<Ptr<DiplomacyHistoryData>> lines = Guilds().GetDiplomacyHistoryDataList();
    // A vassal shows its master's history, so its own founding is left out.
    if (const Ptr<GuildMasterBaseData>& guild = m_GuildMasterBaseData; guild && !guild->IsSlaveGuild())
        lines.insert(lines.begin(),
                     MakePtr<DiplomacyHistoryData>(guild->m_CreatedTime,
                                                   Words(Caption::GuildCreateHistory, Literal(guild->m_GuildName))));

    const View view = m_PopupPanelObj;
    const float width = view.Get<Panel>("ItemPanel")->ClipSize().x;
    float top = 0;
    const auto fill = [&](View item, size_t index)
    {
        const DiplomacyHistoryData& line = *lines[index];
        if (line.m_IconType != GLEnum::GuildDiplomacyReqType::None)
            item.SetSprite("IconSprite", SNConst::GetGuildDiplomacyIconSpriteName(line.m_IconType));
        const Ref<Label> label = item.Get<Label>("MessageLabel");
        label->SetWidth(int(width - TEXT_INSET));
        label->SetText(GetMessageContentsForUI(line));
        const float height = label->PrintedSize().y + ROW_PADDING;
        item.Get<Widget>("BGSprite")->SetSize(Vec2{width, height});
        item[""]->SetY(top);
        top -= height + ROW_GAP;
    };
    view.Repeat("HistoryItemUI", lines.size(), {}, fill);
    view.Get<ScrollView>("ItemPanel")->ResetPosition();
}
