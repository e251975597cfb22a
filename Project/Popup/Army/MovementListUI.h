#pragma once

#include "Project/Popup/List/RecyclerView.h"

struct ActionData;

// A list of marches, "Popup/Army/MovementListUI". Each row shows the route, the time, and buttons for what the player
// can do. The list updates itself.
class MovementListUI : public RecyclerView
{
public:
    using Filter = std::function<bool(const ActionData&)>;

    // Returns the marches that the filter accepts: first those of others, then the player's own.
    static std::vector<Ptr<ActionData>> Marches(const Filter& filter);

    // Shows the marches that the filter accepts, and scrolls to the start of the list.
    void Show(Filter filter);
    // Call this when the filter may accept other marches than before, for example after the player has changed a
    // setting.
    void Refresh();
    void ShowMarchOf(int64_t hiredID);

private:
    void OnStart() override;
    void ShowEmptyMessageUI(bool isEmpty) override;

    Filter m_Filter;
};
