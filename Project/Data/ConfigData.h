#pragma once
// The player's local settings, DM::Inst().ConfigData(). Nobody else spells a key: this is the format of the settings
// file, misspellings included. A setting is read by calling it, and written with Set:
//     config.BGMOn()     config.BGMOn.Set(false)     config.SortOrder(type).Get()     config.SortOrder(type).Set(2)
// Changes reach the disk at the end of the frame.

#include "Engine/Device/SystemLanguage.h"
#include "Project/Data/Config/Setting.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/GLEnum.h"

class StoredObject;
struct QuestStateData;

class ConfigData
{
public:
    using Int = Setting<SettingKind::Int>;
    using Long = Setting<SettingKind::Long>;
    using Flag = Setting<SettingKind::Flag>;
    using String = Setting<SettingKind::Text>;
    using Time = Setting<SettingKind::Time>;
    using Secret = Setting<SettingKind::Protected>;
    template <class E>
    using Choice = Setting<SettingKind::Enum<E>>;

    static constexpr int CODEDATA_VERSION_NONE = -1;
    static constexpr int SERVER_ID_NONE = -1;

    // Writes at once, and tells whether all is on the disk.
    bool Save();
    // The account was deleted: forgets all but the versions of the archives and the ID made for the device, on the disk
    // too. That ID is the only name under which the server knows the device's guest.
    void Unregister();

    // ---- Servers and what was loaded from them

    const Int ServerID{"LoginServerID", SERVER_ID_NONE};
    const Int LastServerID{"LastServerID", SERVER_ID_NONE};  // whose tables and archives were loaded last
    const Int SavedServerID{"SaveServerID", SERVER_ID_NONE}; // marked in the server list
    const Int CodeDataVersion{"CodeDataVersion", CODEDATA_VERSION_NONE};
    const Choice<SystemLanguage> LanguageCode{"LanguageCode", SystemLanguage::Unknown};
    const Choice<SystemLanguage> SavedLanguageCode{"SaveLanguageCode", SystemLanguage::Unknown}; // of the cached file
    const Int LanguageVer{"LanguageVer", 0};
    Int BundleVersion(GLEnum::BundleType type) const;

    // ---- The account

    // As far as this edition of the game can sign in that way.
    GLEnum::LoginType LoginType() const;
    void SetLoginType(GLEnum::LoginType type) { m_LoginType.Set(type); }
    const Int LoginServer{"LoginServer", SERVER_ID_NONE};
    const Choice<GLEnum::LoginType> LastLoginType{"LastLoginType", GLEnum::LoginType::None};
    const Int LastLoginServer{"LastLoginServer", SERVER_ID_NONE};
    const String LoginID{"LoginID"};
    const Secret LoginPW{"LoginPW"};
    const Secret LoginToken{"FqfqrqArps1"};
    const Secret DeviceToken{"DeviceToken"};

    // Whether the terms of this version have yet to be accepted.
    bool ShowProvision(int curVersion) const { return m_PolicyVersion() != curVersion; }
    void SetPolicyVersion(int curVersion) { m_PolicyVersion.Set(curVersion); }

    // For a device that tells no ID of its own. "" while none is stored.
    std::string GetDeviceUUID() const { return m_DeviceUUID(); }
    std::string MakeDeviceUUID();
    void RemoveDeviceUUID() { m_DeviceUUID.Remove(); }

    // "" for an empty text or password, and for what cannot be deciphered.
    static std::string Encrypt(std::string_view text, std::string_view password);
    static std::string Decrypt(std::string_view text, std::string_view password);

    // ---- Options

    const Flag BGMOn{"BGMOn", true};
    const Flag EFMOn{"EFMOn", true};
    const Flag VibrateOn{"VibrateOn", true};
    const Flag ChatCommonOn{"ChatCommonOn", true};
    const Flag ChatKingdomOn{"ChatKingdomOn", true};
    const Flag ChatGuildOn{"ChatGuildOn", true};
    const Flag ChatCountryOn{"ChatCountryOn", true};
    const Flag NotifyAlarmOn{"NotifyAlarmOn", true};
    const Flag NotifySoundOn{"NotifySoundOn", true};
    const Flag NotifyVibrateOn{"NotifyVibrateOn", true};
    const Flag TouchEffectOn{"TouchEffectOn", true};
    const Flag VoiceEffectOn{"VoiceEffectOn", true};
    const Flag SceneEffectOn{"SceneEffectOn", true};
    const Flag ShowMovie{"ShowMovie", true};
    const Flag ShowAllTerrHero{"HeroListAllTerritory", true};
    const Flag HeroOrderPriorityTerr{"HeroListPriorityTerrOrder", false};
    const Int FrameRate{"FrameRate", GLConst::TARGET_FRAME_RATE_HIGH};
    // The first channel that is switched on.
    GLEnum::ChattingMessageType ChatCurrentType() const;
    // The index of the chosen option; -1 for none.
    Int SortOrder(GLEnum::SortOrderType list) const;
    // The names of the main buttons with commas between them; "" for the built-in order.
    String MenuOrder(GLEnum::GameMenuMngPopupType scene) const;
    // For this run only.
    GLEnum::MilitaryMovementType LastMilitaryMovementTab = GLEnum::MilitaryMovementType::AllMove;

    // ---- What comes back after a while, by the server's clock (ConfigData.Marks.cpp)

