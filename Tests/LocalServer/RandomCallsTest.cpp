// Sends random requests to the server, most with sensible arguments and some with nonsense, and checks the world for
// faults. Now and then the game's own client signs in as each lord and visits his holdings. JADE_CALLS=600 plays for
// 600 seconds from each starting point, and JADE_SEED=7 begins with another random seed.

#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Server.h"
#include "LocalServer/WorldFile.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Tests/Support/GameTest.h"
#include "Tests/Support/RandomArguments.h"
#include "Tests/Support/WorldFaults.h"

using namespace testing;

namespace LocalServer
{
namespace
{
constexpr int CALLS_TO_A_VISIT = 500;

class RandomCallsTest : public GameTest, public WithParamInterface<const char*>
{
protected:
    struct Player
    {
        std::string loginID;
        std::string start;
        std::optional<Session> session;
    };

    RandomCallsTest()
    {
        // Replaces the listener of the base class, which keeps all messages. The log of an hour would fill the memory.
        Log::Listen(
            [](Log::Level level, const std::string& message)
            {
                if (level == Log::Level::Error)
                    ADD_FAILURE() << "the log tells of an error: " << message;
            });
    }

    Call CallOf(const Player& player, const Json& request)
    {
        static const std::string address = "http://127.0.0.1";
        Call call{request, m_Now, 1, address, player.start, m_Conditions, m_File->TheWorld(), m_Tables};
        call.session = player.session;
        return call;
    }

    Seat SeatOf(const Player& player) { return CallOf(player, Json()).TheSeat(); }

    Json Ask(Player& player, int protocolID, Json request = Json::Object())
    {
        request["ProtocolID"] = protocolID;
        request["CodeDataVersion"] = m_Tables.Version();
        Call call = CallOf(player, request);
        const Json reply = Rules::Answer(call, *m_File);
        player.session = call.session;
        return reply;
    }

    void SignIn(Player& player)
    {
        Ask(player, HeaderIDs::CREATE_SESSION);
        Ask(player, HeaderIDs::LOGIN, Json::Object({{"LoginType", 0}, {"LoginID", player.loginID}, {"ServerType", 1}}));
    }

