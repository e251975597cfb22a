// Every text that a player reads, by its identifier. The language follows the device, then the player's choice; its
// texts are the built-in ones until the server's language file has been loaded.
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
    // Takes the cached language file or, without one, a built-in table. Until then every text is missing.
    void Init();
    // Takes the server's file of the language in the settings, unless the cached one is that. It always calls back: on
    // a failure with false, once the player has closed the alert, and the texts stay as they were.
    void LoadServerString(const LoadServerConfigCBData::SupportLang& supportLangData, Handler<bool> callBack);

    // The one that the player sees or has chosen.
    SystemLanguage Language() const;

    // These four are "" when missing, in silence.
    std::string GetKingdomActionName(GLEnum::KingdomActionType actionType) const;
    std::string GetPopupTitle(GLEnum::PopupType popupType) const;
    std::string GetPopupTabTitle(GLEnum::PopupType popupType, int tabType) const;
    std::string GetPopupTipString(GLEnum::PopupType popupType, int tabType) const;
    // Likewise, for words that some languages do without.
    std::string TextIfAny(Caption text) const;
    std::string TextIfAny(Message text) const;

    // "" with a warning when the text is missing or does not fit the arguments. Without arguments its places stay.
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

    // A text as it is, a caption or a message looked up; none for anything else.
    std::optional<std::string> TextOf(const AnyValue& value) const;
    // The title, then the value in the highlight colour. Each is what TextOf takes.
    std::string GetTitleValueString(const AnyValue& title, const AnyValue& value) const;

    // The tips come with the buildings' code table, as format codes.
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
