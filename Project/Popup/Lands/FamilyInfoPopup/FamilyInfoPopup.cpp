#include "Project/Popup/Lands/FamilyInfoPopup/FamilyInfoPopup.h"

#include "Project/Data/Family/FamilyData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Screen.h"

void FamilyInfoPopup::Show(const Ptr<FamilyLandData>& member)
{
    const auto open = [member](const Ptr<FamilyInfoData>& info)
    {
        const Ref<FamilyInfoPopup> popup = PopupMgr().ShowPopup<FamilyInfoPopup>();
        popup->m_FamilyData = member;
        popup->m_Info = info;
    };
    if (member->m_FamilyInfoData)
        return open(member->m_FamilyInfoData);
    HttpNetMgr().FamilyInfo(member->m_UserID, Reply<FamilyInfoCBData>().Then([open](const FamilyInfoCBData& result)
                                                                             { open(result.FamilyInfoData); }));
}

void FamilyInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::FamilyInfoPopup);
    const FamilyInfoData& info = *m_Info;
    const View view = Contents();
    view.Get<PopupCommonHeroProfileUI>("Portrait")
        ->SetForeign(m_FamilyData->m_LordHeroData, m_FamilyData->m_UserNickName);
    view.SetText("LordLabel", Literal(m_FamilyData->m_UserNickName));
    view.Get<CommonUserSymbolUI>("UserSymbolUI")
        ->SetData(info.m_UserMarkID, info.m_UserMarkColorID, info.m_UserFlagID, info.m_UserFlagColorID);
    if (info.m_GuildID != -1)
        view.Get<PopupCommonGuildMarkUI>("GuildMarkUI")->SetMark(info.m_GuildMarkID);
    view.Show("GuildMarkUI", info.m_GuildID != -1);

    const std::string liking =
        Words(Message::FamilyConInfo, Literal(User().m_NickName), info.m_Contribution, info.m_FamilyRank);
    const std::string bonus = info.m_BonusDiamond > 0 ? Words(Message::FamilyConBonus, info.m_BonusDiamond)
                                                      : Words(Message::FamilyConNoBonus);
    view.SetText("TextLabel", liking + "\n\n" + bonus);
    view.SetText("TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::FamilyInfoPopup, 0));
}
