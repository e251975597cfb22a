#pragma once
// An Edit gives write access to a record of the model. Screens must not use it: the code that reads a reply changes the
// model, since the screen may be closed before the reply comes.

#include "Project/Data/Territory/HoldingRef.h"

class DM;
class GuildData;
class VisualNovelDataMgr;
struct KingdomActionData;
struct UserInfoData;

// Write access to a record. For example, this marks the gift in a mail as received:
//     const Edit<UserMessageData> mail = User().FindMessage(messageID);
//     mail->SetGiftReceived();
template <class T>
class Edit : public MutablePtr<T>
{
public:
    Edit(const Ptr<T>& record) : MutablePtr<T>(record.m_Record) {}
    // An Edit that is made from a HoldingRef doesn't keep the holding alive.
    Edit(const HoldingRef& holding)
        requires std::same_as<T, TerritoryData>
        : MutablePtr<T>(std::shared_ptr<T>(std::shared_ptr<void>(), &holding.Existing()))
    {
    }
};

Edit(const HoldingRef&) -> Edit<TerritoryData>;

// The same objects as from `DM::Inst()` and Current.h, but with write access.
DM& EditDM();
UserInfoData& EditUser();
KingdomActionData& EditMarches();
GuildData& EditGuilds();
VisualNovelDataMgr& EditStories();
