#include "Project/Data/ConfigData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Quest/QuestStateData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
constexpr int NO_NOTICE = -1;
constexpr int NOTICE_REST_DAYS = 7;
constexpr const char* LAST_CRACK_DATE = "LastCrackDate";
constexpr std::string_view MERCHANT_QUESTS = "Special";

DateTime Now()
{
    return TimeMgr().ServerTime();
}

bool HasRested(DateTime since, int days)
{
    return Now() >= since.AddDays(days);
}

StoredObject SeenQuests(std::string_view list)
{
    return StoredObject(Format("QuestData{0}", list));
}

bool HasNewQuests(std::string_view list, const QuestStateData& now, bool checkOrder)
{
    return SeenQuests(list).Load<QuestStateData>().value_or(QuestStateData()).IsNewData(now, checkOrder);
}

ConfigData::Long SocialCount(std::string_view type)
{
    return {Format("Social_{0}_{1}", User().m_UserID, type), 0};
}
} // namespace

bool ConfigData::IsDisplayNotice(int64_t noticeID) const
{
    if (noticeID == NO_NOTICE || m_Close_Notice_Popup)
        return false;
    return m_LastNoticeID() != noticeID || m_NoticeDisplayDate().IsNone() ||
           HasRested(m_NoticeDisplayDate(), NOTICE_REST_DAYS);
}

void ConfigData::SetCloseNoticeDate(int64_t noticeID, bool isDelay)
{
    m_Close_Notice_Popup = true;
    if (!isDelay)
        return;
    m_LastNoticeID.Set(noticeID);
    m_NoticeDisplayDate.Set(Now());
}

void ConfigData::SetClearNoticeID()
{
    m_LastNoticeID.Remove();
    m_NoticeDisplayDate.Remove();
}

bool ConfigData::IsNewVerCheck(std::string_view version) const
{
    return m_NewVersionCheckVer() != version || HasRested(m_NewVersionCheckDate(), NewVersionCheckDays());
}

void ConfigData::SetNewVerCheck(const std::string& version)
{
    m_NewVersionCheckDate.Set(Now());
    m_NewVersionCheckVer.Set(version);
}

void ConfigData::SetNextQuestDate()
{
    m_QuestNextCheckDate.Set(DM::Inst().NextDailyReset());
}

bool ConfigData::IsReloadQuestData() const
{
    return Now() > m_QuestNextCheckDate();
}

void ConfigData::SetEventQuestCheck()
{
    m_EventQuestLast.Set(DM::Inst().NextDailyReset());
}

bool ConfigData::IsEventQuestChecked() const
{
    return Now() > m_EventQuestLast();
}

void ConfigData::SetCoffeeLastCheckDate()
{
    m_CoffeeCheckDate.Set(Now());
}

bool ConfigData::IsCoffeeLastCheckOver() const
{
    return (Now() - m_CoffeeCheckDate()).Days() >= Tuning().m_ShopItemCoffeeIntervalDay;
}

bool ConfigData::IsNewCrackLog(DateTime crackDate)
{
    if (!m_FirstCrackDate)
        m_FirstCrackDate = User().m_KingdomCrackStartTime;
    return Time(LAST_CRACK_DATE, *m_FirstCrackDate).Get() != crackDate;
}

void ConfigData::SetLastCrackDate(DateTime crackDate)
{
    Time(LAST_CRACK_DATE).Set(crackDate);
}

void ConfigData::SaveQuestSate(GLEnum::QuestListType list, const QuestStateData& now)
{
    SeenQuests(NameOf(list)).Save(now);
}

bool ConfigData::IsNewQuestState(GLEnum::QuestListType list, const QuestStateData& now) const
{
    return HasNewQuests(NameOf(list), now,
                        list == GLEnum::QuestListType::Daily || list == GLEnum::QuestListType::Weekly);
}

void ConfigData::SaveMerchantState(const QuestStateData& now)
{
    SeenQuests(MERCHANT_QUESTS).Save(now);
}

bool ConfigData::IsNewMerchantState(const QuestStateData& now) const
{
    return HasNewQuests(MERCHANT_QUESTS, now, true);
}

bool ConfigData::ChangeLastMainQuestChapter(int curChapter)
{
    const bool changed = LastMainQuestChapter() != curChapter;
    LastMainQuestChapter.Set(curChapter);
    return changed;
}

void ConfigData::SetShopItemHash(GLEnum::ShopItemCategory category, const std::string& hash)
{
    const String remembered("ShopItemHash_" + NameOf(category));
    if (remembered() == hash)
        return;
    remembered.Set(hash);
    ShopItemChange(category).Set(true);
}

Setting<SettingKind::PositiveFlag> ConfigData::ShopItemChange(GLEnum::ShopItemCategory category) const
{
    return {"ShopItemChange_" + NameOf(category), true};
}

ConfigData::Long ConfigData::ChatLastID(std::string_view channel) const
{
    return {Format("Chat_{0}", channel), 0};
}

ConfigData::Long ConfigData::ChatNewFlagLastID(std::string_view channel) const
{
    return {Format("ChatNewFlag_{0}", channel), 0};
}

void ConfigData::SetSocialData(std::string_view type, int64_t value)
{
    SocialCount(type).Set(value);
}

bool ConfigData::AlreadSocialData(std::string_view type, int64_t value) const
{
    return SocialCount(type).Get() == value;
}
