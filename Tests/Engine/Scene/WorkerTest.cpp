#include "Engine/Scene/Worker.h"

#include "Tests/Support/AppTest.h"

using WorkerTest = AppTest;

TEST_F(WorkerTest, JobsRunElsewhereAndAnswerInOrderOnTheMainThread)
{
    const std::thread::id main = std::this_thread::get_id();
    std::vector<int> answers;
    const Handler<int> take = [&](int answer)
    {
        EXPECT_EQ(std::this_thread::get_id(), main);
        answers.push_back(answer);
    };
    Worker& worker = App().Single<Worker>();
    worker.Compute<int>([&] { return std::this_thread::get_id() == main ? -1 : 1; }, take);
    worker.Compute<int>([]() -> int { throw std::runtime_error("the disk is gone"); }, take);
    worker.Compute<int>([] { return 3; }, take);
    ASSERT_TRUE(StepUntil([&] { return answers.size() == 3; }));
    EXPECT_THAT(answers, testing::ElementsAre(1, 0, 3));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("the disk is gone")));

    worker.Compute<int>([] { return 4; }, take);
    Restart();
    Step();
    EXPECT_EQ(answers.size(), 3u);
}
