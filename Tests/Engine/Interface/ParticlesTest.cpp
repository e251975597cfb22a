#include "Engine/Interface/Particles.h"

#include "Tests/Support/AppTest.h"

using ParticlesTest = AppTest;

TEST_F(ParticlesTest, ABurstKeepsItsLimitEndsAndStartsAgainWhenShown)
{
    const Ref<SceneObject> effect = Build("<particles name='P' burst='20' duration='0.2' life='0.5'/>");
    const Ref<Particles> particles = effect->Get<Particles>();
    particles->SetLimit(7);
    App().StepFor(0.4f);
    EXPECT_EQ(particles->Count(), 7);
    App().StepFor(0.2f);
    EXPECT_FALSE(Particles::AnyAlive(*effect));

    effect->SetActive(false);
    effect->SetActive(true);
    Step();
    EXPECT_EQ(particles->Count(), 7);
}

TEST_F(ParticlesTest, ALoopStreamsUntilItsCycleIsEnded)
{
    const Ref<SceneObject> weather =
        Build("<object name='W'><particles name='Rain' rate='100' loop='yes' duration='4' life='1'/></object>");
    const Ref<Particles> rain = weather->Find<Particles>("Rain");
    rain->Advance(9);
    EXPECT_NEAR(rain->Count(), 100, 6);
    Particles::EndLoops(*weather);
    rain->Advance(2.5f);
    EXPECT_NEAR(rain->Count(), 100, 6);
    rain->Advance(2);
    EXPECT_FALSE(Particles::AnyAlive(*weather));
}