    // The ID -1 stands for no notice.
    bool IsDisplayNotice(int64_t noticeID) const;
    // Hides it for this run, or with `isDelay` for seven days.
    void SetCloseNoticeDate(int64_t noticeID, bool isDelay);
    void SetClearNoticeID();
    // Whether to offer this newer version; one that was declined rests for some days.
    bool IsNewVerCheck(std::string_view version) const;
    void SetNewVerCheck(const std::string& version);
    // How long a declined version rests: kept from the last table read, since the question comes before the tables.
    const Int NewVersionCheckDays{"NewVersionCheckDays", 1};
    // These two pairs rest until the next daily reset.
    void SetNextQuestDate();
    bool IsReloadQuestData() const;
    void SetEventQuestCheck();
    bool IsEventQuestChecked() const;
    void SetCoffeeLastCheckDate();
    bool IsCoffeeLastCheckOver() const;

    // ---- What the player has seen (ConfigData.Marks.cpp)

    const Flag AppAccessPermision{"AppAccessPermission", false};
    const Flag ShowADReward{"ADRewardShowFlag", true};
    const Time LastReqFamilyTime{"LastReqFamilyTime"};
    bool IsNewFamily(DateTime lastReqFamilyTime) const { return LastReqFamilyTime() < lastReqFamilyTime; }
    // With nothing stored, the crack under way at the first question of a run counts as seen.
    bool IsNewCrackLog(DateTime crackDate);
    void SetLastCrackDate(DateTime crackDate);
    // The events are new after each change of the code tables.
    bool ShowEventPopup() const { return m_EventLastCode() != CodeDataVersion(); }
    void SetEventLastCode() { m_EventLastCode.Set(CodeDataVersion()); }
    // `now` holds the player's valid quests of that list.
    void SaveQuestSate(GLEnum::QuestListType list, const QuestStateData& now);
    bool IsNewQuestState(GLEnum::QuestListType list, const QuestStateData& now) const;
    void SaveMerchantState(const QuestStateData& now);
    bool IsNewMerchantState(const QuestStateData& now) const;
    const Int LastMainQuestChapter{"LastMainQuestChapter", 0};
    // Whether it changed.
    bool ChangeLastMainQuestChapter(int curChapter);
    // The last one that was offered for sharing; -1 for none.
    const Int CurMainQuestChapter{"CurMainQuestCapter", -1};
    bool IsCurMainQuestChapterUpdated(int curChapter) const { return CurMainQuestChapter() != curChapter; }
    // Marks the category as changed when its offer is not the one remembered.
    void SetShopItemHash(GLEnum::ShopItemCategory category, const std::string& hash);
    Setting<SettingKind::PositiveFlag> ShopItemChange(GLEnum::ShopItemCategory category) const;
    // The newest message taken from a channel, and the newest that was shown.
    Long ChatLastID(std::string_view channel) const;
    Long ChatNewFlagLastID(std::string_view channel) const;
    // The last count that the games service was told for the signed-in player.
    void SetSocialData(std::string_view type, int64_t value);
    bool AlreadSocialData(std::string_view type, int64_t value) const;

    // ---- Purchases, notifications and counters

    // A store purchase waits to be credited. When it no longer does, its record and its receipt go.
    // The player has paid, so this does not wait for the end of the frame.
    bool IsPurchaseData() const { return m_Purchase(); }
    void SetIsPurchaseData(bool pending);
    const String IAPPayload{"PayLoadKey"};
    Int NotifyNo(GLEnum::CompleteType type) const;
    String NotifyTime(GLEnum::CompleteType type) const;
    void SetNotifyData(GLEnum::CompleteType type, int no, const std::string& endTime);
    // Each call hands out the next number, from 0 on.
    int64_t HiredHeroIndex();

    // ---- Whole records: see Config/StoredObject.h

    StoredObject PurchaseData() const;
    StoredObject PurchaseReceiptData() const;
    StoredObject ChatBlackListData() const;
    // What the signed-in lord has begun to write. It stays until it is sent; another who plays on this device has his
    // own.
    StoredObject ChatDraft() const;
    StoredObject MailDrafts() const;
    StoredObject ArmPresetData() const;
    // Of the chosen server.
    StoredObject RecentAddrData() const;
    void SaveAllExplorerCommander(int64_t territoryID, int64_t hiredID);
    // -1 for none.
    int64_t LoadAllExPloreCommander(int64_t territoryID) const;

private:
    const Choice<GLEnum::LoginType> m_LoginType{"LoginType", GLEnum::LoginType::None};
    const Int m_PolicyVersion{"ShowProvision", 0};
    const String m_DeviceUUID{"UUID"};
    const Long m_LastNoticeID{"LastNoticeID", -1};
    const Time m_NoticeDisplayDate{"NoticeDisplayDate"};
    const String m_NewVersionCheckVer{"NewVersionCheckVer"};
    const Time m_NewVersionCheckDate{"NewVersionCheckDate"};
    const Time m_QuestNextCheckDate{"QuestNextCheckDate"};
    const Time m_EventQuestLast{"EventQuestLast"};
    const Time m_CoffeeCheckDate{"CoffeeCheckDate"};
    const Int m_EventLastCode{"EventLastCode", CODEDATA_VERSION_NONE};
    const Setting<SettingKind::PositiveFlag> m_Purchase{"Purchase", false};
    const Long m_HiredHeroIndex{"HiredHeroIndex", -1};

    bool m_Close_Notice_Popup = false;
    std::optional<DateTime> m_FirstCrackDate;
};
