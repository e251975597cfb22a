#include "Project/Data/ConfigData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Settings.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/Current.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"

namespace
{
// The keys of unsent texts begin with these words, and end with the ID of the player who has written them.
constexpr char CHAT_DRAFT[] = "ChatDraft_";
constexpr char MAIL_DRAFTS[] = "MailDrafts_";

// For each holding's ID, the `m_HiredID` of the commander whom the player last chose in AllExplorePopup.
using Commanders = std::vector<std::pair<int64_t, int64_t>>;

StoredObject AllExploreCommander()
{
    return StoredObject("AllExploreCommander");
}

struct KeyAndVector
{
    Bytes key;
    Bytes iv;
};

KeyAndVector KeyOf(std::string_view password)
{
    constexpr int ITERATIONS = 1000;
    const std::string& salt = App().Single<BuildSettings>().GetSecret("SettingsSalt");
    const Bytes material = Ciphers::DeriveKey(password, salt, ITERATIONS, 2 * Ciphers::AES_BYTES);
    return {material.substr(0, Ciphers::AES_BYTES), material.substr(Ciphers::AES_BYTES)};
}
} // namespace

bool ConfigData::Save()
{
    return App().Single<Settings>().Save();
}

void ConfigData::Unregister()
{
    ChatDraft().Remove();
    MailDrafts().Remove();
    App().Single<Settings>().DeleteAll({"UUID", "BundleVersion_", CHAT_DRAFT, MAIL_DRAFTS});
    LastMilitaryMovementTab = GLEnum::MilitaryMovementType::AllMove;
    m_FirstCrackDate.reset();
    Save();
}

ConfigData::Int ConfigData::BundleVersion(GLEnum::BundleType type) const
{
    return {"BundleVersion_" + NameOf(type), -1};
}

GLEnum::LoginType ConfigData::LoginType() const
{
    const GLEnum::LoginType stored = m_LoginType();
    if (stored == GLEnum::LoginType::DizedID && !Build::IsDized())
        return GLEnum::LoginType::None;
    return Build::IsFBGameroom() ? GLEnum::LoginType::FacebookID : stored;
}

std::string ConfigData::MakeDeviceUUID()
{
    // The stored password is encrypted with this ID, so the ID must be impossible to guess. That's why the seed comes
    // from the cipher library, and not from the game's own random numbers.
    uint64_t seed = 0;
    Ciphers::RandomBytes(sizeof seed).copy(reinterpret_cast<char*>(&seed), sizeof seed);
    m_DeviceUUID.Set(Random(seed).NewGuid());
    return m_DeviceUUID();
}

std::string ConfigData::Encrypt(std::string_view text, std::string_view password)
{
    if (text.empty() || password.empty())
        return "";
    const auto [key, iv] = KeyOf(password);
    return Ciphers::ToBase64(Ciphers::EncryptCbc(text, key, iv));
}

std::string ConfigData::Decrypt(std::string_view text, std::string_view password)
{
    constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";
    const Bytes cipher = Ciphers::FromBase64(text).value_or("");
    if (cipher.empty() || password.empty())
        return "";
    const auto [key, iv] = KeyOf(password);
    const std::string plain = Ciphers::DecryptCbc(cipher, key, iv).value_or("");
    return plain.starts_with(BYTE_ORDER_MARK) ? plain.substr(BYTE_ORDER_MARK.size()) : plain;
}

GLEnum::ChattingMessageType ConfigData::ChatCurrentType() const
{
    using enum GLEnum::ChattingMessageType;
    return ChatCommonOn()    ? Common
           : ChatKingdomOn() ? Kingdom
           : ChatGuildOn()   ? Guild
           : ChatCountryOn() ? Country
                             : None;
}

ConfigData::Int ConfigData::SortOrder(GLEnum::SortOrderType list) const
{
    return {"SortOrder" + NameOf(list), -1};
}

ConfigData::String ConfigData::MenuOrder(GLEnum::GameMenuMngPopupType scene) const
{
    return {"MenuOrder" + NameOf(scene)};
}

void ConfigData::SetIsPurchaseData(bool pending)
{
    if (!pending)
    {
        PurchaseData().Remove();
        PurchaseReceiptData().Remove();
    }
    m_Purchase.Set(pending);
    Save();
}

ConfigData::Int ConfigData::NotifyNo(GLEnum::CompleteType type) const
{
    return {"NotifyNo_" + NameOf(type), 0};
}

ConfigData::String ConfigData::NotifyTime(GLEnum::CompleteType type) const
{
    return {"NotifyTime_" + NameOf(type)};
}

void ConfigData::SetNotifyData(GLEnum::CompleteType type, int no, const std::string& endTime)
{
    NotifyNo(type).Set(no);
    NotifyTime(type).Set(endTime);
}

int64_t ConfigData::HiredHeroIndex()
{
    const int64_t next = m_HiredHeroIndex() + 1;
    m_HiredHeroIndex.Set(next);
    Log::Info(Format("ConfigData::HiredHeroIndex({0})", next));
    return next;
}

StoredObject ConfigData::PurchaseData() const
{
    return StoredObject("PurchaseData");
}

StoredObject ConfigData::PurchaseReceiptData() const
{
    return StoredObject("PurchaseReceiptData");
}

StoredObject ConfigData::ChatBlackListData() const
{
    return StoredObject("ChatBlackList");
}

StoredObject ConfigData::ChatDraft() const
{
    return StoredObject(CHAT_DRAFT + std::to_string(User().m_UserID));
}

StoredObject ConfigData::MailDrafts() const
{
    return StoredObject(MAIL_DRAFTS + std::to_string(User().m_UserID));
}

StoredObject ConfigData::ArmPresetData() const
{
    return StoredObject("ArmPreset", StoredObject::WhenDamaged::Remove);
}

StoredObject ConfigData::RecentAddrData() const
{
    return StoredObject(Format("RecentAddr_{0}", ServerID()));
}

void ConfigData::SaveAllExplorerCommander(int64_t territoryID, int64_t hiredID)
{
    Commanders commanders = AllExploreCommander().Load<Commanders>().value_or(Commanders());
    std::erase_if(commanders, [&](const auto& entry) { return entry.first == territoryID; });
    commanders.emplace_back(territoryID, hiredID);
    AllExploreCommander().Save(commanders);
}

int64_t ConfigData::LoadAllExPloreCommander(int64_t territoryID) const
{
    const Commanders commanders = AllExploreCommander().Load<Commanders>().value_or(Commanders());
    const auto found = std::ranges::find(commanders, territoryID, &Commanders::value_type::first);
    return found == commanders.end() ? -1 : found->second;
}
