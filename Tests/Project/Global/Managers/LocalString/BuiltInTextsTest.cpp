// Checks the built-in texts of all five languages against common rules. If a rule has exceptions, its test lists them.
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Tests/Support/Wording.h"

#include <gmock/gmock.h>

using namespace GLEnum;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
enum Column
{
    KO,
    EN,
    JA,
    FR,
    ES
};

struct Line
{
    // The text's key, such as "OptScene". For tab titles and tips the tab is added: "ChattingPopup.1".
    std::string name;
    std::array<const char*, 5> texts;
};

std::vector<Line> AllLines()
{
    std::vector<Line> lines;
    const auto add = [&](auto rows, bool tabbed)
    {
        for (const auto& row : rows)
            lines.push_back({Format(tabbed ? "{0}.{1}" : "{0}", row.key, row.tab), row.texts});
    };
    add(BuiltInTexts::MarchNames(), false);
    add(BuiltInTexts::Titles(), false);
    add(BuiltInTexts::Tips(), true);
    add(BuiltInTexts::Captions(), false);
    add(BuiltInTexts::Messages(), false);
    // Without the prefix "tab", many tab titles would have the same name as a tip.
    for (const auto& row : BuiltInTexts::Tabs())
        lines.push_back({Format("tab {0}.{1}", row.key, row.tab), row.texts});
    return lines;
}

// The keys and languages of the texts for which `holds` is true, such as "OptScene ja".
std::set<std::string> Where(const std::function<bool(std::string_view text, std::string_view english)>& holds)
{
    std::set<std::string> found;
    for (const Line& line : AllLines())
    {
        std::string languages;
        for (const int column : {KO, EN, JA, FR, ES})
            if (holds(line.texts[column], line.texts[EN]))
                languages += std::array{" ko", " en", " ja", " fr", " es"}[column];
        if (!languages.empty())
            found.insert(line.name + languages);
    }
    return found;
}

template <class Key>
void ExpectOrder(std::span<const BuiltInTexts::Row<Key>> rows)
{
    for (size_t i = 1; i < rows.size(); ++i)
        EXPECT_LT(std::pair(rows[i - 1].key, rows[i - 1].tab), std::pair(rows[i].key, rows[i].tab))
            << NameOf(rows[i].key);
}

template <class Key>
std::vector<std::string> WithoutRow(std::span<const BuiltInTexts::Row<Key>> rows)
{
    std::vector<std::string> names;
    for (const Key key : MembersOf<Key>())
        if (std::ranges::find(rows, key, &BuiltInTexts::Row<Key>::key) == rows.end())
            names.push_back(NameOf(key));
    return names;
}

template <class Key>
std::array<std::string, 5> TextsOf(std::span<const BuiltInTexts::Row<Key>> rows, Key key)
{
    const auto& texts = std::ranges::find(rows, key, &BuiltInTexts::Row<Key>::key)->texts;
    return {texts[KO], texts[EN], texts[JA], texts[FR], texts[ES]};
}

using Names = std::set<std::string>;
} // namespace

TEST(BuiltInTexts, EachTableIsInOrder)
{
    ExpectOrder(BuiltInTexts::MarchNames());
    ExpectOrder(BuiltInTexts::Titles());
    ExpectOrder(BuiltInTexts::Tabs());
    ExpectOrder(BuiltInTexts::Tips());
    ExpectOrder(BuiltInTexts::Captions());
    ExpectOrder(BuiltInTexts::Messages());
}

TEST(BuiltInTexts, EveryMessageAndCaptionHasARowButForThoseThatNothingShows)
{
    EXPECT_THAT(WithoutRow(BuiltInTexts::Captions()), ElementsAre("None"));
    EXPECT_THAT(WithoutRow(BuiltInTexts::Messages()),
                ElementsAre("None", "GuildDonateGoldConfirm", "FormationNoFormation", "FormationPointer",
                            "FormationCraneWing", "FormationFishScales", "FormationGoose", "FormationSpear",
                            "FormationWinnowBasket", "FormationLongSnake", "FormationSquareCircle", "FormationDelivery",
                            "ArmyBaseStartLandIsInvalid", "ArmyBaseTargetLandIsInvalid", "ArmyBaseIsOnlySameWorld",
                            "ArmyBaseUnableFromTerr"));
}

TEST(BuiltInTexts, EveryLanguageHasTheSamePlacesAndCanBeFilled)
{
    EXPECT_EQ(Where([](auto text, auto english) { return PlacesOf(text) != PlacesOf(english); }), Names{});
    EXPECT_EQ(Where([](auto text, auto) { return !TryFormat(text, 0, 1, 2, 3, 4, 5, 6); }), Names{});
}

