#pragma once

#include "Engine/Scene/Component.h"

// Sees to the rights that the game needs on a phone: it explains them before the system asks, and ends the game when
// one is refused. A system that grants them at installation shows the explanation once.
class PermissionManager : public Component
{
public:
    // Calls back once the game may go on.
    void CheckPermissions(Handler<> checkComplete);

private:
    static void PermissionInfoPopup(Handler<> nextProcess);
    void RequestAllPermission();
    void OnRequestResult(const std::vector<std::string>& denied);
    Routine Complete();

    Handler<> m_CheckComplete;
};
