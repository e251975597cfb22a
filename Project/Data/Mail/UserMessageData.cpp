#include "Project/Data/Mail/UserMessageData.h"

#include "Engine/Draw/Marks.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

using namespace GLEnum;

namespace
{
bool IsWaiting(const Ptr<MessageGiftData>& gift)
{
    return gift && gift->m_GiftState == MessageGiftState::Before;
}

std::string Worded(const UserMessageData& mail, int64_t formatID, const std::string& value, Escape escape)
{
    const std::string text = LocalStringMgr().FormatCode().GetFormatContents(formatID, value, escape);
    const bool isTyped = formatID <= 0 && (mail.IsLetter() || mail.m_MessageType == MessageType::Foward);
    return isTyped ? escape(text) : text;
}
} // namespace

MessageGiftData::MessageGiftData(const Json& entry)
    : CommonRewardBase(entry.GetEnum<QuestRewardType>("GiftType"), entry.GetLong("GiftCount")),
      m_GiftState(entry.GetEnum<MessageGiftState>("GiftState"))
{
    m_RewardTarget = entry.GetInt("GiftTarget");
    m_ReplaceTarget = entry.GetInt("GiftReplaceTarget");
}

UserMessageData::UserMessageData(const Json& entry)
    : m_MessageID(entry.GetLong("MessageID")), m_MessageType(entry.GetEnum<MessageType>("MessageType")),
      m_MessageState(entry.GetEnum<MessageState>("MessageState")), m_SenderID(entry.GetLong("SenderID")),
      m_SenderNickNameValue(entry.GetString("SenderNickNameValue")),
      m_TargetNickName(entry.GetString("TargetNickName")), m_TitleFmID(entry.GetLong("TitleFmID")),
      m_TitleValue(entry.GetString("TitleValue")), m_CreatedTime(GetTime(entry, "CreatedTime")),
      m_GiftDataDict(ReadStore<MessageGiftData>(entry, "MessageGiftList", &MessageGiftData::m_RewardType,
                                                "UserMessageData::AddGiftData"))
{
}

Ptr<UserMessageData> UserMessageData::DateSeparator(DateTime day)
{
    const auto separator = MakePtr<UserMessageData>();
    separator->m_MessageType = MessageType::DateSplite;
    separator->m_CreatedTime = day;
    return separator;
}

void UserMessageData::ExtractDetailInfo(const Json& reply)
{
    UserMessageData read = *this;
    read.m_MessageImageType = reply.GetEnum<MessageImageType>("MessageImageType");
    read.m_MessageState = reply.GetEnum<MessageState>("MessageState");
    read.m_LogID = reply.GetLong("LogID");
    read.m_RequestType = reply.GetEnum<MessageReqType>("RequestType");
    read.m_RequestValue1 = reply.GetLong("RequestValue1");
    read.m_ContentsFmDataList.clear();
    for (const Json& paragraph : reply.GetList("ContentsFmList"))
        read.m_ContentsFmDataList.emplace_back(paragraph.GetLong("FmID"), paragraph.GetString("FmValue"));
    read.m_MessageItemDict.Clear();
    for (const Json& item : reply.GetList("MessageItemList"))
        read.m_MessageItemDict.Add(item.GetEnum<MessageItemType>("MessageItemType"), item.GetLong("MessageItemCount"),
                                   "UserMessageData::AddItemData");
    read.m_IsContentsLoaded = true;
    *this = std::move(read);
}

std::string UserMessageData::Title() const
{
    return Worded(*this, m_TitleFmID, m_TitleValue, Literal);
}

std::string UserMessageData::Contents() const
{
    std::string text;
    for (const auto& [formatID, value] : m_ContentsFmDataList)
        text += Worded(*this, formatID, value, LiteralLines);
    return text;
}

int64_t UserMessageData::GetItemData(MessageItemType type) const
{
    return m_MessageItemDict.Get(type, "UserMessageData::GetItemData");
}

// ---- Gifts in the mail

Ptr<MessageGiftData> UserMessageData::GetGiftData(QuestRewardType type) const
{
    return m_GiftDataDict.Get(type, "UserMessageData::GetGiftData");
}

std::vector<Ptr<MessageGiftData>> UserMessageData::GetGiftDataList() const
{
    return Sorted(m_GiftDataDict.Values());
}

std::vector<Ptr<CommonRewardBase>> UserMessageData::GetCommonRewardDataList() const
{
    const auto gifts = GetGiftDataList();
    return {gifts.begin(), gifts.end()};
}

bool UserMessageData::HasGiftToReceive() const
{
    return std::ranges::any_of(m_GiftDataDict.Values(), IsWaiting);
}

void UserMessageData::SetGiftReceived()
{
    for (const auto& [type, gift] : m_GiftDataDict)
        Edit(gift)->m_GiftState = MessageGiftState::After;
    m_MessageState = MessageState::Old;
}

bool UserMessageData::HasHeroGift() const
{
    return std::ranges::any_of(m_GiftDataDict.Values(), &CommonRewardBase::IsHeroCard);
}

int UserMessageData::MessageHeroID() const
{
    for (const auto& [type, gift] : m_GiftDataDict)
        if (gift->IsHeroCard())
            return gift->m_RewardTarget;
    return -1;
}

bool UserMessageData::CanHSellHeroGiftToReceive() const
{
    const Ptr<MessageGiftData> gift = m_GiftDataDict.Get(QuestRewardType::TakeHeroCard);
    const Ptr<TerritoryData> holding = CurrTerritory();
    return IsWaiting(gift) && holding && holding->GetHeroDataByHeroID(gift->m_RewardTarget);
}

int UserMessageData::GetDiaFromSellHeroGift() const
{
    const Ptr<MessageGiftData> gift = m_GiftDataDict.Get(QuestRewardType::TakeHeroCard);
    const Ptr<HeroUnitData> hero = IsWaiting(gift) ? DM::Inst().GetHeroUnitData(gift->m_RewardTarget) : nullptr;
    return hero ? Tuning().GetChangeTempleHeroData(hero->m_Grade) : 0;
}

// ---- Comparing mails for lists

int UserMessageData::CompareTo(const UserMessageData& other) const
{
    return Compare(std::pair(other.m_CreatedTime, other.m_MessageID), std::pair(m_CreatedTime, m_MessageID));
}

bool UserMessageData::Equals(const UserMessageData& other) const
{
    return m_MessageID == other.m_MessageID && m_MessageType == other.m_MessageType &&
           m_IsSelected == other.m_IsSelected;
}
