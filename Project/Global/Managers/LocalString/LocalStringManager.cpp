#include "Project/Global/Managers/LocalString/LocalStringManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/Manager.h"

using namespace GLEnum;

namespace
{
std::string WarnIfEmpty(std::string text, std::string_view kind, const AnyValue& key)
{
    if (text.empty())
        Log::Warning(Format("LocalStringManager::Get{0} {0} is empty!!! : {1}", kind, key));
    return text;
}

std::string Fill(const std::string& text, std::string_view kind, std::span<const AnyValue> args)
{
    if (std::optional<std::string> filled = TryFormatList(text, args))
        return std::move(*filled);
    Log::Warning(Format("LocalStringManager::Get{0} string.Format Error!!! : {1}", kind, text));
    return {};
}
} // namespace

std::string LocalStringManager::GetKingdomActionName(KingdomActionType actionType) const
{
    return m_LocalStringManager->GetKingdomActionName(actionType);
}

std::string LocalStringManager::GetPopupTitle(PopupType popupType) const
{
    return m_LocalStringManager->GetPopupTitle(popupType);
}

std::string LocalStringManager::GetPopupTabTitle(PopupType popupType, int tabType) const
{
    return m_LocalStringManager->GetPopupTabTitle(popupType, tabType);
}

std::string LocalStringManager::GetPopupTipString(PopupType popupType, int tabType) const
{
    return m_LocalStringManager->GetPopupTipString(popupType, tabType);
}

std::string LocalStringManager::TextIfAny(Caption text) const
{
    return m_LocalStringManager->GetButtonString(text);
}

std::string LocalStringManager::TextIfAny(Message text) const
{
    return m_LocalStringManager->GetMessageString(text);
}

std::string LocalStringManager::GetButtonString(Caption btnStrType) const
{
    return WarnIfEmpty(m_LocalStringManager->GetButtonString(btnStrType), "ButtonString", btnStrType);
}

std::string LocalStringManager::GetMessageString(Message msgStrType) const
{
    return WarnIfEmpty(m_LocalStringManager->GetMessageString(msgStrType), "MessageString", msgStrType);
}

std::string LocalStringManager::GetButtonString(Caption btnStrType, std::span<const AnyValue> args) const
{
    return Fill(GetButtonString(btnStrType), "ButtonString", args);
}

std::string LocalStringManager::GetMessageString(Message msgStrType, std::span<const AnyValue> args) const
{
    return Fill(GetMessageString(msgStrType), "MessageString", args);
}

std::optional<std::string> LocalStringManager::TextOf(const AnyValue& value) const
{
    if (value.Is<Caption>())
        return GetButtonString(value.As<Caption>());
    if (value.Is<Message>())
        return GetMessageString(value.As<Message>());
    return value.IsText() ? std::optional(value.ToText()) : std::nullopt;
}

std::string LocalStringManager::GetTitleValueString(const AnyValue& title, const AnyValue& value) const
{
    const std::optional<std::string> titleText = TextOf(title);
    const std::optional<std::string> valueText = TextOf(value);
    if (titleText && valueText)
        return GetButtonString(Caption::TitleAndValueFormat, *titleText, *valueText);
    Log::Warning(Format("LocalStringManager::GetTitleValueString - {0} is Empty", titleText ? "Value" : "Title"));
    return {};
}

std::string LocalStringManager::GetRandomTipString() const
{
    if (m_RandomTips.empty())
        return {};
    return m_FormatCodeData.GetFormatContents(m_RandomTips[App().Single<Random>().Range(0, int(m_RandomTips.size()))]);
}

LocalStringManager& LocalStringMgr()
{
    return Manager<LocalStringManager>();
}
