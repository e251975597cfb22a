#pragma once
// The way to change a record of the model. It is open to the models and to the readers of replies; a screen may be gone
// when the reply comes, so screens only read.

#include "Project/Data/Territory/HoldingRef.h"

class DM;
class GuildData;
class VisualNovelDataMgr;
struct KingdomActionData;
struct UserInfoData;

//     const Edit<UserMessageData> mail = User().FindMessage(messageID);
//     mail->SetGiftReceived();
template <class T>
class Edit : public MutablePtr<T>
{
public:
    Edit(const Ptr<T>& record) : MutablePtr<T>(record.m_Record) {}
    // It does not keep the holding.
    Edit(const HoldingRef& holding)
        requires std::same_as<T, TerritoryData>
        : MutablePtr<T>(std::shared_ptr<T>(std::shared_ptr<void>(), &holding.Existing()))
    {
    }
};

Edit(const HoldingRef&) -> Edit<TerritoryData>;

// What there is only once, as Current.h shows it.
DM& EditDM();
UserInfoData& EditUser();
KingdomActionData& EditMarches();
GuildData& EditGuilds();
VisualNovelDataMgr& EditStories();