TEST(BuiltInTexts, ColoursAgreeAndAreClosed)
{
    EXPECT_EQ(Where([](auto text, auto english) { return MarksOf(text) != MarksOf(english); }),
              (Names{"EventNextEarthquake ko", "EventNextDiaDouble ko", "EventEnd ko", "BuyCashItemNTErrorMessage ja",
                     "UnderConstructionInfo ja", "UnderDrillingInfo ja", "UnderResearchingInfo ja",
                     "CantLockHeroMessage ja", "CoffeePackageConfirmMessage ja"}));

    const auto staysOpen = [](auto text, auto)
    {
        const std::multiset<std::string> marks = MarksOf(text);
        return size_t(std::ranges::count_if(marks, IsColorMark)) != marks.count("-") ||
               marks.count("sub") != marks.count("/sub") || marks.count("i") != marks.count("/i");
    };
    EXPECT_EQ(Where(staysOpen), Names{});
}

TEST(BuiltInTexts, LineCountsAgree)
{
    // How many more lines than English each language has.
    using Surplus = std::array<int, 5>;
    const std::map<Surplus, Names> departures = {
        {{0, 0, 1, 0, 0},
         {"OptScene",
          "CustomerTipMessage",
          "DizedInviteFriendSendAlreadyMessage",
          "ActionBackConfirmMessage",
          "GuildDonateWithResConfirm",
          "GuildBuildingActiveConfirmMessage",
          "GuildBuildingActiveLackContribution",
          "ShowADVideoTip",
          "FamilyReqCancelMessage",
          "AllTradeDescription",
          "GuildWithdrawalConfirm",
          "CastleInfoPopup.2",
          "CastleInfoPopup.3",
          "FamilyPopup.0",
          "WarehouseInfoPopup.3",
          "HellgateInfoPopup.1",
          "ShopItemListPopup.1",
          "ChattingPopup.1",
          "TerritoryListPopup.0",
          "KingdomLandInfoPopup.0",
          "KingdomLandInfoPopup.6",
          "KingdomLandInfoPopup.7",
          "KingdomLandInfoPopup.10",
          "KingdomLandInfoPopup.11",
          "GuildListPopup.0",
          "DizedFriendsPopup.0",
          "TradePostInfoPopup.1",
          "ItemUseResultPopup.1",
          "QuickMovePopup.0"}},
        {{0, 0, 0, 0, 1},
         {"ExceedConstructionLineMessage", "ExceedConstructionLineConfirmMessage", "ExceedArmUnitDrillLineMessage",
          "ExceedArmUnitDrillLineConfirmMessage", "ExceedResearchLineMessage", "ExceedResearchLineConfirmMessage",
          "ExceedHealingLineMessage"}},
        {{0, 0, 0, 0, -1},
         {"CantActionSettlementIntervalMessage", "CantActionShrineIntervalMessage", "GuildBankruptcyConfirm",
          "GuildDeclarationWarInfo", "NewStartDetail", "DispatchCatchMessage", "ShrineExplorationStartConfirm3"}},
        {{0, 0, 0, -1, -1},
         {"CantLoadLanguageMessage", "GuildShrineCancelConfirmMessage"}},
        {{0, 0, -1, 0, 0},
         {"HeroSkillInvalidTransTypeMessage", "QuestRewardDiaConfirmMessage", "ShrineExplorationCancelConfirm",
          "HeroPatrolMax"}},
        {{-1, 0, -1, 0, 0}, {"SortHeroPosition", "HeroAllTerritory", "HeroOrderWithTerrOrder"}},
        {{0, 0, 0, 0, -2}, {"BuyCashItemNTErrorMessage", "HellCallSuccess", "HellCallSuccess2"}},
        {{0, 0, 0, 1, 1}, {"HeroListUpdateMessage", "TempleFreeUpdateMessage"}},
        {{-1, 0, 0, 0, 1}, {"LackResourcesConfirmMessage"}},
        {{0, 0, 0, 0, 2}, {"HeroChangeConfirmMessage"}},
        {{0, 0, 2, 0, 0}, {"ItemDeleteConfirmLastMessage"}},
        {{0, 0, 0, -3, -3}, {"ShrineAttackPenaltyMessage"}},
        {{0, 0, 1, 1, 1}, {"BlockSendChatting"}},
        {{1, 0, 1, 0, 0}, {"KingdomLandInfoPopup.1"}},
    };

    std::map<Surplus, Names> found;
    for (const Line& line : AllLines())
    {
        Surplus surplus;
        for (const int column : {KO, EN, JA, FR, ES})
            surplus[column] =
                int(Text::Split(line.texts[column], '\n').size() - Text::Split(line.texts[EN], '\n').size());
        if (surplus != Surplus{})
            found[surplus].insert(line.name);
    }
    EXPECT_EQ(found, departures);
}

