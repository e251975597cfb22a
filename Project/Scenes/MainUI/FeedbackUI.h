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

// Shows banners and reports, one at a time. A banner confirms what the player has just done. A report brings news from
// the player's town. While one of them is shown, new banners are ignored. A new report waits until the banner is gone.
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
    // The banner or report that is being shown, or null.
    Ref<SceneObject> m_Element;
    bool m_IsShow = false;
    RoutineHandle m_AutoHide;
    int m_StoredReport = 0;
    int m_StoredPatrol = 0;
    int m_StoredGift = 0;
    // The ID of the town that the report is about. The report waits while the player is at another holding, or while
    // another player is signed in.
    int64_t m_ReportedFrom = 0;
};

FeedbackUI& FeedbackMgr();
