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

// FeedbackMgr(): shows banners, which confirm what the player has just done, and the reports of towns. Only one banner
// or report is shown at a time. Meanwhile new banners are ignored, but a new report is shown later.
class FeedbackUI : public Component
{
public:
    void Init();

    void ShowFeedbackBuildingUI(const Ptr<BuildingData>& building, const Ptr<TerritoryHeroData>& hero);
    void ShowFeedbackPatrolUI();
    void ShowFeedbackAction(const Ptr<KingdomActionReqData>& march);
    // Replaces the counts of the report that waits to be shown.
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
    // The banner or report, from the request until it has faded out.
    Ref<SceneObject> m_Element;
    bool m_IsShow = false;
    RoutineHandle m_AutoHide;
    int m_StoredReport = 0;
    int m_StoredPatrol = 0;
    int m_StoredGift = 0;
    // The user for whom the report waits, since another one may sign in before it is shown.
    int64_t m_ReportedTo = 0;
};

FeedbackUI& FeedbackMgr();
