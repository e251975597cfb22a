#include "Tests/Support/RealmTest.h"

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Errands.h"

namespace LocalServer
{
void RealmTest::TearDown()
{
    using namespace testing;
    EXPECT_THAT(TakeWarnings(), Not(Contains(HasSubstr("errand"))));
}

void RealmTest::Begin(const std::string& start)
{
    StartAs(start);
    LogInAsGuest();
}

Json RealmTest::Play(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields)
{
    return Rules::Play(seat, protocolID, Json::Object(fields)).value();
}

int RealmTest::CodeIn(const Json& reply)
{
    for (const Json::Member& member : reply.Members())
        if (member.name.ends_with("ResCode") && member.name != "ResCode")
            return member.value.AsInt();
    return -1;
}

int RealmTest::Buy(const Seat& seat, int shopItemID, const std::string& text)
{
    return Code(seat, SHOPITEM_BUY,
                {{"ShopItemID", shopItemID}, {"TerritoryID", NONE}, {"StringValue", text}, {"ExtensionCount", -1}});
}

void RealmTest::Expect(const Seat& seat, const std::vector<Try>& tries)
{
    const auto code = [&](const Try& one) -> int
    {
        try
        {
            return CodeIn(Rules::Play(seat, one.protocolID, one.request).value());
        }
        catch (const BadRequest&)
        {
            return ResCode::FAIL;
        }
    };
    // A refused request may still update the production rates. Update them now, so that they don't change below.
    RenewRates(seat, seat.lord);
    for (const Try& one : tries)
    {
        const Realm before = seat.realm;
        EXPECT_EQ(code(one), one.code) << one.what;
        EXPECT_TRUE(one.code == 0 || seat.realm == before) << one.what << " is refused, and changes something";
    }
}

Obstacle RealmTest::Send(const Seat& seat, Action type, Place to, std::initializer_list<int> heroIDs, const Json& more)
{
    std::vector<int64_t> ids;
    for (const int heroID : heroIDs)
        ids.push_back(HeroOf(seat, heroID).ID);
    Json request = MarchRequest(type, to, ids);
    request.Merge(more);
    return Rules::Play(seat, KINGDOM_ACTION_START, request)->GetEnum<Obstacle>("ActionResCode");
}

Seat RealmTest::Other(const Seat& seat, const char* name)
{
    return AtHome(seat, *LordNamed(seat, name));
}

Seat RealmTest::Palace(const Seat& seat)
{
    const std::vector<Holding*> holdings = seat.realm.HoldingsOf(seat.lord);
    return seat.At(**std::ranges::find_if(holdings, &Holding::IsShrine));
}

Hero& RealmTest::HeroOf(const Seat& seat, int heroID)
{
    return std::ranges::find(seat.holding.Heroes, heroID, [](const auto& entry) { return entry.second.HeroID; })
        ->second;
}

const Mail& RealmTest::LastMail(const Seat& seat)
{
    return seat.realm.Mailboxes.at(seat.lord.ID).Mails.rbegin()->second;
}

bool RealmTest::TakeNews(const Seat& seat)
{
    return seat.realm.Channels.erase(ChannelName{ChattingChannel::P, seat.lord.ID}.Key()) > 0;
}

Mission& RealmTest::MissionOf(const Seat& seat, int questID)
{
    auto& missions = RenewQuests(seat).Missions;
    return std::find_if(missions.rbegin(), missions.rend(),
                        [&](const auto& entry) { return entry.second.QuestID == questID; })
        ->second;
}
} // namespace LocalServer
