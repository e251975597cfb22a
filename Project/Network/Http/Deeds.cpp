#include "Project/Network/Http/Deeds.h"

#include "Engine/Data/Json.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/UserInfoData.h"

namespace
{
// By the code of its own, beside the common one.
bool IsRefusal(const Json& reply)
{
    return std::ranges::any_of(reply.Members(), [](const Json::Member& member)
                               { return member.name.ends_with("ResCode") && member.value.AsInt() != 0; });
}
} // namespace

void TellQuests(int headerID, const Json& reply)
{
    using namespace HeaderIDs;
    using enum GLEnum::QuestEndType;
    // Marches and works tell by themselves when they have ended.
    static const std::map<int, std::vector<GLEnum::QuestEndType>> DEEDS = {
        {HERO_PATROL_DEPLOY, {Patrol}},
        {TERRITORY_REPORT, {ReceiveReport, ExplorationCount, HeroLevel}},
        {HIRE_TEMPLE_HERO, {HeroCount, HiredHeroGrade, CollectedHeroGrade}},
        {HERO_DRILL, {HeroDrill, HeroLevel}},
        {UNION_TERRITORY_HERO, {HeroLevel}},
        {REQUEST_TRADE, {TradeCount}},
        {RECEIVE_TRADE, {TradeCount}},
        {TERR_ALL_TRADE, {TradeCount}},
        {MESSAGE_SEND, {MsgSendSameKingdomCount}},
        {MESSAGE_GIFT, {HeroCount, HiredHeroGrade, CollectedHeroGrade, TradeItemCount, TerritoryItemCount}},
        {HERO_ITEM_TRANSFER, {TerritoryItemCount}},
        {HERO_ITEM_CONSUME, {HeroLevel, TerritoryItemCount}}};
    if (const auto deeds = DEEDS.find(headerID); deeds != DEEDS.end() && !IsRefusal(reply))
        User().CheckQuestEndCondition(deeds->second);
}
