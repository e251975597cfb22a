#include "Tests/Support/RequestTest.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Random.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Family/FamilyData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

namespace
{
constexpr size_t FORMS_OF_A_REPLY = 10;

// Copies of `whole`, each with one value in it broken in one way.
std::vector<Json> BrokenForms(const Json& whole)
{
    std::vector<Json> forms = {whole.IsList() || whole.IsObject() ? Json(7) : Json::List({1})};
    if (whole.IsInteger())
        forms.insert(forms.end(), {INT64_MAX, INT32_MAX, INT32_MIN, -1, 987'654});
    else if (whole.IsNumber())
        forms.insert(forms.end(), {1e300, -1e300});
    else if (whole.IsString())
        forms.insert(forms.end(), {"9999-12-31 23:59:59", "\"{0"});
    else if (whole.IsList())
        for (size_t index = 0; index < whole.Items().size(); ++index)
            for (const Json& form : BrokenForms(whole.Items()[index]))
                forms.emplace_back(whole).EditItems()[index] = form;
    else if (whole.IsObject())
        for (const auto& [key, value] : whole.Members())
        {
            forms.emplace_back(whole).Remove(key);
            for (const Json& form : BrokenForms(value))
                forms.emplace_back(whole)[key] = form;
        }
    return forms;
}

// Counts and records from the client's data, as one text. If it changes, a reply has changed the data.
std::string Fingerprint()
{
    std::ostringstream text;
    const auto note = [&](const auto&... values) { ((text << values << ' '), ...) << '\n'; };
    const auto noteRecords = [&](const auto& records)
    {
        for (const auto& record : records)
            text << record.Get() << ' ';
        text << '\n';
    };

    const UserInfoData& user = User();
    note(&user, user.m_NickName, user.m_DiamondCount, user.m_VIPPoint, user.m_WaterCount, user.m_FireCount,
         user.m_ReputationValue, user.m_PrimaryTerritoryID, user.m_CurrTerritoryID, user.m_CurrKingdomID,
         user.m_CurrWorldID, user.CurrKingdomData().Get(), user.CurrWorldData().Get(), user.GetUserTerrKLandCount(),
         user.m_CurrFamilyReqCount, user.GetKeepingMessageCount(), user.GetMessageCount(GLEnum::MessageState{}),
         user.GetQuestCount({}), user.GetUserMessageDataList().size(), DM::Inst().BattleLogInfoData().Get());
    noteRecords(user.GetUserQuestValidList(GLEnum::QuestType::Main));
    noteRecords(user.GetFamilyLandDataList());
    noteRecords(user.m_FamilyData->GetFamilyMgrDataList());
    noteRecords(user.m_KingdomActionData->GetActionDataList());

    const GuildData& guilds = DM::Inst().GuildData();
    note(guilds.MyGuild().Get(), guilds.HasJoinedGuild());
    noteRecords(guilds.GetGuildListDataList());
    noteRecords(guilds.GetGuildMemberDataList());
    if (guilds.MyGuild())
        for (const auto& [resource, count] : guilds.MyGuild()->m_GuildResDict)
            note(count);

    const Ptr<TerritoryData> holding = user.CurrTerritoryData();
    if (!holding)
        return text.str();
    note(holding.Get(), holding->m_NameValue, holding->m_LordHeroHiredID, holding->m_TotalTradeGoldCount,
         holding->Count(Stock::Gold), holding->Count(Stock::Food), holding->m_ArmCorpsData.Get());
    for (const auto& [index, land] : holding->m_LandDataDict)
        note(land->m_BuildingLevel, int(land->m_Status), land->m_ReqTime);
    for (const auto& [hiredID, hero] : holding->m_HeroDataDict)
        note(hiredID, hero->m_Level, hero->m_HitPoint);
    noteRecords(holding->m_ArmUnitDrillDict.Values());
    noteRecords(holding->m_ResearchDataDict.Values());
    noteRecords(holding->m_HeroCorpsDataDict.Values());
    noteRecords(holding->m_ItemGainedDataDict.Values());
    noteRecords(holding->m_ItemUsingDataDict.Values());
    noteRecords(holding->m_NeighborTradeDataDict.Values());
    noteRecords(holding->m_TempleHeroList);
    return text.str();
}
} // namespace

void RequestTest::TearDown()
{
    m_Body->EndLife();
    Random chance(1);
    for (const RequestCase& played : m_Played)
    {
        std::vector<Json> forms = BrokenForms(Parsed(played.reply));
        const size_t count = std::getenv("JADE_THOROUGH") ? forms.size() : std::min(forms.size(), FORMS_OF_A_REPLY);
        for (size_t done = 0; done < count && !HasFailure(); ++done)
        {
            std::swap(forms[done], forms[size_t(chance.Range(int(done), int(forms.size())))]);
            PlayBroken(played, forms[done]);
        }
    }
}

void RequestTest::PlayBroken(const RequestCase& played, const Json& reply)
{
    SCOPED_TRACE(Format("request {0}, answered with the broken {1}", played.headerID, reply.ToText()));
    Server().Mend();
    Server().Spoil(played.headerID, Fault::Answer(reply));
    const Answer answer;
    try
    {
        played.call(answer);
    }
    catch (const std::exception&)
    {
        // An earlier reply has removed the record that this call names.
        return;
    }
    const std::string before = Fingerprint();
    const bool isSent = PendingRequests() > 0;
    ASSERT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
    EXPECT_TRUE(answer || !isSent);
    if (answer && answer.Result()->ResCode != CommonCBData::SUCCESS)
        EXPECT_EQ(Fingerprint(), before);
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());
}
