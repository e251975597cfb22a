#pragma once
// One mail. A list of mails contains the title, the sender and the gifts. The rest is loaded when the player opens the
// mail.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Common/Record.h"

class Json;

struct MessageGiftData : CommonRewardBase
{
    explicit MessageGiftData(const Json& entry);

    GLEnum::MessageGiftState m_GiftState;
};

struct UserMessageData
{
    UserMessageData() = default;
    explicit UserMessageData(const Json& entry);
    // A row of the mail list that shows only a date. The mails of that day follow it.
    static Ptr<UserMessageData> DateSeparator(DateTime day);
    // Reads the rest of the mail. If the reply is broken, this throws and changes nothing.
    void ExtractDetailInfo(const Json& reply);

    std::string SenderNickName() const { return FormatText(m_SenderNickNameValue); }
    // If a player typed the text, its markup is escaped, so that labels show the text exactly as it was typed.
    std::string Title() const;
    std::string Contents() const;
    bool IsNew() const { return m_MessageState == GLEnum::MessageState::New; }
    bool IsListed() const { return m_MessageState == GLEnum::MessageState::Listed; }
    bool IsOld() const { return m_MessageState == GLEnum::MessageState::Old; }
    bool IsUserRecvMessage() const { return m_MessageType == GLEnum::MessageType::User; }
    bool IsUserSendedMessage() const { return m_MessageType == GLEnum::MessageType::Sended; }
    bool IsLetter() const { return IsUserRecvMessage() || IsUserSendedMessage(); }
    // The lord to whom a reply goes. Empty for a report, and for a letter that the player wrote to a guild or family.
    std::string ReplyTarget() const { return IsUserRecvMessage() ? SenderNickName() : m_TargetNickName; }
    bool IsKeepingMessage() const { return m_MessageKeepFlag == GLEnum::MessageKeepFlag::Keep; }
    bool HaveBattleLog() const { return m_LogID != -1; }
    bool AwaitsAnswer() const { return m_RequestType != GLEnum::MessageReqType::None && m_RequestValue1 >= 0; }

    // The amount of gold, experience or another item that a report lists.
    int64_t GetItemData(GLEnum::MessageItemType type) const;
    std::vector<GLEnum::MessageItemType> GetItemTypes() const { return m_MessageItemDict.Keys(); }

    Ptr<MessageGiftData> GetGiftData(GLEnum::QuestRewardType type) const;
    // Both lists are in display order.
    std::vector<Ptr<MessageGiftData>> GetGiftDataList() const;
    std::vector<Ptr<CommonRewardBase>> GetCommonRewardDataList() const;
    bool HasGiftToReceive() const;
    // The mail then counts as read, as on the server.
    void SetGiftReceived();
    bool HasHeroGift() const;
    // The ID of the first hero among the gifts, or -1.
    int MessageHeroID() const;
    // A hero among the gifts can be exchanged for diamonds if the player already has this hero.
    bool CanHSellHeroGiftToReceive() const;
    int GetDiaFromSellHeroGift() const;

    // Sorts the newest mail first.
    int CompareTo(const UserMessageData& other) const;
    bool Equals(const UserMessageData& other) const;
    size_t GetHashCode() const { return size_t(m_MessageID); }

    int64_t m_MessageID = 0;
    GLEnum::MessageKeepFlag m_MessageKeepFlag = GLEnum::MessageKeepFlag::Normal;
    GLEnum::MessageType m_MessageType{};
    GLEnum::MessageState m_MessageState{};
    int64_t m_SenderID = 0;
    std::string m_SenderNickNameValue;
    std::string m_TargetNickName;
    int64_t m_TitleFmID = 0;
    std::string m_TitleValue;
    DateTime m_CreatedTime;
    Store<GLEnum::QuestRewardType, MessageGiftData> m_GiftDataDict;
    mutable bool m_IsSelected = false; // ticked in the list

    // These are loaded when the player opens the mail.
    bool m_IsContentsLoaded = false;
    GLEnum::MessageImageType m_MessageImageType{};
    std::vector<std::pair<int64_t, std::string>> m_ContentsFmDataList;
    int64_t m_LogID = 0;
    GLEnum::MessageReqType m_RequestType = GLEnum::MessageReqType::None;
    int64_t m_RequestValue1 = 0; // ID of the player, guild or exploration in question; -1 once the request is answered
    OrderedMap<GLEnum::MessageItemType, int64_t> m_MessageItemDict;
};