    // Gives the lord resources, levels and more holdings, so that few requests fail for lack of them.
    void Enrich(const Seat& seat)
    {
        if (seat.realm.HoldingsOf(seat.lord).size() == 1)
            for (const char* kind : {"Territory", "Shrine"})
                AddHolding(seat, seat.lord, Json::Object({{"Kind", kind}, {"Name", kind}}), PlacerFrom(seat));
        for (const Resource resource : {Resource::Diamond, Resource::VIPPoint, Resource::Reputation})
            Grant(seat, resource, 5000);
        for (const Resource element : ELEMENTS)
            Grant(seat, element, 5000);
        for (const Resource stock : STOCKS)
            Grant(seat, stock, IsDaily(stock) ? 5 : 50'000);
        AddUnits(seat.holding.Units, 101, 50);
        for (const auto& [type, row] : seat.book.arts)
            if (Art& art = seat.lord.Arts[type]; !art.Work.IsRunning && art.Level < row.MaxLevel)
                ++art.Level;
        for (Slot& slot : seat.holding.Slots)
            if (!slot.Work.IsRunning && slot.Building != BuildingType::None &&
                Get(seat.book.buildings, slot.Building).Levels.contains(slot.Level + 1))
                ++slot.Level;
        seat.lord.IsReal = true;
        m_File->Commit();
    }

    void Visit(Player& player, Dice& dice)
    {
        const Seat seat = SeatOf(player);
        const int64_t id = dice.Of(seat.realm.HoldingsOf(seat.lord))->ID;
        Ask(player, HeaderIDs::SET_CURR_TERRITORY, Json::Object({{"TerritoryID", id}}));
    }

    void Restart() override
    {
        const World before = m_File->TheWorld();
        m_File.reset();
        m_File = std::make_unique<WorldFile>(m_Path, 0);
        for (auto& [id, realm] : m_File->TheWorld().Realms)
            BringUpToDate(realm, m_Tables.TheBook());
        EXPECT_TRUE(m_File->TheWorld() == before) << "another world after a restart";
    }

    void PassTime(Dice& dice)
    {
        const int seconds = dice.OneIn(1000)  ? dice.Below(20 * 86'400)
                            : dice.OneIn(200) ? dice.Below(6 * 3600)
                                              : dice.Below(15);
        m_Now = m_Now.AddSeconds(seconds);
    }

    // Checks the world for faults. Returns false once the test has failed.
    bool IsSound(Player& player)
    {
        for (const std::string& fault : FaultsOf(m_File->TheWorld()))
            ADD_FAILURE() << fault;
        // The lord's client must still be able to start, unless the request has ended the lord's session.
        if (m_Calls % 5 == 0)
            for (const int id : {HeaderIDs::TERRITORY_INFO, HeaderIDs::KINGDOM_ACTION_CHECK})
                EXPECT_THAT(Ask(player, id)["ResCode"], AnyOf(Json(0), Json(ResCode::SESSION_TIMEOUT)));
        return !HasFailure();
    }

    void PlayWorld(uint64_t seed, int calls);

    // ---- Checking that players can still sign in and travel

    bool CanPlayOn(const Player& player);
    void SignInAndTravel(const Player& player);
    void GoTo(const Holding& holding);
    // Closes popups that open by themselves, and says yes to questions. Returns the texts of the dialogs.
    std::string AnswerAll();

    // ---- Member variables

    const LocalServer::Options m_Options = LocalServing::OptionsOfThisBuild();
    const std::filesystem::path m_Path = m_Options.worldFile;
    CodeTables m_Tables{m_Options};
    Conditions m_Conditions;
    DateTime m_Now;
    std::unique_ptr<WorldFile> m_File;
    int64_t m_Calls = 0;
};

bool RandomCallsTest::CanPlayOn(const Player& player)
{
    m_File.reset();
    try
    {
        SignInAndTravel(player);
    }
    catch (const ::Player::Failure& failure)
    {
        ADD_FAILURE() << failure.what();
    }
    m_File = std::make_unique<WorldFile>(m_Path, 0);
    return !HasFailure();
}

void RandomCallsTest::SignInAndTravel(const Player& player)
{
    App().Device().deviceID = player.loginID;
    GameTest::Restart();
    const SteppedClock clock;
    Options options = LocalServing::OptionsOfSteppedRun(clock);
    options.clock = [clock, ahead = m_Now - clock()] { return clock() + ahead; };
    options.start = player.start;
    Server server(options);
    LocalServing::PointGameAt(server);
    QuickStart(server);
    AnswerAll();

    std::vector<Holding> holdings;
    server.WithLord(
        [&](const Seat& seat)
        {
            for (const auto& [id, holding] : seat.realm.Holdings)
                if (!holding.IsVillage() && MayEnter(seat, seat.lord.ID, holding))
                    holdings.push_back(holding);
        });
    for (const Holding& holding : holdings)
        GoTo(holding);
    m_Now = server.Now();
}

void RandomCallsTest::GoTo(const Holding& holding)
{
    std::string told;
    // If this palace or army base was attacked, the game first returns to the main town. So try twice.
    for (int tries = 0; tries < 2; ++tries)
    {
        const auto left = SceneMgr().CurrScene();
        holding.IsArmyBase() ? HoldingSwitch::RequestSetCurrentArmyBase(holding.ID)
                             : HoldingSwitch::RequestSetCurrentTerritory(holding.ID);
        EXPECT_TRUE(StepUntil([&] { return !left && SettledScene() != GLEnum::SceneType::None; })) << m_Player.Tree();
        told += AnswerAll();
        if (User().m_CurrTerritoryID == holding.ID)
            return;
    }
    ADD_FAILURE() << "he can't stay in " << holding.NameValue << ": " << told;
}

std::string RandomCallsTest::AnswerAll()
{
    constexpr int MOST_ANSWERS = 50;
    std::string told;
    Settle();
    for (int answers = 0; PopupMgr().HasPopup() || SettledScene() == GLEnum::SceneType::None; ++answers)
    {
        if (answers == MOST_ANSWERS)
            throw ::Player::Failure("there is no way on:\n" + m_Player.Tree());
        const auto popup = PopupMgr().TopPopup();
        if (popup && popup->ClassName() == "AlertPopup")
        {
            told += m_Player.Read("SimpleUI") + "\n";
            m_Player.Tap("AlertPopup/Btn00");
        }
        else if (popup)
            m_Player.Back();
        Settle();
    }
    return told;
}

// Draws two random requests, and returns the one that has succeeded less often so far. One time in eight it returns a
// march instead, because marches can meet each other.
EnumNames::Member ChooseRequest(Dice& dice, std::map<int, int>& fulfilled)
{
    static const EnumNames requests(HeaderIDs::DECLARATION);
    if (dice.OneIn(8))
        return dice.Of<EnumNames::Member>({{"KINGDOM_ACTION_START", HeaderIDs::KINGDOM_ACTION_START},
                                           {"ARMY_BASE_ACTION_START", HeaderIDs::ARMY_BASE_ACTION_START}});
    const EnumNames::Member& one = dice.Of(requests.Members());
    const EnumNames::Member& other = dice.Of(requests.Members());
    const EnumNames::Member& rarer = fulfilled[one.value] < fulfilled[other.value] ? one : other;
    return rarer.value == HeaderIDs::DELETE_USER && !dice.OneIn(3) ? ChooseRequest(dice, fulfilled) : rarer;
}

void RandomCallsTest::PlayWorld(uint64_t seed, int calls)
{
    m_File.reset();
    std::filesystem::remove(m_Path);
    m_File = std::make_unique<WorldFile>(m_Path, int64_t(seed));
    m_Now = DateTime(2026, 4, 15, 8);
    Dice dice(seed);
    std::map<int, int> fulfilled;
    std::array<Player, 2> players = {Player{"first", GetParam()}, Player{"second", "veteran"}};
    for (int call = 0; call < calls; ++call, ++m_Calls)
    {
        Player& player = dice.Of(players);
        if (Ask(player, HeaderIDs::USER_INFO)["ResCode"] != Json(0))
            SignIn(player);
        PassTime(dice);
        const auto& [name, id] = ChooseRequest(dice, fulfilled);
        if (dice.OneIn(50))
            Enrich(SeatOf(player));
        if (dice.OneIn(20))
            Visit(player, dice);
        Json arguments = ArgumentsOf(SeatOf(player), dice);
        m_Conditions.paidOrders = {{arguments.GetString("OrderID"), arguments.GetString("ProductID")}};
        if (dice.OneIn(6))
            Spoil(arguments, dice);
        const Json reply = Ask(player, id, arguments);
        const auto isRefusal = [](const Json::Member& member)
        { return member.name.ends_with("ResCode") && member.value != Json(0); };
        fulfilled[id] +=
            std::ranges::none_of(reply.Members(), isRefusal) || reply["ResCode"] == Json(ResCode::UNDEFINED_PROTOCOL);
        if (!IsSound(player))
        {
            ADD_FAILURE() << name << " as call " << call << " of the world " << seed << " from " << GetParam()
                          << " with " << arguments.ToText().substr(0, 6000) << "\nanswered "
                          << reply.ToText().substr(0, 500);
            return;
        }
        if (dice.OneIn(100))
            Restart();
        if ((call + 1) % CALLS_TO_A_VISIT == 0)
            for (const Player& visitor : players)
                if (!CanPlayOn(visitor))
                {
                    ADD_FAILURE() << "the " << visitor.loginID << " lord can't play on after call " << call
                                  << " of the world " << seed << " from " << GetParam();
                    return;
                }
    }
}

TEST_P(RandomCallsTest, LeaveASoundWorld)
{
    const auto number = [](const char* name, int otherwise)
    {
        const char* value = std::getenv(name);
        return value ? std::atoi(value) : otherwise;
    };
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(number("JADE_CALLS", 0));
    uint64_t seed = uint64_t(number("JADE_SEED", 1));
    do
        PlayWorld(seed++, std::getenv("JADE_CALLS") ? 10 * CALLS_TO_A_VISIT : CALLS_TO_A_VISIT);
    while (!HasFailure() && std::chrono::steady_clock::now() < end);
    std::cout << m_Calls << " calls\n";
}

INSTANTIATE_TEST_SUITE_P(, RandomCallsTest, Values("new", "settled", "stocked", "bruised", "transmitting", "veteran"),
                         [](const auto& test) { return std::string(test.param); });
} // namespace
} // namespace LocalServer
