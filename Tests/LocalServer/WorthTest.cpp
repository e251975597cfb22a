// Tests that of two similar choices, neither is much worse than the other.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Army.h"
#include "LocalServer/Rules/Shop/Goods.h"
#include "Tests/Support/RealmTest.h"

#include <cmath>

using namespace testing;

namespace LocalServer
{
namespace
{
class WorthTest : public RealmTest
{
protected:
    using Bonus = std::function<void(const Seat&)>;

    // How many soldiers a town with this bonus loses in four battles, one for each type of attack. Returns the sum of
    // the logarithms, so that each battle counts the same.
    static double Losses(const Seat& seat, const Bonus& addBonus)
    {
        constexpr int HALBERDIER = 104, SPEARMAN = 102, LANCER = 202, CROSSBOWMAN = 302, FIRE_PRIEST = 402;
        Realm realm = seat.realm;
        const Moment copy{seat.world, realm, seat.book, seat.conditions, seat.now};
        const Seat town = copy.At(realm.Lords.at(seat.lord.ID));
        town.holding.Units = {{HALBERDIER, 6000}};
        addBonus(town);
        const Side defenders = Army::Defending(town, LandAt(town, town.holding.Place)).GetSide();
        double losses = 0;
        for (const auto& units : Units{{SPEARMAN, 3000}, {LANCER, 2000}, {CROSSBOWMAN, 2000}, {FIRE_PRIEST, 1000}})
        {
            const Army attackers = Army::Wild(town.book, "", KingdomLandType::Hell, {units});
            const Battle battle = Fight({attackers.GetSide(), defenders}, town.book.Chapter<Tactics>());
            losses += std::log(UnitsOf(defenders) - UnitsOf(defenders, battle.left.defender));
        }
        return losses;
    }
};

TEST_F(WorthTest, ABonusToArmorSavesAboutAsManySoldiersAsASimilarOneToHitPoints)
{
    static constexpr int OILED_ARMOR = 329, DOUBLE_RATIONS = 330, HOLD_THE_LINE = 332, NOBODY_LEFT_BEHIND = 322;
    const auto boost = [](int id) { return [=](const Seat& town) { GrantBoost(town, id); }; };
    const auto legacy = [](int id)
    {
        return [=](const Seat& town)
        { town.holding.Heroes.at(town.holding.GovernorID).Skills.push_back({.SkillID = id}); };
    };
    const auto formation = [](HeroFormation type)
    {
        return [=](const Seat& town)
        { town.holding.Corps[1] = {.ID = 1, .MasterID = town.holding.GovernorID, .Formation = type}; };
    };
    const auto art = [](TechnologyType type)
    { return [=](const Seat& town) { town.lord.Arts[type].Level = Get(town.book.arts, type).MaxLevel; }; };
    const std::tuple<const char*, Bonus, Bonus> PAIRS[] = {
        {"a boost", boost(OILED_ARMOR), boost(DOUBLE_RATIONS)},
        {"a commander's legacy", legacy(HOLD_THE_LINE), legacy(NOBODY_LEFT_BEHIND)},
        {"a formation", formation(HeroFormation::Guard), formation(HeroFormation::Cross)},
        {"an art", art(TechnologyType::Shield), art(TechnologyType::Armor)},
        {"an art of blue steel", art(TechnologyType::MithrilShield), art(TechnologyType::MithrilArmor)}};
    Begin("settled");
    With(
        [&](const Seat& seat)
        {
            const double plain = Losses(seat, [](const Seat&) {});
            for (const auto& [what, armor, hitPoints] : PAIRS)
                EXPECT_THAT((plain - Losses(seat, armor)) / (plain - Losses(seat, hitPoints)), AllOf(Gt(0.5), Lt(2)))
                    << what;
        });
}

TEST_F(WorthTest, NewGuestsCostNoMoreInTheTavernThanTheirTicketInTheShop)
{
    static constexpr int TICKET = 402;
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const int64_t wait = seat.book.rules["Temple"].GetLong("RenewalSeconds");
            EXPECT_LE(SkippingPrice(seat.book, Wait::Temple, wait - 1),
                      Get(seat.book.Chapter<ShopBook>().offers, TICKET).PayCount);
        });
}
} // namespace
} // namespace LocalServer
