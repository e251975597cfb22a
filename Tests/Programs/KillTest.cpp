// The game plays in a process of its own, which is killed again and again. Before each kill it has told what the server
// had answered and what it had set, and each new process must find all that.

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/DeviceFacts.h"
#include "Programs/Support/GameRun.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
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
// The game's process: it signs in, and then counts for ever in its governor's greeting and in a setting. It tells each
// thing in a line, as a word and the rest.
[[noreturn]] void PlayUntilKilled(const std::filesystem::path& folder, int pipe)
{
    const auto tell = [pipe](std::string_view word, const AnyValue& rest)
    { dprintf(pipe, "%s\n", Format("{0} {1}", word, rest).c_str()); };
    Log::Listen([&](Log::Level level, const std::string& message)
                { level == Log::Level::Info ? tell("step", "") : tell("complaint", message); });
    try
    {
        GameRun run({.dataFolder = folder}, {.keepsWallTime = true});
        run.StartAs("settled");
        const UserInfoData& user = User();
        const ConfigData::Int& setting = Config().CurMainQuestChapter;
        int count = Text::ParseInt(user.CurrTerritoryData()->m_LordHeroGreeting).value_or(0);
        tell("found", Format("{0} {1} {2}", user.m_UserID, count, setting()));
        while (true)
        {
            Ptr<CommonCBData> answer;
            HttpNetMgr().ChangeLordHeroGreeting(std::to_string(++count),
                                                [&](const Ptr<CommonCBData>& result) { answer = result; });
            App().StepUntil([&] { return bool(answer); }, 600);
            if (answer->ResCode != 0 || answer.As<ChangeLordHeroGreetingCBData>()->ChangeResCode != 0)
                throw std::runtime_error("the greeting was refused");
            tell("answered", count);
            setting.Set(count);
            App().Step();
            tell("set", count);
            // Going to the background writes the caches.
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
        std::string folder = std::filesystem::temp_directory_path() / "jade-test-XXXXXX";
        m_Folder = mkdtemp(folder.data());
        // What a process works out only once, its children then have for nothing.
        GameRun({}).StartAs("settled");
    }
    ~Kills() override { std::filesystem::remove_all(m_Folder); }

    // The kill comes a moment after so many lines: counted in lines, it hits the same parts on a slow machine.
    void PlayAndKill(bool signsIn, int lines)
    {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t game = fork();
        ASSERT_GE(game, 0);
        if (game == 0)
        {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            PlayUntilKilled(m_Folder, ends[1]);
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
    int m_Answered = 0;

private:
    bool Hear(FILE* told, std::string& word)
    {
        char text[4096];
        if (!fgets(text, sizeof text, told))
            return false;
        std::istringstream line(text);
        line >> word;
        EXPECT_NE(word, "complaint") << text;
        if (word == "answered")
            line >> m_Answered;
        else if (word == "set")
            line >> m_Set;
        else if (word == "found")
            ExpectNothingLost(line);
        return true;
    }

    void ExpectNothingLost(std::istream& found)
    {
        int64_t lordID = 0;
        int count = 0, setting = 0;
        found >> lordID >> count >> setting;
        EXPECT_EQ(lordID, m_LordID.value_or(lordID));
        // The last request may have been done without being answered.
        EXPECT_GE(count, m_Answered);
        EXPECT_LE(count, m_Answered + 1);
        EXPECT_GE(setting, m_Set);
        m_LordID = lordID;
        m_Answered = count;
    }

    std::filesystem::path m_Folder;
    std::optional<int64_t> m_LordID;
    int m_Set = 0;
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
    EXPECT_GT(m_Answered, KILLS);
}

INSTANTIATE_TEST_SUITE_P(FiveTimesTwenty, Kills, testing::Range(0, 5));
} // namespace
