#pragma once
// The player's settings on this device. `Config()` returns this object. To read and to change a setting:
//     Config().BGMOn()     Config().BGMOn.Set(false)
// Changes are saved to the disk at the end of the frame.
//
// Never correct a misspelled key such as "CurMainQuestCapter". The game would no longer find the stored setting.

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

    // Writes the settings file at once. Returns whether everything is on the disk.
    bool Save();
    // Deletes all settings except the device's ID, the versions of the downloaded archives, and what other players on
    // this device have begun to write. Guests sign in with the device's ID.
    void Unregister();

    // ---- Server, language and data versions

    const Int ServerID{"LoginServerID", SERVER_ID_NONE};
    const Int LastServerID{"LastServerID", SERVER_ID_NONE};  // the server whose tables and archives were loaded last
    const Int SavedServerID{"SaveServerID", SERVER_ID_NONE}; // the server chosen in the server list
    const Int CodeDataVersion{"CodeDataVersion", CODEDATA_VERSION_NONE};
    const Choice<SystemLanguage> LanguageCode{"LanguageCode", SystemLanguage::Unknown};
    // The language of the cached language file.
    const Choice<SystemLanguage> SavedLanguageCode{"SaveLanguageCode", SystemLanguage::Unknown};
    const Int LanguageVer{"LanguageVer", 0};
    Int BundleVersion(GLEnum::BundleType type) const;

    // ---- Account and sign-in

    // How the player signs in. `None` if this edition of the game doesn't support the stored login type.
    GLEnum::LoginType LoginType() const;
    void SetLoginType(GLEnum::LoginType type) { m_LoginType.Set(type); }
    const Int LoginServer{"LoginServer", SERVER_ID_NONE};
    const Choice<GLEnum::LoginType> LastLoginType{"LastLoginType", GLEnum::LoginType::None};
    const Int LastLoginServer{"LastLoginServer", SERVER_ID_NONE};
    const String LoginID{"LoginID"};
    const Secret LoginPW{"LoginPW"};
    const Secret LoginToken{"FqfqrqArps1"};
    const Secret DeviceToken{"DeviceToken"};

    // Whether the player must still accept version `curVersion` of the terms of service.
    bool ShowProvision(int curVersion) const { return m_PolicyVersion() != curVersion; }
    void SetPolicyVersion(int curVersion) { m_PolicyVersion.Set(curVersion); }

    // The ID that the game makes for a device without an ID of its own. "" if none is stored.
    std::string GetDeviceUUID() const { return m_DeviceUUID(); }
    std::string MakeDeviceUUID();
    void RemoveDeviceUUID() { m_DeviceUUID.Remove(); }

    // These return "" if the text or the password is empty; Decrypt also returns "" if the text can't be decrypted.
    static std::string Encrypt(std::string_view text, std::string_view password);
    static std::string Decrypt(std::string_view text, std::string_view password);

    // ---- The player's options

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
    // The first chat channel that the player has switched on, or `None`.
    GLEnum::ChattingMessageType ChatCurrentType() const;
    // The index of the sort order that the player has chosen for this list; -1 if none.
    Int SortOrder(GLEnum::SortOrderType list) const;
    // The names of the main buttons in the player's order, separated by commas; "" for the default order.
    String MenuOrder(GLEnum::GameMenuMngPopupType scene) const;
    // The tab of MilitaryMovementPopup that was open last. It isn't saved to the disk.
    GLEnum::MilitaryMovementType LastMilitaryMovementTab = GLEnum::MilitaryMovementType::AllMove;

    // ---- Notices that the player has closed (ConfigData.Marks.cpp)
    // Times in this section and the next two are server times.

    // Whether to show this notice. Returns false for the ID -1, which means that there is no notice.
    bool IsDisplayNotice(int64_t noticeID) const;
    // Hides all notices for the rest of this run. With `isDelay`, this notice also stays hidden for seven days.
    void SetCloseNoticeDate(int64_t noticeID, bool isDelay);
    void SetClearNoticeID();

    // ---- Offering a newer version of the game

    // Whether to offer this newer version. One that the player has declined is offered again after some days.
    bool IsNewVerCheck(std::string_view version) const;
    void SetNewVerCheck(const std::string& version);
    // How many days later a declined version is offered again. The value comes from the code tables and is saved here,
    // since a new version is offered before the tables are loaded.
    const Int NewVersionCheckDays{"NewVersionCheckDays", 1};

    // ---- Daily reload of quests, and reminders of events and offers

    // After this call, `IsReloadQuestData` returns false until the next daily reset.
    void SetNextQuestDate();
    bool IsReloadQuestData() const;
    // `IsEventQuestChecked` means the opposite of its name: after `SetEventQuestCheck`, it is false until the next
    // daily reset.
    void SetEventQuestCheck();
    bool IsEventQuestChecked() const;
    void SetCoffeeLastCheckDate();
    bool IsCoffeeLastCheckOver() const;

    // ---- What the player has already seen (ConfigData.Marks.cpp)

    const Flag AppAccessPermision{"AppAccessPermission", false};
    const Flag ShowADReward{"ADRewardShowFlag", true};
    const Time LastReqFamilyTime{"LastReqFamilyTime"};
    bool IsNewFamily(DateTime lastReqFamilyTime) const { return LastReqFamilyTime() < lastReqFamilyTime; }
    // Family requests up to this time are no longer marked as new.
    void SetFamilySeen(DateTime reqFamilyTime) const
    {
        if (IsNewFamily(reqFamilyTime))
            LastReqFamilyTime.Set(reqFamilyTime);
    }
    // Whether there is a new report about an earthquake: `crackDate` has changed since `SetLastCrackDate` was called.
    // Until its first call, only changes since the first check in this run of the game count.
    bool IsNewCrackLog(DateTime crackDate);
    void SetLastCrackDate(DateTime crackDate);
    // `ShowEventPopup` returns true after each change of the code tables, until `SetEventLastCode` is called.
    bool ShowEventPopup() const { return m_EventLastCode() != CodeDataVersion(); }
    void SetEventLastCode() { m_EventLastCode.Set(CodeDataVersion()); }
    // `now` is the present state of the player's open quests in that list.
    void SaveQuestSate(GLEnum::QuestListType list, const QuestStateData& now);
    bool IsNewQuestState(GLEnum::QuestListType list, const QuestStateData& now) const;
    void SaveMerchantState(const QuestStateData& now);
    bool IsNewMerchantState(const QuestStateData& now) const;
    const Int LastMainQuestChapter{"LastMainQuestChapter", 0};
    // Stores the chapter, and returns whether it has changed.
    bool ChangeLastMainQuestChapter(int curChapter);
    // The last chapter of the main story that the player was asked to share on the social network; -1 for none.
    const Int CurMainQuestChapter{"CurMainQuestCapter", -1};
    bool IsCurMainQuestChapterUpdated(int curChapter) const { return CurMainQuestChapter() != curChapter; }
    // Stores a hash of what the shop offers in this category. If the hash has changed, also sets `ShopItemChange`.
    void SetShopItemHash(GLEnum::ShopItemCategory category, const std::string& hash);
    Setting<SettingKind::PositiveFlag> ShopItemChange(GLEnum::ShopItemCategory category) const;
    // The ID of the newest message received from a channel, and of the newest one shown.
    Long ChatLastID(std::string_view channel) const;
    Long ChatNewFlagLastID(std::string_view channel) const;

    // ---- Achievement counters at the last check

    // Remembers the last value of this counter for each player, so that the achievements that depend on it are checked
    // only after it has changed.
    void SetSocialData(std::string_view type, int64_t value);
    bool AlreadSocialData(std::string_view type, int64_t value) const;

    // ---- Purchases that must still be credited

    // Whether a purchase in the store must still be credited. The setter saves the settings at once, since the player
    // has paid. With false, it also deletes the record and the receipt of the purchase.
    bool IsPurchaseData() const { return m_Purchase(); }
    void SetIsPurchaseData(bool pending);
    const String IAPPayload{"PayLoadKey"};

    // ---- Notifications of finished tasks

    Int NotifyNo(GLEnum::CompleteType type) const;
    String NotifyTime(GLEnum::CompleteType type) const;
    void SetNotifyData(GLEnum::CompleteType type, int no, const std::string& endTime);

    // ---- Counter of hired heroes

    // Returns 0 at the first call, then 1, 2 and so on. The count continues in the next run of the game.
    int64_t HiredHeroIndex();

    // ---- Stored purchases, drafts, presets and other records (see Config/StoredObject.h)

    StoredObject PurchaseData() const;
    StoredObject PurchaseReceiptData() const;
    StoredObject ChatBlackListData() const;
    // Texts that the signed-in player has begun to write, stored until they are sent. Each player on this device has
    // their own.
    StoredObject ChatDraft() const;
    StoredObject MailDrafts() const;
    StoredObject ArmPresetData() const;
    // The last places on the map that the player has opened by address.
    StoredObject RecentAddrData() const;

    // ---- Saved commander for explorations

    void SaveAllExplorerCommander(int64_t territoryID, int64_t hiredID);
    // The hired ID of the commander saved for this holding, or -1 for none.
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
