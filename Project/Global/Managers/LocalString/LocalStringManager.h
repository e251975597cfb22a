// All texts that players read, by their IDs. At first the language is the device's, later the player's choice. A text
// in the server's language file replaces the built-in one.
#pragma once

#include "Engine/Core/AnyValue.h"
#include "Engine/Scene/Component.h"
#include "Project/Global/Managers/LocalString/FormatCodeData.h"
#include "Project/Global/Managers/LocalString/LocalStringBase.h"
#include "Project/Network/Http/Protocol/PlainLoads.h"

#include <span>

namespace JStruct
{
struct FormatCodeData;
}

class LocalStringManager : public Component
{
public:
    // Loads the cached language file, or a built-in table if there is none. Before this call, every text is missing.
    void Init();
    // Loads the server's file for the language in the settings, unless the cached file has the same language and
    // version. The callback is always called. After a failure it receives false, and the texts stay as they are.
    void LoadServerString(const LoadServerConfigCBData::SupportLang& supportLangData, Handler<bool> callBack);

    // The language in the settings.
    SystemLanguage Language() const;

    // These four return "" for a missing text, without a warning.
    std::string GetKingdomActionName(GLEnum::KingdomActionType actionType) const;
    std::string GetPopupTitle(GLEnum::PopupType popupType) const;
    std::string GetPopupTabTitle(GLEnum::PopupType popupType, int tabType) const;
    std::string GetPopupTipString(GLEnum::PopupType popupType, int tabType) const;
    // Return "" for a missing text, without a warning. Use these functions for texts that some languages don't have.
    std::string TextIfAny(Caption text) const;
    std::string TextIfAny(Message text) const;

    // Return "", with a warning, if the text is missing or doesn't fit the arguments. Without arguments, placeholders
    // stay.
    std::string GetButtonString(Caption btnStrType) const;
    std::string GetMessageString(Message msgStrType) const;
    std::string GetButtonString(Caption btnStrType, std::span<const AnyValue> args) const;
    std::string GetMessageString(Message msgStrType, std::span<const AnyValue> args) const;

    template <std::convertible_to<AnyValue>... Args>
    std::string GetButtonString(Caption btnStrType, const Args&... args) const
    {
        return GetButtonString(btnStrType, std::span<const AnyValue>({AnyValue(args)...}));
    }
    template <std::convertible_to<AnyValue>... Args>
    std::string GetMessageString(Message msgStrType, const Args&... args) const
    {
        return GetMessageString(msgStrType, std::span<const AnyValue>({AnyValue(args)...}));
    }

    // The text for `value`, which can be a text, a Caption or a Message. Empty for any other value.
    std::optional<std::string> TextOf(const AnyValue& value) const;
    // The title, then the value in the highlight colour. Both can be anything that `TextOf` accepts.
    std::string GetTitleValueString(const AnyValue& title, const AnyValue& value) const;

    // `formatIDs` are the tips of the buildings. `GetRandomTipString` returns the text of one of them.
    void SetRandomTips(std::vector<int64_t> formatIDs) { m_RandomTips = std::move(formatIDs); }
    std::string GetRandomTipString() const;

    void ExtractFormatData(const JStruct::FormatCodeData& formatCodeDataTemp);
    const FormatCodeData& FormatCode() const { return m_FormatCodeData; }

private:
    void SetSourceString(SystemLanguage language);
    bool LoadCachedString(SystemLanguage language);
    bool TakeDownloadedString(SystemLanguage language, int version, std::string_view xml);

    FormatCodeData m_FormatCodeData;
    std::vector<int64_t> m_RandomTips;
    std::unique_ptr<ILocalString> m_LocalStringManager = std::make_unique<LocalStringBase>();
};

LocalStringManager& LocalStringMgr();
