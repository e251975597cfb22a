#pragma once
// What the client knows of the signed-in player. It is replaced whole at each sign-in and sign-out.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Lands.h"

#include <set>
#include <string>

class IHolding;
class Json;

struct UserInfoData
{
    bool IsBeginnerKingdom() const { return m_KingdomType == GLEnum::KingdomType::Beginner; }
    bool IsCollectionCollectionData(int type, int step) const { return m_CollectionDataSet.contains({type, step}); }

    void ExtractUserInfo(const Json& reply);
    void SetEmailAddr(std::string email);
    Event<> UserInfoDataUpdatedCallBack;

    // Until when the player may not chat, or write mail.
    void ExtractChatMessageBlock(const Json& reply);
    Event<> ChatAndMessageBlockUpdateCallBack;

    int64_t m_UserID = 0;
    std::string m_NickName;
    std::string m_EmailAddr;
    GLEnum::KingdomType m_KingdomType = GLEnum::KingdomType::Beginner;
    DateTime m_KingdomCrackStartTime;
    DateTime m_ChattingEndTime;
    DateTime m_MessageEndTime;
    std::set<std::pair<int, int>> m_CollectionDataSet; // the collected steps of hero collections: type, step
    Ptr<IHolding> m_CurrHolding;
};
