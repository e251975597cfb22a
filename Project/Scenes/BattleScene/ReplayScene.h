#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/FadableScene.h"

class BattleLogInfoData;

// The base of the two scenes that play back the current battle log. It has what both share: the bar with both sides at
// the top, the buttons to start, pause and leave, the written log and the result. A replay runs in game time, so the
// time scale is its speed.
class ReplayScene : public FadableScene
{
public:
    // Shows how many soldiers a side has left, in the bar at the top.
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

    // Hides the result, and shows the start button with this caption. Without a caption the button is hidden too.
    void OfferStart(const DisplayText& caption = {});
    void BeginRun();
    // Shows the result, and then the button for another replay.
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
