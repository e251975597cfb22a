#pragma once
// One mail. A list brings its head and its gifts; the rest is fetched when it is opened.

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
    // The row of a list that stands before the mails of another day.
    static Ptr<UserMessageData> DateSeparator(DateTime day);
    // Reads it whole, or throws and changes nothing.
    void ExtractDetailInfo(const Json& reply);

    std::string SenderNickName() const { return FormatText(m_SenderNickNameValue); }
    // What a player wrote in them is literal.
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

    // The counts that a report lists.
    int64_t GetItemData(GLEnum::MessageItemType type) const;
    std::vector<GLEnum::MessageItemType> GetItemTypes() const { return m_MessageItemDict.Keys(); }

    Ptr<MessageGiftData> GetGiftData(GLEnum::QuestRewardType type) const;
    // Both sorted.
    std::vector<Ptr<MessageGiftData>> GetGiftDataList() const;
    std::vector<Ptr<CommonRewardBase>> GetCommonRewardDataList() const;
    bool HasGiftToReceive() const;
    void SetGiftReceived();
    bool HasHeroGift() const;
    // Of the first such gift, or -1.
    int MessageHeroID() const;
    // A hero who waits here and whom the holding has already can be given back, for so many diamonds.
    bool CanHSellHeroGiftToReceive() const;
    int GetDiaFromSellHeroGift() const;

    // The newest first.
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

    // The detail
    bool m_IsContentsLoaded = false;
    GLEnum::MessageImageType m_MessageImageType{};
    std::vector<std::pair<int64_t, std::string>> m_ContentsFmDataList;
    int64_t m_LogID = 0;
    GLEnum::MessageReqType m_RequestType = GLEnum::MessageReqType::None;
    int64_t m_RequestValue1 = 0; // what the request is about; -1 once it is answered
    OrderedMap<GLEnum::MessageItemType, int64_t> m_MessageItemDict;
};
