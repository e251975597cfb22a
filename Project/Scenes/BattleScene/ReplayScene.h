#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/FadableScene.h"

class BattleLogInfoData;

// Plays the current battle log back. This is what the field and the cards share: the beam with both sides, the start,
// the pause, the written log, the result and the way back. A replay runs in game time, so the time scale is its speed.
class ReplayScene : public FadableScene
{
public:
    // A side's count and bar in the beam.
    static void ShowTotal(View root, int side, int64_t count, float share);

    void LoadScene() override;
    void LateLoadScene() override;
    void DestroyScene() override;
    bool HandleBackKey() override;

protected:
    explicit ReplayScene(std::string rootTemplate) : m_RootTemplate(std::move(rootTemplate)) {}

    virtual void SetUp() = 0;
    virtual void OnStartClick() = 0;
    virtual GLEnum::SceneType ReturnScene() const;

    // Takes the result away. Without a caption there is no button either.
    void OfferStart(const DisplayText& caption = {});
    void BeginRun();
    // The result, and then the button for a replay.
    void EndRun();
    void SetPaused(bool isPaused);
    void OnLogClick();
    void Leave();

    MutablePtr<BattleLogInfoData> m_Log;
    Ref<SceneObject> m_Root;
    float m_TimeScale = 1;

private:
    void ShowSide(int side) const;

    std::string m_RootTemplate;
};
