#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct BuildingData;
struct KingdomActionReqData;
struct TerritoryHeroData;

namespace GLEnum
{
enum class FeedbackType : int;
} // namespace GLEnum

// FeedbackMgr(): a banner that confirms what the player has just done, or the report of a town, over a dimmed screen.
// One shows at a time, and goes at a tap or by itself. A banner that finds the line busy is dropped; a report waits
// until a map lies free. It hears of marches and reports by itself.
class FeedbackUI : public Component
{
public:
    void Init();

    void ShowFeedbackBuildingUI(const Ptr<BuildingData>& building, const Ptr<TerritoryHeroData>& hero);
    void ShowFeedbackPatrolUI();
    void ShowFeedbackAction(const Ptr<KingdomActionReqData>& march);
    // In place of the counts that wait.
    void UpdateReportData(int deployCount, int patrolCount, int giftCount);

private:
    void ShowBanner(GLEnum::FeedbackType picture, const std::string& message);
    void OnPopupChange(bool hasPopup);
    void CheckReportSoon();
    void CheckReport();
    void Show(std::string_view element, const std::string& picture);
    Routine StayAWhile();
    void Hide();
    void OnHidden();
    void HideAtOnce();
    void PutAway();
    void FlyGift();
    Routine After(float seconds, void (FeedbackUI::*step)());

    Ref<SceneObject> m_RootObj;
    // From the request until it has faded out.
    Ref<SceneObject> m_Element;
    bool m_IsShow = false;
    RoutineHandle m_AutoHide;
    int m_StoredReport = 0;
    int m_StoredPatrol = 0;
    int m_StoredGift = 0;
    // The lord whose report waits: another may sign in meanwhile.
    int64_t m_ReportedTo = 0;
};

FeedbackUI& FeedbackMgr();
