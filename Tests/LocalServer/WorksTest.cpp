// The rules of building and studying, asked as no honest client would.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Rules.h"
#include "Tests/Support/ServerTest.h"

using namespace LocalServer;

namespace
{
struct Try
{
    const char* what;
    int protocolID;
    Json request;
    int code;
};

Json Land(int id, BuildingType type = BuildingType::None)
{
    return Json::Object({{"LandID", id}, {"BuildingType", int(type)}});
}

Json Tech(TechnologyType type)
{
    return Json::Object({{"TechType", int(type)}});
}

class WorksTest : public ServerTest
{
protected:
    void SetUp() override
    {
        StartAs("settled");
        LogInAsGuest();
    }

    void Play(const std::vector<Try>& tries)
    {
        Server().WithLord(
            [&](const Seat& seat)
            {
                for (const Try& one : tries)
                {
                    const Json reply = Rules::Play(seat, one.protocolID, one.request).value();
                    const auto isOwnCode = [](const Json::Member& key)
                    { return key.name.ends_with("ResCode") && key.name != "ResCode"; };
                    const auto code = std::ranges::find_if(reply.Members(), isOwnCode);
                    EXPECT_EQ(code == reply.Members().end() ? 0 : code->value.AsInt(), one.code) << one.what;
                }
            });
    }

    void Take(Resource resource)
    {
        Server().WithLord([=](const Seat& seat) { Grant(seat, resource, -1e9); });
    }
};

TEST_F(WorksTest, EachRefusalOfAConstructionHasItsCode)
{
    using enum BuildingType;
    Play({{"on a taken land", START_CONST, Land(10, TradingPost), 5},
          {"a second one", START_CONST, Land(8, Temple), 5},
          {"too early", START_CONST, Land(8, Market), 2},
          {"a palace's", START_CONST, Land(8, TaxOffice), 2},
          {"nothing to finish", IMMEDIATE_CONST, Land(8), 2},
          {"nothing to shorten", REDUCE_CONST, Land(0), 2},
          {"nothing to cancel", CANCEL_CONST, Land(0), 1},
          {"the mansion stays", DESTROY_CONST, Land(0, Castle), 1},
          {"and so does the paddy", DESTROY_CONST, Land(10, Farm), 1},
          {"another building than he sees", DESTROY_CONST, Land(4, Temple), 1},
          {"a start", START_CONST, Land(8, TradingPost), 0},
          {"twice", START_CONST, Land(8, TradingPost), 5},
          {"no line", START_CONST, Land(10, Farm), 3},
          {"not while it is built", DESTROY_CONST, Land(8, TradingPost), 1}});
    Take(Resource::Diamond);
    Take(Resource::Wood);
    Play({{"no diamonds", IMMEDIATE_CONST, Land(8), 1},
          {"none to shorten", REDUCE_CONST, Land(8), 1},
          {"cancelled", CANCEL_CONST, Land(8), 0},
          {"and nothing came back", START_CONST, Land(8, TradingPost), 1}});
}

TEST_F(WorksTest, EachRefusalOfAResearchHasItsCode)
{
    using enum TechnologyType;
    Take(Resource::Diamond);
    Play({{"complete", START_RESEARCH, Tech(Commerce), 6},
          {"too early", START_RESEARCH, Tech(Mithril), 2},
          {"never begun", IMMEDIATE_RESEARCH, Tech(Physics), 2},
          {"only one art is lowered", DOWNGRADE_TECH, Tech(Commerce), 1},
          {"and not below 0", DOWNGRADE_TECH, Tech(TechnologyType(3021)), 1},
          {"a start", START_RESEARCH, Tech(Metalworking), 0},
          {"twice", START_RESEARCH, Tech(Metalworking), 5},
          {"no line", START_RESEARCH, Tech(Mathematics), 3},
          {"no diamonds", REDUCE_RESEARCH, Tech(Metalworking), 1},
          {"free, by the discount", IMMEDIATE_RESEARCH, Tech(Metalworking), 0},
          {"too late", CANCEL_TECH_RESEARCH, Tech(Metalworking), 1}});
    Take(Resource::Gold);
    Play({{"no silver", START_RESEARCH, Tech(Mathematics), 1}});
}
} // namespace
