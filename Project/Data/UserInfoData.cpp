#include "Project/Data/UserInfoData.h"

#include "Engine/Data/Json.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/Time/TimeManager.h"

UserInfoData::UserInfoData() = default;
UserInfoData::~UserInfoData() = default;

void UserInfoData::ExtractUserInfo(const Json& reply)
{
    const Ptr<UserInfoData> user = MakePtr<UserInfoData>();
    user->ReadAccount(reply);
    DM::Inst().SetUserInfoData(user);
}

void UserInfoData::ReadAccount(const Json& reply)
{
    m_UserID = reply.GetLong("UserID");
    m_NickName = reply.GetString("NickName");
    SetEmailAddr(reply.GetString("Email"));
    m_KingdomType = reply.GetEnum<GLEnum::KingdomType>("KingdomType");
    m_KingdomCrackStartTime = TimeManager::ParseExact(reply.GetString("KingdomCrackStartTime"));
}

void UserInfoData::SetEmailAddr(std::string email)
{
    m_EmailAddr = std::move(email);
    UserInfoDataUpdatedCallBack.Raise();
}

void UserInfoData::ExtractChatMessageBlock(const Json& reply)
{
    const DateTime chatting = TimeManager::ParseExact(reply.GetString("ChattingEndTime"));
    const DateTime message = TimeManager::ParseExact(reply.GetString("MessageEndTime"));
    if (chatting == m_ChattingEndTime && message == m_MessageEndTime)
        return;
    m_ChattingEndTime = chatting;
    m_MessageEndTime = message;
    ChatAndMessageBlockUpdateCallBack.Raise();
}
