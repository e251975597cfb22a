// Tests that finished actions and changed settings are kept when the game's process is killed.

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/SceneObject.h"
#include "LocalServer/Acts/Wealth.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Network/Http/Protocol/Temple.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>

namespace
{
constexpr int MILITIA = 101, CAPTAIN = 203, POUCH_OF_GOLD = 101;

template <class... Parameters, class... Arguments>
Ptr<CommonCBData> Ask(void (HttpNetworkManager::*request)(Parameters...), const Arguments&... arguments)
{
    Ptr<CommonCBData> answer;
    (HttpNetMgr().*request)(arguments..., [&](const Ptr<CommonCBData>& result) { answer = result; });
    App().StepUntil([&] { return bool(answer); }, 600);
    return answer;
}

int64_t Greeting()
{
    return Text::ParseInt(CurrTerritory()->m_LordHeroGreeting).value_or(0);
}

// In this test, the greeting is a number. Adds 1 to it.
void Greet()
{
    const std::string text = std::to_string(Greeting() + 1);
    const auto result = Ask(&HttpNetworkManager::ChangeLordHeroGreeting, text).As<ChangeLordHeroGreetingCBData>();
    if (result && result->ChangeResCode == 0)
        Edit(CurrTerritory())->m_LordHeroGreeting = text;
}

int64_t UnitsInDrill()
{
    const Ptr<ArmUnitDrillData> drill = CurrTerritory()->GetArmUnitDrillData(MILITIA);
    return drill && drill->IsRunning() ? drill->m_DrillCount : 0;
}

void DrillOrCancel()
{
    if (UnitsInDrill() > 0)
        return void(Ask(&HttpNetworkManager::CancelArmUnitDrill, MILITIA, DateTime(), 0));
    Ask(&HttpNetworkManager::StartArmUnitDrill, MILITIA, 50 + Greeting() % 10);
}

Ptr<ActionData> CaptainsMarch()
{
    return AllMarches().GetActionData(*CurrTerritory()->GetHeroDataByHeroID(CAPTAIN));
}

// The ID of the captain's outgoing march, or 0.
int64_t OutboundMarch()
{
    const Ptr<ActionData> march = CaptainsMarch();
    return march && march->IsOutgoing() ? march->m_ActionID : 0;
}

void MarchOrRetreat()
{
    if (const Ptr<ActionData> march = CaptainsMarch(); march && !march->IsOutgoing())
        LocalServing::Skip(TimeSpan::FromSeconds(march->RemainingSeconds() + 1));
    // Wait for all replies. A late one could bring back outdated marches.
    const Ref<SceneObject> requests = App().Root().Find("GlobalScripts/Protocols");
    App().StepUntil([&] { return (!CaptainsMarch() || OutboundMarch() != 0) && requests->GetAll<Component>().empty(); },
                    600);
    if (OutboundMarch() != 0)
        return void(Ask(&HttpNetworkManager::KingdomActionBack, OutboundMarch()));
    Ask(&HttpNetworkManager::KingdomAddrInfo, 0, 4);
    const auto march = MakePtr<KingdomActionReqData>();
    march->m_ActionType = GLEnum::KingdomActionType::Attack;
    march->m_TargetLandData = User().CurrKingdomData()->GetLandDataAtIndex(GLEnum::KingdomLandIndex::Land31);
    march->SetStartTerritory(CurrTerritory());
    march->RegisterCorpsHero(CurrTerritory()->GetHeroDataByHeroID(CAPTAIN));
    Ask(&HttpNetworkManager::KingdomActionStart, march);
}

// An action of the player (`act`), and a number in the client's data that only this action changes (`trace`).
struct Deed
{
    const char* name;
    void (*act)();
    int64_t (*trace)();
};

constexpr Deed DEEDS[] = {{"greeting", Greet, Greeting},
                          {"purchase",
                           [] { Ask(&HttpNetworkManager::BuyShopItem, POUCH_OF_GOLD, -1, std::string(), -1); },
                           [] { return int64_t(User().m_VIPPoint); }},
                          {"drill", DrillOrCancel, UnitsInDrill},
                          {"march", MarchOrRetreat, OutboundMarch}};

void FillPurseAndStores(const LocalServer::Seat& seat)
{
    using enum LocalServer::Resource;
    for (const LocalServer::Resource resource : {Diamond, Gold, Food, Wood, Iron})
        Grant(seat, resource, 100'000);
}

// The game's process. It signs in, and then does random actions from `DEEDS` until it is killed. After each action it
// raises a setting by 1. It reports each event as a line of text: a word that names the event, and its values.
[[noreturn]] void PlayUntilKilled(const std::filesystem::path& folder, int pipe, Random chance)
{
    const auto tell = [pipe](std::string_view word, const AnyValue& rest)
    { dprintf(pipe, "%s\n", Format("{0} {1}", word, rest).c_str()); };
    Log::Listen([&](Log::Level level, const std::string& message)
                { level == Log::Level::Info ? tell("step", "") : tell("complaint", message); });
    try
    {
        GameRun run({.dataFolder = folder}, {.keepsWallTime = true});
        run.StartAs("settled");
        const ConfigData::Int& setting = Config().CurMainQuestChapter;
        for (const Deed& deed : DEEDS)
            tell("finds", Format("{0} {1}", deed.name, deed.trace()));
        LocalServing::TheServer().WithLord(FillPurseAndStores);
        tell("found", Format("{0} {1}", User().m_UserID, setting()));
        for (int count = setting() + 1;; ++count)
        {
            const Deed& deed = DEEDS[chance.Range(0, int(std::size(DEEDS)))];
            const int64_t before = deed.trace();
            tell("asks", deed.name);
            deed.act();
            if (deed.trace() == before)
                throw std::runtime_error(Format("the {0} was refused", deed.name));
            tell("answered", Format("{0} {1}", deed.name, deed.trace()));
            setting.Set(count);
            App().Step();
            tell("set", count);
            // Pause the game and resume it at once, as when the player switches to another app and back.
            if (count % 5 == 0)
                App().SetPaused(true), App().SetPaused(false);
        }
    }
    catch (const std::exception& failure)
    {
        tell("complaint", failure.what());
    }
    _exit(EXIT_FAILURE);
}

class Kills : public testing::TestWithParam<int>
{
protected:
    Kills()
    {
        // Fills the caches that a process fills only once. The games are forks of this process, so they inherit these
        // caches.
        GameRun({}).StartAs("settled");
    }

    // Starts the game in a new process, and kills it soon after it has written `lines` lines to the pipe. If `signsIn`,
    // only the lines after the sign-in count. Lines are counted instead of seconds, so that the speed of the machine
    // doesn't matter.
    void PlayAndKill(bool signsIn, int lines)
    {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t game = fork();
        ASSERT_GE(game, 0);
        if (game == 0)
        {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            PlayUntilKilled(m_Folder.path, ends[1], m_Chance);
        }
        close(ends[1]);
        FILE* told = fdopen(ends[0], "r");
        std::string word;
        while (signsIn && Hear(told, word) && word != "found")
            ;
        while (lines-- > 0 && Hear(told, word))
            ;
        usleep(m_Chance.Range(0, 3000));
        kill(game, SIGKILL);
        int status = 0;
        waitpid(game, &status, 0);
        EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "it ended by itself";
        while (Hear(told, word))
            ;
        fclose(told);
    }

    Random m_Chance{uint64_t(GetParam())};
    // How often the game has finished each action. The key is the action's name.
    std::map<std::string, int> m_Answers;

private:
    bool Hear(FILE* told, std::string& word)
    {
        char text[4096];
        if (!fgets(text, sizeof text, told))
            return false;
        std::istringstream line(text);
        line >> word;
        EXPECT_NE(word, "complaint") << text;
        if (word == "asks")
            line >> m_Unanswered;
        else if (word == "answered")
        {
            std::string deed;
            line >> deed;
            line >> m_Traces[deed];
            ++m_Answers[deed];
            m_Unanswered.clear();
        }
        else if (word == "set")
            line >> m_Set;
        else if (word == "finds")
            ExpectItsTrace(line);
        else if (word == "found")
            ExpectTheLordAndHisSetting(line);
        return true;
    }

    void ExpectItsTrace(std::istream& found)
    {
        std::string deed;
        int64_t trace = 0;
        found >> deed >> trace;
        if (deed == m_Unanswered)
            m_Unanswered.clear();
        else if (m_Traces.contains(deed))
            EXPECT_EQ(trace, m_Traces[deed]) << deed;
        m_Traces[deed] = trace;
    }

    void ExpectTheLordAndHisSetting(std::istream& found)
    {
        int64_t lordID = 0;
        int setting = 0;
        found >> lordID >> setting;
        EXPECT_EQ(lordID, m_LordID.value_or(lordID));
        EXPECT_GE(setting, m_Set);
        m_LordID = lordID;
    }

    const TemporaryFolder m_Folder;
    std::optional<int64_t> m_LordID;
    std::map<std::string, int64_t> m_Traces;
    // The action that the kill has interrupted, or empty. The server may have carried it out or not.
    std::string m_Unanswered;
    int m_Set = -1;
};

TEST_P(Kills, LoseNothingThatWasAnswered)
{
    constexpr int KILLS = 20, IN_THE_FIRST_START = 4, LINES_OF_A_START = 150, LINES_OF_PLAY = 60;
    for (int kill = 0; kill < KILLS && !HasFailure(); ++kill)
    {
        SCOPED_TRACE(kill);
        const bool signsIn = kill >= IN_THE_FIRST_START && kill % 4 != 1;
        PlayAndKill(signsIn, m_Chance.Range(0, signsIn ? LINES_OF_PLAY : LINES_OF_A_START));
    }
    PlayAndKill(true, 0);
    for (const Deed& deed : DEEDS)
        EXPECT_GE(m_Answers[deed.name], 2) << deed.name;
}

INSTANTIATE_TEST_SUITE_P(FiveTimesTwenty, Kills, testing::Range(0, 5));
} // namespace