TEST(BuiltInTexts, OnlyTheseAreEmpty)
{
    EXPECT_EQ(Where([](auto text, auto) { return text.empty(); }),
              (Names{"RewardVIPPoint en es", "ResBuy en fr es", "ResCell en fr es", "VNYear en fr es",
                     "VNMonth en fr es", "GuildQuestNoTarget ko en ja fr es", "GuildActionTextRank fr es",
                     "ItemRewardItem en fr es", "ItemRewardPoint en fr es", "ItemRewardUnit en fr es",
                     "ItemRewardRes en fr es", "ItemRewardEssence en fr es"}));
}

TEST(BuiltInTexts, NoTextStandsInTheWrongColumn)
{
    for (const Line& line : AllLines())
        for (const int column : {KO, EN, JA, FR, ES})
        {
            const std::u32string text = Text::Decode(line.texts[column]);
            EXPECT_TRUE(column == KO || std::ranges::none_of(text, Text::IsHangul)) << line.name;
            EXPECT_TRUE(column == JA || std::ranges::none_of(text, Text::IsKana)) << line.name;
        }
}

TEST(BuiltInTexts, WhatTheCodeReadsOrJoinsIsExact)
{
    using enum Caption;
    const auto caption = [](Caption key) { return TextsOf(BuiltInTexts::Captions(), key); };
    const auto message = [](Message key) { return TextsOf(BuiltInTexts::Messages(), key); };

    EXPECT_THAT(caption(CoffeeADStart), Each("2"));
    EXPECT_THAT(caption(TitleAndValueFormat), Each("{0}  [FFBF00]{1}[-]"));
    EXPECT_THAT(caption(QuestRewardNameFormat), Each("{0}  "));
    EXPECT_THAT(caption(BaseRewardFormat), Each("[{0}]{1} "));
    EXPECT_THAT(caption(Server_Status_Message), Each(testing::EndsWith("\n")));
    EXPECT_THAT(caption(ResUnit), ElementsAre("개", " Units", "個", " Unités", " Unidades"));
    EXPECT_THAT(message(Message::CoffeeADOpenURL), Each("voreljadecrown://Popup?name=Shop&tab=Event&id={0}"));
    EXPECT_THAT(message(Message::ExtendSubscriptionShopLink), Each("voreljadecrown://Popup?name=Shop&tab=Cash&id={0}"));
    // The word that the player must type is the word on the button.
    EXPECT_EQ(message(Message::LeaveValidate), caption(OptGameLeaveOK));
    EXPECT_THAT(TextsOf(BuiltInTexts::Tips(), PopupType::WeekEventPopup),
                ElementsAre(HasSubstr("화요일"), HasSubstr("Tuesday"), HasSubstr("火曜日"), HasSubstr("mardi"),
                            HasSubstr("martes")));
}

TEST(BuiltInTexts, APageIsNamedLikeTheButtonThatOpensIt)
{
    using enum Caption;
    const std::pair<Caption, PopupType> pages[] = {
        {Main_Building, PopupType::BuildingPopup},
        {Main_Military, PopupType::MilitaryPopup},
        {Main_Trade, PopupType::DiplomacyPopup},
        {Main_Guild, PopupType::GuildListPopup},
        {MainQuick_MilitaryCoord, PopupType::QuickMovePopup},
        {AllHeroExplore, PopupType::AllExplorePopup},
    };
    // The main menu spaces out its Korean names.
    const auto closedUp = [](std::array<std::string, 5> texts)
    {
        texts[KO] = Text::Replace(texts[KO], " ", "");
        return texts;
    };
    for (const auto& [button, page] : pages)
        EXPECT_EQ(closedUp(TextsOf(BuiltInTexts::Captions(), button)), closedUp(TextsOf(BuiltInTexts::Titles(), page)));
}

// Whoever has lords on two servers could take "all your game data" for the one where he is.
TEST(BuiltInTexts, WhoDeletesHisAccountReadsThatAllServersAreMeant)
{
    for (const Message question :
         {Message::LeaveGameConfirmMessage, Message::LeaveValidateMessage, Message::LeaveGameLastConfirmMessage})
        EXPECT_THAT(TextsOf(BuiltInTexts::Messages(), question),
                    ElementsAre(HasSubstr("모든 서버"), HasSubstr("all servers"), HasSubstr("すべてのサーバー"),
                                HasSubstr("tous les serveurs"), HasSubstr("todos los servidores")));
}

// The first button stands below a mission's hint, so "View" would seem to lead to the place that the hint names.
TEST(BuiltInTexts, TheButtonThatTellsAStoryAgainIsNotNamedLikeOneThatLeadsToABuilding)
{
    const std::array again = TextsOf(BuiltInTexts::Captions(), Caption::Again);
    const std::array lead = TextsOf(BuiltInTexts::Captions(), Caption::TempleGoBtn);
    for (const int column : {KO, EN, JA, FR, ES})
        EXPECT_NE(again[column], lead[column]);
}
