// Sending messages, and the black list of players whose messages are hidden.

#include "Project/Global/Managers/Chatting/ChattingManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Failures.h"

namespace
{
using BlockData = ChattingManager::ChattingBlockData;

// How long the game stays away from the chat after the chat server has refused a message.
constexpr float PAUSE_AFTER_REFUSAL = 60;

constexpr size_t COLOR_TAG_SIZE = std::string_view("[RRGGBB]").size();

bool StartsWithColorTag(std::string_view text)
{
    const size_t close = COLOR_TAG_SIZE - 1;
    return text.starts_with('[') && text.find_first_not_of("0123456789abcdefABCDEF", 1) == close && text[close] == ']';
}

std::string WithoutColorTags(std::string_view text)
{
    std::string plain;
    for (size_t at = 0; at < text.size();)
        if (StartsWithColorTag(text.substr(at)))
            at += COLOR_TAG_SIZE;
        else
            plain += text[at++];
    return plain;
}
} // namespace

// ---- Sending messages

std::string ChattingManager::CheckChatMessage(std::string_view text) const
{
    const std::string plain = Text::Replace(WithoutColorTags(Text::Replace(text, "\n", "")), "[-]", "");
    return Text::Left(plain, std::max(m_Config.MaxMessageCharCount, 0));
}

bool ChattingManager::CheckChatMessageFilter(std::string_view text)
{
    return !StringUtil::HasForbiddenWord(std::string(text), Tuning().ChatFilterText());
}

void ChattingManager::RequestSendMessage(const std::string& message, NetCallBack callBack)
{
    if (m_LastMessageType == MessageType::None)
        return callBack(Failures::OfClient(CommonCBData::FAIL, "no chat channel is current"));
    const auto conclude = [this, callBack](const Ptr<CommonCBData>& result)
    {
        if (result->ResCode == CommonCBData::SUCCESS || result->ResCode == CommonCBData::FAIL)
            return callBack(result);
        // The chat server decides only about the chat, but its code might close or restart the game. So ask the game
        // server whether the session has ended.
        const auto onChecked = [this, callBack](const Ptr<CommonCBData>& session)
        { callBack(session->ResCode == CommonCBData::SUCCESS ? LeaveForAWhile() : session); };
        HttpNetMgr().CheckSession({this, onChecked});
    };
    HttpNetMgr().ChatSendMessage(GetChannel(m_LastMessageType), GetLastMsgID(m_LastMessageType), User().m_NickName,
                                 m_UserCountryInfo, message, {this, conclude});
}

// Called when the chat server has refused a message. Returns the result for the callback, with a text for the player.
Ptr<CommonCBData> ChattingManager::LeaveForAWhile()
{
    SetIsLoggedInToChatServer(false);
    TellMessagesChanged();
    m_Polling = StartRoutine(ReturnLater());
    const auto refusal = MakePtr<CommonCBData>();
    refusal->ResCode = CommonCBData::FAIL;
    refusal->ResMessage = Words(Message::ChatServerNotAvailableMessage);
    return refusal;
}

// The server may only have been busy. Without the chat, the game would also hear late of other players' marches.
Routine ChattingManager::ReturnLater()
{
    co_await Seconds(PAUSE_AFTER_REFUSAL);
    // `SetIsLoggedInToChatServer` would forget the channel that the player may have chosen meanwhile.
    m_IsLoggedInToChatServer = true;
    SettingComplete(m_Config);
}

// ---- Blocked players

bool ChattingManager::IsBlocked(std::string_view nickName) const
{
    return std::ranges::find(m_BlackList, nickName, &BlockData::m_BlockUserNickName) != m_BlackList.end();
}

void ChattingManager::AddChattingBlockData(const std::string& nickName)
{
    if (IsBlocked(nickName))
        Log::Warning(Format("ChattingManager::AddChattingBlockData({0}) key has already existed!", nickName));
    else
        m_BlackList.push_back({nickName, TimeMgr().DateString(TimeMgr().ServerTime())});
    SaveBlackListData();
}

void ChattingManager::RemoveChattingBlockDataList(const std::vector<std::string>& userNicknameList)
{
    std::erase_if(m_BlackList, [&](const BlockData& block)
                  { return std::ranges::count(userNicknameList, block.m_BlockUserNickName) > 0; });
    SaveBlackListData();
}

void ChattingManager::LoadBlackListData()
{
    m_BlackList =
        DM::Inst().ConfigData().ChatBlackListData().Load<std::vector<BlockData>>().value_or(std::vector<BlockData>());
}

void ChattingManager::SaveBlackListData() const
{
    DM::Inst().ConfigData().ChatBlackListData().Save(m_BlackList);
    ChatBlackListUpdatedCallBack.Raise();
}
